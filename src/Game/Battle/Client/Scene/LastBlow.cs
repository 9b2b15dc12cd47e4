/// <summary>Slows the moment in which the last enemy falls. For battles without other players, whose clocks must agree.</summary>
public sealed class LastBlow
{
    public const string TimeScaleRequest = "LastBlow";

    private const float Slowness = 0.3f;

    // Seconds of real time.
    private const float Length = 0.6f;
    private const float ReturnTime = 0.4f;

    private float _endsAt;
    private bool _wasOver;

    public void Update(GameModeBase gameMode, CombatMaths.TeamId ownTeam)
    {
        var isOver = gameMode.IsGameOver;
        if (isOver && !_wasOver && (gameMode.WinningTeam & ownTeam) != 0)
        {
            _endsAt = Clock.UnscaledTime + Length;
            GameTimeManager.Instance.SetTimeScale(TimeScaleRequest, Slowness);
        }
        _wasOver = isOver;
        if (_endsAt > 0 && Clock.UnscaledTime >= _endsAt)
        {
            _endsAt = 0;
            GameTimeManager.Instance.CancelTimeScale(TimeScaleRequest, ReturnTime);
        }
    }
}
