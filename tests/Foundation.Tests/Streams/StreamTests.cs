/// <summary>
/// Pins down the byte formats of variable-length numbers and Snappy blocks, and checks that
/// deflated data survives a round trip. Written turns what a writer call produces into hex and
/// Reader opens hex as a stream, so expected bytes can be spelled out in the tests. Fixed bytes
/// guard the format itself, since a round trip alone would also pass if writer and reader changed
/// together.
/// </summary>
public sealed class StreamTests
{
    /// <summary>
    /// Signed values are folded to unsigned before writing: n becomes 2n, and a negative n becomes
    /// -2n - 1. So -64 becomes 127 and fits one byte, 7F, while 64 becomes 128 and needs two, 8001.
    /// </summary>
    [Theory]
    [InlineData(0, "00")]
    [InlineData(-1, "01")]
    [InlineData(-64, "7F")]
    [InlineData(64, "8001")]
    [InlineData(int.MaxValue, "FEFFFFFF0F")]
    [InlineData(int.MinValue, "FFFFFFFF0F")]
    public void Signed_numbers_are_folded_around_zero(int number, string bytes)
    {
        Assert.Equal(bytes, Written(w => w.WriteVarInt(number)));
        // The long form must give the same bytes for any value in int range, since folding yields
        // the same number in both widths.
        Assert.Equal(bytes, Written(w => w.WriteVarLong(number)));
        Assert.Equal(number, Reader(bytes).ReadVarInt());
        Assert.Equal(number, Reader(bytes).ReadVarLong());
    }

    [Fact]
    public void Unsigned_numbers_take_seven_bits_a_byte()
    {
        // The lowest seven bits go first, and the high bit marks that more follow: 300 is 2 * 128
        // + 44, so 44 with the mark is AC, then 02.
        Assert.Equal("AC02", Written(w => w.WriteVarUInt(300)));
        Assert.Equal("FFFFFFFFFFFFFFFFFF01", Written(w => w.WriteVarULong(ulong.MaxValue)));
        // The sixth byte belongs at shift 35, which C# reduces to 3 for a 32-bit value, so its 1
        // counts as 8.
        Assert.Equal(8u | 1u, Reader("818080808001").ReadVarUInt());
        // Both bytes announce a successor, so the stream runs out in the middle of the number.
        Assert.Throws<EndOfStreamException>(() => Reader("FFFF").ReadVarUInt());
    }

    [Fact]
    public void Numbers_of_any_size_survive_the_stream()
    {
        var random = new Random(1);
        // The growing shift spreads the values over all lengths from 64 bits down, and keeps their
        // sign. The fixed seed makes failures repeatable.
        var numbers = Enumerable.Range(0, 500).Select(i => random.NextInt64(long.MinValue, long.MaxValue) >> (i % 64)).ToArray();
        var stream = new MemoryStream();
        var writer = new BinaryWriter(stream);
        foreach (var n in numbers)
        {
            writer.WriteVarInt((int)n);
            writer.WriteVarUInt((uint)n);
            writer.WriteVarLong(n);
            writer.WriteVarULong((ulong)n);
        }

        stream.Position = 0;
        var reader = new BinaryReader(stream);
        foreach (var n in numbers)
        {
            // Nothing separates the numbers in the stream, so they must be read in exactly the
            // order and widths in which they were written.
            Assert.Equal(
                ((int)n, (uint)n, n, (ulong)n),
                (reader.ReadVarInt(), reader.ReadVarUInt(), reader.ReadVarLong(), reader.ReadVarULong())
            );
        }
    }

    /// <summary>
    /// A block starts with the decoded length, then literals and copies. In "0600610501" the length
    /// is 6, 00 61 is the literal "a", and 05 01 copies five bytes from one back, overlapping its
    /// own output, which gives "aaaaaa".
    /// </summary>
    [Theory]
    [InlineData("0600610501", "aaaaaa")]
    [InlineData("0914616263" + "646566" + "0A0300", "abcdefdef")]
    [InlineData("06F005616263646566", "abcdef")]
    [InlineData("04046162" + "060200", "abab")]
    [InlineData("04046162" + "0702000000" + "FF", "abab")]
    [InlineData("030061" + "060000", "a\0\0")]
    [InlineData("00", "")]
    public void Snappy_blocks_are_decoded(string block, string text)
    {
        // The leading EE lies before the start index; reading it as the length would spoil the
        // result.
        var source = Convert.FromHexString("EE" + block);
        Assert.Equal(text, System.Text.Encoding.Latin1.GetString(Snappy.Decompress(source, 1, source.Length - 1)));
    }

    /// <summary>
    /// The first size is 1 + 32 * 2^21 = 67108865, one above the limit. The others have literals or
    /// copies that do not fit the source or the declared length. A null message means that any
    /// exception will do.
    /// </summary>
    [Theory]
    [InlineData("818080" + "20", "unsupported size of decompressed data (67108865 > 67108864)")]
    [InlineData("060061", "read pass srcEnd ($3 >= $3)")]
    [InlineData("020861", null)]
    [InlineData("0104616263", null)]
    [InlineData("0400610505", null)]
    [InlineData("020061" + "FD02000000", null)]
    [InlineData("02FCFFFFFFFF61", null)]
    public void Damaged_snappy_blocks_are_refused(string block, string? message)
    {
        var source = Convert.FromHexString(block);
        var fault = Assert.ThrowsAny<Exception>(() => Snappy.Decompress(source, 0, source.Length));
        if (message is not null)
            Assert.Equal(message, fault.Message);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(200_000)]
    public void Deflated_data_comes_back_whole_or_not_at_all(int size)
    {
        var data = new byte[size];
        // Only the first half is random; the rest stays zero, so the data mixes parts that
        // compress badly and well.
        new Random(1).NextBytes(data.AsSpan(0, size / 2));
        var packed = CompressionTools.Deflate(data);
        Assert.Equal(data, CompressionTools.Inflate(packed));
        // Losing one byte at the end must raise an error instead of returning a shortened result.
        Assert.Throws<InvalidDataException>(() => CompressionTools.Inflate(packed[..^1]));
    }

    private static string Written(Action<BinaryWriter> write)
    {
        var stream = new MemoryStream();
        write(new BinaryWriter(stream));
        return Convert.ToHexString(stream.ToArray());
    }

    private static BinaryReader Reader(string bytes) => new(new MemoryStream(Convert.FromHexString(bytes)));
}
