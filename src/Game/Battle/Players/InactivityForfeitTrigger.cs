/// <summary>Warns an inactive local player, and then asks the server to forfeit until it does or the player is back.</summary>
public sealed class InactivityForfeitTrigger(PlayerGo player)
{
    /// <summary>
    /// Seconds that must pass after the last warning, even if the forfeit time has been reached
    /// already.
    /// </summary>
    private const float MinTimeSinceLastWarningBeforeForfeit = 3;
    private const float ForfeitAttemptPeriod = 5;
    private const float WarningMessageDuration = 3;

    /// <summary>
    /// The idle time seen by the previous update. A smaller value now means that the player has
    /// acted.
    /// </summary>
    private float _lastTimerValue;
    private float _timeSinceLastWarning;
    private float _forfeitAttemptTimer;

    /// <summary>Stays true after the first attempt, also when the player comes back.</summary>
    public bool Triggered { get; private set; }
    public int NextWarningIdxToShow { get; private set; }

    /// <summary>
    /// Without settings the count reads as 0, so this is true.
    /// </summary>
    public bool AllWarningsHaveBeenShown() =>
        NextWarningIdxToShow >= (player.Activity.InactivitySettings?.InactivityWarningTimes.Count ?? 0);

    public void Update()
    {
        if (!player.Activity.IsBattleRunning || player.Activity.InactivitySettings is not { } settings)
            return;
        var inactiveFor = player.UserActivityTimer.UnscaledTimeSinceLastInteraction;
        // With 20 seconds stored and 0.1 measured, the player is back: the warnings start again
        // from the first.
        if (inactiveFor < _lastTimerValue)
        {
            OnTimerReset();
            return;
        }

        _lastTimerValue = inactiveFor;
        // Shows at most one warning per update, and the forfeit branch is reached only when none
        // is left.
        if (!AllWarningsHaveBeenShown())
        {
            if (inactiveFor >= settings.InactivityWarningTimes[NextWarningIdxToShow])
                ShowWarning();
        }
        else if (inactiveFor >= settings.InactivityForfeitTime && _timeSinceLastWarning >= MinTimeSinceLastWarningBeforeForfeit)
        {
            // The timer starts at zero, so the first attempt is immediate; later ones follow about
            // five seconds apart while the player stays idle.
            if (_forfeitAttemptTimer <= 0)
                AttemptForfeit();
            else
                _forfeitAttemptTimer -= Clock.UnscaledDelta;
        }
        _timeSinceLastWarning += Clock.UnscaledDelta;
    }

    private void OnTimerReset()
    {
        NextWarningIdxToShow = 0;
        _lastTimerValue = 0;
        _timeSinceLastWarning = 0;
        _forfeitAttemptTimer = 0;
    }

    private void ShowWarning()
    {
        Log.Player.Warning($"Showing warning for inactivity ({_lastTimerValue}s) for player {player.SyncedObjectId}, team {player.Team}");
        player.ClientLevelScene?.UiEvents.Display(UiEvent.Default(player.Team, "gm:inactivity_forfeit_warning", WarningMessageDuration));
        _timeSinceLastWarning = 0;
        NextWarningIdxToShow++;
    }

    private void AttemptForfeit()
    {
        Log.Player.Warning(
            $"Attempting to forfeit due to inactivity ({_lastTimerValue}s) for player {player.SyncedObjectId}, team {player.Team}"
        );
        player.SendInactivityForfeitCmd();
        _forfeitAttemptTimer = ForfeitAttemptPeriod;
        // Set whatever SendInactivityForfeitCmd returns.
        Triggered = true;
    }
}
