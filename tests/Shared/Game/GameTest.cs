/// <summary>The base of tests above the engine: log channels, a seeded generator and a scripted mouse.</summary>
public abstract class GameTest : EngineTest
{
    protected GameTest()
    {
        EngineHost.StartHeadless(input: Mouse);
        Log.InitLogger();
        Rng.Seed(1);
        Scenes.Register(Globals.SWW_SCENE_PATH, SomethingWentWrong.BuildScene);
    }

    protected TestMouse Mouse { get; } = new();

    protected void Click(Component widget) => Mouse.Click(widget);

    /// <summary>The active components on and below a widget.</summary>
    protected static List<T> PartsOf<T>(Component root)
        where T : class => root.Object.AllInChildren<T>();
}
