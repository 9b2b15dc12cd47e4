using System.Collections;

public static class Extensions
{
    /// <summary>Starts a routine that others wait for, but not longer than the given seconds of real time.</summary>
    public static RoutineWithTimeout StartRoutineWithTimeout(this Component owner, IEnumerator e, float timeoutInSecs) =>
        new(owner, e, timeoutInSecs);
}
