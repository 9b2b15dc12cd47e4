/// <summary>Writer and reader of a stream disagree about what comes next.</summary>
public sealed class DebugTagException(uint expectedTag, uint receivedTag)
    : NetworkStreamException($"TypedBinaryReader got unexpected debug tag, got={receivedTag}, expected={expectedTag}");
