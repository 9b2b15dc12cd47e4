using BenchmarkDotNet.Attributes;
using Brightoak.Content.Maps;
using LevelData.Tiled;

namespace Brightoak.Bench;

/// <summary>A level from its packed bytes to the map of a battle server, beside unpacking the same bytes alone.</summary>
[MemoryDiagnoser]
public class MapLoadBench
{
    private sealed class Host : Component;

    private byte[] _packed = [];
    private Host _host = null!;

    [GlobalSetup]
    public void SetUp()
    {
        EngineHost.StartHeadless();
        Log.InitLogger();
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
}
