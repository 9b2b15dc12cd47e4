namespace Network;

/// <summary>Small packets back to back in one array, which is reused when they are cleared.</summary>
public sealed class SegmentedBuffer(int bufferCapacity, int segmentCapacity)
{
    // Many objects never get a packet: the buffer is allocated for the first.
    private byte[]? _buffer;
    private int[]? _segments;
    private int _segmentCount;

    public int SegmentCount => _segmentCount;

    /// <summary>Adds a copy of the bytes.</summary>
    public void AddSegment(ReadOnlySpan<byte> segment)
    {
        _buffer ??= new byte[bufferCapacity];
        _segments ??= new int[segmentCapacity];
        var start = EndOf(_segmentCount - 1);
        if (start + segment.Length > _buffer.Length)
        {
            var length = Math.Max(_buffer.Length * 2, _buffer.Length + segment.Length);
            EngineLog.Write(LogLevel.Warning, $"SegmentedBuffer growing data {_buffer.Length} -> {length}");
            // Existing segments keep referring to the old array.
            Array.Resize(ref _buffer, length);
        }
        if (_segmentCount == _segments.Length)
        {
            var length = Math.Max(_segments.Length * 2, 4);
            EngineLog.Write(LogLevel.Warning, $"SegmentedBuffer growing segments {_segments.Length} -> {length}");
            Array.Resize(ref _segments, length);
        }
        segment.CopyTo(_buffer.AsSpan(start));
        _segments[_segmentCount++] = start + segment.Length;
    }

    /// <summary>A view that is valid until the next change.</summary>
    public ArraySegment<byte> GetSegment(int index)
    {
        if ((uint)index >= (uint)_segmentCount)
            throw new IndexOutOfRangeException($"There is no segment {index} of {_segmentCount}");
        var start = EndOf(index - 1);
        return new ArraySegment<byte>(_buffer!, start, _segments![index] - start);
    }

    public void Clear() => _segmentCount = 0;

    private int EndOf(int index) => index < 0 ? 0 : _segments![index];
}
