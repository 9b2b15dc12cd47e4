namespace Brightoak.Engine;

/// <summary>What a routine may yield besides null for the next frame.</summary>
public static class Wait
{
    /// <summary>After drawing, when a screenshot can be taken.</summary>
    public static readonly object EndOfFrame = new();

    /// <summary>Scaled seconds.</summary>
    public static WaitObject Seconds(float seconds) => new TimeWait(seconds, false);

    /// <summary>Unscaled seconds, which pass while the game is paused.</summary>
    public static WaitObject RealSeconds(float seconds) => new TimeWait(seconds, true);

    public static WaitObject Until(Func<bool> condition) => new ConditionWait(condition);

    private sealed class TimeWait(float seconds, bool real) : WaitObject
    {
        private readonly float _until = Now(real) + seconds;

        public override bool KeepWaiting => Now(real) < _until;

        private static float Now(bool real) => real ? Clock.UnscaledTime : Clock.Time;
    }

    private sealed class ConditionWait(Func<bool> condition) : WaitObject
    {
        public override bool KeepWaiting => !condition();
    }
}
