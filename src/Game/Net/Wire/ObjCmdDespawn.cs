using Network;

/// <summary>The end of an object; its despawn state follows.</summary>
public struct ObjCmdDespawn : ICmd
{
    public SyncedObjectId objectId;

    public readonly int CommandId => ProjConnectionConfig.ObjCmdObjDespawn;

    public readonly void Pack(TypedBinaryWriter w)
    {
        w.WriteUInt((uint)objectId);
    }

    public void Unpack(TypedBinaryReader r)
    {
        objectId = (SyncedObjectId)r.ReadUInt();
    }
}
