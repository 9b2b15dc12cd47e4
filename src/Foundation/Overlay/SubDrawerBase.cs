namespace Morrowen.DebugDraw;

/// <summary>An overlay object that owns engine assets. A finalizer may not touch the engine, so it only reports what was leaked.</summary>
public abstract class SubDrawerBase : IDisposable
{
    private bool _disposed;

    ~SubDrawerBase() => Dispose(false);

    public void Dispose() => Dispose(true);

    public void Dispose(bool disposing)
    {
        if (disposing)
            GC.SuppressFinalize(this);
        if (_disposed)
            return;
        _disposed = true;
        DisposeInternal(disposing);
    }

    protected abstract void DisposeInternal(bool disposing);

    protected static void Release(Asset? asset, bool disposing, string leakMessage)
    {
        if (asset is null)
            return;
        if (disposing)
            Destroy(asset);
        else
            EngineLog.Write(LogLevel.Error, "[DebugDraw] " + leakMessage);
    }
}
