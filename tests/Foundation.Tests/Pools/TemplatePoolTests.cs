/*
 * Checks ZQPoolManager, which loads templates, keeps copies of them ready, hands them out and
 * takes them back, also while scenes change. The constructor registers the template and the
 * scenes; a test then builds a manager with its entries, calls Preload and lets some frames pass,
 * because loading does not end at once. Only then can Get deliver. The static calls go to the
 * current manager, and Pool reads the counts of its entries by position.
 */
using System.Collections;
using Brightoak.ZelPooling;

public sealed class TemplatePoolTests : EngineTest
{
    private sealed class Host : Component;

    /// <summary>
    /// Asks for the manager while waking up, which can be before the manager itself has woken.
    /// </summary>
    private sealed class EarlyUser : Component
    {
        protected override void OnWake() => ZQPoolManager.Instance?.HasPooling("effect");
    }

    /// <summary>
    /// Several tests share this entry. That works because the manager counts on an entry of its
    /// own: after 20 copies, CountAll is still 0 here.
    /// </summary>
    private static readonly ZQPoolEntry s_effect = new() { Id = "effect", AssetReference = "Effect" };
    private readonly List<string> _log = [];

    public TemplatePoolTests()
    {
        // Only warnings are collected. Errors are fetched through ClaimErrors in the tests that
        // expect them.
        EngineLog.Received += (text, _, level) =>
        {
            if (level == LogLevel.Warning)
                _log.Add(text);
        };
        // The template carries a Host so that the typed Get<Host> has a component to find.
        Templates.Add("Effect", o => o.Add<Host>());
        foreach (var name in new[] { "Init", "Menu", "Battle" })
            Scenes.Register($"Assets/Scenes/{name}.scene", () => New("root of " + name));
    }

    private static ZQPoolManager Manager(params ZQPoolEntry[] entries) =>
        Manager(ZQPoolEntryCollection.EExceptionHandleType.ThrowingException, entries);

    /// <summary>
    /// The order of the entries matters, as Pool and Counts address them by index.
    /// </summary>
    private static ZQPoolManager Manager(ZQPoolEntryCollection.EExceptionHandleType handling, params ZQPoolEntry[] entries) =>
        Build("pools", null, o => o.Add<ZQPoolManager>().PoolEntryCollection = new() { ExceptionHandle = handling, Entries = [.. entries] })
            .Get<ZQPoolManager>()!;

    private static void Change(string scene)
    {
        Scenes.Load($"Assets/Scenes/{scene}.scene", true);
        // These frames let the scene change finish, along with the loading of pools that fill
        // themselves when a scene starts.
        Frames(3);
    }

    private static ZQPoolEntry Pool(int index = 0) => ZQPoolManager.Instance!.DevGetPoolEntryCollection()[index];

    [Fact]
    public void An_empty_pool_grows_by_its_size()
    {
        var manager = Manager(s_effect);
        // Nothing has been requested yet, and that counts as done. The flag drops as soon as a
        // load is under way.
        Assert.True(manager.IsPreloadingDone);
        ZQPoolManager.Preload("effect");
        Assert.False(manager.IsPreloadingDone);
        Frames(3);
        Assert.True(manager.IsPreloadingDone);
        // The pool is loaded already, so the request for 50 adds nothing and the 10 copies remain.
        ZQPoolManager.Preload("effect", null, 50);
        Assert.Equal(10, Pool().CountInactive);

        // The eleventh request finds the pool empty and makes it grow by another 10: 20 copies in
        // all, 9 of them idle, 10 counted as expansion. Copies are handed out inactive, so the
        // user has to switch them on.
        SceneObject[] taken = [.. Enumerable.Range(0, 11).Select(_ => ZQPoolManager.Get("effect")!)];
        Assert.Equal(11, taken.Distinct().Count());
        Assert.All(taken, o => Assert.False(o.ActiveSelf));
        Assert.Equal("id,total_loaded,expansion_loaded,max_usage\neffect,20,10,11", manager.Stats.GetCsvDataDump());
        Assert.Equal((20, 9, 0), (Pool().CountAll, Pool().CountInactive, s_effect.CountAll));
    }

    [Fact]
    public void A_pool_at_its_limit_gives_nothing()
    {
        Manager(
            new ZQPoolEntry
            {
                Id = "few",
                AssetReference = "Effect",
                MaxPoolSize = 15,
            }
        );
        ZQPoolManager.Preload("few");
        Frames(3);
        // The pool starts with 10 copies, and growing by 10 is cut short at the limit of 15.
        // Reaching the limit gives the first warning; the sixteenth request gives the second, and
        // null.
        for (var i = 0; i < 15; i++)
            Assert.NotNull(ZQPoolManager.Get<Host>("few"));
        Assert.Single(_log);
        Assert.Null(ZQPoolManager.Get("few"));
        Assert.Equal(Enumerable.Repeat("ZelPooling :: Object (few) reached max size of pool!", 2), _log);
        Assert.Equal(15, Pool().CountAll);
    }

