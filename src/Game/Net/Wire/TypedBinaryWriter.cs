/*
 * Builds a packet by appending values to one growing array. Public methods mostly put a kind byte
 * first, which the reader checks, and then the value: integers as varints, floats and debug tags
 * as four little-endian bytes. All bytes pass through Reserve, which advances the length and grows
 * the array. Reset rewinds the length but keeps the array, so views handed out earlier are
 * overwritten by the next packet.
 */
using System.Buffers.Binary;
using System.Text;
using Google.Protobuf;

namespace Network;

/// <summary>
/// Writes values with their kinds into a buffer that grows with them. Meant to be reused: a warm writer allocates nothing.
/// </summary>
public class TypedBinaryWriter(int mirrorHeight)
{
    private byte[] _buffer = new byte[256];
    private int _length;

    /// <summary>The height at which the client's world is turned upside down; 0 where it is not.</summary>
    private int _mirrorHeight = mirrorHeight;

    /// <summary>The whole storage, which may be longer than what was written.</summary>
    public byte[] Buffer => _buffer;
    public int Length => _length;
    /// <summary>
    /// A view, not a copy: a later write that grows the buffer leaves it on the old array, so take
    /// it after the last write.
    /// </summary>
    public ArraySegment<byte> ArraySegment => new(_buffer, 0, _length);

    public void Reset(int mirrorHeight)
    {
        _length = 0;
        _mirrorHeight = mirrorHeight;
    }

    public void WriteType(TypedBinary.Type t) => Reserve(1)[0] = (byte)t;

    public void WriteBool(bool v)
    {
        WriteType(TypedBinary.Type.Bool);
        Reserve(1)[0] = v ? (byte)1 : (byte)0;
    }

    public void WriteByte(byte v, bool typePrefix)
    {
        // Without the prefix, ReadByte cannot read the value, as it expects the kind first.
        if (typePrefix)
            WriteType(TypedBinary.Type.Byte);
        Reserve(1)[0] = v;
    }

    public TypedBinaryWriter WriteInt(int v)
    {
        WriteType(TypedBinary.Type.Int);
        // Zigzag keeps small negative numbers short: 0, -1, 1, -2 become 0, 1, 2, 3. For -1, -2 ^
        // -1 gives 1. The cast to uint prevents sign extension to 64 bits, which limits the varint
        // to five bytes.
        WriteVarULong((uint)(v << 1 ^ v >> 31));
        return this;
    }

    public void WriteUInt(uint v)
    {
        WriteType(TypedBinary.Type.UInt);
        WriteVarULong(v);
    }

    public void WriteUInt(int v)
    {
        // A negative value is logged but still written: -1 goes out as 4294967295 in five bytes,
        // and a reader that casts back to int gets -1 again.
        if (v < 0)
            EngineLog.Write(LogLevel.Warning, $"WriteUInt, possible unsigned int: {v}");
        WriteUInt((uint)v);
    }

    public void WriteLong(long v)
    {
        WriteType(TypedBinary.Type.Long);
        WriteVarULong((ulong)(v << 1 ^ v >> 63));
    }

    public void WriteULong(ulong v)
    {
        WriteType(TypedBinary.Type.ULong);
        WriteVarULong(v);
    }

    public void WriteFloat(float v)
    {
        WriteType(TypedBinary.Type.Float);
        WriteUntaggedFloat(v);
    }

    public void WriteString(string v)
    {
        // Checked before the kind is written, so that a null leaves the packet unchanged.
        ArgumentNullException.ThrowIfNull(v);
        WriteType(TypedBinary.Type.String);
        var size = Encoding.UTF8.GetByteCount(v);
        // The count is of UTF-8 bytes, not characters, since the reader takes that many bytes
        // before decoding.
        WriteVarULong((uint)size);
        Encoding.UTF8.GetBytes(v, Reserve(size));
    }

    public void WriteChars(char[] v, int index, int count)
    {
        WriteType(TypedBinary.Type.Chars);
        var chars = v.AsSpan(index, count);
        Encoding.UTF8.GetBytes(chars, Reserve(Encoding.UTF8.GetByteCount(chars)));
    }

