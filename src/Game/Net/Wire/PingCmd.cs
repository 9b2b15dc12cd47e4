using Network;

/// <summary>Measures the round-trip time. Each side sets its own timestamp and compares only that.</summary>
public struct PingCmd : ICmd
{
    public ulong Time1;
    public ulong Time2;

    public readonly int CommandId => ProjConnectionConfig.SysCmdPing;

    public readonly void Pack(TypedBinaryWriter w)
    {
        w.WriteULong(Time1);
        w.WriteULong(Time2);
    }

    public void Unpack(TypedBinaryReader r)
    {
        Time1 = r.ReadULong();
        Time2 = r.ReadULong();
    }
}
