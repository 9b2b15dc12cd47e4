/*
 * Checks the pools that work without scenes: one that prepares objects a little at a time, one
 * that grows on demand, and the statistics that merge figures from several levels. The objects are
 * plain lists and counters that record what was done to them, so the expected values show which
 * path an object took through its pool.
 */
using Brightoak.ZelPooling;
using Morrowen.Utils;

public sealed class PlainPoolTests : EngineTest
{
    private enum Kind
    {
        Tree,
        Stone,
        Bird,
    }

    /// <summary>
    /// Each override leaves its mark in the list: "outside" for a type without a pool, a copy of
    /// the prototype for a pooled one, and "ready" once it has been prepared.
    /// </summary>
    private sealed class Prepared : AmortizedSingleUsePool<Kind, List<string>>
    {
        protected override List<string> CreateOneOutOfPool(Kind type) => ["outside " + type];

        protected override List<string> CreateOneFromPool(Pool pool) => [.. pool.Prototype];

        protected override void PreparePooledObject(List<string> obj) => obj.Add("ready");
    }

    private sealed class Thing
    {
        public int Uses;
    }

    [Fact]
    public void Prepared_objects_are_made_one_a_frame_in_the_order_of_their_keys()
    {
        var pool = new Prepared();
        Assert.True(pool.ConfigurePoolType(Kind.Stone, ["stone"], 2, 4));
        Assert.True(pool.ConfigurePoolType(Kind.Tree, ["tree"], 0, 1));
        // A type can be configured only once. The refused call changes nothing, as Stone still
        // stops at 4 below.
        Assert.False(pool.ConfigurePoolType(Kind.Stone, ["other"], 9, 9));

        var sizes = new List<(int, int)>();
        // Two stones exist from the start and each Update makes at most one object. Stone is
        // filled up to 4 before Tree gets its single one, although Tree has the lower enum value.
        for (var i = 0; i < 4; i++)
        {
            pool.Update();
            sizes.Add((pool.GetPoolStats(Kind.Stone).CurrentPoolSize, pool.GetPoolStats(Kind.Tree).CurrentPoolSize));
        }
        Assert.Equal([(3, 0), (4, 0), (4, 1), (4, 1)], sizes);

        Assert.Equal(["tree", "ready"], pool.Get(Kind.Tree));
        // The pool is empty by now, so this object is made on the spot, which counts as starved,
        // but it is prepared like the first.
        Assert.Equal(["tree", "ready"], pool.Get(Kind.Tree));
        Assert.Equal(["outside Bird"], pool.Get(Kind.Bird));
        // Stone already has 4, so nothing is added; Tree has none left and gets 2, which makes 6
        // in total. Tree's four created objects are one from Update, one made when starved and
        // these two.
        pool.EnsurePoolSize(Kind.Stone, 3);
        pool.EnsurePoolSize(Kind.Tree, 2);
        Assert.Equal(6, pool.GetTotalPreCreatedCount());
        Assert.Equal("Synced object pool Tree: [Used: 2] [Created: 4] [Starved: 1] [Buffer: 1]", pool.GetDebugStats(Kind.Tree));
        Assert.Equal("", pool.GetDebugStats(Kind.Bird));
    }

    [Fact]
    public void A_lazy_pool_grows_in_steps_and_its_handle_gives_back_once()
    {
        var warnings = new List<string>();
        EngineLog.Received += (text, _, _) => warnings.Add(text);

        // The pool starts empty and grows by 2 when something is taken, so a second object is at
        // hand later.
        var pool = new LazyPool<Thing>(thing => thing.Uses++, 0, 2);
        var handle = pool.Take();
        var first = handle.V!;
        handle.Dispose();
        // The second Dispose only warns. If it returned the object again, the two takes below
        // would both get the same one.
        handle.Dispose();
        Assert.Equal((1, null), (first.Uses, handle.V));
        Assert.Equal(["Returning pooled object multiple times"], warnings);
        Assert.Same(first, pool.TakeWrapperless());
        Assert.NotSame(first, pool.TakeWrapperless());

        // With a step of 0 the pool cannot grow, so the result is null and an error is reported.
        Assert.Null(new LazyPool<Thing>(null, 0, 0).TakeWrapperless());
        Assert.Equal(["Pool of Thing is empty"], ClaimErrors());
    }

    [Fact]
    public void Statistics_of_several_levels()
    {
        var total = Stats(("a", 4), ("b", 0));
        // Zeros are left out of the average: 4 with 0 stays 4, and the later 11 gives (4 + 11) / 2
        // = 7.5 rather than 5. An id that was unknown so far is added.
        total.CombineAsZeroExcludingAverage(Stats(("a", 0), ("c", 2)));
        Assert.Equal("id,total_loaded,expansion_loaded,max_usage\na,4,0,0\nb,0,0,0\nc,2,0,0", total.GetCsvDataDump());
        total.CombineAsZeroExcludingAverage(Stats(("a", 11)));
        Assert.Contains("\na,7.5,", total.GetCsvDataDump());

        // The larger figure wins for each id: 7.5 stays, c rises from 2 to 3 and d is new, so the
        // total is 7.5 + 0 + 3 + 1 = 11.5.
        total.CombineAsMax(Stats(("a", 6), ("c", 3), ("d", 1)));
        Assert.Contains("\na,7.5,0,0\nb,0,0,0\nc,3,0,0\nd,1,0,0", total.GetCsvDataDump());
        Assert.Equal(11.5f, total.GetTotalPoolSize());

        static ZQPoolStats Stats(params (string Id, int Count)[] pools)
        {
            var stats = new ZQPoolStats();
            foreach (var (id, count) in pools)
                stats.OnAssetLoaded(id, count);
            return stats;
        }
    }
}
