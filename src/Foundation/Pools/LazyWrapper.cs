namespace Morrowen.Utils;

/// <summary>Returns a member to its pool once. Copies of the handle don't share that state.</summary>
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
