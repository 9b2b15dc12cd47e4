/*
 * Compares building and destroying ten objects with borrowing ten from ZQPoolManager and one list
 * from LazyPool. Setup registers the template, creates the manager with its entry and preloads it,
 * in that order, before any benchmark asks for a copy.
 */
using BenchmarkDotNet.Attributes;
using Brightoak.ZelPooling;
using Morrowen.Utils;

namespace Brightoak.Bench;

/// <summary>Taking and giving back in steady state: the column of allocated bytes must stay empty.</summary>
[MemoryDiagnoser]
public class PoolsBench
{
    /// <summary>
    /// Also the preloaded size, so a round asks for no more copies than were made ahead.
    /// </summary>
    private const int Taken = 10;

    private readonly SceneObject[] _copies = new SceneObject[Taken];
    private readonly LazyPool<List<int>> _plain = new(static list => list.Clear(), Taken, 1);

    [GlobalSetup]
    public void Setup()
    {
        EngineHost.Reset();
        Templates.Add("Effect", static o => New("part", o.Transform));
        var entry = new ZQPoolEntry
        {
            Id = "effect",
            AssetReference = "Effect",
            PreloadedPoolSize = Taken,
        };
        Build("pools", null, o => o.Add<ZQPoolManager>().PoolEntryCollection = new ZQPoolEntryCollection { Entries = [entry] });
        ZQPoolManager.Preload("effect");
        EngineHost.RunFrames(5);
    }

    [Benchmark(Baseline = true)]
    public void BuildTenTemplateCopies()
    {
        for (var i = 0; i < Taken; i++)
            DestroyNow(Build("effect", null, static o => New("part", o.Transform)));
    }

    [Benchmark]
    public void ReuseTenTemplateCopies()
    {
        for (var i = 0; i < Taken; i++)
        {
            _copies[i] = ZQPoolManager.Get("effect")!;
            _copies[i].SetActive(true);
        }
        // Given back only after all ten are out; releasing in the first loop could let one copy
        // serve every turn.
        foreach (var copy in _copies)
            ZQPoolManager.Release(copy);
    }

    [Benchmark]
    public int ReuseAPlainObject()
    {
        // The handle is disposed after the count is read, which is 1 because the pool clears its
        // lists.
        using var handle = _plain.Take();
        handle.V!.Add(1);
        return handle.V.Count;
    }
}
