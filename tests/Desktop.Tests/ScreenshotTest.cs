using System.Runtime.ExceptionServices;
using Brightoak.Engine.Desktop;

/// <summary>Draws into a hidden window. One thread serves all tests, because a window belongs to the thread that opened it.</summary>
public abstract class ScreenshotTest
{
    private static readonly Lazy<Studio> s_studio = new(() => new Studio());
    private static DesktopHost? s_host;

    protected static DesktopHost Host => s_host!;

    /// <summary>A screenshot with the top row first.</summary>
    protected readonly record struct Screenshot(int Width, int Height, Color32[] Pixels)
    {
        /// <summary>A pixel counted from the lower left, as on the screen.</summary>
        public Color32 At(int x, int y) => Pixels[(Height - 1 - y) * Width + x];

        /// <summary>The smallest area, from the lower left, outside which the other screenshot is the same.</summary>
        public Rect ChangesTo(Screenshot other)
        {
            int left = Width,
                right = 0,
                low = Height,
                high = 0;
            for (var y = 0; y < Height; y++)
            {
                for (var x = 0; x < Width; x++)
                {
                    if (At(x, y) == other.At(x, y))
                        continue;
                    left = Math.Min(left, x);
                    right = Math.Max(right, x + 1);
                    low = Math.Min(low, y);
                    high = Math.Max(high, y + 1);
                }
            }
            return right == 0 ? default : new Rect(left, low, right - left, high - low);
        }
    }

    /// <summary>Runs a test with a fresh engine and a screen of the given size; skips it where there is no display.</summary>
    protected static void OnScreen(int width, int height, Action test)
    {
        Assert.SkipWhen(Display.Problem is not null, Display.Problem ?? "");
        s_studio.Value.Run(() =>
        {
            s_host ??= DesktopHost.OpenHidden();
            EngineHost.Reset();
            Screen.MaxAspect = 9f / 16;
            Host.Resize(width, height);
            Host.Start(new SteppedClock());
            List<string> faults = [];
            EngineLog.Received += (text, _, level) =>
            {
                if (level >= LogLevel.Error)
                    faults.Add(text);
            };
            test();
            EngineHost.Step();
            Assert.Empty(faults);
        });
    }

    /// <summary>The next frame as it would be shown.</summary>
    protected static Screenshot Frame()
    {
        EngineHost.Step();
        var texture = Texture.FromScreen();
        return new Screenshot(texture.Width, texture.Height, texture.ReadPixels());
    }

    /// <summary>Keeps a screenshot to be looked at when BRIGHTOAK_PICTURES names a folder.</summary>
    protected static void Keep(string name)
    {
        if (Environment.GetEnvironmentVariable("BRIGHTOAK_PICTURES") is { Length: > 0 } folder)
            File.WriteAllBytes(Path.Combine(Directory.CreateDirectory(folder).FullName, name + ".png"), Texture.FromScreen().EncodePng());
    }

    private sealed class Studio
    {
        private readonly SemaphoreSlim _asked = new(0),
            _done = new(0);
        private Action? _work;
        private ExceptionDispatchInfo? _fault;

        public Studio() => new Thread(Serve) { IsBackground = true, Name = "SpriteArt" }.Start();

        public void Run(Action work)
        {
            lock (this)
            {
                _work = work;
                _fault = null;
                _asked.Release();
                _done.Wait();
                _fault?.Throw();
            }
        }

        private void Serve()
        {
            while (true)
            {
                _asked.Wait();
                try
                {
                    _work!();
                }
                catch (Exception fault)
                {
                    _fault = ExceptionDispatchInfo.Capture(fault);
                }
                _done.Release();
            }
        }
    }
}
