using LevelUi;

/// <summary>How a client shows the clock and its warnings.</summary>
public sealed partial class GameTimers
{
    /// <summary>How long the offer to continue may stay open; -1 unless the clock goes on running out behind it.</summary>
    public float GetTimeForContinueModal()
    {
        _levelGo.AssertIsClient();
        if (
            _chosenRules is not { RespectTimeScaling: false, RespectPauseMode: false, EnableTimesUp: true }
            || ClientGameModeTimer is not { } timer
        )
            return -1;
        var left = CountsUp ? _targetTime - timer.Value : timer.Value - _targetTime;
        return left > 0 ? left : -1;
    }

    /// <summary>The latest appear or disappear time that was reached decides; before the first, the opposite of what it will do holds.</summary>
    public bool CalculateShouldShowTimer()
    {
        if (_chosenRules is not { ShowTimer: true } rules || ClientGameModeTimer is not { } timer)
            return false;
        var (lastAppear, nextAppear) = FindNeighbours(rules.AppearTimes, timer.Value);
        var (lastDisappear, nextDisappear) = FindNeighbours(rules.DisappearTimes, timer.Value);
        if (float.IsFinite(lastAppear) || float.IsFinite(lastDisappear))
            return lastAppear >= lastDisappear;
        return nextDisappear < nextAppear || float.IsInfinity(nextAppear);
    }

    public void SetShowTimer(bool show)
    {
        if (show == _showTimer)
            return;
        _showTimer = show;
        _levelGo.ClientLevelScene?.LevelUi?.SetVisible(LevelUiMaster.Element.LevelTimer, show, "gametimers");
    }

    public void ShowWarning(GameTimerRulesDef.WarningDef warning)
    {
        if (warning.WarningDisplay != GameTimerRulesDef.WarningDef.DisplayType.UiEvent)
            throw new ArgumentOutOfRangeException(nameof(warning), warning.WarningDisplay, null);
        var args = Array.ConvertAll(warning.DisplayValues ?? [], UiEventArg.IntValue);
        _levelGo.ClientLevelScene?.UiEvents.Display(
            UiEvent.Default(CombatMaths.TeamId.Everyone, warning.DisplayTextKey, warning.Duration, args)
        );
    }

    private void UpdateDisplay(float value)
    {
        SetShowTimer(CalculateShouldShowTimer());
        if (_showTimer)
            _levelGo.ClientLevelScene?.LevelUi?.LevelTimerUi().SetTimeMMSS(value);
        foreach (var warning in _chosenRules?.Warnings ?? [])
        {
            if (TimerCrossedThreshold(_clientPrevTimerValue, value, warning.Time))
                ShowWarning(warning);
        }
    }

    /// <summary>The last time reached and the next one to come, negated when counting down so that later is always greater.</summary>
    private (float Last, float Next) FindNeighbours(float[]? times, float value)
    {
        var last = float.NegativeInfinity;
        var next = float.PositiveInfinity;
        foreach (var time in times ?? [])
        {
            var position = CountsUp ? time : -time;
            if (HasReached(value, time))
                last = MathF.Max(last, position);
            else
                next = MathF.Min(next, position);
        }
        return (last, next);
    }
}
