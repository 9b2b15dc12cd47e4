using Google.Protobuf;

namespace Session;

public static class ArraySegmentExtensions
{
    /// <summary>Decodes a received message.</summary>
    public static T As<T>(this ArraySegment<byte> segment)
        where T : IMessage, new()
    {
        var message = new T();
        message.MergeFrom(segment.AsSpan());
        return message;
    }
}
