using System.IO.Compression;

/// <summary>Compresses and decompresses whole arrays as raw deflate streams, without any header.</summary>
public static class CompressionTools
{
    public static byte[] Deflate(byte[] uncompressed)
    {
        // DeflateStream writes nothing for empty input, but a stream needs its final block.
        if (uncompressed.Length == 0)
            return [0x03, 0x00];
        using var packed = new MemoryStream();
        using (var packer = new DeflateStream(packed, CompressionLevel.Optimal, true))
            packer.Write(uncompressed);
        return packed.ToArray();
    }

    /// <summary>Data that is damaged, cut short or larger than allowed is an error, never a shorter result.</summary>
    public static byte[] Inflate(byte[] compressed, int maxSize = int.MaxValue)
    {
        using var unpacker = new DeflateStream(new WholeStream(compressed), CompressionMode.Decompress);
        using var unpacked = new MemoryStream();
        // CopyTo would read past the end of the compressed data.
        var buffer = new byte[81920];
        for (int read; (read = unpacker.Read(buffer)) > 0; )
        {
            if (read > maxSize - unpacked.Length)
                throw new InvalidDataException($"The data unpacks to more than {maxSize} bytes");
            unpacked.Write(buffer, 0, read);
        }
        return unpacked.ToArray();
    }

    /// <summary>Throws when it is read past its end, because the decoder would take truncated data for a complete stream.</summary>
    private sealed class WholeStream(byte[] data) : MemoryStream(data, false)
    {
        public override int Read(byte[] buffer, int offset, int count) => Checked(base.Read(buffer, offset, count), count);

        public override int Read(Span<byte> buffer) => Checked(base.Read(buffer), buffer.Length);

        private static int Checked(int read, int wanted) =>
            read > 0 || wanted == 0 ? read : throw new InvalidDataException("The compressed data ends too early");
    }
}
