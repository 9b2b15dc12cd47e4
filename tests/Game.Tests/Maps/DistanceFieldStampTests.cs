/*
 * Checks DistanceFieldStamp, a small rectangle of blocked cells placed on a map: its form on the
 * wire, the refusal of bad sizes and its mirroring. Block takes cells within the stamp, Covers
 * takes cells of the map.
 */
using Network;

public class DistanceFieldStampTests
{
    [Fact]
    public void A_stamp_survives_the_wire_in_as_few_bytes_as_it_needs()
    {
        var stamp = new DistanceFieldStamp(5, 300, 3, 2);
        stamp.Block(2, 1);
        var writer = new TypedBinaryWriter(0);
        stamp.Write(writer);
        // 300 takes two bytes, 0xAC and 2, seven bits in each. The six cells share one byte: cell
        // 2,1 is bit 1 * 3 + 2 = 5, hence 0x20.
        Assert.Equal([3, 5, 3, 0xAC, 2, 3, 3, 3, 2, 9, 0x20], writer.ArraySegment.ToArray());

        var read = DistanceFieldStamp.Read(new TypedBinaryReader(writer.ArraySegment, 0));
        Assert.Equal((5, 300, 3, 2), (read.x, read.y, read.width, read.height));
        Assert.True(read.Covers(7, 301));
        Assert.False(read.Covers(7, 300));
        Assert.False(read.Covers(8, 301));
    }

    [Fact]
    public void A_stamp_of_impossible_size_is_refused()
    {
        var writer = new TypedBinaryWriter(0);
        foreach (var number in (ReadOnlySpan<uint>)[0, 0, uint.MaxValue, 3])
            writer.WriteUInt(number);
        Assert.Throws<NetworkStreamException>(() => DistanceFieldStamp.Read(new TypedBinaryReader(writer.ArraySegment, 0)));
    }

    [Fact]
    public void Mirroring_turns_the_stamp_upside_down()
    {
        var stamp = new DistanceFieldStamp(0, 10, 2, 4);
        stamp.Block(1, 0);
        stamp.Block(0, 2);

        stamp.MirrorY(60);

        // 60 rows - 10 - 4 = 46, and within the stamp row 0 becomes row 3 and row 2 becomes row 1.
        Assert.Equal(46, stamp.y);
        Assert.Equal([false, false, true, false, false, false, false, true], stamp.blocked.Cast<bool>());
    }
}
