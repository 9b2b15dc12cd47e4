namespace Brightoak.Engine;

/// <summary>
/// Every frame takes the same time, whatever the machine does; real time stands still within a frame,
/// so that budgets measured with it never run out there.
/// </summary>
public sealed class SteppedClock(float step = SteppedClock.BattleStep) : IClockSource
{
    /// <summary>A battle ticks 35 times a second.</summary>
    public const float BattleStep = 0.028571429f;

    public float Step { get; set; } = step;
    public double RealTime { get; private set; }

    public float NextFrame()
    {
        RealTime += Step;
        return Step;
    }
}
