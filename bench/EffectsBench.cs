using BenchmarkDotNet.Attributes;
using Brightoak.Content;
using Brightoak.Engine.Desktop;

namespace Brightoak.Bench;

/// <summary>
/// A hundred effects and fifty floating texts, all of the engine's and the game's own work of a frame. It is to stay well below the 8 ms of
/// the whole frame. As many plain sprites as there are parts, which do nothing, tell what showing alone costs.
/// </summary>
[MemoryDiagnoser, IterationCount(15)]
public class EffectsBench
{
    private const int Effects = 100,
        Texts = 50,
        SpritesOfAnEffect = 12;

    [GlobalSetup(Target = nameof(EffectsAndTexts))]
    public void MakeEffects()
    {
        Start();
        GameContent.Register();
        Log.InitLogger();
        EffectsCrowd.Make(Effects, Texts);
        // Sprites are drawn beside the frames.
        for (var i = 0; i < 600; i++)
        {
            EngineHost.Step();
            Thread.Sleep(10);
        }
    }

    [GlobalSetup(Target = nameof(PlainSprites))]
    public void MakeSprites()
    {
        Start();
        var camera = New("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.OrthoSize = 683;
        camera.Transform.LocalPosition = new Vec3(0, 0, -100);
        var sprite = Sprite.Of(new Texture(64, 64));
        for (var i = 0; i < Effects * SpritesOfAnEffect; i++)
        {
            var drawer = New("sprite").Add<SpriteDrawer>();
            drawer.Sprite = sprite;
            drawer.SortingLayer = "Characters";
            drawer.Transform.LocalPosition = new Vec3(i % 9 * 83 - 330, i / 72 * 70 - 580, i * 0.0001f);
        }
        EngineHost.RunFrames(100);
    }

    [Benchmark]
    public void EffectsAndTexts() => EngineHost.Step();

    [Benchmark(Baseline = true)]
    public void PlainSprites() => EngineHost.Step();

    private static void Start()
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
    }
}
