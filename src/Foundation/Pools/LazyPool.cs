namespace Morrowen.Utils;

/// <summary>A pool of plain objects. When it is empty it grows by a fixed step, or never if that is 0.</summary>
public sealed class LazyPool<T>
    where T : class, new()
{
    private readonly Stack<T> _members = new();
    private readonly Action<T>? _resetFn;
    private readonly int _growBy;

    public LazyPool(Action<T>? resetFn, int initialSize, int growBy)
    {
        _resetFn = resetFn;
        _growBy = growBy;
        Fill(initialSize);
    }

    /// <summary>Returns a member with a handle that returns it to the pool once.</summary>
    public LazyWrapper<T> Take() => new(this, TakeInternal());

    /// <summary>A member, or null when the pool is empty and does not grow.</summary>
    public T? TakeWrapperless() => TakeInternal();

    public void Return(T member)
    {
        _resetFn?.Invoke(member);
        _members.Push(member);
    }

    public void ReturnWrapperless(T member) => Return(member);

    public void Fill(int count)
    {
        for (; count > 0; count--)
            _members.Push(new T());
    }

    private T? TakeInternal()
    {
        if (_members.TryPop(out var member))
            return member;
        if (_growBy == 0)
        {
            EngineLog.Write(LogLevel.Error, $"Pool of {typeof(T).Name} is empty");
            return null;
        }
        Fill(_growBy);
        if (_members.TryPop(out member))
            return member;
        EngineLog.Write(LogLevel.Error, $"Unable to grow pool of {typeof(T).Name}");
        return null;
    }
}
