namespace Network;

public sealed partial class ServerEndpoint
{
    /// <summary>A registered object and who sees it. A bit of a mask stands for a client's number, the last one for a recording.</summary>
    public sealed class SyncedObjectInfo(SyncedObjectId id, NetworkBehaviour go, SyncedObjectTypes.Type type)
    {
        public readonly SyncedObjectId id = id;
        public readonly SyncedObjectTypes.Type type = type;

        /// <summary>May have been destroyed since the last tick.</summary>
        public readonly NetworkBehaviour go = go;

        /// <summary>The calls made since the last tick, each a whole packet.</summary>
        public readonly SegmentedBuffer QueuedCommands = new(8192, 16);
        public uint lastSeenByClientsMask,
            seenByClientsMask;
    }
}
