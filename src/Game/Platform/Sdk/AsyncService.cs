namespace Vantor;

/// <summary>A service of the SDK. Once it is disposed, its queued callbacks are dropped and using it throws.</summary>
public abstract class AsyncService : IDisposable
{
    internal bool IsDisposed { get; private set; }

    public virtual void Dispose()
    {
        GC.SuppressFinalize(this);
        IsDisposed = true;
    }

    protected void ThrowIfDisposed() => ObjectDisposedException.ThrowIf(IsDisposed, this);

    protected void Post(Action callback) => Application.Post(this, callback);
}
