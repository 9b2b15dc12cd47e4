namespace Morrowen.Utils.Runtime.Structures;

/// <summary>A max-heap, unlike .NET's priority queue. Elements of equal priority come in any order.</summary>
public sealed class PriorityQueue<T, TPriority>
    where TPriority : IComparable<TPriority>
{
    private struct Node
    {
        public T value;
        public TPriority priority;
    }

    // Slot i has its children in 2i+1 and 2i+2.
    private Node[] _heap;
    private int _tail;

    public PriorityQueue(int capacity) => _heap = new Node[capacity];

    public PriorityQueue(PriorityQueue<T, TPriority> other)
    {
        _heap = [.. other._heap];
        _tail = other._tail;
    }

    public int Count => _tail;

    public void Enqueue(T value, TPriority priority)
    {
        if (_tail == _heap.Length)
            Array.Resize(ref _heap, 2 * _tail + 1);
        var at = _tail++;
        _heap[at] = new Node { value = value, priority = priority };
        for (int parent; at > 0 && IsAbove(at, parent = (at - 1) / 2); at = parent)
            Swap(at, parent);
    }

    /// <summary>The default when the queue is empty.</summary>
    public T? Dequeue()
    {
        if (_tail == 0)
            return default;
        var first = _heap[0].value;
        _heap[0] = _heap[--_tail];
        _heap[_tail] = default;
        SiftDown();
        return first;
    }

    /// <summary>Takes out everything, the greatest priority first.</summary>
    public List<T> EmptyToList()
    {
        var all = new List<T>(_tail);
        while (_tail > 0)
            all.Add(Dequeue()!);
        return all;
    }

    private void SiftDown()
    {
        for (var at = 0; ; )
        {
            var (left, right) = (2 * at + 1, 2 * at + 2);
            var largest = left < _tail && IsAbove(left, at) ? left : at;
            if (right < _tail && IsAbove(right, largest))
                largest = right;
            if (largest == at)
                return;
            Swap(at, largest);
            at = largest;
        }
    }

    /// <summary>A null element ranks below all others, whatever its priority.</summary>
    private bool IsAbove(int a, int b)
    {
        if (_heap[a].value is null)
            return false;
        return _heap[b].value is null || _heap[a].priority.CompareTo(_heap[b].priority) > 0;
    }

    private void Swap(int a, int b) => (_heap[a], _heap[b]) = (_heap[b], _heap[a]);
}
