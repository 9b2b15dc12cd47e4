using System.Collections;

public sealed class LifeCycleTests : EngineTest
{
    public LifeCycleTests() => Probe.Log.Clear();

    private static void Tree(SceneObject root)
    {
        root.Add<Probe>().Label = "a";
        New("part", root.Transform).Add<Probe>().Label = "b";
    }

    [Fact]
    public void A_new_tree_wakes_parent_first_and_starts_before_its_first_update()
    {
        var tree = Instantiate(new Template("tree", Tree));
        Assert.Equal("tree(Clone)", tree.Name);
        Assert.Equal("a.wake a.on b.wake b.on", Probe.Take());

        Frames();
        Assert.Equal("a.start b.start a.update b.update a.late b.late", Probe.Take());

        tree.SetActive(false);
        Frames();
        tree.SetActive(true);
        Assert.Equal("a.off b.off a.on b.on", Probe.Take());

        Destroy(tree);
        Assert.True(Exists(tree));
        Frames();
        Assert.False(Exists(tree));
        Assert.Equal("a.update b.update a.late b.late a.off a.end b.off b.end", Probe.Take());
    }

    [Fact]
    public void A_copy_takes_over_what_the_live_object_shows()
    {
        var tree = Instantiate(new Template("row", Tree));
        var part = tree.Find("part")!;
        part.SetActive(false);
        part.Transform.LocalPosition = new Vec3(1, 2, 3);
        tree.Layer = 7;
        Probe.Take();

        var copy = Instantiate(tree);
        Assert.Equal("a.wake a.on", Probe.Take());
        Assert.False(copy.Find("part")!.ActiveSelf);
        Assert.Equal(new Vec3(1, 2, 3), copy.Find("part")!.Transform.LocalPosition);
        Assert.Equal(7, copy.Find("part")!.Layer);

        var bare = New("bare");
        Assert.Contains("bare", Assert.Throws<InvalidOperationException>(() => Instantiate(bare)).Message);
    }

    [Fact]
    public void A_layer_is_inherited_from_whoever_is_the_parent_now()
    {
        var root = New("root");
        var middle = New("middle", root.Transform);
        var leaf = New("leaf", middle.Transform);
        Assert.Equal(Layers.Default, leaf.Layer);

        root.Layer = 7;
        Assert.Equal(7, leaf.Layer);
        middle.Layer = 3;
        Assert.Equal(3, leaf.Layer);
        root.Layer = 5;
        Assert.Equal(3, leaf.Layer);
        leaf.Transform.SetParent(root.Transform);
        Assert.Equal(5, leaf.Layer);
        leaf.Transform.SetParent(null);
        Assert.Equal(Layers.Default, leaf.Layer);
    }

    [Fact]
    public void Updates_may_make_move_switch_off_and_destroy_objects()
    {
        Probe Add(string name)
        {
            var probe = New(name).Add<Probe>();
            probe.Label = name;
            return probe;
        }

        Probe first = Add("a"),
            second = Add("b"),
            third = Add("c");
        first.Update = () =>
        {
            first.Update = null;
            DestroyNow(second.Object);
            third.Object.SetActive(false);
            third.Transform.SetParent(first.Transform);
            Add("d");
        };
        Probe.Take();
        Frames(2);
        Assert.Equal(
            "a.start b.start c.start a.update b.off b.end c.off ?.wake ?.on d.start a.late d.late a.update d.update a.late d.late",
            Probe.Take()
        );
    }

    [Fact]
    public void A_hook_that_throws_keeps_no_other_from_running()
    {
        var bad = Instantiate(new Template("bad", o => o.Add<Probe>().Label = "x!"));
        New("good").Add<Probe>().Label = "y";
        Frames();
        DestroyNow(bad);
        Assert.Equal("x!.wake x!.on ?.wake ?.on x!.start y.start x!.update y.update x!.late y.late x!.off x!.end", Probe.Take());
        Assert.Equal(7, ClaimErrors().Count);
    }

    [Fact]
    public void Low_update_orders_come_first()
    {
        New("late").Add<Probe>().Label = "late";
        New("early").Add<EarlyProbe>().Label = "early";
        Frames();
        Assert.EndsWith("early.update late.update early.late late.late", Probe.Take());
    }

