/*
 * Carries packets to clients on two paths. Queued packets are deflated if the client uses
 * compression, wait in its Stream, and leave in order when SendQueued finds room in the transport.
 * Pings and login replies skip that queue and go out at once, or are lost. Packets are built in
 * _sharedWriter, so each must be passed on before the next one is begun.
 */
using SendError = Network.IServerTransport.SendError;

namespace Network;

/// <summary>What leaves: packets for many clients, each client's queue, and pings.</summary>
public sealed partial class ServerEndpoint
{
    /// <summary>
    /// In seconds of unscaled time, so that pings go on at the same pace when the game is slowed or
    /// paused.
    /// </summary>
    private const float PingInterval = 1,
        MinPingDelay = 0.5f;

    // Used within one call only; all endpoints run on the main thread.
    private static readonly TypedBinaryWriter s_marked = new(0);

    /// <summary>
    /// Time1 of a ping is taken from this clock and later compared with it again, so the client's
    /// clock need not agree.
    /// </summary>
    private static ulong NowMs => (ulong)(Clock.RealTime * 1000);

    /// <summary>
    /// Sends a packet to the clients of the mask: either in stream order, buffered for disconnected clients, or at once and outside the
    /// streams.
    /// </summary>
    public void BroadcastData(ArraySegment<byte> data, uint targetClientsIdMask, bool skipQueue)
    {
        for (var i = 0; i < _clients.Count; i++)
        {
            var client = _clients[i];
            if ((client.Bit & targetClientsIdMask) == 0)
                continue;
            // The mark is needed only where the peer expects compressed packets. The reply to a
            // first login goes out unmarked, because Welcome creates the deflate stream after
            // sending it. Queued packets are deflated and stored even while the client is away,
            // for a later resume.
            if (skipQueue)
                SendNow(client, client.deflateStream is null ? data : Marked(data));
            else
                client.Stream.PushMsg(client.deflateStream?.Deflate(data) ?? data);
        }
        // The observer is no entry of _clients. Its recording gets the packet once, as it was
        // packed: neither deflated nor marked.
        if ((targetClientsIdMask & BitOf(ClientId.Observer)) != 0)
            Record(data);
    }

    /// <summary>
    /// Keeps nothing for another try. A full transport costs this packet only, while an error also
    /// drops the connection.
    /// </summary>
    private void SendNow(ServerClient client, ArraySegment<byte> packet)
    {
        // The result is null exactly when the client has no transport, which the first case
        // catches.
        switch (client.transport?.Send(client.connectionId!, packet))
        {
            case null:
                Log.NetServer.Warning($"Broadcast: failed to send to disconnected client {client.clientId}");
                break;
            case SendError.NoResources:
                Log.NetServer.Warning($"Broadcast: NoResources sending to client {client.connectionId}/{client.clientId}");
                break;
            case SendError.Error:
                Log.NetServer.Warning($"Broadcast: failed to send to client {client.connectionId}/{client.clientId}");
                Drop(client);
                break;
        }
    }

    /// <summary>Tells the peer that nothing more will come, so that it does not reconnect.</summary>
    private void SendFin(ServerClient client)
    {
        _sharedWriter.Reset(0);
        // Written whether or not the client uses compression, unlike in BroadcastData. The packet
        // goes straight to the transport and its result is ignored.
        _sharedWriter.WriteByte(ProjConnectionConfig.NotCompressedPrefix, false);
        PackCmd(_sharedWriter, new FinCmd());
        client.transport?.Send(client.connectionId!, _sharedWriter.ArraySegment);
    }

    /// <summary>
    /// Copies the packet behind the prefix, so 20 bytes become 21. A second writer is needed
    /// because the data usually lies in _sharedWriter already. The result holds until the next
    /// call.
    /// </summary>
    private static ArraySegment<byte> Marked(ArraySegment<byte> data)
    {
        s_marked.Reset(0);
        s_marked.WriteByte(ProjConnectionConfig.NotCompressedPrefix, false);
        s_marked.Append(data);
        return s_marked.ArraySegment;
    }

