/*
 * Drains a transport's events once per call and sorts them by what the server knows of the
 * connection. A new connection waits in _clientsPendingAuthentication, where its packets count as
 * login attempts only. Once the login has tied it to a ServerClient, its packets go through
 * OnDataEvent and Handle to a ping answer or a call on a synced object. The packet is read from
 * _sharedReader all the way down, each step going on where the one before stopped, so nothing on
 * that path may reset the reader.
 */
namespace Network;

/// <summary>What arrives: connections, logins and commands.</summary>
public sealed partial class ServerEndpoint
{
    /// <summary>
    /// Handed to OnCommand as the delay: a timestamped call passes 0.2, a plain one -1, so the sign
    /// tells the target which of them it got.
    /// </summary>
    private const float NetworkDelay = 0.2f,
        NoNetworkDelay = -1;

    /// <summary>A client that is there answers a ping each second. The transport notices only later that one is gone.</summary>
    private const float MaxSilence = 3;

    /// <summary>
    /// In the log 64 bytes become 191 characters: two digits for each and 63 dashes between them.
    /// </summary>
    private const int MaxLoggedBytes = 64;

    /// <summary>More than all players together ever send. The rest waits, so that no client can hold up the battle.</summary>
    private const int MaxEventsPerFrame = 1000;

    private void TakeEvents(IServerTransport transport)
    {
        transport.Update();
        var eventType = EventType.Nothing;
        IConnectionId? connectionId = null;
        ArraySegment<byte> data = default;
        // The budget is checked before the next event is fetched. The other way round, the event
        // fetched last would be taken from the transport and lost.
        for (var left = MaxEventsPerFrame; left > 0 && transport.GetNextMessage(ref eventType, ref connectionId, ref data); left--)
        {
            switch (eventType)
            {
                // Does not end the loop, but uses up one of the frame's events. Only a false
                // result or the spent budget ends it.
                case EventType.Nothing:
                    break;
                case EventType.ConnectEvent:
                    Log.NetServer.Log($"OnConnect {connectionId}");
                    // The number rises with each connection, so that a login can tell which of a
                    // client's two connections is newer. Strangers are added at the end, which
                    // keeps the list in order of age, as CountLaterNeighbours expects.
                    _clientsPendingAuthentication.Add(
                        new Stranger(++_lastStranger, transport, connectionId!, transport.GetAddress(connectionId!), Clock.UnscaledTime)
                    );
                    break;
                case EventType.DisconnectEvent:
                    // A connection that was never established has no id.
                    if (connectionId is not null)
                        OnDisconnect(transport, connectionId);
                    break;
                case EventType.DataEvent:
                    OnDataEvent(transport, connectionId!, data);
                    break;
                default:
                    Log.NetServer.Warning($"Update: DataEvent {connectionId} unknown event {eventType}");
                    throw new ArgumentOutOfRangeException(nameof(eventType), eventType, null);
            }
        }
    }

    private void OnDisconnect(IServerTransport transport, IConnectionId connectionId)
    {
        Log.NetServer.Log($"OnDisconnect {connectionId}");
        // Strangers have no ServerClient yet, so forgetting the entry is all there is to do.
        if (RemovePending(transport, connectionId))
        {
            Log.NetServer.Log($"OnDisconnect {connectionId} pending client disconnected");
            return;
        }
        if (GetServerClientForConnectionId(transport, connectionId) is { } client)
        {
            // Only the connection is taken away. The client stays in _clients with its stream, so
            // that a later login can resume it.
            client.connectionId = null;
            client.transport = null;
            // Tells a client that was answering until just now from one that had gone silent. Last
            // heard at 100, a disconnect at 102 counts as leaving and moves LastHeardAt to 102; at
            // 103 or later it does not, and LastHeardAt stays at 100.
            client.HasLeft = Clock.UnscaledTime < client.LastHeardAt + MaxSilence;
            if (client.HasLeft)
                client.LastHeardAt = Clock.UnscaledTime;
        }
        else
            Log.NetServer.Log($"OnDisconnect {connectionId} unknown connection");
    }

