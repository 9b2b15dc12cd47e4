using Network;

/// <summary>A call that the receiver is to treat as made a moment earlier. The time is carried but not read.</summary>
public struct ObjCmdCallWithNetworkTime : ICmd
{
    public long networkTime;
    public SyncedObjectId objectId;
    public int cmdId;

    public readonly int CommandId => ProjConnectionConfig.ObjCmdRPCWithTimestamp;

    public readonly void Pack(TypedBinaryWriter w)
    {
        w.WriteULong((ulong)networkTime);
        w.WriteUInt((uint)objectId);
        w.WriteUInt(cmdId);
    }

    public void Unpack(TypedBinaryReader r)
    {
        networkTime = (long)r.ReadULong();
        objectId = (SyncedObjectId)r.ReadUInt();
        cmdId = (int)r.ReadUInt();
    }
}