    /// <summary>Hands over as much of the client's stream as its transport takes.</summary>
    private void SendQueued(ServerClient client)
    {
        // A client that is away has no connection to drop, so its broken stream is passed over
        // here.
        if (client.transport is not null && client.Stream.IsBroken)
        {
            Log.NetServer.Warning($"{client.clientId} is too far behind and has to log in again");
            Drop(client);
        }
        // A message is removed only after the transport has taken it. One that is refused stays in
        // front and is tried again with the next call, so the order holds and none is left out.
        while (client.transport is { } transport && client.Stream.PeekNextMessage(out var message))
        {
            switch (transport.Send(client.connectionId!, message))
            {
                case SendError.Ok:
                    client.Stream.PopMessage();
                    break;
                case SendError.NoResources:
                    // A full transport is no failure: the connection stays and the rest waits.
                    Log.NetServer.Log($"{client.clientId} send {message.Count} bytes failed with NoResources");
                    return;
                default:
                    Log.NetServer.Log($"{client.clientId} failed to send data");
                    Drop(client);
                    return;
            }
        }
    }

    private void UpdatePing(ServerClient client)
    {
        client.NextPingIn -= Clock.UnscaledDelta;
        if (client.NextPingIn > 0)
            return;
        // Carries over what the last frame overshot: -0.1 becomes 0.9. After a stall of three
        // seconds, -3 becomes 0.5 instead of -2, so missed pings are not made up for in a burst.
        client.NextPingIn = Math.Max(client.NextPingIn + PingInterval, MinPingDelay);
        // One ping is out at a time; while its answer is missing, the next is skipped. A login
        // clears the flag too, as the answer may have been lost with the old connection.
        if (!client.PingInFlight)
        {
            client.PingInFlight = true;
            SendPing(client, NowMs, 0);
        }
        // Looked up after the ping, because a failed send may have dropped the client.
        if (client.transport is { } transport)
            WriteRtt(client, "rtt_transport_seconds", transport.GetRTT(client.connectionId!));
    }

    /// <summary>The client's answer. It gets its own time back, so that it can measure too.</summary>
    private void OnPing(ServerClient client)
    {
        var ping = new PingCmd();
        ping.Unpack(_sharedReader);
        client.PingInFlight = false;
        // Only an answer that carries both times gives a sample and gets a reply. The server's own
        // first ping has 0 as its second time, and its reply has 0 as the first.
        if (ping.Time1 == 0 || ping.Time2 == 0)
            return;
        // Sent at 5000 and answered at 5080, this gives 80 ms. A time slightly ahead, such as
        // 5090, wraps around and becomes -10 in the cast, which RttStats.Add ignores.
        var rtt = (int)(NowMs - ping.Time1);
        client.RTTStats.Add(rtt);
        WriteRtt(client, "rtt_seconds", rtt / 1000.0);
        SendPing(client, 0, ping.Time2);
    }

    /// <summary>
    /// Skips the queue, or the time that packets wait there would be measured as well.
    /// </summary>
    private void SendPing(ServerClient client, ulong time1, ulong time2)
    {
        _sharedWriter.Reset(0);
        PackCmd(_sharedWriter, new PingCmd { Time1 = time1, Time2 = time2 });
        BroadcastData(_sharedWriter.ArraySegment, client.Bit, true);
    }

    private void WriteRtt(ServerClient client, string metric, double seconds)
    {
        if (_scene is not { IsRemoteServer: true })
            return;
        // The invariant culture keeps the decimal point, as in 0.08, whatever the machine's
        // language. Without a transport its field stays empty.
        EngineLog.Write(
            LogLevel.Log,
            string.Create(
                System.Globalization.CultureInfo.InvariantCulture,
                $"[[rttmetric|{client.DbgPlayerCountryCode}|{client.DbgPlayerGeohash}|{client.transport?.Type}|{metric}|{seconds}]]"
            )
        );
    }
}
