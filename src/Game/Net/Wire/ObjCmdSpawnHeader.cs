/*
 * Carries the three ids that open a spawn, each as a kind byte and an unsigned varint. Unpack
 * reads them in the order Pack writes them, so both must change together.
 */
using Network;

/// <summary>A new object; its spawn state follows.</summary>
public struct ObjCmdSpawnHeader : ICmd
{
    public SyncedObjectId objectId;
    public ClientId clientId;
    public SyncedObjectTypes.Type objectType;

    public readonly int CommandId => ProjConnectionConfig.ObjCmdSpawn;

    public readonly void Pack(TypedBinaryWriter w)
    {
        w.WriteUInt((uint)objectId);
        w.WriteUInt((uint)clientId);
        w.WriteUInt((uint)objectType);
    }

    public void Unpack(TypedBinaryReader r)
    {
        objectId = (SyncedObjectId)r.ReadUInt();
        clientId = (ClientId)r.ReadUInt();
        objectType = (SyncedObjectTypes.Type)r.ReadUInt();
    }
}
