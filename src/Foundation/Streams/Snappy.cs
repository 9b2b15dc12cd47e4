/// <summary>Decodes single Snappy blocks, without the framing of files.</summary>
public static class Snappy
{
    private const int MaxSize = 64 * 1024 * 1024;

    /// <summary>Decodes the block of the given length; what follows its last needed byte is ignored.</summary>
    public static byte[] Decompress(byte[] src, int srcOff, int srcLen)
    {
        var srcEnd = srcOff + srcLen;
        var size = ReadSize(src, ref srcOff);
        if (size > MaxSize)
            throw new Exception($"unsupported size of decompressed data ({(int)size} > {MaxSize})");

        var output = new byte[size];
        var written = 0;
        while (written < output.Length)
        {
            if (srcOff >= srcEnd)
                throw new Exception($"read pass srcEnd (${srcOff} >= ${srcEnd})");
            var tag = src[srcOff++];
            switch (tag & 3)
            {
                case 0:
                    var literal = tag >> 2;
                    // From 60 on the tag tells how many bytes hold the length.
                    if (literal >= 60)
                        literal = ReadNumber(src, ref srcOff, literal - 59);
                    var length = literal + 1;
                    src.AsSpan(srcOff, length).CopyTo(output.AsSpan(written, length));
                    srcOff += length;
                    written += length;
                    break;
                case 1:
                    var high = tag >> 5 << 8;
                    Repeat(output, ref written, high | ReadNumber(src, ref srcOff, 1), (tag >> 2 & 7) + 4);
                    break;
                case 2:
                    Repeat(output, ref written, ReadNumber(src, ref srcOff, 2), (tag >> 2) + 1);
                    break;
                default:
                    Repeat(output, ref written, ReadNumber(src, ref srcOff, 4), (tag >> 2) + 1);
                    break;
            }
        }
        return output;
    }

    private static uint ReadSize(byte[] src, ref int at)
    {
        uint size = 0;
        byte group;
        var shift = 0;
        do
        {
            group = src[at++];
            size |= (group & 0x7Fu) << shift;
            shift += 7;
        } while (group >= 0x80);
        return size;
    }

    /// <summary>Reads a little-endian number of one to four bytes. Values beyond an array's maximum length are of no use.</summary>
    private static int ReadNumber(byte[] src, ref int at, int bytes)
    {
        uint number = 0;
        for (var i = 0; i < bytes; i++)
            number |= (uint)src[at++] << 8 * i;
        return number < int.MaxValue ? (int)number : throw new IndexOutOfRangeException($"{number} points outside the block");
    }

    /// <summary>Byte by byte, because the source may overlap the destination.</summary>
    private static void Repeat(byte[] output, ref int written, int offset, int length)
    {
        for (var i = 0; i < length; i++, written++)
            output[written] = output[written - offset];
    }
}
