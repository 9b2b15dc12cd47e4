namespace Network;

/// <summary>Five times a second the clients are sent the changes of all that they see.</summary>
public sealed partial class ServerEndpoint
{
    private const float UpdateInterval = 0.2f,
        MinUpdateDelay = 0.1f;

    /// <summary>Records from now on everything that the server broadcasts. The recording sees all objects.</summary>
    public void RecordPlayback(string filename, Proto.Playback.Meta meta)
    {
        CloseRecordedPlayback();
        foreach (var info in _syncedObjects)
            info.seenByClientsMask &= ~BitOf(ClientId.Observer);
        _playbackWriter = new PlaybackWriter(filename, meta);
    }

    public void CloseRecordedPlayback()
    {
        _playbackWriter?.Close();
        _playbackWriter = null;
    }

    private void Replicate()
    {
        // Follows the game when it runs fast, and real time when it runs slowly or stands still.
        _nextUpdateIn -= Math.Max(Clock.Delta, Clock.UnscaledDelta);
        if (_nextUpdateIn > 0)
            return;
        _nextUpdateIn = Math.Max(_nextUpdateIn + UpdateInterval, MinUpdateDelay);

        // All spawns go first, so that no update names an object that its reader does not know. What is registered meanwhile waits.
        var count = _syncedObjects.Count;
        for (var i = 0; i < count; i++)
            LookAndSpawn(_syncedObjects[i]);

        _pendingRemove.Clear();
        for (var i = 0; i < count; i++)
        {
            var info = _syncedObjects[i];
            Despawn(info);
            if (Exists(info.go))
                SendCommandsAndUpdate(info);
            else
                _pendingRemove.Add(i);
        }
        for (var i = _pendingRemove.Count - 1; i >= 0; i--)
        {
            _delegate.OnDeletedSyncedGo(_syncedObjects[_pendingRemove[i]].id);
            _syncedObjects.RemoveAt(_pendingRemove[i]);
        }
    }

    private void LookAndSpawn(SyncedObjectInfo info)
    {
        info.lastSeenByClientsMask = info.seenByClientsMask;
        info.seenByClientsMask = SeenBy(info.go);
        var spawnMask = info.seenByClientsMask & ~info.lastSeenByClientsMask;
        if (spawnMask == 0)
            return;
        _sharedWriter.Reset(0);
        PackCmd(
            _sharedWriter,
            new ObjCmdSpawnHeader
            {
                objectId = info.id,
                clientId = info.go.ClientId,
                objectType = info.type,
            }
        );
        info.go.PackSpawn(_sharedWriter);
        BroadcastData(_sharedWriter.ArraySegment, spawnMask, false);
    }

    private uint SeenBy(NetworkBehaviour go)
    {
        if (!Exists(go))
            return 0;
        var circle = go.SyncCircle;
        if (!circle.IsInf && !go.ActiveAndEnabled)
            return 0;
        var mask = _playbackWriter is null ? 0 : BitOf(ClientId.Observer);
        foreach (var client in _clients)
        {
            if (circle.IsInf || circle.Overlaps(client.syncCircle))
                mask |= client.Bit;
        }
        return mask;
    }

    private void Despawn(SyncedObjectInfo info)
    {
        var despawnMask = info.lastSeenByClientsMask & ~info.seenByClientsMask;
        if (despawnMask == 0)
            return;
        _sharedWriter.Reset(0);
        PackCmd(_sharedWriter, new ObjCmdDespawn { objectId = info.id });
        info.go.PackDespawn(_sharedWriter, !Exists(info.go));
        BroadcastData(_sharedWriter.ArraySegment, despawnMask, false);
    }

    private void SendCommandsAndUpdate(SyncedObjectInfo info)
    {
        // A spell waits for its update to be written before it ends. It must do so at the same moment when nobody is watching.
        if (info.seenByClientsMask != 0 || info.type is SyncedObjectTypes.Type.PlayerMagic or SyncedObjectTypes.Type.OtherMagic)
        {
            for (var i = 0; i < info.QueuedCommands.SegmentCount; i++)
                BroadcastData(info.QueuedCommands.GetSegment(i), info.seenByClientsMask, false);
            _sharedWriter.Reset(0);
            PackCmd(_sharedWriter, new ObjCmdUpdate { objectId = info.id });
            info.go.PackUpdate(_sharedWriter);
            BroadcastData(_sharedWriter.ArraySegment, info.seenByClientsMask, false);
            if (info.go.DeleteAfterNextPackUpdate)
                DestroyNow(info.go.Object);
        }
        info.QueuedCommands.Clear();
    }

    private void Record(ArraySegment<byte> data) =>
        _playbackWriter?.AppendToPlaybackRecording(
            new Proto.Playback.Message { Broadcast = new Proto.Playback.Broadcast { Payload = Google.Protobuf.ByteString.CopyFrom(data) } }
        );
}