    [Fact]
    public void Routines_wait_nest_and_clean_up()
    {
        var owner = New("owner").Add<Probe>();
        var log = new List<string>();

        IEnumerator Inner()
        {
            log.Add($"inner {Clock.Frame}");
            yield return null;
            log.Add($"inner {Clock.Frame}");
        }

        IEnumerator Outer()
        {
            try
            {
                yield return Inner();
                yield return Wait.EndOfFrame;
                log.Add($"end {Clock.Frame}");
                yield return Wait.Seconds(0.05f);
                log.Add($"time {Clock.Frame}");
                yield return Task.FromException(new InvalidOperationException("task"));
                log.Add("never");
            }
            finally
            {
                log.Add("finally");
            }
        }

        var routine = owner.Run(Outer());
        Frames(5);
        Assert.Equal(["inner 0", "inner 1", "end 1", "time 3", "finally"], log);
        Assert.True(routine.Done);
        Assert.Contains("task", Assert.Single(ClaimErrors()));

        log.Clear();
        owner.Run(Outer());
        owner.Object.SetActive(false);
        Assert.Equal("finally", log[^1]);
    }

    [Fact]
    public void A_single_load_ends_the_old_scenes_before_the_new_one_wakes()
    {
        ExpectError("There is no scene");
        Scenes.Register("Assets/Scenes/One.scene", () => New("one").Add<Probe>().Label = "one");
        Scenes.Register("Assets/Scenes/Two.scene", () => New("two").Add<Probe>().Label = "two");
        Scenes.Load("Assets/Scenes/One.scene", true).FinishNow();
        var old = FindByName("one")!;
        var kept = New("kept");
        KeepAcrossScenes(kept);
        old.Get<Probe>()!.Update = () => Scenes.Load("Assets/Scenes/Two.scene", true).FinishNow();
        Frames();

        Assert.Equal("one.wake one.on one.start one.update one.off one.end two.wake two.on two.start two.late", Probe.Take());
        Assert.False(Exists(old));
        Assert.True(Exists(kept));
        Assert.Equal("Two", Assert.Single(Scenes.All).Name);

        var missing = Scenes.Load("Assets/Scenes/../Two.scene", false);
        Frames(2);
        Assert.Equal(Status.Failed, missing.Status);

        var waiting = Scenes.Load("Assets/Scenes/One.scene", false, activate: false);
        Frames(3);
        Assert.Equal(0.9f, waiting.Progress);
        waiting.Activate();
        Frames();
        Assert.Equal((1f, true), (waiting.Progress, waiting.Scene!.IsLoaded));
    }

    [Fact]
    public void Last_hooks_may_destroy_make_and_move_objects()
    {
        Probe Add(string name, Transform? parent = null)
        {
            var probe = New(name, parent).Add<Probe>();
            probe.Label = name;
            return probe;
        }

        var a = Add("a");
        var b = Add("b", a.Transform);
        Add("c", a.Transform);
        b.Object.Add<Probe>().Label = "b2";
        b.Last = () =>
        {
            DestroyNow(b);
            DestroyNow(b.Object);
            Assert.Throws<InvalidOperationException>(() => b.Transform.SetParent(null));
        };
        Probe.Take();
        DestroyNow(a.Object);
        Assert.Equal("a.off a.end b.off b.end b2.off b2.end c.off c.end", Probe.Take());
        Assert.Throws<InvalidOperationException>(() => New("late", a.Transform));

        // Two scenes unload at once, and the second one's destroy hook creates an object in the active scene, which is the first.
        Scenes.Register("Assets/Scenes/One.scene", static () => { });
        Scenes.Register("Assets/Scenes/Two.scene", () => Add("d").Last = () => New("left behind"));
        Scenes.Load("Assets/Scenes/One.scene", true).FinishNow();
        Scenes.Load("Assets/Scenes/Two.scene", false).FinishNow();
        var first = Scenes.Active;
        Scenes.Load("Assets/Scenes/One.scene", true).FinishNow();
        Assert.Empty(first.Roots);
    }

