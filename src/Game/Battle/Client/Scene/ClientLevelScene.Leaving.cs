using System.Collections;
using Brightoak.UI;
using Proto.Api.Session;
using Proto.Matchmaker;
using Session;
using ClientErrorCode = ErrorBroker.ClientErrorCode;
using ConnectState = Network.ClientEndpoint.ConnectState;

// A connection that breaks in mid-battle, leaving, and teardown.
public sealed partial class ClientLevelScene
{
    /// <summary>Lets stream errors through, for developers.</summary>
    public static bool DevNetworkErrors { get; set; }

    /// <summary>Goes back to the previous scene. Further calls do nothing.</summary>
    public void CleanExit()
    {
        if (_status == Status.Leaving)
            return;
        EngineLog.Write(LogLevel.Log, "CLEAN EXIT TRIGGERED\n" + Environment.StackTrace);
        _status = Status.Leaving;
        // The session server knows why an online battle ended without a result.
        if (IsRemoteServer)
            Init.Instance.Player.SetPendingNotifications();
        Init.Instance.GameActions.Queue(new GameActionPopSceneStackAndLoadAndWait());
        Init.Instance.GameActions.Start(false);
    }

    public void DisconnectFromServer()
    {
        EngineLog.Write(LogLevel.Log, "disconnecting from server");
        _disconnectRequested = true;
        _netClient?.Disconnect();
    }

    public void AddNetworkErrorModalToQueue(ClientErrorCode code, string devMessage) =>
        Init.Instance.GameActions.Queue(
            new GameActionCreateModal(() => ErrorBroker.ReportClientError(code, _podName ?? "", devMessage), true)
        );

    /// <summary>
    /// Asks the session server for the match again. If it still runs, the battle is reloaded; otherwise the scene leaves.
    /// </summary>
    public void ReconnectToMatch(ClientErrorCode code, string devMessage)
    {
        EngineLog.Write(
            LogLevel.Warning,
            $"Attempting to reconnect to the match. Code={code}. Dev msg={devMessage}. Scene pop triggered={_status == Status.Leaving}"
        );
        if (_status != Status.Running)
            return;
        _status = Status.Reconnecting;
        var init = Init.Instance;
        init.GameActions.Queue(
            new GameActionWaitForServer<ApiCall<ReconnectMatchRequest, ReconnectMatchResponse>>(
                init.Player.SessionClient.ReconnectToMatch(new ReconnectMatchRequest()),
                (call, _) => OnReconnectReply(call.Response?.Assignment),
                (_, _) => OnReconnectReply(null)
            )
        );
        init.GameActions.Start(true);
    }

    protected override void OnAppPaused(bool paused)
    {
        if (!paused)
            _lastFocusEventAt = Clock.TimeSinceSceneLoad;
    }

    // A scene is deactivated before it is unloaded, while what it has borrowed from the game's pools still exists.
    protected override void OnDisabled()
    {
        SkeletonAnimations.RemoveAll();
        Effects.ReturnAll();
    }

    protected override void OnDestroyed()
    {
        if (_netClient is { State: not ConnectState.NOT_CONNECTED })
            _netClient.Disconnect();
        ReleaseUntakenLoader();
        foreach (
            var request in (ReadOnlySpan<string>)
                ["FastForward", GameSpeedRequest, PlaybackSpeedButton.TimeScaleRequest, LastBlow.TimeScaleRequest]
        )
            GameTimeManager.Instance.CancelTimeScale(request);
        Log.LevelLoader.Log("Client: " + SyncedObjectPool.GetDebugStats());
        CrashReports.SetCustomKey("pod_id", "");
        if (_instance == this)
            _instance = null;
        Init.ClientInterface?.IsInLevelScene = false;
        if (!Init.IsItSasfe)
            return;

        GlobalAudioHandler.Instance?.SetTransitionState(onEnter: false, cleanUp: true);
        GlobalAudioHandler.Instance?.CloseIngameBanks();
        _levelTutorialRunner.SetTutorialStep(null, true);
        _levelTutorialRunner.CloseAllMsgBoxes();
        if (IsCurrentClientScene)
            Init.ClientInterface!.CloseSettingsModal();
        // From here on it draws over the loading screen.
        ZQFloatingTextManager.Instance?.EndSceneTexts();
        ZQFloatingTextManager.Instance?.ResetCameraToDefault();
    }

