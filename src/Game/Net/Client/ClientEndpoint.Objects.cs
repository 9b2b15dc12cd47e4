namespace Network;

/// <summary>The replicas, and what they send to the server.</summary>
public sealed partial class ClientEndpoint
{
    public void AddSyncedObject(NetworkBehaviour? parent, NetworkBehaviour go) =>
        throw new NotImplementedException("Only the server registers objects");

    public T? GetSyncedObjectWithId<T>(SyncedObjectId id)
        where T : class => _syncedObjects.GetValueOrDefault(id) as T;

    public T? GetFirstSyncedObjectOfType<T>()
        where T : class
    {
        foreach (var go in _syncedObjects.Values)
        {
            if (go is T found && Exists(go))
                return found;
        }
        return null;
    }

    public IEnumerable<T> GetSyncedObjectOfTypeIterator<T>()
        where T : class
    {
        foreach (var go in _syncedObjects.Values)
        {
            if (go is T found && Exists(go))
                yield return found;
        }
    }

    public void SendCmd<T>(T cmd)
        where T : struct, ICmd
    {
        _sharedWriter.Reset(_mirrorHeight);
        _sharedWriter.WriteUInt((uint)cmd.CommandId);
        cmd.Pack(_sharedWriter);
        Send(_sharedWriter);
    }

    public CommandBuilder BuildCommand(NetworkBehaviour target, int cmdId, bool timeNetworkDelay)
    {
        var builder = _sharedCommandBuilder ?? NewBuilder();
        _sharedCommandBuilder = null;
        builder.Reset(_mirrorHeight);
        if (timeNetworkDelay)
            ServerEndpoint.PackCmd(builder, new ObjCmdCallWithNetworkTime { objectId = target.SyncedObjectId, cmdId = cmdId });
        else
            ServerEndpoint.PackCmd(builder, new ObjCmdCall { objectId = target.SyncedObjectId, cmdId = cmdId });
        return builder;
    }

    private CommandBuilder NewBuilder()
    {
        var builder = new CommandBuilder(null);
        builder.SetOnDone(send =>
        {
            // Nothing may overtake the login on a new connection: the server would treat its sender as not logged in.
            if (send && _state != ConnectState.CONNECTING)
                Send(builder);
            _sharedCommandBuilder = builder;
        });
        return builder;
    }

    private void Send(TypedBinaryWriter packet)
    {
        // During a reconnect the new transport refuses the packet.
        if (IsOver || _transport?.Send(packet.ArraySegment) != true)
        {
            EngineLog.Write(LogLevel.Warning, $"SendCmd was called in invalid state ({_state})");
            return;
        }
        _clientNetworkStats.RxTotalCommandBytes += packet.Length;
        _clientNetworkStats.RxTotalCommandCount++;
    }
}
