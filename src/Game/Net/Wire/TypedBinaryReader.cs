using System.Buffers.Binary;
using System.Text;
using Google.Protobuf;

namespace Network;

/// <summary>
/// Reads what a <see cref="TypedBinaryWriter"/> wrote and fails at the first value that is not of the expected kind. Counts are checked
/// against the bytes that are left before anything is allocated for them.
/// </summary>
public sealed class TypedBinaryReader(ArraySegment<byte> input, int mirrorHeight)
{
    /// <summary>Writer and reader disagree about the kind of the next value.</summary>
    public sealed class WrongTypeException(TypedBinary.Type expected, TypedBinary.Type received)
        : NetworkStreamException($"Got wrong type, got={received}, expected={expected}")
    {
        public readonly TypedBinary.Type Expected = expected,
            Received = received;
    }

    private ArraySegment<byte> _input = input;
    private int _position;

    /// <summary>The height at which the client's world is turned upside down; 0 where it is not.</summary>
    public int MirrorHeight { get; set; } = mirrorHeight;

    /// <summary>How many bytes were read.</summary>
    public int Position
    {
        get => _position;
        set => _position = value;
    }

    public int BytesLeft => _input.Count - _position;

    public void Reset(int mirrorHeight) => MirrorHeight = mirrorHeight;

    /// <summary>Continues with another buffer. It is not copied and must not change while it is read.</summary>
    public void Reset(ArraySegment<byte> input, int mirrorHeight)
    {
        _input = input;
        _position = 0;
        MirrorHeight = mirrorHeight;
    }

    public void AssertType(TypedBinary.Type expected)
    {
        var received = (TypedBinary.Type)Take(1)[0];
        if (received == expected)
            return;
        var exception = new WrongTypeException(expected, received);
        EngineLog.Write(LogLevel.Error, exception.Message);
        throw exception;
    }

    public void AssertDebugTag(uint expectedTag)
    {
        AssertType(TypedBinary.Type.DebugTag);
        var received = BinaryPrimitives.ReadUInt32LittleEndian(Take(4));
        if (received != expectedTag)
            throw new DebugTagException(expectedTag, received);
    }

    public bool ReadBool()
    {
        AssertType(TypedBinary.Type.Bool);
        return Take(1)[0] != 0;
    }

    public byte ReadByte()
    {
        AssertType(TypedBinary.Type.Byte);
        return Take(1)[0];
    }

    public int ReadInt()
    {
        AssertType(TypedBinary.Type.Int);
        var v = ReadVarUInt();
        return (int)(v >> 1) ^ -(int)(v & 1);
    }

    /// <summary>The number of entries that follow. One that the rest of the packet cannot hold is a stream error.</summary>
    public int ReadCount()
    {
        var count = ReadInt();
        return count >= 0 && count <= BytesLeft
            ? count
            : throw new NetworkStreamException($"A count of {count} with {BytesLeft} bytes left");
    }

    public uint ReadUInt()
    {
        AssertType(TypedBinary.Type.UInt);
        return ReadVarUInt();
    }

    public long ReadLong()
    {
        AssertType(TypedBinary.Type.Long);
        var v = ReadVarULong();
        return (long)(v >> 1) ^ -(long)(v & 1);
    }

    public ulong ReadULong()
    {
        AssertType(TypedBinary.Type.ULong);
        return ReadVarULong();
    }

    public float ReadFloat()
    {
        AssertType(TypedBinary.Type.Float);
        return ReadUntaggedFloat();
    }

    /// <summary>An angle in degrees, converted to the client's view of the world.</summary>
    public float ReadFloatAbsAngle()
    {
        var angle = ReadFloat();
        return MirrorHeight == 0 ? angle : 360 - angle;
    }

    public string ReadString()
    {
        AssertType(TypedBinary.Type.String);
        return Encoding.UTF8.GetString(TakeCounted());
    }

    /// <summary>Returns the expected string itself if that is what was written. Only another one is allocated.</summary>
    public string ReadString(string expected)
    {
        AssertType(TypedBinary.Type.String);
        var bytes = TakeCounted();
        return Ascii.Equals(bytes, expected) ? expected : Encoding.UTF8.GetString(bytes);
    }

