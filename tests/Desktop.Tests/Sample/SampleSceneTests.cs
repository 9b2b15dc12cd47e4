using Brightoak.Content;
using Brightoak.Desktop.Sample;

public sealed class SampleSceneTests : PictureTest
{
    private static readonly string s_drawings = Path.Combine(Path.GetTempPath(), "brightoak-tests");

    private static Scene Load()
    {
        var load = Scenes.Load(SampleScene.Address, true);
        load.FinishNow();
        EngineHost.RunFrames(3);
        return load.Scene!;
    }

    private static void Prepare()
    {
        App.DataFolder = Directory.CreateDirectory(s_drawings).FullName;
        GameContent.Register();
        SampleScene.Register();
    }

    [Fact]
    public void The_menu_works_when_it_is_clicked_and_dragged() =>
        OnScreen(
            540,
            960,
            () =>
            {
                var mouse = new NoInput();
                Host.Start(new SteppedClock(), mouse);
                Prepare();
                Load();
                EngineHost.RunFrames(30);
                Keep("sample");

                var content = FindByName("Content")!.Rect;
                void Press(Vec2 at, bool down) => mouse.State = input => (input.MousePosition, input.Buttons) = (at, down ? 1 : 0);
                Press(new Vec2(300, 190), true);
                EngineHost.Step();
                for (var x = 300; x >= 100; x -= 20)
                {
                    Press(new Vec2(x, 190), true);
                    EngineHost.Step();
                }
                Press(new Vec2(100, 190), false);
                EngineHost.Step();
                Assert.InRange(content.AnchoredPosition.x, -400, -200);

                var sparks = FindByName("Sparks")!.Get<ParticleEmitter>()!;
                Press(new Vec2(270, 63), true);
                EngineHost.RunFrames(2);
                Assert.Equal(0, sparks.Count);
                Press(new Vec2(270, 63), false);
                EngineHost.RunFrames(8);
                Assert.Equal(60, sparks.Count);
                Keep("sample-clicked");
            }
        );

    [Fact]
    public void Two_runs_with_one_seed_are_alike()
    {
        string Story()
        {
            EngineHost.Reset();
            Prepare();
            Rng.Seed(7);
            Load();
            var meadow = FindFirst<Meadow>()!;
            var story = new System.Text.StringBuilder();
            for (var i = 0; i < 100; i++)
            {
                EngineHost.RunFrames(100);
                foreach (var figure in meadow.Figures)
                    story.Append(figure.Transform.Position).Append(figure.Transform.Child(1).Object.Get<SpriteDrawer>()!.FlipX);
            }
            return story.ToString();
        }
        Assert.Equal(Story(), Story());
    }

    [Fact]
    public void Nothing_is_left_behind_when_the_scene_is_loaded_again()
    {
        EngineHost.Reset();
        Prepare();
        List<(int, int)> counts = [];
        for (var i = 0; i < 5; i++)
        {
            Load();
            List<Component> components = [];
            FindAll(components, true);
            counts.Add((components.Count, Catalogue.LoadedCount));
        }
        Assert.Single(counts.Distinct());
    }
}
