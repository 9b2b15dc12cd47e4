using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Brightoak;

public sealed partial class Init
{
    // Filled by static constructors, which run once per process, so the list itself is never reset.
    private static readonly List<Action> s_sessionResets = [];

    /// <summary>Registers the reset of a static that must not outlive its login. It runs whenever a root is destroyed.</summary>
    public static void OnSessionEnd(Action reset)
    {
        s_sessionResets.Add(reset);
        EngineHost.OnReset(reset);
    }

    /// <summary>Replaces every scene with a fresh Init scene. Unless <paramref name="async"/>, the old root is gone when this returns.</summary>
    public static void RestartGame(bool async)
    {
        if (s_restartLoad is not { Done: false })
        {
            CrashReports.SetCustomKey("restarting", "true");
            _isRestartingGame = true;
            TearDown(async);
            SaveGameExtensions.ForgetFailedLoad();
            Log.Init.Log($"Loading Init scene, async={async}, scenes = {SceneLoader.GetCurrentScenes()}");
            s_restartLoad = Scenes.Load(Globals.INIT_SCENE_PATH, true);
        }
        if (!async)
            s_restartLoad.FinishNow();
    }

    /// <summary>Restarts once the audio banks have finished loading.</summary>
    public static void RestartGameWithWait(bool async)
    {
        if (Exists(Instance))
            Instance.Run(WaitForAudioLoadingIsDoneAndRestart(async));
        else
            RestartGame(true);
    }

    [DoesNotReturn]
    public static void HardExit()
    {
        EngineLog.Write(LogLevel.Warning, "HardExit() called");
        App.HardExit();
    }

    /// <summary>Loads the Init scene beside a scene that was opened on its own.</summary>
    public static void LoadInitScene()
    {
        if (!Scenes.All.Any(static scene => scene.Path == Globals.INIT_SCENE_PATH))
            Scenes.Load(Globals.INIT_SCENE_PATH, false);
    }

    /// <summary>Ends all work of this root ahead of its destruction, so that nothing it started runs against the next root.</summary>
    internal void ShutDown()
    {
        _isShutDown = true;
        _gameActions?.Abandon();
        StopAll();
    }

    private static void TearDown(bool async)
    {
        Log.Init.Log($"BEGIN Tearing down game, async={async}");
        Instance?.ShutDown();
        Scenes.CancelLoads();
        foreach (var scene in Scenes.All.Reverse().Where(static scene => scene.Path != Globals.INIT_SCENE_PATH).ToList())
        {
            SceneLoader.Deactivate(scene);
            Scenes.UnloadNow(scene);
        }
        Log.Init.Log($"END Tearing down game, async={async}");
    }

    private static void CompleteRestart()
    {
        if (!_isRestartingGame)
            return;
        CrashReports.SetCustomKey("restarting", "false");
        Log.Init.Log("Completed Restart");
        _isRestartingGame = false;
    }

    private static IEnumerator WaitForAudioLoadingIsDoneAndRestart(bool async)
    {
        yield return Wait.Until(static () => GlobalAudioHandler.Instance?.IsLoadingBanksDone() ?? true);
        RestartGame(async);
    }
}