    [Fact]
    public void Other_scenes_do_not_disturb_a_scene_with_random_numbers_of_its_own()
    {
        static List<float> Draw(bool disturbed)
        {
            EngineHost.Reset();
            var drawn = new List<float>();
            Scenes.Register("Assets/Scenes/Battle.scene", () => New("battle").Add<Probe>().Update = () => drawn.Add(Rng.Value()));
            var battle = Scenes.Load("Assets/Scenes/Battle.scene", false);
            battle.FinishNow();
            battle.Scene!.Random = new RandomStream(5);
            if (disturbed)
            {
                New("sparks").Add<ParticleEmitter>();
                New("guest").Add<Probe>().Update = () => Rng.Value();
            }
            Frames(20);
            return drawn;
        }
        Assert.Equal(Draw(false), Draw(true));
    }

    [Fact]
    public void A_scene_may_build_objects_that_are_kept()
    {
        Scenes.Register(
            "Assets/Scenes/One.scene",
            static () =>
            {
                var kept = New("kept");
                KeepAcrossScenes(kept);
                kept.Add<Probe>().Label = "kept";
            }
        );
        Scenes.Load("Assets/Scenes/One.scene", true).FinishNow();
        Assert.Equal("kept.wake kept.on", Probe.Take());
    }

    [Fact]
    public void Objects_get_their_last_hooks_when_the_game_quits()
    {
        var probe = New("a").Add<Probe>();
        probe.Update = App.Quit;
        App.Quitting += () => Probe.Log.Add("quit");
        EngineHost.Run();
        Assert.EndsWith("?.late quit ?.off ?.end", Probe.Take());
    }

    [Fact]
    public void A_builder_that_fails_leaves_nothing_behind()
    {
        ExpectError("half");
        Scenes.Register("Assets/Scenes/Bad.scene", static () => throw new FormatException(New("half").Name));
        var load = Scenes.Load("Assets/Scenes/Bad.scene", false);
        load.FinishNow();
        Assert.Equal((Status.Failed, 1), (load.Status, Scenes.All.Count));

        var roots = Scenes.Active.Roots.Count;
        Assert.Throws<FormatException>(() => Instantiate(new Template("bad", static o => throw new FormatException(o.Name))));
        Assert.Equal(roots, Scenes.Active.Roots.Count);
    }

    [Fact]
    public void Places_follow_their_parents()
    {
        var parent = New("parent").Transform;
        var child = New("child", parent).Transform;
        child.LocalPosition = new Vec3(1, 0);
        parent.LocalRotation = Rotation.FromDegrees(90);
        parent.LocalScale = new Vec3(2, 2, 1);
        parent.LocalPosition = new Vec3(10, 0, 5);
        Assert.True(child.Position == new Vec3(10, 2, 5));

        child.SetParent(null);
        Assert.True(child.Position == new Vec3(10, 2, 5));
        Assert.True(child.LocalScale == new Vec3(2, 2, 1));

        var frame = NewUi("frame").Rect.Place(Vec2.Zero, Vec2.Zero, new Vec2(200, 100));
        var corner = New("corner", frame).Rect;
        corner.Place(Vec2.One, new Vec2(-10, -10), new Vec2(20, 20));
        Assert.True(corner.LocalPosition == new Vec3(90, 40));
        frame.SizeDelta = new Vec2(400, 100);
        Assert.True(corner.LocalPosition == new Vec3(190, 40));
        Assert.Equal(new Vec2(380, 80), New("filled", frame).Rect.Fill(10).Size);
    }

    [Fact]
    public void What_the_opener_sets_is_there_when_a_box_starts()
    {
        static string Click(bool setBeforeStart)
        {
            var box = New("box").Add<Box>();
            if (setBeforeStart)
                box.Clicked += () => box.Log += "handled ";
            Frames();
            if (!setBeforeStart)
                box.Clicked = () => box.Log += "handled ";
            box.Clicked!();
            return box.Log;
        }
        Assert.Equal("handled closed", Click(true));
        Assert.Equal("handled ", Click(false));
    }

    /// <summary>A message box adds its own closing to the handlers that it finds.</summary>
    private sealed class Box : Component
    {
        public Action? Clicked;
        public string Log = "";

        protected internal override void OnStart() => Clicked += () => Log += "closed";
    }
}
