using System.IO.Compression;

namespace Network;

/// <summary>
/// Compresses all packets into one deflate stream, so that each benefits from the earlier ones. Each ends with a sync flush, whose four
/// constant bytes are left out.
/// </summary>
public sealed class PacketDeflater : IDisposable
{
    internal static readonly ZLibCompressionOptions Best = new() { CompressionLevel = 9 };

    /// <summary>What every flush ends with.</summary>
    internal static ReadOnlySpan<byte> Tail => [0x00, 0x00, 0xFF, 0xFF];

    private readonly TypedBinaryWriter _chunk = new(0);
    private readonly DeflateStream _deflate;

    public PacketDeflater() => _deflate = new DeflateStream(new Sink(_chunk), Best);

    /// <summary>The compressed packet, which is valid until the next one.</summary>
    public ArraySegment<byte> Deflate(ReadOnlySpan<byte> packet)
    {
        _chunk.Reset(0);
        _deflate.Write(packet);
        _deflate.Flush();
        var chunk = _chunk.ArraySegment;
        if (!chunk.AsSpan().EndsWith(Tail))
            throw new InvalidDataException("compression error: unexpected sync flush tail");
        return chunk[..^Tail.Length];
    }

    public void Dispose() => _deflate.Dispose();

    private sealed class Sink(TypedBinaryWriter target) : MemoryStream
    {
        public override void Write(byte[] buffer, int offset, int count) => target.Append(buffer.AsSpan(offset, count));

        public override void Write(ReadOnlySpan<byte> buffer) => target.Append(buffer);
    }
}
