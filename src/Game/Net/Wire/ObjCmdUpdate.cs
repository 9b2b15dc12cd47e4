/*
 * Names the updated object by one tagged unsigned varint; Unpack must consume exactly this,
 * because the state is read next.
 */
using Network;

/// <summary>An object's new state, which follows.</summary>
public struct ObjCmdUpdate : ICmd
{
    public SyncedObjectId objectId;

    public readonly int CommandId => ProjConnectionConfig.ObjCmdUpdate;

    public readonly void Pack(TypedBinaryWriter w)
    {
        w.WriteUInt((uint)objectId);
    }

    public void Unpack(TypedBinaryReader r)
    {
        objectId = (SyncedObjectId)r.ReadUInt();
    }
}
