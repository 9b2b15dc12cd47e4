namespace Network;

/// <summary>Unpacks what a <see cref="PacketDeflater"/> packed, packet after packet in the same order.</summary>
public sealed class PacketInflater : IDisposable
{
    /// <summary>No packet of a battle comes near it; a stream that asks for more is not ours.</summary>
    private const int MaxPacketSize = 1 << 24;

    private readonly RawInflater _inflate = new();
    private byte[] _decompressInBuffer = new byte[4096],
        _out = new byte[4096];

    /// <summary>The decompressed packet, which is valid until the next one.</summary>
    public ArraySegment<byte> Inflate(ReadOnlySpan<byte> chunk)
    {
        var size = chunk.Length + PacketDeflater.Tail.Length;
        if (size > _decompressInBuffer.Length)
            _decompressInBuffer = new byte[size * 2];
        chunk.CopyTo(_decompressInBuffer);
        PacketDeflater.Tail.CopyTo(_decompressInBuffer.AsSpan(chunk.Length));
        _inflate.Add(new ArraySegment<byte>(_decompressInBuffer, 0, size));

        var length = 0;
        for (int read; (read = _inflate.Read(_out.AsSpan(length))) > 0; )
        {
            length += read;
            if (length < _out.Length)
                continue;
            if (length >= MaxPacketSize)
                throw new NetworkStreamException("decompression error: the packet is too large");
            Array.Resize(ref _out, _out.Length * 2);
        }
        if (length == 0)
            throw new NetworkStreamException("decompression error: the packet is empty");
        return new ArraySegment<byte>(_out, 0, length);
    }

    public void Dispose() => _inflate.Dispose();
}
