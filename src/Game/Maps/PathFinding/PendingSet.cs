/// <summary>
/// The open set, as a min-heap on f-cost. Which of two equal entries comes first decides which of two equally short paths is found, so
/// the order of the comparisons matters.
/// </summary>
internal sealed class PendingSet(int cells)
{
    // A cell has an entry for each time that a shorter path to it was found, at most one from each neighbour.
    private const int EntriesOfCell = 8;

    private (float Estimate, int Entry)[] _heap = new (float, int)[4096];
    private readonly int[] _placeOfEntry = new int[cells * EntriesOfCell];
    private readonly byte[] _entryCounts = new byte[cells];

    public int Count { get; private set; }

    public int First => _heap[1].Entry / EntriesOfCell;

    public void Clear() => Count = 0;

    /// <summary>A cell's existing entries get its new f-cost, but keep their positions in the heap.</summary>
    public void Add(int cell, float estimate, bool hasEntries)
    {
        if (++Count == _heap.Length)
            Array.Resize(ref _heap, _heap.Length * 2);
        var entry = cell * EntriesOfCell;
        if (!hasEntries)
            _entryCounts[cell] = 0;
        for (var left = _entryCounts[cell]++; left > 0; left--, entry++)
            _heap[_placeOfEntry[entry]].Estimate = estimate;

        var place = Count;
        for (; place > 1 && estimate < _heap[place / 2].Estimate; place /= 2)
            Put(place, _heap[place / 2]);
        Put(place, (estimate, entry));
    }

    public void RemoveFirst()
    {
        var moved = _heap[Count--];
        var place = 1;
        for (var child = 2; child <= Count; child = place * 2)
        {
            if (child < Count && _heap[child + 1].Estimate < _heap[child].Estimate)
                child++;
            if (_heap[child].Estimate >= moved.Estimate)
                break;
            Put(place, _heap[child]);
            place = child;
        }
        Put(place, moved);
    }

    private void Put(int place, (float Estimate, int Entry) item)
    {
        _heap[place] = item;
        _placeOfEntry[item.Entry] = place;
    }
}
