namespace Brightoak.Engine;

/// <summary>An event sent to a UI object.</summary>
public class ControlEvent
{
    /// <summary>Set by a handler to consume the event.</summary>
    public bool Used { get; private set; }

    public void Use() => Used = true;

    internal void Reuse() => Used = false;
}
