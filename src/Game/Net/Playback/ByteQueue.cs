namespace Network;

/// <summary>A FIFO queue of bytes.</summary>
internal sealed class ByteQueue
{
    private byte[] _bytes = new byte[4096];
    private int _start;

    public int Length { get; private set; }

    /// <summary>The queued bytes, as a view that is valid until something is added.</summary>
    public ArraySegment<byte> Content => new(_bytes, _start, Length);

    public void Append(ReadOnlySpan<byte> bytes)
    {
        if (_start + Length + bytes.Length > _bytes.Length)
        {
            var needed = Length + bytes.Length;
            var target = needed * 2 > _bytes.Length ? new byte[needed * 2] : _bytes;
            Buffer.BlockCopy(_bytes, _start, target, 0, Length);
            _bytes = target;
            _start = 0;
        }
        bytes.CopyTo(_bytes.AsSpan(_start + Length));
        Length += bytes.Length;
    }

    /// <summary>Removes up to the given number of bytes from the front.</summary>
    public ArraySegment<byte> Take(int count)
    {
        count = Math.Min(count, Length);
        var taken = new ArraySegment<byte>(_bytes, _start, count);
        _start += count;
        Length -= count;
        return taken;
    }
}
