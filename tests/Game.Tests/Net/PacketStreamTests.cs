using Network;

public sealed class PacketStreamTests : NetTest
{
    /// <summary>Loses its connection after a random number of packets, together with all that is still on its way.</summary>
    private sealed class BreakingTransport : IClientTransport
    {
        public static Random Random = new(0);
        public static int Breaks;

        private readonly LocalClientTransport _inner = new();
        private int _left = Random.Next(-20, 150);

        public bool IsObserver => false;
        public bool LocalConnection => false;
        public IClientTransport.ConnectArgs? CurrentConnectArgs => _inner.CurrentConnectArgs;

        public void Connect(IClientTransport.ConnectArgs connectArgs) => _inner.Connect(connectArgs);

        public void Disconnect() => _inner.Disconnect();

        public IClientTransport.UpdateResult Update() => _inner.Update();

        public bool Send(ArraySegment<byte> data) => _inner.Send(data);

        public bool Flush() => true;

        public bool GetNextMessage(ref EventType eventType, ref ArraySegment<byte> data)
        {
            if (!_inner.GetNextMessage(ref eventType, ref data))
                return false;
            if (eventType != EventType.DataEvent || _left-- > 0)
                return true;
            Breaks++;
            _inner.Disconnect();
            eventType = EventType.ErrorEvent;
            return true;
        }
    }

    /// <summary>Nobody is there.</summary>
    private sealed class SilentTransport : IClientTransport
    {
        private sealed class Nowhere : IClientTransport.ConnectArgs;

        public bool IsObserver => false;
        public bool LocalConnection => false;
        public IClientTransport.ConnectArgs? CurrentConnectArgs { get; } = new Nowhere();

        public bool GetNextMessage(ref EventType eventType, ref ArraySegment<byte> data) => false;

        public IClientTransport.UpdateResult Update() => IClientTransport.UpdateResult.Disconnected;

        public bool Send(ArraySegment<byte> data) => false;

        public bool Flush() => false;

        public void Connect(IClientTransport.ConnectArgs connectArgs) { }

        public void Disconnect() { }
    }

    [Fact]
    public void StreamBrokenAtRandomLosesNothing()
    {
        BreakingTransport.Random = new Random(4711);
        BreakingTransport.Breaks = 0;
        var random = new Random(1);
        var transport = new LocalServerTransport();
        var server = Serve(true, transport);
        var level = server.Add<TestLevel>();
        level.Notes.Text = new string('x', 20_000);
        var player = server.Add<TestPlayer>((ClientId)3);
        var characters = Enumerable.Range(0, 25).Select(_ => server.Add<TestCharacter>()).ToList();
        var all = new Dictionary<SyncedObjectId, NetworkBehaviour>();
        foreach (var go in characters.Concat<NetworkBehaviour>([level, player]))
            all.Add(go.SyncedObjectId, go);
        var first = characters[0];

        var connection = new BreakingTransport();
        connection.Connect(new LocalClientTransport.ConnectArgs { ServerTransport = transport });
        var client = Join(3, connection);
        var calls = new List<string>();
        SendQueue Stream() => server.Endpoint.TryGetServerClient((ClientId)3)!.Stream;
        Run(7);
        while (Stream().SentIndex < 5000)
        {
            level.Notes.Number = random.Next(1000);
            player.Notes.Number = random.Next();
            foreach (var character in characters)
                (character.Notes.Number, character.Notes.Text) = (random.Next(), $"at {random.Next(50)}");
            calls.Add($"9:{calls.Count}");
            first.BuildCommand(9).WriteString($"{calls.Count - 1}").Send();
            // Some come and some go all the time.
            var gone = characters[^1];
            characters.Remove(gone);
            all.Remove(gone.SyncedObjectId);
            Destroy(gone.Object);
            var come = server.Add<TestCharacter>();
            characters.Insert(1, come);
            all.Add(come.SyncedObjectId, come);
            Run(7);
            Assert.NotEqual(ClientEndpoint.ConnectState.DISCONNECTED, client.Endpoint.State);
        }
        // Nothing new, only what is still missing.
        BreakingTransport.Random = new Random(0);
        for (var i = 0; i < 1000 && client.Endpoint.ReceivedPackets < Stream().SentIndex; i++)
            Run(1);

        Assert.True(BreakingTransport.Breaks >= 50, $"only {BreakingTransport.Breaks} breaks");
        Assert.Equal(Stream().SentIndex, client.Endpoint.ReceivedPackets);
        Assert.Equal(string.Join("\n", all.OrderBy(p => p.Key).Select(p => NetTestClient.Describe(p.Key, p.Value))), client.State);
        Assert.Equal(calls, ((TestCharacter)client.Replicas[first.SyncedObjectId]).Notes.Heard);
        Assert.Equal(1, ((TestCharacter)client.Replicas[first.SyncedObjectId]).Notes.Spawns);
    }