    /// <summary>Nothing more will come. A live endpoint that still has its transport connects again by itself and resumes the battle.</summary>
    private bool HasLostBattle =>
        HasLostConnection && (IsObserver || _netClient is not { State: ConnectState.DISCONNECTED, Transport: not null });

    /// <summary>Reads what the server has sent. Returns false if the rest of the frame must be skipped.</summary>
    private bool UpdateConnection()
    {
        if (_netClient is null)
            return true;
        try
        {
            _netClient.UpdateNetwork();
        }
        catch (Exception error) when (error is NetworkStreamException or IOException)
        {
            _netClient.Disconnect();
            if (DevNetworkErrors)
                throw;
            OnStreamError(error);
            return false;
        }
        if (!_asyncInitDone || !HasLostBattle)
            return true;
        if (_status != Status.Running)
            return _netClient.State != ConnectState.CONNECT_FAILED;

        if (IsObserver)
            CleanExit();
        else if (!_disconnectRequested && GameMode.LevelPhase.ClientsShadowedServerPhase != LevelPhase.Phase.Done)
            OnConnectionLost();
        return _status != Status.Reconnecting;
    }

    private void OnStreamError(Exception error)
    {
        if (!IsCurrentClientScene)
            return;
        Log.Init.Log("Disconnect! " + DisconnectText);
        Log.Init.Error($"{error.GetType().Name}: {error.Message}. Callstack: {error.StackTrace}");
        CrashReports.LogException(error);
        ReconnectToMatch(
            IsEmbeddedServer ? ClientErrorCode.LocalSyncError : ClientErrorCode.SyncError,
            $"{error.Message}, {DisconnectText}"
        );
    }

    /// <summary>The endpoint has given up, or the server has refused to let it back in.</summary>
    private void OnConnectionLost()
    {
        var sinceFocus = Clock.TimeSinceSceneLoad - _lastFocusEventAt;
        var suspended = sinceFocus < 1 && IsRemoteServer;
        Log.Init.Log($"Seconds since last focus event: {sinceFocus}, suspend flag {suspended}");
        Log.Init.Log("Disconnect! " + DisconnectText);
        CrashReports.Report($"Client disconnected from server. Due to app suspension {suspended}");
        if (suspended)
            Log.Init.Log("Disconnecting from multiplayer session because application had lost focus for too long");
        ReconnectToMatch(
            ClientErrorCode.ConnectionToMultiplayerServerLost,
            $"{(suspended ? "(OnApplicationFocus) " : "")}Net client state {_netClient!.State}. {DisconnectText}"
        );
    }

    private void OnReconnectReply(PlayerAssignment? assignment)
    {
        if (!Exists(this) || _status == Status.Leaving)
            return;
        if (assignment?.Assignment is null)
        {
            CleanExit();
            return;
        }
        _status = Status.Leaving;
        var loadingScreenArgs = new LoadingScreen.StartArgs
        {
            HintOverride = new Hints.Hint { LocalizedBody = LocalizationEntries.UI_RECONNECTING },
        };
        Init.Instance.Run(ReloadRoutine(Object.Scene, assignment, ClientFlow, loadingScreenArgs));
    }

    private static IEnumerator ReloadRoutine(
        Scene scene,
        PlayerAssignment assignment,
        GameModeClientFlow? flow,
        LoadingScreen.StartArgs loadingScreenArgs
    )
    {
        yield return Wait.EndOfFrame;
        if (Exists(scene))
        {
            foreach (var root in scene.Roots)
                root.SetActive(false);
            Scenes.Unload(scene);
        }
        yield return Wait.EndOfFrame;
        LoadScene(assignment, flow, loadingScreenArgs);
    }
}