    [Fact]
    public void A_copy_given_back_twice_goes_to_one_user()
    {
        Manager(
            s_effect,
            new ZQPoolEntry
            {
                Id = "one",
                AssetReference = "Effect",
                InstantiateType = ZQPoolEntry.EInstantiateType.Singleton,
                PreloadedPoolSize = 1,
            }
        );
        ZQPoolManager.Preload("effect");
        ZQPoolManager.Preload("one");
        Frames(3);

        var copy = ZQPoolManager.Get("effect")!;
        // The copy is switched on and moved under another parent to show that Release undoes both.
        copy.SetActive(true);
        copy.Transform.SetParent(New("screen").Transform);
        ZQPoolManager.Release(copy);
        Assert.Equal((false, "effect"), (copy.ActiveSelf, copy.Transform.Parent!.Object.Name));
        Assert.Empty(_log);
        // A second Release is only reported. Were the copy stored twice, the two requests below
        // would hand one object to two users.
        ZQPoolManager.Release(copy);
        Assert.Single(_log);
        Assert.Equal(10, Pool().CountInactive);
        Assert.NotSame(ZQPoolManager.Get("effect"), ZQPoolManager.Get("effect"));

        // A singleton pool has one object for all: Release switches it off, and the next request
        // returns the same one.
        var only = ZQPoolManager.Get("one")!;
        only.SetActive(true);
        ZQPoolManager.Release(only);
        Assert.False(only.ActiveSelf);
        Assert.Same(only, ZQPoolManager.Get("one"));
        Assert.Single(_log);

        // An object that belongs to no pool is a caller's mistake and throws. A destroyed copy and
        // null are accepted silently, since either can turn up while things are being torn down.
        Assert.Throws<KeyNotFoundException>(() => ZQPoolManager.Release(New("stranger")));
        DestroyNow(copy);
        ZQPoolManager.Release(copy);
        ZQPoolManager.Release(null);
    }

    [Fact]
    public void Pools_of_a_scene_go_with_it_and_come_back_where_asked()
    {
        ZQPoolEntry OfScene(string id, ZQPoolEntry.EPreloadType preload) =>
            new()
            {
                Id = id,
                AssetReference = "Effect",
                PreloadedPoolSize = 2,
                PersistType = ZQPoolEntry.EPersistType.Scene,
                PreloadedType = preload,
            };
        Manager(s_effect, OfScene("manual", ZQPoolEntry.EPreloadType.Manual), OfScene("start", ZQPoolEntry.EPreloadType.OnStart));
        Change("Menu");
        // Counts lists effect, manual and start in that order. Entering a scene fills only the
        // OnStart pool.
        Assert.Equal([0, 0, 2], Counts());
        ZQPoolManager.Preload("effect");
        ZQPoolManager.Preload("manual");
        Frames(3);
        Assert.Equal([10, 2, 2], Counts());
        var old = ZQPoolManager.Get("start");
        Assert.Equal("[ZQPool] Scene Entries", old!.Transform.Parent!.Parent!.Object.Name);

        Change("Battle");
        // Copies of a scene pool are destroyed with the scene even while in use. The manual pool
        // stays empty until Preload is called again, the OnStart pool gets new copies, and effect
        // keeps its 10.
        Assert.False(Exists(old));
        Assert.Equal([10, 0, 2], Counts());
        Assert.True(Exists(ZQPoolManager.Get("start")));

        // Entering Init does not fill the OnStart pool, unlike the other two scenes.
        Change("Init");
        Assert.Equal([10, 0, 0], Counts());

        static int[] Counts() => [Pool(0).CountAll, Pool(1).CountAll, Pool(2).CountAll];
    }

    [Fact]
    public void A_load_that_ends_after_the_change_of_scene_fills_the_new_scene()
    {
        Manager(
            new ZQPoolEntry
            {
                Id = "late",
                AssetReference = "Effect",
                PersistType = ZQPoolEntry.EPersistType.Scene,
            }
        );
        Change("Menu");
        ZQPoolManager.Preload("late");
        // FinishNow completes the scene change while the template is still loading. Copies made
        // for the old scene would be gone by the time of the request below.
        Scenes.Load("Assets/Scenes/Battle.scene", true).FinishNow();
        Frames(3);
        var copy = ZQPoolManager.Get("late");
        Assert.True(Exists(copy));
        Assert.Equal("Battle", copy.Scene.Name);
    }

