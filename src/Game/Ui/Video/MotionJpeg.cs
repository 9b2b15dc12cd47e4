using System.Buffers.Binary;

/// <summary>The frames of an AVI file that holds JPEGs: the one kind of video that the image codec is enough for.</summary>
public sealed class MotionJpeg
{
    private const int ChunkHeaderSize = 8;
    private const int ListTypeSize = 4;

    private readonly List<ReadOnlyMemory<byte>> _frames = [];

    private MotionJpeg() { }

    public int Width { get; private set; }
    public int Height { get; private set; }
    public double FrameSeconds { get; private set; }
    public IReadOnlyList<ReadOnlyMemory<byte>> Frames => _frames;
    public double Duration => FrameSeconds * _frames.Count;

    /// <summary>Null for any other file. One that was cut short keeps its whole frames.</summary>
    public static MotionJpeg? Read(ReadOnlyMemory<byte> file)
    {
        if (!file.Span.StartsWith("RIFF"u8))
            return null;

        var video = new MotionJpeg();
        while (file.Length >= ChunkHeaderSize + ListTypeSize)
        {
            // A list's chunks follow its header, so stepping into every list visits all chunks in order.
            var id = file.Span[..4];
            if (id.SequenceEqual("RIFF"u8) || id.SequenceEqual("LIST"u8))
            {
                file = file[(ChunkHeaderSize + ListTypeSize)..];
                continue;
            }

            var size = BinaryPrimitives.ReadUInt32LittleEndian(file.Span[4..]);
            if (size > file.Length - ChunkHeaderSize)
                break;
            var data = file.Slice(ChunkHeaderSize, (int)size);
            if (id.SequenceEqual("avih"u8) && size >= sizeof(uint))
                video.FrameSeconds = BinaryPrimitives.ReadUInt32LittleEndian(data.Span) / 1e6;
            else if (id.EndsWith("dc"u8) || id.EndsWith("db"u8))
                video.AddFrame(data);
            var padded = data.Length + data.Length % 2;
            file = file[Math.Min(ChunkHeaderSize + padded, file.Length)..];
        }
        return video.Duration > 0 ? video : null;
    }

    // An empty chunk repeats the frame before it, and so does one that wouldn't fit the texture.
    private void AddFrame(ReadOnlyMemory<byte> data)
    {
        if (ImageHeader.TryReadSize(data.Span, out var width, out var height) && (_frames.Count == 0 || (width, height) == (Width, Height)))
        {
            (Width, Height) = (width, height);
            _frames.Add(data);
        }
        else if (_frames.Count > 0)
            _frames.Add(_frames[^1]);
    }
}
