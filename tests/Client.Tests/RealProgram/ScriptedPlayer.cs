using System.Collections;
using System.Reflection;
using Brightoak.Desktop;
using Session;

/// <summary>Sits inside the real program, looks at its screens and works the system's mouse. It reports to the test on the standard output.</summary>
internal sealed partial class ScriptedPlayer
{
    private const int FramesPerDrawing = 100;

    // Not a coroutine of the engine, since those end with their scene.
    private readonly Stack<IEnumerator> _steps = [];
    private SystemMouse _mouse = null!;
    private bool _isFast;
    private (int Second, string Place) _reported;

    private static Init Root => Init.Instance;

    private static bool IsLoading =>
        !Init.IsItSasfe || !Root.Player.IsLoggedIn || Root.IsLoadingScene() || Root.LoadingScreen.IsVisible && !Root.IsModalOpen();

    private static bool IsInMenu => !IsLoading && Scenes.Active.Path == Globals.MAINMENU_SCENE_PATH;

    private static string Place =>
        !Init.IsItSasfe
            ? "Starting"
            : (Root.GetTopModal(true)?.GetType().Name ?? Path.GetFileNameWithoutExtension(Scenes.Active.Path))
                + (TutorialRunner.Instance?.TutorialInProgress() is true ? "+tutorial" : "");

    /// <param name="script">The name of one of the scripts, and for <see cref="PlayOn"/> a seed.</param>
    public static void Start(string script)
    {
        var player = new ScriptedPlayer();
        MainThread.Post(() =>
        {
            player._mouse = new SystemMouse();
            player._steps.Push(
                script.Split(' ') switch
                {
                    [nameof(PlayToTheMenu)] => player.PlayToTheMenu(),
                    [nameof(PlayEveryMode)] => player.PlayEveryMode(),
                    [nameof(PlayOn), var seed] => player.PlayOn(new Random(int.Parse(seed))),
                    _ => throw new ArgumentException($"There is no script {script}"),
                }
            );
            player.RunFrame();
        });
    }

    public static void Report(string line) => Console.WriteLine(GameProcess.ReportPrefix + line);

    /// <summary>Waits for game time, and for at least one frame.</summary>
    public static IEnumerator Pause(float seconds)
    {
        var end = Clock.UnscaledTime + seconds;
        do yield return null;
        while (Clock.UnscaledTime < end);
    }

    private static IEnumerator Until(Func<bool> condition)
    {
        while (!condition())
            yield return null;
    }

    /// <summary>Lets the game run as fast as the machine can, and draws only a frame now and then.</summary>
    private void FastForward(IHttpTransport transport)
    {
        _isFast = true;
        typeof(Clock)
            .GetProperty("Source", BindingFlags.Static | BindingFlags.NonPublic)!
            .SetValue(null, new LockStepClock(Clock.RealTime));
        SessionClient.Transport = transport;
    }

    private void RunFrame()
    {
        MainThread.Post(RunFrame);
        var now = ((int)Clock.UnscaledTime, Place);
        if (now != _reported)
            Report($"time {now.Item1} {now.Place}");
        _reported = now;

        if (_isFast)
        {
            // Art, maps and battle servers take real time.
            if (now.Place == nameof(MatchMakingModal) || ClientLevelScene.FindCurrentClientScene() is { IsRemoteServer: true })
                Thread.Sleep(TimeSpan.FromSeconds(SteppedClock.BattleStep));
            else if (IsLoading)
                Thread.Sleep(10);
            EngineHost.SkipsDrawing = Clock.Frame % FramesPerDrawing != 0;
        }

        while (_steps.TryPeek(out var step))
        {
            if (!step.MoveNext())
                _steps.Pop();
            else if (step.Current is IEnumerator inner)
                _steps.Push(inner);
            else
                return;
        }
        App.Quit();
    }
}
