using Network;

/// <summary>The last packet of a battle.</summary>
public struct FinCmd : ICmd
{
    public readonly int CommandId => ProjConnectionConfig.SysCmdFin;

    public readonly void Pack(TypedBinaryWriter w) { }

    public readonly void Unpack(TypedBinaryReader r) { }
}
