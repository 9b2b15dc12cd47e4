using System.IO.Compression;

namespace Network;

/// <summary>Inflates a raw deflate stream that arrives in chunks.</summary>
public sealed class RawInflater : IDisposable
{
    private readonly Source _source = new();
    private readonly DeflateStream _inflate;

    public RawInflater() => _inflate = new DeflateStream(_source, CompressionMode.Decompress);

    /// <summary>The stream has come to its own end; what was added behind it is ignored.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>Adds a chunk. It is not copied, so it must be read completely before the next is added.</summary>
    public void Add(ArraySegment<byte> piece) => _source.Piece = piece;

    /// <summary>Inflates as much as fits; returns 0 if the next chunk is needed or the stream has ended.</summary>
    public int Read(Span<byte> into)
    {
        _source.RanDry = false;
        try
        {
            var read = _inflate.Read(into);
            if (read == 0 && into.Length > 0 && !_source.RanDry)
                IsFinished = true;
            return read;
        }
        catch (InvalidDataException exception)
        {
            throw new NetworkStreamException($"decompression error: {exception.Message}");
        }
    }

    public void Dispose() => _inflate.Dispose();

    private sealed class Source : MemoryStream
    {
        public ArraySegment<byte> Piece { get; set; }
        public bool RanDry { get; set; }

        public override bool CanSeek => false;

        public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

        public override int Read(Span<byte> buffer)
        {
            var count = Math.Min(buffer.Length, Piece.Count);
            Piece.AsSpan(0, count).CopyTo(buffer);
            Piece = Piece[count..];
            if (count == 0)
                RanDry = true;
            return count;
        }
    }
}
