/*
 * Compares the current finger count with the one given to Setup, and answers true either while
 * they match or only on the call that first sees the match.
 */
namespace DebugInput;

/// <summary>An exact number of fingers on the screen.</summary>
public sealed class TouchAssignment : Assignment
{
    private int _touchCount;
    private int _previousTouchCount;
    private string _humanReadable = "";

    public void Setup(int touchCount, bool onlyInitialPress)
    {
        _touchCount = touchCount;
        _onlyInitialPress = onlyInitialPress;
        _humanReadable = $"Touch Count {touchCount}";
        SetEnabled(true);
    }

    public override bool IsActive()
    {
        SetEnabled(true);
        var count = Pointer.TouchCount;
        if (!_onlyInitialPress)
            return count == _touchCount;
        // With a target of 3, calls that see 0, 2, 3, 3 answer false, false, true, false.
        var changed = count != _previousTouchCount;
        _previousTouchCount = count;
        return changed && count == _touchCount;
    }

    public override string AsHumanReadable() => _humanReadable;
}
