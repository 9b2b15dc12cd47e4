using BenchmarkDotNet.Attributes;
using Brightoak.Engine.Desktop;

namespace Brightoak.Bench;

/// <summary>
/// A hundred walking characters with shadows and bars, all of the engine's and the game's own work of a frame. It is to stay well below the
/// 8 ms of the whole frame. The same number of plain sprites, which do nothing, tells what showing alone costs.
/// </summary>
[MemoryDiagnoser, IterationCount(15)]
public class CharacterRenderBench
{
    private const int Characters = 100,
        PartsOfACharacter = 8;

    [GlobalSetup(Target = nameof(CharactersWithBars))]
    public void MakeCharacters()
    {
        Start();
        CharacterCrowd.Make(Characters);
        EngineHost.RunFrames(100);
    }

    [GlobalSetup(Target = nameof(PlainSprites))]
    public void MakeSprites()
    {
        Start();
        var sprite = Sprite.Of(new Texture(64, 64));
        for (var i = 0; i < Characters * PartsOfACharacter; i++)
        {
            var drawer = New("sprite").Add<SpriteDrawer>();
            drawer.Sprite = sprite;
            drawer.SortingLayer = "Characters";
            drawer.Transform.LocalPosition = new Vec3(i % 9 * 83, i / 72 * 100, i * 0.0001f);
        }
        EngineHost.RunFrames(100);
    }

    [Benchmark]
    public void CharactersWithBars() => EngineHost.Step();

    [Benchmark(Baseline = true)]
    public void PlainSprites() => EngineHost.Step();

    private static void Start()
    {
        EngineHost.Reset();
        var shaper = new SkiaTextShaper();
        EngineHost.Start(
            new SteppedClock(),
            new NoInput(),
            new NoRenderDevice { IsVisible = true },
            shaper,
            new NoImageCodec(),
            new SilentOutput()
        );
        CharacterCrowd.Prepare();
        CharacterCrowd.MakeCamera();
    }
}