    public void WriteRawBytes(byte[] v) => WriteRawBytes(v, 0, v.Length);

    public void WriteRawBytes(byte[] v, int index, int count)
    {
        WriteType(TypedBinary.Type.RawBytes);
        Append(v.AsSpan(index, count));
    }

    public void WriteBytes(byte[] v) => WriteBytes(v, 0, v.Length);

    public void WriteBytes(byte[] v, int index, int count)
    {
        WriteType(TypedBinary.Type.BytesWithSize);
        WriteVarULong((uint)count);
        Append(v.AsSpan(index, count));
    }

    public void WriteVector2(Vec2 v)
    {
        WriteType(TypedBinary.Type.Vector2);
        WriteUntaggedFloat(v.x);
        WriteUntaggedFloat(v.y);
    }

    /// <summary>A position in the world, converted back from the client's view of it.</summary>
    public void WriteVector2AbsPos(Vec2 v) => WriteVector2(_mirrorHeight == 0 ? v : new Vec2(v.x, _mirrorHeight - v.y));

    /// <summary>A direction or offset, converted back from the client's view of it.</summary>
    public void WriteVector2RelPos(Vec2 v) => WriteVector2(_mirrorHeight == 0 ? v : new Vec2(v.x, -v.y));

    public void WriteRect(Rect v)
    {
        WriteType(TypedBinary.Type.Rect);
        // Written as two corners, not as a position and size; ReadRect rebuilds it from them in
        // this order.
        WriteUntaggedFloat(v.xMin);
        WriteUntaggedFloat(v.yMin);
        WriteUntaggedFloat(v.xMax);
        WriteUntaggedFloat(v.yMax);
    }

    public void WriteSyncedObjectId(SyncedObjectId v)
    {
        WriteType(TypedBinary.Type.SyncedObjectId);
        WriteVarULong((uint)v);
    }

    public void WriteDebugTag(uint tag)
    {
        WriteType(TypedBinary.Type.DebugTag);
        WriteUntaggedUInt(tag);
    }

    public void WriteProtoObject(IMessage message)
    {
        WriteType(TypedBinary.Type.ProtoObject);
        var size = message.CalculateSize();
        WriteVarULong((uint)size);
        // The span must have exactly the calculated size, so the message must not change between
        // the two calls.
        message.WriteTo(Reserve(size));
    }

    public void WriteObject(TypedBinary.TypedSerialized? v)
    {
        WriteType(TypedBinary.Type.TypedObject);
        // One byte tells null from an object. The fields follow only for 1, and the object's Read
        // must take them in the order its Write put them.
        Reserve(1)[0] = v is null ? (byte)0 : (byte)1;
        v?.Write(this);
    }

    public void WriteUntaggedFloat(float v) => BinaryPrimitives.WriteSingleLittleEndian(Reserve(4), v);

    public void WriteUntaggedUInt(uint v) => BinaryPrimitives.WriteUInt32LittleEndian(Reserve(4), v);

    /// <summary>Adds bytes as they are, without their kind.</summary>
    internal void Append(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Reserve(bytes.Length));

    private void WriteVarULong(ulong v)
    {
        while (v >= 0x80)
        {
            // Seven bits per byte, lowest first, with the high bit set while more follow: 300
            // becomes 0xAC, 0x02. Zero skips the loop and takes one byte.
            Reserve(1)[0] = (byte)(v | 0x80);
            v >>= 7;
        }
        Reserve(1)[0] = (byte)v;
    }

    /// <summary>
    /// Returns the next bytes to fill. They may hold leftovers of an earlier packet, so callers
    /// must overwrite all of them, and before reserving again, because growth replaces the array.
    /// From 256 bytes, a need of 300 grows it to 512, a need of 600 to 600.
    /// </summary>
    private Span<byte> Reserve(int count)
    {
        var at = _length;
        _length += count;
        if (_length > _buffer.Length)
            Array.Resize(ref _buffer, Math.Max(_length, _buffer.Length * 2));
        return _buffer.AsSpan(at, count);
    }
}
