namespace Morrowen.Utils;

/// <summary>Gives a member of a pool back once. A copy of the handle knows nothing of the other's return.</summary>
public struct LazyWrapper<T>(LazyPool<T>? owner, T? value) : IDisposable
    where T : class, new()
{
    private readonly LazyPool<T>? _owner = owner;
    private T? _value = value;
    private bool _returned;

    public readonly T? V => _value;

    public void Return()
    {
        if (_returned)
        {
            EngineLog.Write(LogLevel.Warning, "Returning pooled object multiple times");
            return;
        }
        _returned = true;
        if (_value is null)
            return;
        _owner?.Return(_value);
        _value = null;
    }

    public void Dispose() => Return();
}
