/// <summary>A single thing that waits for a screen to present it; a newer one replaces it.</summary>
public sealed class PendingClientDataItem<T>
    where T : class
{
    private T? _item;

    public void Set(T? item) => _item = item;

    public bool Has() => _item is not null;

    public T? Peek() => _item;

    public T? Consume()
    {
        var item = _item;
        _item = null;
        return item;
    }
}
