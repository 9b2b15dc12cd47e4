/*
 * The constructor starts a wrapper routine that sets a flag once the given routine has ended, and
 * KeepWaiting polls that flag against a fixed deadline.
 */
using System.Collections;

/// <summary>Runs a routine on a component and waits for its end, but not longer than some seconds of real time.</summary>
public sealed class RoutineWithTimeout : WaitObject
{
    private readonly double _timeoutAt;
    private readonly Component _owner;
    private Routine? _routine;
    private bool _done;

    public RoutineWithTimeout(Component owner, IEnumerator routine, float timeout)
    {
        _owner = owner;
        _timeoutAt = Clock.RealTime + timeout;
        _routine = owner.Run(RunToEnd(routine));
    }

    /// <summary>
    /// Looks at the clock alone, so it also turns true later for a routine that ended in time.
    /// </summary>
    public bool Timeout => Clock.RealTime >= _timeoutAt;

    public override bool KeepWaiting
    {
        get
        {
            // Tested before the deadline, so a late poll does not stop a routine that has already
            // finished.
            if (_done)
                return false;
            if (!Timeout)
                return true;
            if (Exists(_owner))
                _owner.Stop(_routine);
            _routine = null;
            return false;
        }
    }

    private IEnumerator RunToEnd(IEnumerator routine)
    {
        EngineLog.Write(LogLevel.Log, "step1");
        yield return routine;
        EngineLog.Write(LogLevel.Log, "step2");
        _done = true;
        EngineLog.Write(LogLevel.Log, "step3");
    }
}
