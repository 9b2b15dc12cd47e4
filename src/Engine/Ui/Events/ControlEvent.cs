namespace Brightoak.Engine;

/// <summary>Something that happens to an object of the user interface.</summary>
public class ControlEvent
{
    /// <summary>Set by a receiver that wants nobody else to act on the event.</summary>
    public bool Used { get; private set; }

    public void Use() => Used = true;

    internal void Reuse() => Used = false;
}
