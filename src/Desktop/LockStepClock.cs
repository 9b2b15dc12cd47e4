namespace Brightoak.Desktop;

/// <summary>
/// A stepped clock that two processes share through a pipe: neither begins a frame before the other does. An online battle then
/// runs as fast as the machine can, and a stall on one side is no timeout on the other.
/// </summary>
internal sealed class LockStepClock(double start = 0) : IClockSource
{
    public const string PipeOption = "--lock-step";

    private volatile Stream? _partner;

    public double RealTime { get; private set; } = start;

    /// <summary>May be called from any thread. Before it, and once the pipe has closed, the clock runs alone.</summary>
    public void Join(Stream partner) => _partner = partner;

    public float NextFrame()
    {
        if (_partner is { } partner && !MeetPartner(partner))
            _partner = null;
        RealTime += SteppedClock.BattleStep;
        return SteppedClock.BattleStep;
    }

    private static bool MeetPartner(Stream partner)
    {
        try
        {
            partner.WriteByte(0);
            return partner.ReadByte() >= 0;
        }
        catch (IOException)
        {
            return false;
        }
    }
}
