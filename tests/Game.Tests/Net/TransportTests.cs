/*
 * Runs battles over real UDP and TCP sockets on the loopback, and over the in-memory transport for
 * comparison, and checks how transports and server deal with broken, silent, greedy or senseless
 * peers. Listen and Connect build the two ends from a short name such as "udp6". PlayServer,
 * CallOnceConnected and PlayClient together form one small battle that several tests share, one of
 * them across two processes. Sockets take real time, so tests wait with RunUntil for a condition
 * instead of counting frames. Some tests leave out server and client and poll the transports
 * directly.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Network;

public sealed class TransportTests : NetTest
{
    /// <summary>
    /// Holds kind and port as in "udp:5000", and so tells the second process what to connect to.
    /// </summary>
    private const string PortVariable = "BATTLE_TEST_PORT";

    /// <summary>
    /// Real sockets need real time, so the wall clock drives the frames here.
    /// </summary>
    public TransportTests() => EngineHost.StartHeadless(new WallClock());

    /// <summary>
    /// Port 0 lets the system choose a free port, so tests do not get in each other's way; PortOf
    /// then tells which one it was.
    /// </summary>
    private static IServerTransport Listen(string kind) =>
        kind switch
        {
            "udp" => new UdpServerTransport(0, IPAddress.Loopback),
            "udp6" => new UdpServerTransport(0, IPAddress.IPv6Loopback),
            "tcp" => new TcpServerTransport(0, IPAddress.Loopback),
            "tcp6" => new TcpServerTransport(0, IPAddress.IPv6Loopback),
            _ => new LocalServerTransport(),
        };

    /// <summary>
    /// The argument local is needed only for the in-memory kind, which has no address and is handed
    /// its server directly.
    /// </summary>
    private static IClientTransport Connect(string kind, int port, LocalServerTransport? local = null)
    {
        var host = kind.EndsWith('6') ? "::1" : "127.0.0.1";
        IClientTransport transport = kind switch
        {
            "udp" or "udp6" => new UdpClientTransport(),
            "tcp" or "tcp6" => new TcpClientTransport(),
            _ => new LocalClientTransport(),
        };
        transport.Connect(
            kind switch
            {
                "udp" or "udp6" => new UdpClientTransport.ConnectArgs { ServerHost = host, ServerPort = port },
                "tcp" or "tcp6" => new TcpClientTransport.ConnectArgs { ServerHost = host, ServerPort = port },
                _ => new LocalClientTransport.ConnectArgs { ServerTransport = local! },
            }
        );
        return transport;
    }

    private static int PortOf(IServerTransport transport) =>
        transport switch
        {
            UdpServerTransport udp => udp.Port,
            TcpServerTransport tcp => tcp.Port,
            _ => 0,
        };

    [Theory]
    [InlineData("local")]
    [InlineData("udp")]
    [InlineData("tcp")]
    [InlineData("udp6")]
    [InlineData("tcp6")]
    public void BattleIsCarriedWhole(string kind)
    {
        var transport = Listen(kind);
        var server = Serve(kind != "local", transport);
        // The cast gives null for sockets, which find the server by its port instead.
        var client = Join(1, Connect(kind, PortOf(transport), transport as LocalServerTransport));
        var (player, level) = PlayServer(server);
        CallOnceConnected(server, level);
        PlayClient(client);
        RunUntil(() => player.Notes.Heard.Count == 1, "the client's call");
        // Command 3 with its text, followed by the network delay that the server worked out.
        Assert.Equal("3:hello@0.2", player.Notes.Heard[0]);
        var replica = client.The<TestLevel>();

        // A new connection goes on where the last one was.
        var received = client.Endpoint.ReceivedPackets;
        client.Endpoint.Reconnect();
        // Packets beyond the old count can only have come over the new connection, and the objects
        // must still be the same ones.
        RunUntil(() => client.Endpoint.ReceivedPackets > received, "the stream on the next connection");
        Destroy(level.Object);
        // Only the player is left. The replica was looked up earlier because the client can no
        // longer find it afterwards.
        RunUntil(() => client.Replicas.Count == 1 && !Exists(replica), "the end of the level");
        RunUntil(() => client.Endpoint.RTTStats.RttSampleCount > 0, "a measured round trip");

        server.Endpoint.Close();
        // The server gets no more frames, so the client has to learn of the end from what Close
        // itself has sent.
        Servers.Clear();
        RunUntil(() => client.Endpoint.State == ClientEndpoint.ConnectState.DISCONNECTED, "the end of the stream");
        Assert.Null(client.Endpoint.Transport);
    }

    [Theory]
    [InlineData("udp")]
    [InlineData("tcp")]
    public void BattleIsCarriedBetweenProcesses(string kind)
    {
        var transport = Listen(kind);
        var server = Serve(true, transport);
        var (player, level) = PlayServer(server);
        // Starts this same test program again, limited to the one method that plays the client's
        // part.
        using var other = Process.Start(
            new ProcessStartInfo(Environment.ProcessPath!, ["-method", $"{nameof(TransportTests)}.{nameof(PlaysInAnotherProcess)}"])
            {
                Environment = { [PortVariable] = $"{kind}:{PortOf(transport)}" },
                RedirectStandardOutput = true,
            }
        )!;
        // Lines arrive on another thread, hence the concurrent queue. Reading them all along also
        // keeps the other process from blocking on a full pipe.
        var output = new ConcurrentQueue<string?>();
        other.OutputDataReceived += (_, line) => output.Enqueue(line.Data);
        other.BeginOutputReadLine();
        CallOnceConnected(server, level);
        // If the other process fails early, its exit ends the wait at once, and its output then
        // goes into the failure message.
        RunUntil(() => player.Notes.Heard.Count == 1 || other.HasExited, "the other process");
        server.Endpoint.Close();
        Servers.Clear();
        Assert.True(other.WaitForExit(30_000));
        Assert.True(other.ExitCode == 0, string.Join('\n', output));
        Assert.Equal(["3:hello@0.2"], player.Notes.Heard);
    }

    /// <summary>The client's half of the test above; by itself it has nothing to do.</summary>
    [Fact]
    public void PlaysInAnotherProcess()
    {
        // Without the variable the split gives null, which does not match the pattern, so the test
        // passes without doing anything.
        if (Environment.GetEnvironmentVariable(PortVariable)?.Split(':') is not [var kind, var port])
            return;
        var client = Join(1, Connect(kind, int.Parse(port)));
        PlayClient(client);
        RunUntil(() => client.Endpoint.State == ClientEndpoint.ConnectState.DISCONNECTED, "the end of the stream");
        Assert.Null(client.Endpoint.Transport);
    }

    [Fact]
    public void ClientThatSendsAnEmptyPacketIsDropped()
    {
        ExpectError("exception while handling command 0");
        var transport = Listen("udp");
        var server = Serve(true, transport);
        PlayServer(server);
        // The game's own transport never sends an empty message, so the library is used directly.
        var library = new LiteNetLib.NetManager(new LiteNetLib.EventBasedNetListener());
        library.Start(IPAddress.Loopback, IPAddress.IPv6Loopback, 0);
        var peer = library.Connect("127.0.0.1", PortOf(transport), "");
        RunUntil(() => peer.ConnectionState == LiteNetLib.ConnectionState.Connected, "the connection");
        // The login has to be packed by hand because no ClientEndpoint is involved. It must arrive
        // first: the case is about a client that the server already knows.
        var login = new TypedBinaryWriter(0);
        ServerEndpoint.PackCmd(login, new LoginReqCmd { AuthCookie = [1] });
        peer.Send(login.ArraySegment.AsSpan(), LiteNetLib.DeliveryMethod.ReliableOrdered);
        RunUntil(() => server.Endpoint.TryGetServerClient((ClientId)1)?.transport is not null, "the login");

        peer.Send(ReadOnlySpan<byte>.Empty, LiteNetLib.DeliveryMethod.Unreliable);

        // The server keeps its entry for the client and only drops the connection, so the lookup
        // still finds it and its transport is null.
        RunUntil(() => server.Endpoint.TryGetServerClient((ClientId)1)!.transport is null, "the disconnect");
        library.Stop();
    }

    /// <summary>Whatever a client sends, the battle of the others goes on.</summary>
    [Theory]
    [InlineData("udp")]
    [InlineData("tcp")]
    public void ClientThatSendsNonsenseIsDropped(string kind)
    {
        ExpectError("Got wrong type");
        var transport = Listen(kind);
        var server = Serve(true, transport);
        var (player, _) = PlayServer(server);
        var other = Join(2, Connect(kind, PortOf(transport)));
        var bad = Join(1, Connect(kind, PortOf(transport)));
        // Both must have the player and the level, since the commands below go through the bad
        // client's replica of the player.
        RunUntil(() => Clients.TrueForAll(c => c.Replicas.Count == 2), "both clients");
        // The handler expects a text. What follows comes from someone who is no longer trusted.
        bad.Replicas[player.SyncedObjectId].BuildCommand(3).WriteInt(1).Send();
        bad.Replicas[player.SyncedObjectId].BuildCommand(3).WriteString("and on").Send();
        RunUntil(() => server.Endpoint.TryGetServerClient((ClientId)1)!.transport is null, "the disconnect");
        // The second command was well formed, yet it must not be carried out, as the first one had
        // already cost the client its connection.
        Assert.Empty(player.Notes.Heard);
        var heard = other.Endpoint.ReceivedPackets;
        RunUntil(() => other.Endpoint.ReceivedPackets > heard, "the other client's next packet");
        server.Endpoint.Close();
    }

    [Theory]
    [InlineData("udp")]
    [InlineData("tcp")]
    public void StrangerGetsNoReplyAndGivesUp(string kind)
    {
        var transport = Listen(kind);
        var server = Serve(true, transport);
        // TestServer takes cookies below 31 only, so 99 is nobody.
        var stranger = Join(99, Connect(kind, PortOf(transport)));
        RunUntil(() => stranger.Endpoint.State == ClientEndpoint.ConnectState.DISCONNECTED, "the refusal");
        // The server stays silent instead of explaining itself: not one packet came back, and
        // nobody was counted as connected.
        Assert.Equal((0, 0), (stranger.Endpoint.ReceivedPackets, server.Endpoint.ClientsConnected));
        server.Endpoint.Close();
    }

    [Fact]
    public void LogOfPacketsKeepsCookiesToItself()
    {
        var here = Directory.GetCurrentDirectory();
        // The log is written as net.log to the current directory, so the test moves to an empty
        // one and goes back in the end, even after a failure.
        Directory.SetCurrentDirectory(Directory.CreateTempSubdirectory().FullName);
        NetPacketLogger.enabled = true;
        try
        {
            var login = PacketStreamTests.Packet(new LoginReqCmd { AuthCookie = "cookie"u8.ToArray() });
            NetPacketLogger.LogPackage(NetPacketLogger.Direction.Client2Server, login, "t");
            NetPacketLogger.LogPackage(NetPacketLogger.Direction.Server2Client, "from 16 bytes on\n"u8.ToArray(), "t");
            // The logger still has the file open for writing, so it can only be opened with
            // sharing for both reading and writing.
            using var log = new StreamReader(new FileStream("net.log", FileMode.Open, FileAccess.Read, FileShare.ReadWrite));
            var lines = log.ReadToEnd().Split('\n');
            // The first two bytes stay readable and the other ten, which include the cookie, are
            // starred out in both columns.
            Assert.Equal("c 0000 : 03 41 ** ** ** ** ** **  ** ** ** **             : .A****** ****    ", lines[3]);
            Assert.Equal("  0000 : 66 72 6f 6d 20 31 36 20  62 79 74 65 73 20 6f 6e : from 16  bytes on", lines[6]);
            // The text has 16 characters and a line feed, so the seventeenth byte, 0a, begins a
            // second row at offset 0010.
            Assert.StartsWith("  0010 : 0a    ", lines[7]);
        }
        finally
        {
            NetPacketLogger.enabled = false;
            Directory.SetCurrentDirectory(here);
        }
    }

    /// <summary>Nobody reads meanwhile: a client must not fill the server's memory.</summary>
    [Fact]
    public void ClientThatSendsWithoutEndIsCutOff()
    {
        var transport = new UdpServerTransport(0, IPAddress.Loopback);
        var server = Serve(true, transport);
        var client = Join(1, Connect("udp", transport.Port));
        RunUntil(() => client.Endpoint.State == ClientEndpoint.ConnectState.CONNECTED, "the login");
        var end = Environment.TickCount64 + 30_000;
        // The server gets no frame during this loop, so the packets pile up unread. It ends after
        // 10,000 packets, after 30 seconds or when the client notices that it was cut off.
        for (
            var sent = 0;
            sent < 10_000 && Environment.TickCount64 < end && client.Endpoint.State == ClientEndpoint.ConnectState.CONNECTED;

        )
        {
            if (client.Endpoint.Transport!.Send(PacketStreamTests.Packet(new PingCmd())))
                sent++;
            else
                client.Endpoint.UpdateNetwork();
        }
        RunUntil(() => server.Endpoint.TryGetServerClient((ClientId)1)!.transport is null, "the disconnect");
        server.Endpoint.Close();
    }

    /// <summary>As if it had broken, so that the client tries again at once.</summary>
    [Fact]
    public void TcpConnectionThatIsRefusedCountsAsBroken()
    {
        // No server of ours takes this port.
        var client = Connect("tcp", 1);
        var type = EventType.Nothing;
        ArraySegment<byte> data = default;
        RunUntil(() => client.GetNextMessage(ref type, ref data), "the refusal");
        // An error and not a plain disconnect: the client's endpoint treats the two differently
        // when it decides how soon to try again.
        Assert.Equal(EventType.ErrorEvent, type);
    }

    [Fact]
    public void ClientReconnectsAtOnceWhenItsTcpConnectionBreaks()
    {
        var transport = Listen("tcp");
        var server = Serve(true, transport);
        PlayServer(server);
        var client = Join(1, Connect("tcp", PortOf(transport)));
        RunUntil(() => client.Replicas.Count == 2, "the first state");
        // Remembered because each attempt uses a new transport object; a different one that is
        // connected proves a second login.
        var broken = client.Endpoint.Transport;
        server.Endpoint.Kick((ClientId)1);
        RunUntil(
            () =>
            {
                // In this state it would wait for its time-out.
                Assert.NotEqual(ClientEndpoint.ConnectState.DISCONNECTED, client.Endpoint.State);
                return client.Endpoint.Transport != broken && client.Endpoint.State == ClientEndpoint.ConnectState.CONNECTED;
            },
            "the next login"
        );
        server.Endpoint.Close();
    }

    /// <summary>Nothing is lost on loopback, so here the server itself falls silent.</summary>
    [Fact]
    public void SilentTcpConnectionCountsAsBrokenOnceTheServerAcceptsAnother()
    {
        // Replaces the wall clock from the constructor, so that seconds of silence pass in short
        // steps without real waiting.
        EngineHost.StartHeadless(new SteppedClock(0.05f));
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var client = Connect("tcp", ((IPEndPoint)server.LocalEndpoint).Port);
        // Only this first connection is accepted here. The listener's backlog lets the system
        // complete a further one by itself, which is how the client learns that the server can
        // still be reached.
        using var socket = server.AcceptSocket();
        // One whole packet: its length, 1, in four bytes with the lowest first, then the single
        // byte 7.
        socket.Send([1, 0, 0, 0, 7]);
        List<(EventType Type, float Time)> events = [];
        RunUntil(
            () =>
            {
                var type = EventType.Nothing;
                ArraySegment<byte> data = default;
                client.Update();
                if (client.GetNextMessage(ref type, ref data))
                    events.Add((type, Clock.UnscaledTime));
                return events.Count == 3;
            },
            "the loss"
        );
        Assert.Equal([EventType.ConnectEvent, EventType.DataEvent, EventType.ErrorEvent], events.Select(static e => e.Type));
        // Silence is counted from the data: below two seconds would be too hasty, beyond ten too
        // slow.
        Assert.InRange(events[2].Time - events[1].Time, 2, 10);
        client.Disconnect();
    }

    /// <summary>A battle's result goes out right before its end.</summary>
    [Theory]
    [InlineData("udp")]
    [InlineData("tcp")]
    public void WhatWasSentBeforeTheDisconnectStillArrives(string kind)
    {
        // The last is larger than anything that a client may send.
        var sizes = Enumerable.Range(1, 50).Select(static i => i * 200).Append(300_000).ToList();
        var received = new List<int>();
        var server = Listen(kind);
        var client = Connect(kind, PortOf(server));
        RunUntil(IsOver, "the disconnect");
        Assert.Equal(sizes, received);
        server.Close();

        bool IsOver()
        {
            EventType type = default;
            IConnectionId? peer = null;
            ArraySegment<byte> data = default;
            server.Update();
            while (server.GetNextMessage(ref type, ref peer, ref data))
            {
                if (type != EventType.ConnectEvent)
                    continue;
                Assert.All(sizes, size => Assert.Equal(IServerTransport.SendError.Ok, server.Send(peer!, new byte[size])));
                // Called right after the last Send, while most of the data cannot have left yet,
                // so disconnecting must not throw away what is queued.
                server.Disconnect(peer!);
            }
            client.Update();
            while (client.GetNextMessage(ref type, ref data) && type != EventType.Nothing)
            {
                if (type == EventType.DataEvent)
                    received.Add(data.Count);
                else if (type != EventType.ConnectEvent)
                    return true;
            }
            return false;
        }
    }

    /// <summary>Reading a packet makes room for another, however long the battle lasts.</summary>
    [Theory]
    [InlineData("udp")]
    [InlineData("tcp")]
    public void WhoeverIsReadMaySendOnAndOn(string kind)
    {
        // Twice the number of packets that may lie unread. If reading did not give the room back,
        // the server would cut the client off halfway.
        const int total = 2 * ProjConnectionConfig.MaxUnreadSize / ProjConnectionConfig.UnreadPacketCost;
        var (sent, read) = (0, 0);
        var isConnected = false;
        var server = Listen(kind);
        var client = Connect(kind, PortOf(server));
        RunUntil(IsAllRead, "the last packet");
        client.Disconnect();
        RunUntil(HasLeft, "the end of the connection");
        server.Close();

        bool HasLeft()
        {
            EventType type = default;
            IConnectionId? peer = null;
            ArraySegment<byte> data = default;
            server.Update();
            while (server.GetNextMessage(ref type, ref peer, ref data))
                if (type == EventType.DisconnectEvent)
                    return true;
            return false;
        }

        bool IsAllRead()
        {
            EventType type = default;
            IConnectionId? peer = null;
            ArraySegment<byte> data = default;
            server.Update();
            while (server.GetNextMessage(ref type, ref peer, ref data))
            {
                // A disconnect would mean that packets already read were still being counted.
                Assert.NotEqual(EventType.DisconnectEvent, type);
                read += type == EventType.DataEvent ? 1 : 0;
            }
            client.Update();
            while (client.GetNextMessage(ref type, ref data) && type != EventType.Nothing)
                isConnected |= type == EventType.ConnectEvent;
            // Staying less than 500 packets ahead of the reader keeps the client under the limit.
            // A refused Send just ends this round, and the next call goes on from the same count.
            while (isConnected && sent < total && sent < read + 500 && client.Send(new byte[8]))
                sent++;
            client.Flush();
            return read == total;
        }
    }

    /// <summary>However many connections somebody opens, and however fast they replace those that the server drops.</summary>
    [Fact]
    public void OneAddressCannotTakeAllTheRoom()
    {
        Assert.SkipWhen(OperatingSystem.IsMacOS(), "There the loopback has only one address.");
        var transport = new TcpServerTransport(0, IPAddress.Loopback);
        Socket Open(string address)
        {
            var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { ReceiveTimeout = 5000 };
            // Binding before connecting chooses the address that the server sees, so one machine
            // can play two peers.
            socket.Bind(new IPEndPoint(IPAddress.Parse(address), 0));
            socket.Connect(IPAddress.Loopback, transport.Port);
            return socket;
        }
        var strangers = Enumerable.Range(0, ProjConnectionConfig.MaxConnections + 1).Select(_ => Open("127.0.0.2")).ToList();
        // Receiving zero bytes means the server closed this connection, the one beyond the limit.
        // The time-out turns a missing close into a failure instead of a hang.
        Assert.Equal(0, strangers[^1].Receive(new byte[1]));
        // The first one has nothing to read and is not closed either, so the newcomer was turned
        // away and the older connection kept.
        Assert.False(strangers[0].Poll(0, SelectMode.SelectRead));

        // A different address still gets in although the strangers have used up what one address
        // may hold.
        using var player = Open("127.0.0.1");
        player.Send([1, 0, 0, 0, 42]);
        RunUntil(HasRead, "the player's packet");
        foreach (var socket in strangers)
            socket.Dispose();
        transport.Close();

        bool HasRead()
        {
            EventType type = default;
            IConnectionId? peer = null;
            ArraySegment<byte> data = default;
            while (transport.GetNextMessage(ref type, ref peer, ref data))
                if (type == EventType.DataEvent)
                    return data is [42];
            return false;
        }
    }

    [Fact]
    public void SilentConnectionsKeepNobodyOut()
    {
        var transport = new TcpServerTransport(0, IPAddress.Loopback);
        var server = Serve(true, transport);
        var strangers = Enumerable
            .Range(0, 100)
            .Select(_ =>
            {
                var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
                socket.Connect(IPAddress.Loopback, transport.Port);
                return socket;
            })
            .ToList();
        // Gives the server a frame to take in the silent connections before the player arrives
        // behind them.
        Run(1);
        var player = Join(1, Connect("tcp", transport.Port));
        RunUntil(() => player.Endpoint.State == ClientEndpoint.ConnectState.CONNECTED, "the login");

        // A closed connection can be read, and holds nothing.
        RunUntil(() => strangers.Count(static socket => !socket.Poll(0, SelectMode.SelectRead)) < 10, "the strangers to go");
        Assert.Equal(ClientEndpoint.ConnectState.CONNECTED, player.Endpoint.State);
        foreach (var socket in strangers)
            socket.Dispose();
        server.Endpoint.Close();
    }

    [Fact]
    public void AnnouncedSizeIsNotBelieved()
    {
        var transport = new TcpServerTransport(0, IPAddress.Loopback);
        Serve(true, transport);
        using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        socket.Connect(IPAddress.Loopback, transport.Port);
        // The four length bytes give 2,147,483,647, the largest int, but only three bytes follow.
        // The server has to close the connection rather than wait for the rest or set memory aside
        // for it.
        socket.Send([0xFF, 0xFF, 0xFF, 0x7F, 1, 2, 3]);
        socket.ReceiveTimeout = 5000;
        Assert.Equal(0, socket.Receive(new byte[1]));
        transport.Close();
    }

    /// <summary>
    /// Client 1 owns the player, which is why the clients in these tests log in as 1. PlayClient
    /// checks the number 4 and the end of the level's text, so the values in both have to agree.
    /// </summary>
    private static (TestPlayer Player, TestLevel Level) PlayServer(TestServer server)
    {
        var player = server.Add<TestPlayer>((ClientId)1);
        player.Notes.Number = 4;
        var level = server.Add<TestLevel>();
        // Longer than any datagram.
        level.Notes.Text = string.Concat(Enumerable.Range(0, 5000).Select(i => $"{i} "));
        return (player, level);
    }

    /// <summary>Calls reach those who are there.</summary>
    private void CallOnceConnected(TestServer server, TestLevel level)
    {
        // A call is not kept for later arrivals, so it must wait for the login. PlayClient finds
        // it in the level's notes as "1:True".
        RunUntil(() => server.Endpoint.ClientsConnected == 1, "the login");
        level.BuildCommand(1).WriteBool(true).Send();
    }

    private void PlayClient(NetTestClient client)
    {
        // Waits for the call as well as for both objects, since the call can arrive later than the
        // spawns.
        RunUntil(() => client.Replicas.Count == 2 && client.The<TestLevel>().Notes.Heard.Count == 1, "the first state");
        var player = client.The<TestPlayer>();
        Assert.True(player.IsLocalPlayer);
        Assert.Equal(4, player.Notes.Number);
        Assert.EndsWith(" 4999 ", client.The<TestLevel>().Notes.Text);
        Assert.Equal("1:True", client.The<TestLevel>().Notes.Heard[0]);
        // The answer that the server's side waits for; it shows up there in the player's Heard as
        // command 3.
        player.BuildCommand(3, true).WriteString("hello").Send();
    }
}
