/*
 * Checks what a ServerEndpoint sends to its clients, whose commands it accepts, and how it treats
 * clients that are silent, late, lost or replaced. The constructor sets up one server on an
 * in-memory transport for each test. Most tests join a full client with JoinLocally; where the
 * packets themselves matter, Connect logs in over a bare connection and Drain turns what arrived
 * into readable text. Nothing moves until Run advances frames, 35 to a second, and object state
 * goes out in ticks of 7 frames.
 */
using Network;

public sealed class ReplicationTests : NetTest
{
    private readonly LocalServerTransport _transport;
    private readonly TestServer _server;
    /// <summary>
    /// The id that Drain counts from. A test has to set it from its first object before it relies
    /// on the text that Drain returns.
    /// </summary>
    private SyncedObjectId _first;

    public ReplicationTests()
    {
        _transport = new LocalServerTransport();
        _server = Serve(false, _transport);
    }

    [Fact]
    public void TickSendsSpawnsFirstThenEachObjectsCallsAndState()
    {
        var a = _server.Add<TestCharacter>();
        _first = a.SyncedObjectId;
        var b = _server.Add<TestCharacter>();
        // Client 1 will get a circle of radius 3000 around the origin. With radius 250 the circles
        // meet up to a distance of 3250, so this one at 3240 is seen and the next one at 3260 is
        // not.
        b.Circle = new SyncCircle(new Vec2(0, 3240), 250);
        var far = _server.Add<TestCharacter>();
        far.Circle = new SyncCircle(new Vec2(0, 3260), 250);
        Run(1);
        var near = Connect(1);
        var wide = Connect(2);
        Run(1);
        // The circle belongs to a client already logged in, hence the frame before it. Client 2
        // gets no circle and sees all three objects.
        _server.Endpoint.SetClientSyncCircle((ClientId)1, new SyncCircle(Vec2.Zero, 3000));
        // Empties both connections, so that the texts compared below begin with the coming tick.
        Drain(near);
        Drain(wide);

        a.BuildCommand(7).WriteString("one").Send();
        // A cancelled command must leave no trace: calls 7 and 9 arrive with nothing between them.
        a.BuildCommand(8).WriteString("never").Cancel();
        a.BuildCommand(9).WriteString("two").Send();
        far.BuildCommand(7).WriteString("seen by one").Send();
        Run(7);
        Assert.Equal("spawn 0, spawn 1, call 0.7, call 0.9, update 0, update 1", Drain(near));
        // Spawns come first as a block, so a call may refer to an object created in the same tick.
        // After that each object has its calls before its state.
        Assert.Equal("spawn 0, spawn 1, spawn 2, call 0.7, call 0.9, update 0, update 1, call 2.7, update 2", Drain(wide));

        // One goes out of play and comes back, one is destroyed, one sends its last state and goes.
        b.Object.SetActive(false);
        b.BuildCommand(7).WriteString("heard by nobody").Send();
        a.BuildCommand(7).WriteString("lost with its object").Send();
        Destroy(a.Object);
        far.DeleteAfterNextPackUpdate = true;
        // Created and destroyed between two ticks, so no client hears of it: neither text below
        // names an object 3.
        var unseen = _server.Add<TestCharacter>();
        Destroy(unseen.Object);
        Run(7);
        Assert.Equal("despawn 0 destroyed, despawn 1", Drain(near));
        // Object 2 sends its last state now, and its despawn follows one tick later. Client 1
        // never had it and so gets neither.
        Assert.Equal("despawn 0 destroyed, despawn 1, update 2", Drain(wide));
        Assert.False(Exists(far));

        // The same while the game is paused.
        Clock.Scale = 0;
        b.Object.SetActive(true);
        Run(7);
        Assert.Equal("spawn 1, update 1", Drain(near));
        Assert.Equal("spawn 1, update 1, despawn 2 destroyed", Drain(wide));
        Assert.False(_server.Endpoint.TryGetSyncedObject(_first, out _));
    }

    /// <summary>A battle must take the same course whether somebody is watching or not.</summary>
    [Fact]
    public void ASpellEndsInTimeAlsoOutOfEverybodysSight()
    {
        var spell = New("spell").Add<TestCharacter>();
        // The type is set before the object is registered, while the endpoint does not know it
        // yet.
        spell.Kind = SyncedObjectTypes.Type.PlayerMagic;
        _server.Endpoint.AddSyncedObject(ClientId.Nobody, spell);
        // No client is connected, so there is nobody to pack for, but the flag must still remove
        // the object at the next tick.
        spell.DeleteAfterNextPackUpdate = true;
        Run(7);
        Assert.False(Exists(spell));
    }

