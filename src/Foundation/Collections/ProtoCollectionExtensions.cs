using Google.Protobuf;
using Google.Protobuf.Collections;

public static class ProtoCollectionExtensions
{
    /// <summary>Brings the field to exactly the size: adds empty messages or removes the last ones.</summary>
    public static void SetArraySize<T>(this RepeatedField<T> field, int newSize)
        where T : IMessage<T>, new()
    {
        while (field.Count < newSize)
            field.Add(new T());
        while (field.Count > newSize)
            field.RemoveAt(field.Count - 1);
    }
}
