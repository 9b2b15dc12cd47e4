namespace Brightoak.Engine.Desktop;

/// <summary>A table of resources that the engine refers to by ids from 1. Freed ids are reused.</summary>
internal sealed class Slots<T>
    where T : class, IDisposable
{
    private readonly List<T?> _items = [null];
    private readonly Stack<int> _free = new();

    public T this[int id] => _items[id] ?? throw new InvalidOperationException($"{typeof(T).Name} {id} is gone");

    public int Add(T item)
    {
        if (!_free.TryPop(out var id))
        {
            id = _items.Count;
            _items.Add(null);
        }
        _items[id] = item;
        return id;
    }

    /// <summary>Removing a resource that was already freed with the window is not an error.</summary>
    public void Remove(int id)
    {
        if (id >= _items.Count || _items[id] is not { } item)
            return;
        item.Dispose();
        _items[id] = null;
        _free.Push(id);
    }

    public void Clear()
    {
        foreach (var item in _items)
            item?.Dispose();
        _items.RemoveRange(1, _items.Count - 1);
        _free.Clear();
    }
}
