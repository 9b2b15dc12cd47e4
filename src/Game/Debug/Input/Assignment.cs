namespace DebugInput;

/// <summary>An input that is bound to a developer intent.</summary>
public abstract class Assignment
{
    protected bool _onlyInitialPress;
    private bool _enabled;

    public bool IsEnabled() => _enabled;

    public void SetEnabled(bool active) => _enabled = active;

    /// <summary>Tests the input. Asking also enables the assignment, so that it appears in the help text.</summary>
    public abstract bool IsActive();

    public abstract string AsHumanReadable();
}
