namespace Network;

/// <summary>Logs clients in, with a new stream or resuming their old one.</summary>
public sealed partial class ServerEndpoint
{
    /// <summary>In seconds. The second applies where many others wait from the same network.</summary>
    private const float LoginTimeout = 10,
        CrowdedLoginTimeout = 1;

    private const int MaxPatientStrangers = 8;

    private void OnUnauthenticatedDataEvent(IServerTransport transport, IConnectionId connectionId, ArraySegment<byte> data)
    {
        Log.NetServer.Log($"OnUnauthenticatedDataEvent {connectionId} ({data.Count} bytes)");
        var login = new LoginReqCmd();
        try
        {
            _sharedReader.Reset(data, 0);
            var command = _sharedReader.ReadUInt();
            if (command != ProjConnectionConfig.SysCmdLogin)
            {
                Refuse(transport, connectionId, $"unexpected command {command}");
                return;
            }
            login.Unpack(_sharedReader);
        }
        catch (Exception exception) when (exception is NetworkStreamException or EndOfStreamException)
        {
            Refuse(transport, connectionId, $"failed to unpack login: {exception.Message}");
            return;
        }

        string playerId = "",
            displayName = "",
            countryCode = "",
            geohash = "";
        var clientId = _delegate.OnClientConnected(login.AuthCookie!, ref playerId, ref displayName, ref countryCode, ref geohash);
        if (clientId == ClientId.Nobody)
        {
            Refuse(transport, connectionId, "OnClientConnected failed");
            return;
        }

        var client = TryGetServerClient(clientId);
        var number = _clientsPendingAuthentication[IndexOfPending(transport, connectionId)].Number;
        // After a pause of the server, the logins of a client that tried twice may arrive in any order. The first connection is dead.
        if (client?.transport == transport && number < client.ConnectionNumber)
        {
            Refuse(transport, connectionId, "the client has a newer connection");
            return;
        }
        if (client is not null && login.PrevStreamIndex > 0)
        {
            if (!Resume(client, transport, connectionId, login.PrevStreamIndex))
                return;
        }
        else if (client is not null)
            Restart(client);
        else
            _clients.Add(client = new ServerClient(clientId));

        // A second login replaces the first. Another device on the older connection would otherwise reconnect and take over again.
        if (client.transport is not null)
        {
            SendFin(client);
            Drop(client);
        }
        client.DbgPlayerId = playerId;
        client.DbgPlayerDisplayName = displayName;
        client.DbgPlayerCountryCode = countryCode;
        client.DbgPlayerGeohash = geohash;
        client.connectionId = connectionId;
        client.transport = transport;
        client.ConnectionNumber = number;
        client.PingInFlight = false;
        client.LastHeardAt = Clock.UnscaledTime;
        client.HasLeft = false;
        RemovePending(transport, connectionId);
        Welcome(client);
    }

    /// <summary>
    /// A client logs in as soon as it is connected. Other connections would only occupy slots, so each network may have a few of them for
    /// some time, and any number for a moment: a client that is about to log in is never the one to go.
    /// </summary>
    private void DropSilentStrangers()
    {
        for (var i = _clientsPendingAuthentication.Count - 1; i >= 0; i--)
        {
            var stranger = _clientsPendingAuthentication[i];
            var age = Clock.UnscaledTime - stranger.Since;
            if (age >= LoginTimeout || (age >= CrowdedLoginTimeout && CountLaterNeighbours(i) >= MaxPatientStrangers))
                Refuse(stranger.Transport, stranger.Id, "no login");
        }
    }

    private int CountLaterNeighbours(int index)
    {
        var count = 0;
        for (var i = index + 1; i < _clientsPendingAuthentication.Count; i++)
        {
            if (_clientsPendingAuthentication[i].Network == _clientsPendingAuthentication[index].Network)
                count++;
        }
        return count;
    }

    private void Refuse(IServerTransport transport, IConnectionId connectionId, string reason)
    {
        Log.NetServer.Warning($"OnUnauthenticatedDataEvent {connectionId} {reason}");
        RemovePending(transport, connectionId);
        transport.Disconnect(connectionId);
    }

    /// <summary>Resumes with the first packet that the client is missing, if it is still buffered.</summary>
    private bool Resume(ServerClient client, IServerTransport transport, IConnectionId connectionId, int prevStreamIndex)
    {
        Log.NetServer.Log($"OnUnauthenticatedDataEvent {connectionId} OnClientConnected with PrevStreamIndex {prevStreamIndex}");
        if (client.Stream.SetStartIndex(prevStreamIndex))
        {
            client.RTTStats.Reconnects++;
            return true;
        }

        Log.NetServer.Warning(
            $"OnUnauthenticatedDataEvent {connectionId} OnClientConnected send invalid PrevStreamIndex {prevStreamIndex}"
        );
        _sharedWriter.Reset(0);
        _sharedWriter.WriteByte(ProjConnectionConfig.NotCompressedPrefix, false);
        PackCmd(_sharedWriter, new LoginRespCmd { Error = LoginRespCmd.ErrorCode.FailedQuickConnect });
        transport.Send(connectionId, _sharedWriter.ArraySegment);
        transport.Disconnect(connectionId);
        return false;
    }

    /// <summary>The client holds nothing: all that it sees is spawned again, in a new stream.</summary>
    private void Restart(ServerClient client)
    {
        foreach (var info in _syncedObjects)
            info.seenByClientsMask &= ~client.Bit;
        client.RTTStats.Reconnects++;
        client.deflateStream?.Dispose();
        client.deflateStream = null;
        client.Stream = new SendQueue();
    }

    private void Welcome(ServerClient client)
    {
        _sharedWriter.Reset(0);
        PackCmd(_sharedWriter, new LoginRespCmd { ClientId = client.clientId, UseDeflate = _useDeflate });
        BroadcastData(_sharedWriter.ArraySegment, client.Bit, true);
        if (_useDeflate)
            client.deflateStream ??= new PacketDeflater();
    }
}