    /// <summary>A logged-in client may only speak for itself.</summary>
    [Theory]
    [InlineData("own player", 5, 0, true)]
    [InlineData("other player", 5, 0, false)]
    [InlineData("level", LevelGo.CmdContinue, 0, true)]
    [InlineData("level", 1, 0, false)]
    [InlineData("director", DirectorGo.CmdReportClientState, 1, true)]
    [InlineData("director", DirectorGo.CmdReportClientState, 2, false)]
    [InlineData("director", 2, 1, false)]
    [InlineData("character", 5, 0, false)]
    public void ClientsSpeakOnlyForThemselves(string target, int command, int payload, bool heard)
    {
        NetworkBehaviour go = target switch
        {
            "own player" => _server.Add<TestPlayer>((ClientId)1),
            "other player" => _server.Add<TestPlayer>((ClientId)2),
            "level" => _server.Add<TestLevel>(),
            "director" => _server.Add<TestDirector>(),
            _ => _server.Add<TestCharacter>((ClientId)1),
        };
        var client = JoinLocally(1, _transport);
        Run(14);
        var builder = client.Replicas[go.SyncedObjectId].BuildCommand(command, true);
        // What is written has to match what the target's OnCommand reads: an int for the director,
        // a bool for the level and a string for the others.
        if (target == "director")
            builder.WriteInt(payload);
        else if (target == "level")
            builder.WriteBool(true);
        else
            builder.WriteString("hello");
        builder.Send();
        Run(2);
        Assert.Equal(heard ? 1 : 0, ((IHasNotes)go).Notes.Heard.Count);
        // A refused command is dropped without further consequence; the sender stays connected.
        Assert.Equal(ClientEndpoint.ConnectState.CONNECTED, client.Endpoint.State);
    }

    [Fact]
    public void StrangerWhoSaysNothingHasToLeave()
    {
        var stranger = new LocalEndpointConnection();
        _transport.ConnectToClient(stranger);
        // Connected after 9 seconds and gone after 11, so the limit for a login lies between the
        // two.
        Run(35 * 9);
        Assert.True(stranger.Connected);
        Run(35 * 2);
        Assert.False(stranger.Connected);
    }

    /// <summary>A client that has lost its line comes back within half a minute, and still wants to know how the battle ended.</summary>
    [Fact]
    public void TheServerWaitsForWhoeverFellSilentButNotForWhoeverLeft()
    {
        var (leaver, lost) = (JoinLocally(1, _transport), JoinLocally(2, _transport));
        Run(35 * 20);
        // Taken out of the list, this client gets no more frames and falls silent without a
        // goodbye, whereas the other one disconnects properly.
        Clients.Remove(lost);
        leaver.Endpoint.Disconnect();
        Run(35 * 15);
        // By now the transport has noticed.
        _server.Endpoint.Kick((ClientId)2);
        Run(35 * 10);
        // 25 seconds have passed since client 2 fell silent, less than the half minute it is
        // granted.
        Assert.True(_server.Endpoint.AwaitsClients);

        lost = JoinLocally(2, _transport);
        Run(35 * 10);
        Assert.True(_server.Endpoint.AwaitsClients);
        lost.Endpoint.Disconnect();
        Run(1);
        // Now both have said goodbye, so there is nobody left to wait for.
        Assert.False(_server.Endpoint.AwaitsClients);
        Assert.Equal((true, false), (_server.Endpoint.HadClients(5, 0), _server.Endpoint.HadClients(0, 5)));
        JoinLocally(2, _transport);
        Run(2);
        Assert.True(_server.Endpoint.AwaitsClients);
    }

    /// <summary>However much a client sends, a frame comes to its end; nothing is lost by that.</summary>
    [Fact]
    public void FloodOfCommandsIsSpreadOverFrames()
    {
        var player = _server.Add<TestPlayer>((ClientId)1);
        var client = JoinLocally(1, _transport);
        Run(14);
        for (var i = 0; i < 1500; i++)
            client.The<TestPlayer>().BuildCommand(1).WriteString("").Send();
        Run(1);
        // Some commands but not all are handled in the first frame; the rest must wait in the
        // queue and follow in the next.
        Assert.InRange(player.Notes.Heard.Count, 1, 1499);
        Run(1);
        Assert.Equal(1500, player.Notes.Heard.Count);
    }

