/*
 * Measures the same moving crowd along three routes: the engine with a render device that only
 * stands in, the engine with its hidden desktop host, and direct Raylib calls into a render
 * texture. Each benchmark has its own setup, chosen by Target, and they share Close, which
 * therefore copes with a host or window that was not opened. The Raylib route takes its positions
 * and sheets from Crowd, so a change to what the crowd shows must be repeated in PlainRaylib.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using BenchmarkDotNet.Attributes;
using Brightoak.Engine.Desktop;
using Raylib_cs;
using Texture = Brightoak.Engine.Texture;

namespace Brightoak.Bench;

/// <summary>
/// A busy battle, drawn by the engine and, with the same sprites at the same positions, by plain Raylib calls. "Prepare" is all the
/// engine's own work of a frame: hooks, sorting and the draw list. It is to stay below 8 ms.
/// </summary>
[MemoryDiagnoser, IterationCount(15)]
public unsafe class DrawingBench
{
    /// <summary>
    /// Set only by Open, so it is null when Close follows either of the other setups.
    /// </summary>
    private DesktopHost? _host;
    private Texture2D[] _sheets = [];
    private RenderTexture2D _target;
    private int _frame;

    [GlobalSetup(Target = nameof(Engine))]
    public void Open()
    {
        _host = DesktopHost.OpenHidden();
        Crowd.Make();
    }

    [GlobalSetup(Target = nameof(PlainRaylib))]
    public void OpenRaylib()
    {
        // The crowd is made first because its sheets are read back below. The window must then be
        // open before textures load, as they need its OpenGL context.
        OpenWithoutWindow();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.SetConfigFlags(ConfigFlags.HiddenWindow);
        Raylib.InitWindow(540, 960, "");
        // Raylib exports the table of its OpenGL loader, which gives both sides the same glFinish.
        var library = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);
        // The export is a variable holding the function's address, not the function, hence the
        // dereference. InitWindow fills these variables, so this has to come after it.
        Gl.Load(name => *(nint*)NativeLibrary.GetExport(library, "glad_" + name));
        _sheets = Array.ConvertAll(Crowd.Sheets, Load);
        _target = Raylib.LoadRenderTexture(540, 960);
    }

    [GlobalSetup(Target = nameof(Prepare))]
    public void OpenWithoutWindow()
    {
        EngineHost.Reset();
        EngineHost.Start(
            new SteppedClock(),
            new NoInput(),
            new NoRenderDevice { IsVisible = true },
            new SkiaTextShaper(),
            new NoImageCodec(),
            new SilentOutput()
        );
        Crowd.Make();
    }

    [GlobalCleanup]
    public void Close()
    {
        EngineHost.Reset();
        _host?.Dispose();
        _host = null;
        if (Raylib.IsWindowReady())
            Raylib.CloseWindow();
    }

    [Benchmark]
    public void Prepare() => EngineHost.Step();

    [Benchmark]
    public void Engine()
    {
        EngineHost.Step();
        // Waits until the graphics driver has carried out the commands, so the time covers the
        // drawing and not just its queueing.
        Gl.Finish();
    }

    [Benchmark(Baseline = true)]
    public void PlainRaylib()
    {
        _frame++;
        Raylib.BeginTextureMode(_target);
        Raylib.ClearBackground(new Raylib_cs.Color(51, 89, 51, 255));
        for (var i = 0; i < Crowd.Walkers; i++)
        {
            var at = Crowd.Place(i, _frame);
            // Later calls cover earlier ones, so the order is shadow, body, black bar, green bar.
            Draw(i, at.x + 8, at.y - 6, 64, 64, 0, new(0, 0, 0, 102));
            Draw(i, at.x, at.y, 64, 64, 0, Raylib_cs.Color.White);
            Draw(0, at.x, at.y + 40, 51, 6, 0, Raylib_cs.Color.Black);
            // The width runs from 12.8 to 50.56, within the 51 of the black bar: frame 10 and
            // walker 5 give 64 * 0.35 = 22.4.
            Draw(0, at.x, at.y + 40, 64 * (0.2f + (_frame + i) % 60 * 0.01f), 4, 0, Raylib_cs.Color.Green);
        }
        for (var i = 0; i < Crowd.Effects; i++)
            Draw(i + 3, i * 61 % 540, i * 89 % 960, 64, 64, _frame * 3 + i, new(255, 204, 102, 178));
        for (var i = 0; i < Crowd.Sparks; i++)
        {
            var at = Crowd.Place(i, _frame * (1 + i % 3));
            Raylib.DrawTexturePro(
                _sheets[i % 4],
                new Rectangle(0, 0, 64, 64),
                new Rectangle(at.x, at.y, 4, 4),
                Vector2.Zero,
                0,
                new(255, 200, 90, 200)
            );
        }
        // Eleven bytes hold the longest int, a minus and ten digits, and the twelfth is for the
        // closing zero. It is reserved outside the loop because stack space is freed only on
        // return.
        sbyte* digits = stackalloc sbyte[12];
        for (var i = 0; i < Crowd.Numbers; i++)
        {
            (_frame * 7 + i).TryFormat(new Span<byte>(digits, 11), out var length);
            digits[length] = 0;
            Raylib.DrawText(digits, 20 + i % 7 * 75, 60 + i / 7 * 110, 24, Raylib_cs.Color.White);
        }
        Raylib.EndTextureMode();
        Gl.Finish();
    }

    private void Draw(int number, float x, float y, float width, float height, float turn, Raylib_cs.Color tint)
    {
        // The number picks both sheet and part: 9 means sheet 1, part 2.
        var part = Crowd.SheetPart(number / 4);
        Raylib.DrawTexturePro(
            _sheets[number % 4],
            new Rectangle(part.x, part.y, 64, 64),
            new Rectangle(x, y, width, height),
            new Vector2(width / 2, height / 2),
            turn,
            tint
        );
    }

    private static Texture2D Load(Texture sheet)
    {
        // Pinned because Raylib reads through the raw pointer; the pixels are uploaded before the
        // call returns, so the pin can end there.
        fixed (Color32* pixels = sheet.ReadPixels())
        {
            return Raylib.LoadTextureFromImage(
                new Image
                {
                    Data = pixels,
                    Width = sheet.Width,
                    Height = sheet.Height,
                    Mipmaps = 1,
                    Format = PixelFormat.UncompressedR8G8B8A8,
                }
            );
        }
    }
}
