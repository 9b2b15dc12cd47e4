/*
 * Hands out objects through Take and stores them again through Return. Slots below _count hold the
 * idle objects and the others are null; both methods move that border. Objects that are out are
 * unknown to the pool, so disposing it reaches only the idle ones.
 */
namespace Morrowen.DebugDraw;

/// <summary>A stack of idle objects that grows by a fixed step when it runs empty.</summary>
public sealed class SimplePool<T> : SubDrawerBase
    where T : class, new()
{
    private readonly int _growBy;
    private readonly Action<T, bool>? _disposer;
    private readonly Func<T>? _creator;
    private readonly Action<T>? _resetter;
    private T?[] _inactiveMembers;
    private int _count;

    public SimplePool(int initialSize, int growBy, Action<T, bool>? disposer, Func<T>? creator, Action<T>? resetter)
    {
        _growBy = growBy;
        _disposer = disposer;
        _creator = creator;
        _resetter = resetter;
        _count = initialSize;
        _inactiveMembers = Fill(initialSize, initialSize, creator);
    }

    public static T?[] Fill(int size, int count, Func<T>? creator)
    {
        var members = new T?[size];
        for (var i = 0; i < Math.Min(size, count); i++)
            members[i] = creator?.Invoke() ?? new T();
        return members;
    }

    public T Take()
    {
        if (_count == 0)
        {
            EngineLog.Write(LogLevel.Log, $"[DebugDraw] Growing pool by {_growBy}");
            // Nothing needs copying, since the slots are all null here. The longer array leaves
            // room for the objects still out: with 4 slots and a step of 2, the fifth Take makes 6
            // slots and fills 2. The step must be at least 1, or the index below would be -1.
            _inactiveMembers = Fill(_growBy + _inactiveMembers.Length, _growBy, _creator);
            _count = _growBy;
        }
        var member = _inactiveMembers[--_count]!;
        _inactiveMembers[_count] = null;
        return member;
    }

    /// <summary>A full or disposed pool drops the object.</summary>
    public void Return(T v)
    {
        // Runs even if the object is then dropped. An object must not be returned twice, or Take
        // would hand it out twice.
        _resetter?.Invoke(v);
        if (_count < _inactiveMembers.Length)
            _inactiveMembers[_count++] = v;
    }

    // Finalizers run in any order, so some objects may still be out.
    protected override void DisposeInternal(bool disposing)
    {
        foreach (var member in _inactiveMembers.OfType<T>())
            _disposer?.Invoke(member, disposing);
        _inactiveMembers = [];
        _count = 0;
    }
}
