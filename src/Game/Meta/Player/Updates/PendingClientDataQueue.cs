/// <summary>Things that wait for a screen to present them, oldest first. Reading an empty queue gives the default value.</summary>
public sealed class PendingClientDataQueue<T>
{
    private readonly Queue<T> _queue = [];

    public void Add(T data) => _queue.Enqueue(data);

    public void Add(IList<T>? data)
    {
        foreach (var item in data ?? [])
            _queue.Enqueue(item);
    }

    public bool Has() => _queue.Count > 0;

    public T? Peek() => _queue.TryPeek(out var item) ? item : default;

    public T? Consume() => _queue.TryDequeue(out var item) ? item : default;

    public void Clear() => _queue.Clear();
}
