/// <summary>Variable-length integers: seven bits a byte, the lowest first; signed ones are zigzag-encoded.</summary>
public static class StreamHelpers
{
    public static void WriteVarUInt(this BinaryWriter w, uint v) => w.WriteVarULong(v);

    /// <summary>
    /// Zigzag moves the sign into the lowest bit, so small negative numbers stay short: 0, -1, 1,
    /// -2 become 0, 1, 2, 3. The uint cast prevents sign extension to 64 bits, which limits the
    /// output to five bytes.
    /// </summary>
    public static void WriteVarInt(this BinaryWriter w, int v) => w.WriteVarULong((uint)(v << 1 ^ v >> 31));

    public static void WriteVarLong(this BinaryWriter w, long v) => w.WriteVarULong((ulong)(v << 1 ^ v >> 63));

    public static void WriteVarULong(this BinaryWriter w, ulong v)
    {
        while (v >= 0x80)
        {
            // The cast keeps the low eight bits, the top one set to announce another byte: 300 is
            // written as AC 02.
            w.Write((byte)(v | 0x80));
            v >>= 7;
        }
        w.Write((byte)v);
    }

    /// <summary>Reads up to the first byte without a continuation bit. Groups beyond the fifth byte wrap around.</summary>
    public static uint ReadVarUInt(this BinaryReader r)
    {
        uint result = 0;
        byte group;
        var shift = 0;
        do
        {
            group = r.ReadByte();
            // The shift counts modulo 32.
            result |= (group & 0x7Fu) << shift;
            shift += 7;
        } while (group >= 0x80);
        return result;
    }

    public static int ReadVarInt(this BinaryReader r)
    {
        var v = r.ReadVarUInt();
        // Undoes the zigzag: 3 gives 1 ^ -1 = -2, and 4 gives 2 ^ 0 = 2.
        return (int)(v >> 1) ^ -(int)(v & 1);
    }

    public static ulong ReadVarULong(this BinaryReader r)
    {
        ulong result = 0;
        byte group;
        var shift = 0;
        do
        {
            group = r.ReadByte();
            // The ulong constant makes the shift count modulo 64 instead of 32, so groups wrap
            // around only after the tenth byte.
            result |= (group & 0x7Ful) << shift;
            shift += 7;
        } while (group >= 0x80);
        return result;
    }

    public static long ReadVarLong(this BinaryReader r)
    {
        var v = r.ReadVarULong();
        return (long)(v >> 1) ^ -(long)(v & 1);
    }

    /// <summary>
    /// The message is built by the caller even when the condition holds.
    /// </summary>
    public static void StreamAssert(bool condition, string msg)
    {
        if (!condition)
            throw new UnexpectedNetworkStreamStateException(msg);
    }
}