    [Fact]
    public void Pools_of_a_scene_leave_the_old_one_while_it_still_ends()
    {
        Manager(
            new ZQPoolEntry
            {
                Id = "scene",
                AssetReference = "Effect",
                PersistType = ZQPoolEntry.EPersistType.Scene,
            }
        );
        foreach (var name in new[] { "Menu", "Battle" })
        {
            // The flag is false here, so the previous scene stays loaded beside the new one. The
            // second Preload must still move the pool to the scene that is active now.
            Scenes.Load($"Assets/Scenes/{name}.scene", false);
            Frames(3);
            Scenes.Active = Scenes.All[^1];
            ZQPoolManager.Preload("scene");
            Frames(3);
        }
        Assert.Equal("Battle", ZQPoolManager.Get("scene")!.Scene.Name);
    }

    [Fact]
    public void Waits_end_whatever_becomes_of_the_load()
    {
        ExpectError("No such thing");
        var done = false;
        Manager(
            new ZQPoolEntry { Id = "missing", AssetReference = "No such thing" },
            new ZQPoolEntry
            {
                Id = "none",
                AssetReference = "Effect",
                PreloadedPoolSize = 0,
            }
        );
        // One load fails and the other has no copies to make. Both must count as finished, or the
        // coroutine would wait forever.
        ZQPoolManager.Preload("missing");
        ZQPoolManager.Preload("none");
        New("host").Add<Host>().Run(WaitForPools());
        Assert.False(done);
        Frames(4);
        Assert.True(done);
        Assert.StartsWith("ZelPooling :: Failed to load missing: ", Assert.Single(_log));

        IEnumerator WaitForPools()
        {
            yield return ZQPoolManager.Instance!.WaitForPreloadCompletion();
            done = true;
        }
    }

    [Fact]
    public void Objects_asked_for_too_early_are_reported_as_the_collection_says()
    {
        var manager = Manager(s_effect);
        // The id is known but its template was not loaded, so the chosen handling applies and an
        // exception names the entry. An unknown id gives an error message and null, even in
        // throwing mode.
        Assert.Equal("effect", Assert.Throws<ZQPoolException>(() => ZQPoolManager.Get("effect")).Entry.Id);
        Assert.Null(ZQPoolManager.Get("unknown"));
        Assert.Equal(["ZQPooling :: Missing id unknown in pools."], ClaimErrors());
        // The first manager has to go before the next is built, because a second one is refused
        // while the first lives.
        DestroyNow(manager.Object);

        Manager(ZQPoolEntryCollection.EExceptionHandleType.CustomHandling, s_effect);
        var heard = new List<string>();
        void Hear(ZQPoolException fault) => heard.Add(fault.Message);
        ZQPoolManager.ExceptionHandleEvent += Hear;
        // Loading has begun but no frame has passed, so the request comes too early. With custom
        // handling the fault goes to the event and the caller gets null.
        ZQPoolManager.Preload("effect");
        Assert.Null(ZQPoolManager.Get("effect"));
        // The event is static, so a handler left attached would also hear the faults of later
        // tests.
        ZQPoolManager.ExceptionHandleEvent -= Hear;
        Assert.Equal(["ZelPooling :: Tried rent object (effect) which is in loading asset state!"], heard);
    }

    [Fact]
    public void The_manager_of_a_scene_outlives_it_and_refuses_a_second()
    {
        Scenes.Register(
            "Assets/Scenes/First.scene",
            () =>
            {
                Manager(s_effect);
                // The controller requests its listed pools by itself, so this test has no Preload
                // call.
                Build("controller", null, o => o.Add<ZQPoolSceneController>().PreloadedPoolIds = ["effect"]);
            }
        );
        Change("First");
        Frames(3);
        var manager = ZQPoolManager.Instance;
        Assert.Equal(10, Pool().CountAll);

        // Loading the scene again runs its builder again and creates a second manager. The first
        // has survived the change and must remain the only one.
        Change("First");
        Assert.Same(manager, ZQPoolManager.Instance);
        var all = new List<ZQPoolManager>();
        FindAll(all);
        Assert.Single(all);
    }

    [Fact]
    public void A_manager_that_was_found_before_it_woke_stays()
    {
        var pools = Build(
            "pools",
            null,
            o =>
            {
                // Added first, this component reads Instance before the manager wakes. The manager
                // then finds itself already registered and must not take that for a rival and
                // remove itself.
                o.Add<EarlyUser>();
                o.Add<ZQPoolManager>();
            }
        );
        Frames(1);
        Assert.True(Exists(pools));
    }
}
