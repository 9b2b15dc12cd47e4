namespace Network;

/// <summary>The kinds of values in the battle's stream. Each value follows a byte that names its kind.</summary>
public static class TypedBinary
{
    public enum Type : byte
    {
        Bool = 0,
        Byte = 1,
        Int = 2,
        UInt = 3,
        Long = 4,
        ULong = 5,
        Float = 6,
        String = 7,

        /// <summary>Encoded characters without their count.</summary>
        Chars = 8,

        /// <summary>Bytes without their count, which the reader must know.</summary>
        RawBytes = 9,
        BytesWithSize = 10,
        Vector2 = 11,
        Vector3 = 12,
        Rect = 13,
        SyncedObjectId = 14,
        ProtoObject = 15,

        /// <summary>An object that writes its own fields, or null.</summary>
        TypedObject = 16,
        DebugTag = 17,
    }

    /// <summary>An object that can be serialised into the stream.</summary>
    public interface TypedSerialized
    {
        void Write(TypedBinaryWriter w);
        void Read(TypedBinaryReader r);
    }

    /// <summary>A mark at the start of a block, by which a reader notices that it has lost its position.</summary>
    public static uint Tag(char c1, char c2, char c3, char c4) => (uint)(c1 << 24 | c2 << 16 | c3 << 8 | c4);
}
