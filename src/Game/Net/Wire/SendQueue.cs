namespace Network;

/// <summary>
/// The latest packets of one client's stream, numbered from 0. Those already sent stay as long as there is room, so that a client whose
/// connection broke can resume where it stopped.
/// </summary>
public sealed class SendQueue
{
    /// <summary>The queue drops its oldest packets before it holds as many bytes.</summary>
    public const int MaxSize = 1 << 20;

    // The packets lie back to back. What is held moves to the front when the end is reached, and the array grows when half is in use.
    private byte[] _bytes = new byte[4096];
    private int[] _sizes = new int[64];
    private int _firstByte,
        _firstSize,
        _sentBytes;

    /// <summary>The number of the first packet that is held.</summary>
    public int StartIndex { get; private set; }

    /// <summary>The number of the next packet to send.</summary>
    public int SentIndex { get; private set; }

    public int TotalSize { get; private set; }
    public int Count { get; private set; }

    /// <summary>Packets were dropped that the client never got. Only a client that asks for later ones can be served again.</summary>
    public bool IsBroken => SentIndex < StartIndex;

    public int PendingMessages() => Count + StartIndex - SentIndex;

    public void PushMsg(ReadOnlySpan<byte> data)
    {
        MakeRoom(data.Length);
        data.CopyTo(_bytes.AsSpan(_firstByte + TotalSize));
        _sizes[_firstSize + Count++] = data.Length;
        TotalSize += data.Length;
        while (TotalSize >= MaxSize)
            DropFirst();
    }

    /// <summary>The next packet to send, if there is one. It is a view that is valid until the next change.</summary>
    public bool PeekNextMessage(out ArraySegment<byte> message)
    {
        message = default;
        if (IsBroken || PendingMessages() <= 0)
            return false;
        message = new ArraySegment<byte>(_bytes, _firstByte + _sentBytes, _sizes[_firstSize + SentIndex - StartIndex]);
        return true;
    }

    /// <summary>Counts the next packet as sent.</summary>
    public bool PopMessage()
    {
        if (!PeekNextMessage(out var message))
            return false;
        _sentBytes += message.Count;
        SentIndex++;
        return true;
    }

    /// <summary>Resumes with the given packet; false if it is no longer buffered, or never was.</summary>
    public bool SetStartIndex(int msgIndex)
    {
        if (msgIndex < StartIndex || msgIndex > StartIndex + Count)
            return false;
        while (StartIndex < msgIndex)
            DropFirst();
        SentIndex = msgIndex;
        _sentBytes = 0;
        return true;
    }

    private void DropFirst()
    {
        var size = _sizes[_firstSize++];
        _firstByte += size;
        TotalSize -= size;
        _sentBytes = Math.Max(_sentBytes - size, 0);
        Count--;
        StartIndex++;
    }

    private void MakeRoom(int size)
    {
        if (_firstByte + TotalSize + size > _bytes.Length)
        {
            var target = (TotalSize + size) * 2 > _bytes.Length ? new byte[Math.Max(_bytes.Length * 2, (TotalSize + size) * 2)] : _bytes;
            Buffer.BlockCopy(_bytes, _firstByte, target, 0, TotalSize);
            _bytes = target;
            _firstByte = 0;
        }
        if (_firstSize + Count < _sizes.Length)
            return;
        var sizes = Count * 2 >= _sizes.Length ? new int[_sizes.Length * 2] : _sizes;
        Array.Copy(_sizes, _firstSize, sizes, 0, Count);
        _sizes = sizes;
        _firstSize = 0;
    }
}
