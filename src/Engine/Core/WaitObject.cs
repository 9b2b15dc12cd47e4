namespace Brightoak.Engine;

/// <summary>Something a coroutine can wait for. It is polled when it is yielded, then once a frame.</summary>
public abstract class WaitObject
{
    public abstract bool KeepWaiting { get; }
}
