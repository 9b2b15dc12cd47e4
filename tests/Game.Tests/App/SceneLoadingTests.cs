/// <summary>
/// Drives scene loading through Init with made-up scenes and checks the loading screen, the scene
/// stack, preloading and restarts. The constructor registers a builder for each of three scene
/// paths; a builder notes its path in _built and puts a Root on a canvas, whose readiness and
/// progress the test controls. Tests therefore set _nextState before a scene is built, start a
/// load, and let frames pass until Settle sees the load finished.
/// </summary>
public sealed class SceneLoadingTests : GameTest
{
    private sealed class Root : SceneRoot
    {
        public InitCompleteResult State = InitCompleteResult.Ready;
        public float Progress = 1;

        public override float InitProgress => Progress;

        public override InitCompleteResult IsAsyncInitComplete() => State;
    }

    private const string Menu = Globals.MAINMENU_SCENE_PATH,
        Level = Globals.LEVEL_SCENE_PATH,
        Result = Globals.LEVEL_COMPLETED_SCENE_PATH;

    private readonly Init _init;
    private readonly List<string> _built = [];
    private SceneRoot.InitCompleteResult _nextState = SceneRoot.InitCompleteResult.Ready;

    public SceneLoadingTests()
    {
        _init = TestRoot.Make();
        foreach (var path in (string[])[Menu, Level, Result])
        {
            Scenes.Register(
                path,
                () =>
                {
                    _built.Add(path);
                    // _nextState is read when the builder runs, not when it is registered, so a
                    // change affects scenes built later and leaves a Root that already exists as
                    // it was.
                    UiCanvas.Make("Root").Object.Add<Root>().State = _nextState;
                }
            );
        }
        Frames();
    }

    [Fact]
    public void LoadingScreenStaysUntilTheSceneIsReady()
    {
        _nextState = SceneRoot.InitCompleteResult.NotReady;
        // A time scale set before the load must be gone once the scene is shown, which the final
        // check for a scale of 1 proves.
        GameTimeManager.Instance.SetTimeScale("left over", 0.5f);
        Frames();
        _init.LoadScene(Level, false);
        Frames(50);
        Assert.True(_init.LoadingScreen.IsVisible && _init.IsLoadingScene());

        var root = FindFirst<Root>()!;
        root.State = SceneRoot.InitCompleteResult.Ready;
        Settle();

        Assert.Same(_init.UICamera, root.Get<UiCanvas>()!.Camera);
        Assert.Equal(1, Clock.Scale);
    }

    [Fact]
    public void TheLoadingBarNeverRunsBackwards()
    {
        _nextState = SceneRoot.InitCompleteResult.NotReady;
        _init.LoadScene(Level, false);
        Until(() => FindFirst<Root>() is not null);
        var root = FindFirst<Root>()!;
        List<UiImage> images = [];
        _init.LoadingScreen.Object.AllInChildren(images, true);
        // The bars are recognised by the name of their parent object, so renaming a track in the
        // loading screen empties this list.
        var bars = images.FindAll(static image => image.Transform.Parent!.Object.Name is "Track" or "Second track");
        var before = Widths();
        // More to draw may turn up during the wait.
        foreach (var progress in new[] { 0.2f, 0.6f, 0.4f })
        {
            root.Progress = progress;
            Frames(50);
            var now = Widths();
            Assert.All(before.Zip(now), static pair => Assert.True(pair.Second >= pair.First));
            before = now;
        }
        // Progress falls from 0.6 to 0.4 in the last step, yet a bar must still stand at 0.6. This
        // also fails when no bars were found, a case the pairwise comparison above would let pass.
        Assert.Contains(0.6f, before);

        List<float> Widths() => bars.ConvertAll(static bar => bar.Object.Rect.AnchorMax.x);
    }

    [Fact]
    public void TheSecondOfTwoLoadsWins()
    {
        _nextState = SceneRoot.InitCompleteResult.NotReady;
        _init.LoadScene(Level, false);
        _init.LoadScene(Result, false);
        // The scene built first keeps NotReady and nothing here changes that later, so Settle can
        // only return if the second load does not wait for it.
        Until(() => _built.Count == 1);
        _nextState = SceneRoot.InitCompleteResult.Ready;
        Settle();

        Assert.Equal("Init , LevelCompleted", Init.GetCurrentScenes());
        // Both loads stay on the stack, the latest first, although only the second scene ends up
        // loaded.
        Assert.Equal($"The scene stack is now: {Result},{Level}", _init.GetSceneStackString());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PreloadedMenuWakesOnceWhetherItIsUsedOrDropped(bool byPopping)
    {
        Load(Menu);
        Load(Result);
        _init.PreloadMainMenuScene();
        _init.PreloadMainMenuScene();
        Frames(5);
        // Forgetting the earlier builds means that the check below counts from here: the menu must
        // be built exactly once, despite two preload requests.
        _built.Clear();

        if (byPopping)
            _init.PopSceneStackAndLoad();
        else
            _init.LoadMainMenuScene();
        Settle();

        Assert.Equal([Menu], _built);
        Assert.Equal("Init , MainMenu", Init.GetCurrentScenes());
        Assert.Equal((Menu, Menu), (Scenes.Active.Path, _init.PeekSceneStack()));
    }

    [Fact]
    public void PoppingTheLastSceneRestartsAndDropsPendingLoads()
    {
        Load(Level);
        _init.PreloadMainMenuScene();
        _init.LoadScene(Result, false);
        // The stack holds Result above Level. This pop takes Result, and the next one takes Level
        // and leaves nothing to load.
        _init.PopSceneStack();

        _init.PopSceneStackAndLoad();
        Init.RestartGame(true);
        Assert.False(Init.IsItSasfe);
        Until(() => Init.IsItSasfe);
        var fresh = Init.Instance;
        // Ten further frames give a second restart or a leftover load the time to show itself; the
        // same Init must remain and _built must still hold only Level.
        Frames(10);

        Assert.Same(fresh, Init.Instance);
        Assert.Equal([Level], _built);
        Assert.Equal("Init", Init.GetCurrentScenes());
        Assert.Equal("false", CrashReports.CustomKeys["restarting"]);
    }

    [Fact]
    public void SceneThatFailsToBuildIsFatalError14()
    {
        // Registering the path again replaces the builder from the constructor, so the load runs
        // into the exception.
        Scenes.Register(Level, () => throw new InvalidOperationException("broken builder"));
        _init.LoadScene(Level, false);
        Frames(10);

        Assert.Equal("SomethingWentWrong", Init.GetCurrentScenes());
        List<Label> labels = [];
        FindAll(labels);
        Assert.Contains(labels, label => label.Text == "Error Code: C14");
        Assert.Contains(ClaimErrors(), error => error.Contains("broken builder"));
    }

    private void Load(string path)
    {
        _init.LoadScene(path, false);
        Settle();
    }

    /// <summary>
    /// Both conditions count, because the loading screen may still be visible when the load itself
    /// has ended.
    /// </summary>
    private void Settle() => Until(() => !_init.IsLoadingScene() && !_init.LoadingScreen.IsVisible);
}
