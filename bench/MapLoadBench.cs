using BenchmarkDotNet.Attributes;
using Brightoak.Content;
using Brightoak.Content.Maps;
using LevelData.Tiled;

namespace Brightoak.Bench;

/// <summary>A level from its packed bytes to the map of a battle server and of a player, beside unpacking the bytes alone.</summary>
[MemoryDiagnoser]
public class MapLoadBench
{
    private sealed class Host : Component;

    private byte[] _packed = [];
    private Host _host = null!;

    [GlobalSetup]
    public void SetUp()
    {
        EngineHost.Reset();
        var (input, screen, codec) = (new NoInput(), new NoRenderDevice { IsVisible = true }, new NoImageCodec());
        EngineHost.Start(new SteppedClock(), input, screen, new FixedTextShaper(), codec, new SilentOutput());
        Log.InitLogger();
        GameContent.Register();
        _packed = MapPack.Pack(LevelMaps.Compile("meadow/old_ford"));
        _host = New("host").Add<Host>();
    }

    [Benchmark(Baseline = true)]
    public Proto.Tiled.Map Unpack() => Proto.Tiled.Map.Parser.ParseFrom(CompressionTools.Inflate(_packed));

    [Benchmark]
    public int Load()
    {
        var loader = new TiledMapLoader(_packed, null, false);
        _host.Run(loader.CreateMap(null, 0));
        EngineHost.Step();
        var entities = loader.Map!.entities.Count;
        DestroyNow(loader.Map.Object);
        return entities;
    }

    /// <summary>With ground, things and effects. The sprites are cached from level to level.</summary>
    [Benchmark]
    public int LoadDrawn()
    {
        TiledAssetBundle.StartPreloadLevelSprites();
        var loader = new TiledMapLoader(_packed, null, true);
        var loading = _host.Run(loader.CreateMap(null, 0));
        while (!loading.Done)
            EngineHost.Step();
        TiledAssetBundle.ReleaseUnusedLevelSprites();
        var parts = loader.Map!.Transform.ChildCount;
        DestroyNow(loader.Map.Object);
        return parts;
    }
}