    private void OnDataEvent(IServerTransport transport, IConnectionId connectionId, ArraySegment<byte> data)
    {
        if (IndexOfPending(transport, connectionId) >= 0)
        {
            OnUnauthenticatedDataEvent(transport, connectionId, data);
            return;
        }
        if (GetServerClientForConnectionId(transport, connectionId) is not { } client)
        {
            Log.NetServer.Warning($"OnDataEvent {connectionId} unknown connection");
            return;
        }

        // Any packet is a sign of life, not only a ping, and even one that turns out to be
        // unreadable.
        client.LastHeardAt = Clock.UnscaledTime;
        // Declared out here for the log message below; it is still 0 there if the command number
        // itself could not be read.
        var command = 0u;
        // On a remote transport every exception costs only this connection. On the local one just
        // the two reading errors do, and any other passes on to the caller.
        try
        {
            _sharedReader.Reset(data, 0);
            command = _sharedReader.ReadUInt();
            Handle(client, command);
        }
        // What comes over the network may be anything and must not stop the battle for the others.
        catch (Exception exception)
            when (exception is NetworkStreamException or EndOfStreamException || transport is not LocalServerTransport)
        {
            transport.Disconnect(connectionId);
            Log.NetServer.Error($"OnDataEvent {connectionId} exception while handling command {command}: {exception} ({Hex(data)})");
        }
    }

    /// <summary>
    /// Expects the reader right behind the command number. An unknown command is logged and
    /// skipped, and the client stays connected.
    /// </summary>
    private void Handle(ServerClient client, uint command)
    {
        switch (command)
        {
            case ProjConnectionConfig.ObjCmdRPC:
                var call = new ObjCmdCall();
                call.Unpack(_sharedReader);
                Call(client, call.objectId, call.cmdId, NoNetworkDelay);
                break;
            case ProjConnectionConfig.ObjCmdRPCWithTimestamp:
                var timed = new ObjCmdCallWithNetworkTime();
                timed.Unpack(_sharedReader);
                Call(client, timed.objectId, timed.cmdId, NetworkDelay);
                break;
            case ProjConnectionConfig.SysCmdPing:
                OnPing(client);
                break;
            default:
                Log.NetServer.Warning($"OnDataEvent {client.connectionId} received unknown command {command}");
                break;
        }
    }

    private void Call(ServerClient client, SyncedObjectId objectId, int cmdId, float networkDelay)
    {
        // A missing id and a destroyed object are separate cases, because a destroyed object stays
        // registered until the next update removes it. A client can call either before it hears of
        // the despawn, so both only cause a warning.
        if (!TryGetSyncedObject(objectId, out var target))
        {
            Log.NetServer.Warning($"OnDataEvent {client.connectionId} received SYSCMD_OBJ_RPC for non existing object {objectId}");
            return;
        }
        if (!Exists(target.go))
        {
            Log.NetServer.Warning($"OnDataEvent {client.connectionId} received SYSCMD_OBJ_RPC for deleted object {objectId}");
            return;
        }

        // The check may read the arguments to judge them. If the payload starts at 7 and the check
        // reads up to 12, the reader must return to 7, or OnCommand would miss the first
        // arguments.
        var payloadAt = _sharedReader.Position;
        if (!target.go.AcceptsCommandFrom(client.clientId, cmdId, _sharedReader))
        {
            Log.NetServer.Warning($"OnDataEvent {client.connectionId}: client {client.clientId} may not call {cmdId} of object {objectId}");
            return;
        }
        _sharedReader.Position = payloadAt;
        target.go.OnCommand(cmdId, _sharedReader, networkDelay);
    }

    /// <summary>
    /// Returns -1 if the connection is not waiting. The id is compared together with its transport,
    /// since it identifies a connection only there.
    /// </summary>
    private int IndexOfPending(IServerTransport transport, IConnectionId connectionId)
    {
        for (var i = 0; i < _clientsPendingAuthentication.Count; i++)
        {
            var pending = _clientsPendingAuthentication[i];
            if (pending.Transport == transport && pending.Id.Equals(connectionId))
                return i;
        }
        return -1;
    }

    /// <summary>
    /// Returns whether the connection was waiting; removing it twice does no harm.
    /// </summary>
    private bool RemovePending(IServerTransport transport, IConnectionId connectionId)
    {
        var at = IndexOfPending(transport, connectionId);
        if (at >= 0)
            _clientsPendingAuthentication.RemoveAt(at);
        return at >= 0;
    }

    /// <summary>The beginning of a packet, which may be long.</summary>
    private static string Hex(ReadOnlySpan<byte> data) => BitConverter.ToString(data[..Math.Min(data.Length, MaxLoggedBytes)].ToArray());
}
