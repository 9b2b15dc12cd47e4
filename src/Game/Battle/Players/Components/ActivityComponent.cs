/*
 * Decides whether a player's inactivity may end the battle for their team, on both sides of the
 * connection. The client sets up a trigger once, updates it and can send a forfeit command; the
 * server checks that command against its own activity timer before it tells the game mode. Both
 * sides depend on the same configuration switch, on the mode's descriptor and on the player not
 * being a bot.
 */
using Proto;
using static PlayerGo;

/// <summary>Notices players who do nothing, and gives up for them.</summary>
public sealed class ActivityComponent(PlayerGo player) : PlayerComponentBase(player)
{
    /// <summary>
    /// Stays null where forfeits do not apply, which turns UpdateInactivityForfeit into a no-op.
    /// </summary>
    private InactivityForfeitTrigger? _inactivityForfeit;

    public UserActivityTimer UserActivityTimer { get; } = new(player);

    /// <summary>Part of the game result. Actions are not counted, so it is always false.</summary>
    public bool WasUserActive => false;

    /// <summary>On a client: whether it has asked to forfeit at least once.</summary>
    public bool TriggeredInactivityForfeit => _inactivityForfeit?.Triggered ?? false;
    public bool ExecutedInactivityForfeit { get; private set; }

    /// <summary>Null unless the configuration switches inactivity forfeits on.</summary>
    internal DynamicMetaGameSetup.Types.InactivityForfeiting? InactivitySettings =>
        _player.LevelScene.GameConfiguration?.DynamicMetaGameSetup?.InactivityForfeiting is { MasterSwitch: true } settings
            ? settings
            : null;

    /// <summary>Whether time counts as inactivity now.</summary>
    internal bool IsBattleRunning => !_player.IsPaused && _player.LevelGo.GameMode?.LevelPhase.CurrentPhase == LevelPhase.Phase.Running;

    private bool UsesInactivityForfeit =>
        !_player.IsBot && InactivitySettings is not null && _player.LevelGo.GameMode?.Descriptor?.UsesInactivityForfeit() == true;

    public void SetUpInactivityForfeit()
    {
        if (CanTriggerInactivityForfeit())
            _inactivityForfeit = new InactivityForfeitTrigger(_player);
    }

    /// <summary>
    /// The final "or" joins two patterns, not two conditions, so all five conditions must hold.
    /// </summary>
    public bool CanTriggerInactivityForfeit() =>
        _player.IsClient
        && _player.IsLocalPlayer
        && UsesInactivityForfeit
        && _player.LevelScene is IClientLevelScene { IsObserver: false }
        && DebugGlobals.DevLaunchMechanism is DevLaunchMechanism.Default or DevLaunchMechanism.ForceRemoteServer;

    public bool CanExecuteInactivityForfeit() => _player.IsServer && UsesInactivityForfeit;

    public bool SendInactivityForfeitCmd()
    {
        _player.AssertIsClient();
        if (!CanTriggerInactivityForfeit())
            return false;
        _player.BuildCommand(CmdInactivityForfeit).Send();
        return true;
    }

    /// <summary>
    /// The client's word is not enough: with a limit of 60 seconds, a command at 59 is refused and
    /// one at 60 goes through. The settings cannot be null after the first check, because
    /// UsesInactivityForfeit requires them.
    /// </summary>
    public bool OnInactivityForfeitCmd()
    {
        _player.AssertIsServer();
        if (
            !CanExecuteInactivityForfeit()
            || UserActivityTimer.UnscaledTimeSinceLastInteraction < InactivitySettings!.InactivityForfeitTime
        )
            return false;
        Log.Player.Warning($"Player {_player.SyncedObjectId}, Team {_player.Team} executing inactivity forfeit");
        _player.GameMode.OnInactivityForfeit(_player.Team);
        ExecutedInactivityForfeit = true;
        return true;
    }

    public void UpdateInactivityForfeit() => _inactivityForfeit?.Update();
}