    /// <summary>Bytes whose count the reader knows.</summary>
    public byte[] ReadRawBytes(int payloadSize)
    {
        AssertType(TypedBinary.Type.RawBytes);
        return Take(payloadSize).ToArray();
    }

    public byte[] ReadBytes()
    {
        AssertType(TypedBinary.Type.BytesWithSize);
        return TakeCounted().ToArray();
    }

    public SyncedObjectId ReadSyncedObjectId()
    {
        AssertType(TypedBinary.Type.SyncedObjectId);
        return (SyncedObjectId)ReadVarUInt();
    }

    public Vec2 ReadVector2()
    {
        AssertType(TypedBinary.Type.Vector2);
        return new Vec2(ReadUntaggedFloat(), ReadUntaggedFloat());
    }

    /// <summary>A position in the world, converted to the client's view of it.</summary>
    public Vec2 ReadVector2AbsPos()
    {
        var v = ReadVector2();
        return MirrorHeight == 0 ? v : new Vec2(v.x, MirrorHeight - v.y);
    }

    /// <summary>A direction or offset, converted to the client's view of it.</summary>
    public Vec2 ReadVector2RelPos()
    {
        var v = ReadVector2();
        return MirrorHeight == 0 ? v : new Vec2(v.x, -v.y);
    }

    public Vec3 ReadVector3()
    {
        AssertType(TypedBinary.Type.Vector3);
        return new Vec3(ReadUntaggedFloat(), ReadUntaggedFloat(), ReadUntaggedFloat());
    }

    public Rect ReadRect()
    {
        AssertType(TypedBinary.Type.Rect);
        var min = new Vec2(ReadUntaggedFloat(), ReadUntaggedFloat());
        return Rect.FromCorners(min, new Vec2(ReadUntaggedFloat(), ReadUntaggedFloat()));
    }

    public T ReadProtoObject<T>()
        where T : IMessage, new()
    {
        AssertType(TypedBinary.Type.ProtoObject);
        var message = new T();
        var bytes = TakeCounted();
        if (bytes.Length > 0)
            message.MergeFrom(bytes);
        return message;
    }

    public T? ReadObject<T>()
        where T : class, TypedBinary.TypedSerialized, new()
    {
        AssertType(TypedBinary.Type.TypedObject);
        if (Take(1)[0] == 0)
            return null;
        var v = new T();
        v.Read(this);
        return v;
    }

    public TypedBinaryReader ReadVector2(ref Vec2 v) => Set(out v, ReadVector2());

    public TypedBinaryReader ReadFloat(ref float v) => Set(out v, ReadFloat());

    public TypedBinaryReader ReadInt(ref int v) => Set(out v, ReadInt());

    public TypedBinaryReader ReadUInt(ref uint v) => Set(out v, ReadUInt());

    public TypedBinaryReader ReadBool(ref bool v) => Set(out v, ReadBool());

    public TypedBinaryReader ReadString(ref string v) => Set(out v, ReadString());

    public TypedBinaryReader ReadSyncedObjectId(ref SyncedObjectId v) => Set(out v, ReadSyncedObjectId());

    private TypedBinaryReader Set<T>(out T variable, T value)
    {
        variable = value;
        return this;
    }

    private float ReadUntaggedFloat() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));

    /// <summary>Groups beyond the fifth byte wrap around: the shift counts modulo 32.</summary>
    private uint ReadVarUInt()
    {
        uint result = 0;
        for (var shift = 0; ; shift += 7)
        {
            var group = Take(1)[0];
            result |= (group & 0x7Fu) << shift;
            if (group < 0x80)
                return result;
        }
    }

    private ulong ReadVarULong()
    {
        ulong result = 0;
        for (var shift = 0; ; shift += 7)
        {
            var group = Take(1)[0];
            result |= (group & 0x7Ful) << shift;
            if (group < 0x80)
                return result;
        }
    }

    private ReadOnlySpan<byte> TakeCounted() => Take(ReadVarUInt());

    private ReadOnlySpan<byte> Take(long count)
    {
        if (count < 0 || count > BytesLeft)
            throw new EndOfStreamException($"{count} bytes wanted, {BytesLeft} left");
        var taken = _input.AsSpan(_position, (int)count);
        _position += (int)count;
        return taken;
    }
}