    [Fact]
    public void CommandsDoNotOvertakeTheLogin()
    {
        _server.Add<TestPlayer>((ClientId)1);
        var client = JoinLocally(1, _transport);
        Run(14);
        client.Endpoint.Reconnect();
        // Sent before the new connection's login can have been answered. It must be held back
        // until then, or the server would meet a command from someone it does not know yet.
        client.The<TestPlayer>().BuildCommand(1).WriteString("").Send();
        Run(3);
        Assert.Equal(ClientEndpoint.ConnectState.CONNECTED, client.Endpoint.State);
    }

    [Fact]
    public void SecondLoginTakesTheOldConnectionsPlace()
    {
        _server.Add<TestLevel>();
        var old = JoinLocally(1, _transport);
        Run(14);
        var taken = JoinLocally(1, _transport);
        Run(14);
        Assert.Single(taken.Replicas);
        Assert.Equal(1, _server.Endpoint.ClientsConnected);
        // From here on the old client's packet count must stand still, which shows that the server
        // has let go of its connection.
        var heard = old.Endpoint.ReceivedPackets;
        Run(14);
        Assert.Equal(heard, old.Endpoint.ReceivedPackets);
        Assert.True(taken.Endpoint.ReceivedPackets > 2);
        // The other device stays away, also after the time in which it would have tried again.
        Run(35 * 11);
        Assert.Null(old.Endpoint.Transport);
        Assert.Equal(ClientEndpoint.ConnectState.CONNECTED, taken.Endpoint.State);

        _server.Endpoint.Close();
        Run(1);
        Assert.Equal(ClientEndpoint.ConnectState.DISCONNECTED, taken.Endpoint.State);
        Assert.Null(taken.Endpoint.Transport);
    }

    /// <summary>A server that stood still finds the logins of both attempts, in any order.</summary>
    [Fact]
    public void ALateLoginDoesNotTakeANewerConnectionsPlace()
    {
        var late = new LocalEndpointConnection();
        _transport.ConnectToClient(late);
        Run(1);
        var client = JoinLocally(1, _transport);
        Run(14);
        // The older connection logs in last, with the same cookie as the newer one. The order of
        // connecting decides, not the order of logins.
        late.PushClient2ServerSegment(PacketStreamTests.Packet(new LoginReqCmd { AuthCookie = [1] }));
        Run(14);
        Assert.Equal(ClientEndpoint.ConnectState.CONNECTED, client.Endpoint.State);
    }

    [Theory]
    [InlineData(new[] { 5, 5, 5, 100 }, 29, 100, 100, 100)]
    [InlineData(new[] { 50, 50, 50, 50, 50, 50, 50, 50, 50, 50, 200 }, 64, 50, 200, 200)]
    [InlineData(new[] { 15_000, -3 }, 15_000, 9999, 9999, 9999)]
    [InlineData(new int[0], 0, 10_000, 10_000, 10_000)]
    public void RoundTripsAreSummedUp(int[] samples, int mean, int p90, int p95, int p99)
    {
        var stats = new RttStats();
        foreach (var sample in samples)
            stats.Add(sample);
        Assert.Equal(mean, stats.GetMean());
        Assert.Equal((p90, p95, p99), stats.GetPercentiles());
    }

    /// <summary>
    /// Logs in without a ClientEndpoint, so that packets stay in the connection for Drain. The id
    /// is the whole cookie and has to be below 31 for TestServer to accept it.
    /// </summary>
    private LocalEndpointConnection Connect(byte id)
    {
        var connection = new LocalEndpointConnection();
        _transport.ConnectToClient(connection);
        connection.PushClient2ServerSegment(PacketStreamTests.Packet(new LoginReqCmd { AuthCookie = [id] }));
        return connection;
    }

    /// <summary>The packets since the last time, with objects counted from the first one created.</summary>
    private string Drain(LocalEndpointConnection connection)
    {
        var packets = new List<string>();
        ArraySegment<byte> data = default;
        while (connection.PopServer2ClientSegment(ref data))
        {
            var reader = new TypedBinaryReader(data, 0);
            var command = (int)reader.ReadUInt();
            // Commands with this bit concern the connection and not an object, so no object id
            // follows.
            if ((command & ProjConnectionConfig.SyscmdNoqueue) != 0)
                continue;
            var id = reader.ReadUInt() - (uint)_first;
            packets.Add(
                command switch
                {
                    ProjConnectionConfig.ObjCmdSpawn => $"spawn {id}",
                    ProjConnectionConfig.ObjCmdObjDespawn => $"despawn {id}{(reader.ReadBool() ? " destroyed" : "")}",
                    ProjConnectionConfig.ObjCmdRPC => $"call {id}.{reader.ReadUInt()}",
                    _ => $"update {id}",
                }
            );
        }
        return string.Join(", ", packets);
    }
}
