namespace Brightoak.Engine;

/// <summary>Something a routine can wait for. It is asked once when the routine comes to it, then once a frame.</summary>
public abstract class WaitObject
{
    public abstract bool KeepWaiting { get; }
}