    [Fact]
    public void ClientTooFarBehindIsRefusedAndStartsAfresh()
    {
        var transport = new LocalServerTransport();
        var server = Serve(true, transport);
        var character = server.Add<TestCharacter>();
        var client = JoinLocally(3, transport);
        Run(14);
        Assert.Equal(character.Notes.Text, client.The<TestCharacter>().Notes.Text);

        client.Endpoint.Transport!.Disconnect();
        Clients.Clear();
        var random = new Random(1);
        var noise = new char[900_000];
        for (var round = 0; round < 4; round++)
        {
            foreach (ref var c in noise.AsSpan())
                c = (char)random.Next(32, 127);
            character.Notes.Text = new string(noise);
            Run(7);
        }

        var raw = new LocalEndpointConnection();
        transport.ConnectToClient(raw);
        raw.PushClient2ServerSegment(Packet(new LoginReqCmd { AuthCookie = [3], PrevStreamIndex = 2 }));
        Run(1);
        ArraySegment<byte> answer = default;
        Assert.True(raw.PopServer2ClientSegment(ref answer));
        Assert.Equal("FF-03-42-03-02", BitConverter.ToString(answer.ToArray()));
        Assert.False(raw.Connected);

        client.Endpoint.Reconnect();
        Clients.Add(client);
        Run(3);
        Assert.Equal(ClientEndpoint.ConnectState.CONNECT_FAILED, client.Endpoint.State);
        Clients.Clear();
        character.Notes.Text = "small again";
        var again = JoinLocally(3, transport);
        Run(14);
        Assert.Equal(character.Notes.Text, again.The<TestCharacter>().Notes.Text);

        // More at once than the server keeps: what is missing can't be made up for.
        server.Add<TestCharacter>().Notes.Text = character.Notes.Text = new string(noise);
        Run(7);
        Assert.Null(server.Endpoint.TryGetServerClient((ClientId)3)!.transport);
    }

    [Fact]
    public void QueueDropsTheOldestAndResumesWhereAsked()
    {
        var queue = new SendQueue();
        foreach (var size in new[] { 600_000, 400_000, 100_000 })
            queue.PushMsg(new byte[size]);
        Assert.Equal((1, 500_000, true), (queue.StartIndex, queue.TotalSize, queue.IsBroken));
        Assert.False(queue.PeekNextMessage(out _));
        Assert.True(queue.SetStartIndex(2));
        Assert.True(queue.PeekNextMessage(out var message));
        Assert.Equal(100_000, message.Count);

        queue = new SendQueue();
        for (byte i = 0; i < 15; i++)
            queue.PushMsg([i, i]);
        queue.SetStartIndex(10);
        Assert.False(queue.SetStartIndex(9));
        Assert.False(queue.SetStartIndex(16));
        Assert.True(queue.SetStartIndex(12));
        Assert.Equal((3, 6), (queue.PendingMessages(), queue.TotalSize));
        for (byte i = 12; queue.PeekNextMessage(out message); i++, queue.PopMessage())
            Assert.Equal([i, i], message);
        Assert.True(queue.SetStartIndex(15));
        Assert.Equal((0, 0), (queue.PendingMessages(), queue.TotalSize));

        // What has been sent is dropped for what follows.
        for (byte i = 0; i < 30; i++, queue.PopMessage())
        {
            queue.PushMsg([.. Enumerable.Repeat(i, 100_000)]);
            Assert.True(queue.PeekNextMessage(out message));
            Assert.Equal((i, i), (message[0], message[^1]));
        }
    }

    [Fact]
    public void SilenceLeadsToANewConnectionAndThenToFailure()
    {
        var transport = new LocalServerTransport();
        var server = Serve(false, transport);
        var client = JoinLocally(0, transport);
        Run(35);
        Assert.Equal(ClientEndpoint.ConnectState.CONNECTED, client.Endpoint.State);
        var before = client.Endpoint.Transport;
        Servers.Clear();
        Run(35 * 9);
        Assert.Same(before, client.Endpoint.Transport);
        Run(35 * 2);
        Assert.NotSame(before, client.Endpoint.Transport);
        Servers.Add(server);
        Run(2);
        Assert.Equal(ClientEndpoint.ConnectState.CONNECTED, client.Endpoint.State);

        // A server in this process takes its time to load and says only then where it is.
        var waiting = new LocalClientTransport();
        client.Endpoint.SetTransport(waiting);
        Run(35 * 15);
        waiting.Connect(new LocalClientTransport.ConnectArgs { ServerTransport = transport });
        Run(2);
        Assert.Equal(ClientEndpoint.ConnectState.CONNECTED, client.Endpoint.State);

        client.Endpoint.SetTransport(new SilentTransport());
        Run(35 * 31);
        Assert.Equal(ClientEndpoint.ConnectState.CONNECT_FAILED, client.Endpoint.State);
    }

    public static byte[] Packet<T>(T command)
        where T : struct, ICmd
    {
        var writer = new TypedBinaryWriter(0);
        ServerEndpoint.PackCmd(writer, command);
        return writer.ArraySegment.ToArray();
    }
}
