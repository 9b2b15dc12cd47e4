using Proto;

// A player who stops playing forfeits. The client asks for it; the server agrees only if it has seen no action for as long.
public sealed partial class PlayerGo
{
    public UserActivityTimer UserActivityTimer { get; }

    /// <summary>Part of the game result. Actions are not counted, so it is always false.</summary>
    public bool WasUserActive => false;

    /// <summary>On a client: whether it has asked to forfeit at least once.</summary>
    public bool TriggeredInactivityForfeit => _inactivityForfeit?.Triggered ?? false;
    public bool ExecutedInactivityForfeit { get; private set; }

    /// <summary>Null unless the configuration switches inactivity forfeits on.</summary>
    internal DynamicMetaGameSetup.Types.InactivityForfeiting? InactivitySettings =>
        LevelScene.GameConfiguration?.DynamicMetaGameSetup?.InactivityForfeiting is { MasterSwitch: true } settings ? settings : null;

    /// <summary>Whether time counts as inactivity now.</summary>
    internal bool IsBattleRunning => !IsPaused && _levelGo.GameMode?.LevelPhase.CurrentPhase == LevelPhase.Phase.Running;

    private bool UsesInactivityForfeit =>
        !IsBot && InactivitySettings is not null && _levelGo.GameMode?.Descriptor?.UsesInactivityForfeit() == true;

    public void SetUpInactivityForfeit()
    {
        if (CanTriggerInactivityForfeit())
            _inactivityForfeit = new InactivityForfeitTrigger(this);
    }

    public bool CanTriggerInactivityForfeit() =>
        IsClient
        && IsLocalPlayer
        && UsesInactivityForfeit
        && LevelScene is IClientLevelScene { IsObserver: false }
        && DebugGlobals.DevLaunchMechanism is DevLaunchMechanism.Default or DevLaunchMechanism.ForceRemoteServer;

    public bool CanExecuteInactivityForfeit() => IsServer && UsesInactivityForfeit;

    public bool SendInactivityForfeitCmd()
    {
        AssertIsClient();
        if (!CanTriggerInactivityForfeit())
            return false;
        BuildCommand(CmdInactivityForfeit).Send();
        return true;
    }

    public bool OnInactivityForfeitCmd()
    {
        AssertIsServer();
        if (
            !CanExecuteInactivityForfeit()
            || UserActivityTimer.UnscaledTimeSinceLastInteraction < InactivitySettings!.InactivityForfeitTime
        )
            return false;
        Log.Player.Warning($"Player {SyncedObjectId}, Team {Team} executing inactivity forfeit");
        GameMode.OnInactivityForfeit(Team);
        ExecutedInactivityForfeit = true;
        return true;
    }
}
