using Network;

/// <summary>A call of an object's numbered command; the payload follows.</summary>
public struct ObjCmdCall : ICmd
{
    public SyncedObjectId objectId;
    public int cmdId;

    public readonly int CommandId => ProjConnectionConfig.ObjCmdRPC;

    public readonly void Pack(TypedBinaryWriter w)
    {
        w.WriteUInt((uint)objectId);
        w.WriteUInt(cmdId);
    }

    public void Unpack(TypedBinaryReader r)
    {
        objectId = (SyncedObjectId)r.ReadUInt();
        cmdId = (int)r.ReadUInt();
    }
}
