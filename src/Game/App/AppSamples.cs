namespace Brightoak;

/// <summary>Sample states that need the running game. Each logs in with a throw-away account, enters the main menu and then opens its screen.</summary>
public static class AppSamples
{
    private static readonly List<(string Name, string Account, Action Open)> s_all = [];
    private static Action? s_open;

    static AppSamples() =>
        EngineHost.OnReset(static () =>
        {
            s_all.Clear();
            s_open = null;
            PrepareAccount = null;
            IsActive = IsOpen = false;
        });

    /// <summary>Starts a temporary server with the named sample account and makes the game log in to it. The program sets this.</summary>
    public static Action<string>? PrepareAccount { get; set; }

    /// <summary>True from the start of a sample on. Pop-ups that would cover the sample should stay away.</summary>
    public static bool IsActive { get; private set; }

    /// <summary>True once the sample has opened its screen.</summary>
    public static bool IsOpen { get; private set; }

    public static IReadOnlyList<(string Name, string Account, Action Open)> All => s_all;

    /// <summary>Adds a sample to <see cref="DevScenes"/>.</summary>
    /// <param name="account">The name of a sample account: Fresh, Newcomer, AfterIntro, MidGame or Veteran.</param>
    public static void Add(string name, Action open, string account = "MidGame")
    {
        s_all.Add((name, account, open));
        DevScenes.Add(
            name,
            () =>
            {
                PrepareAccount!(account);
                DebugGlobals.EnableTutorials = false;
                IsActive = true;
                s_open = open;
                Scenes.Load(Globals.INIT_SCENE_PATH, true);
            }
        );
    }

    /// <summary>Called by the Start scene after it has queued the main menu.</summary>
    public static void QueueOpen(GameActionSequencer actions)
    {
        if (s_open is not { } open)
            return;
        s_open = null;
        actions.Queue(
            new GameActionCallback(_ =>
            {
                open();
                IsOpen = true;
            })
        );
    }
}
