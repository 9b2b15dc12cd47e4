using Network;

/// <summary>A client's first packet: who it is, and how much of its stream it already holds.</summary>
public struct LoginReqCmd : ICmd
{
    public byte[] AuthCookie;
    public int PrevStreamIndex;

    public readonly int CommandId => ProjConnectionConfig.SysCmdLogin;

    public readonly void Pack(TypedBinaryWriter w)
    {
        w.WriteBytes(AuthCookie);
        w.WriteUInt(PrevStreamIndex);
    }

    public void Unpack(TypedBinaryReader r)
    {
        AuthCookie = r.ReadBytes();
        PrevStreamIndex = (int)r.ReadUInt();
    }
}
