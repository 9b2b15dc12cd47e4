using Network;

/// <summary>The header of a packet: one command with its fields.</summary>
public interface ICmd
{
    int CommandId { get; }
    void Pack(TypedBinaryWriter w);
    void Unpack(TypedBinaryReader r);
}
