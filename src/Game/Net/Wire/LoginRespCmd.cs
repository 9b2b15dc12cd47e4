using Network;

/// <summary>The server's answer to a login.</summary>
public struct LoginRespCmd : ICmd
{
    public enum ErrorCode : uint
    {
        Success = 0,
        AuthFailed = 1,

        /// <summary>The server no longer holds the packets that the client misses.</summary>
        FailedQuickConnect = 2,
    }

    public ErrorCode Error;

    // Only a success carries the rest.
    public ClientId ClientId;
    public bool UseDeflate;

    public readonly int CommandId => ProjConnectionConfig.SysCmdLoginResp;

    public readonly void Pack(TypedBinaryWriter w)
    {
        w.WriteUInt((uint)Error);
        if (Error != ErrorCode.Success)
            return;
        w.WriteUInt((uint)ClientId);
        w.WriteBool(UseDeflate);
    }

    public void Unpack(TypedBinaryReader r)
    {
        Error = (ErrorCode)r.ReadUInt();
        if (Error != ErrorCode.Success)
            return;
        ClientId = (ClientId)r.ReadUInt();
        UseDeflate = r.ReadBool();
    }
}
