/*
 * Checks how a battle comes into being on the client: starting the embedded server, choosing a
 * match transport, opening a replay, and filling the pools of synced objects. TestServerScene
 * stands in for the server's level and reports itself ready only after a countdown of polls, so a
 * test can look at the state before and after. Scenes are registered under their path before the
 * code that loads them runs, and Frames moves the engine on between checks. The constructor builds
 * the shared Init, whose player options and busy spinner the tests set or read.
 */
using System.Net;
using Google.Protobuf;
using Network;
using Proto.Api;
using Proto.Playback;

public sealed class BattleStartTests : NetTest
{
    /// <summary>Takes 250 frames to load its level.</summary>
    private sealed class TestServerScene : ServerLevelScene, INetServerEndpointDelegate
    {
        /// <summary>
        /// Counts calls to IsAsyncInitComplete, not time: the test is made before the decrement, so
        /// calls 1 to 250 return false and call 251 returns true.
        /// </summary>
        private int _framesLeft = 250;
        private ServerEndpoint? _endpoint;

        /// <summary>
        /// Members that starting up should not touch throw, so an unexpected read fails loudly;
        /// LevelGo answers null instead.
        /// </summary>
        public override Proto.GameplayConfig GameplayConfig => throw new NotSupportedException();
        public override Proto.Config.GameConfigurationForGameServer GameConfiguration => throw new NotSupportedException();
        public override Camera Camera => throw new NotSupportedException();
        public override GameRegistry Registry => throw new NotSupportedException();
        public override GameModeBase GameMode => throw new NotSupportedException();
        public override GameplayEvents GameplayEvents => throw new NotSupportedException();
        public override LevelGo? LevelGo => null;
        public override AStar Pathfinder => throw new NotSupportedException();
        public override SyncedObjectPool SyncedObjectPool => throw new NotSupportedException();
        /// <summary>
        /// Null until StartLevel has run, despite the non-null type.
        /// </summary>
        public override ServerEndpoint Endpoint => _endpoint!;

        /// <summary>
        /// The test asks for port 5, so this holds only if StartEmbeddedServer clears the port
        /// before the scene gets the arguments.
        /// </summary>
        public override void SetStartArgs(GameServerStartArgs args) => Assert.Equal(0, args.ServerPort);

        public override void StartLevel()
        {
            _endpoint = new ServerEndpoint(this, false);
            _endpoint.AddTransport(new LocalServerTransport());
        }

        public override bool IsAsyncInitComplete() => _framesLeft-- <= 0;

        public ClientId OnClientConnected(
            byte[] authCookie,
            ref string playerId,
            ref string displayName,
            ref string countryCode,
            ref string geohash
        ) => 0;

        public void OnCreatedSyncedGo(NetworkBehaviour go) { }

        public void OnDeletedSyncedGo(SyncedObjectId id) { }
    }

    private readonly Init _init;

    public BattleStartTests() => _init = TestRoot.Make();

    [Fact]
    public void EmbeddedServerIsReachedOnceItsLevelIsThere()
    {
        // Registered first, because StartEmbeddedServer loads the scene by this path.
        Scenes.Register(ServerLevelScene.ScenePath, () => New("server").Add<TestServerScene>());
        var warnings = 0;
        EngineLog.Received += (text, _, _) => warnings += text.StartsWith("Waiting for ServerLevelScene") ? 1 : 0;
        var args = new GameServerStartArgs { ServerPort = 5, Players = { new GameServerStartArgs.Types.Player() } };
        args.Players[0].AuthCookie = ByteString.CopyFrom(1, 2);
        // Starts empty and is replaced through the ref parameter by the first player's cookie,
        // which the client side then holds.
        byte[] cookie = [];
        var transport = NetManager.StartEmbeddedServer(args, _init, ref cookie);
        Assert.Equal([1, 2], cookie);

        var eventType = EventType.Nothing;
        ArraySegment<byte> data = default;
        // 200 frames fall short of the 250 polls and 300 in all exceed them, so the connect event
        // must arrive between the two checks.
        Frames(200);
        Assert.False(transport.GetNextMessage(ref eventType, ref data));
        Frames(100);
        Assert.True(transport.GetNextMessage(ref eventType, ref data));
        Assert.Equal((EventType.ConnectEvent, 3), (eventType, warnings));
    }

    [Theory]
    [InlineData(false, typeof(UdpClientTransport))]
    [InlineData(true, typeof(TcpClientTransport))]
    public void MatchIsPlayedOverTheTransportOfThePlayersChoice(bool tcp, Type expected)
    {
        _init.Player.SaveGame.Options = new Proto.Options { UseMultiPlayerTcpTransport = tcp };
        var transport = NetManager.GetMatchTransport(
            new Proto.Matchmaker.PlayerAssignment
            {
                Assignment = new() { ServerAddress = ByteString.CopyFrom(IPAddress.Loopback.GetAddressBytes()), ServerPort = 9 },
            }
        );
        Assert.IsType(expected, transport);
        // The four address bytes 127, 0, 0, 1 must come out as dotted text; arguments of another
        // kind give null and fail the comparison.
        Assert.Equal(
            "127.0.0.1",
            transport.CurrentConnectArgs switch
            {
                UdpClientTransport.ConnectArgs udp => udp.ServerHost,
                TcpClientTransport.ConnectArgs args => args.ServerHost,
                _ => null,
            }
        );
        transport.Disconnect();
    }

    [Fact]
    public void ReplayLoadsTheBattlesSceneOnceItsBeginningIsThere()
    {
        // Announced up front for the second half, where the recording never begins.
        ExpectError("Timeout while waiting for play stream data");
        Scenes.Register(ClientLevelScene.ScenePath, () => New("level").Add<SceneRoot>());
        var file = Path.GetTempFileName();
        // Closing at once leaves a recording with its beginning and no play data, which is enough
        // for the scene to load.
        new PlaybackWriter(file, new Meta()).Close();
        var show = new GameActionShowPlayback(new Init.PlaybackStartArgs { Uri = file, MayBeFile = true });
        show.OnStart();
        Assert.True(_init.BusySpinner.IsBusy);
        // OnTick returns true as long as the action has work left, and Frames lets loading advance
        // in between.
        while (show.OnTick())
            Frames();
        Assert.Equal(ClientLevelScene.ScenePath, Scenes.Active.Path);
        Assert.NotNull(ClientLevelScene.NextPlayback?.GetMeta());
        Assert.False(_init.BusySpinner.IsBusy);

        // A recording that never begins.
        File.WriteAllBytes(file, []);
        show = new GameActionShowPlayback(new Init.PlaybackStartArgs { Uri = file, MayBeFile = true });
        show.OnStart();
        // The wait must survive 29 * 35 = 1015 ticks and give up within the next 70. The second
        // loop runs no frames, so OnTick calls alone have to bring the timeout about.
        for (var frame = 0; frame < 29 * 35; frame++, Frames())
            Assert.True(show.OnTick());
        Assert.Throws<SomethingWentWrongException>(() =>
        {
            for (var frame = 0; frame < 2 * 35; frame++)
                show.OnTick();
        });
        // After the failure the action counts as finished and must have released the spinner, or
        // the screen would stay busy.
        Assert.False(show.OnTick());
        Assert.False(_init.BusySpinner.IsBusy);
    }

    [Fact]
    public void PoolMakesEachSidesOwnKindOfCharacter()
    {
        var types = New("types").Add<SyncedObjectTypes>();
        types.CharacterServerGoTemplate = new Template("server", static o => o.Add<TestCharacter>());
        types.CharacterClientGoTemplate = new Template("client", static o => o.Add<TestCharacter>());
        types.LevelGoTemplate = new Template("level", static o => o.Add<TestLevel>());
        var parent = New("pooled").Transform;
        foreach (var isServer in new[] { true, false })
        {
            var pool = new SyncedObjectPool(types.Transform, types, isServer);
            pool.ConfigurePoolType(SyncedObjectTypes.Type.Character, parent, 2, 1);
            // Configuring the pool creates instances ahead of need; the last child is the newest,
            // and it stays inactive until Get hands it out.
            Assert.False(parent.Child(parent.ChildCount - 1).Object.ActiveSelf);
            var character = pool.Get(SyncedObjectTypes.Type.Character);
            Assert.Equal(isServer ? "server(Clone)" : "client(Clone)", character.Object.Name);
            Assert.True(character.ActiveAndEnabled);
            // Level was never configured with a parent, so its object lands under the transform
            // given to the constructor.
            Assert.Same(types.Transform, pool.Get(SyncedObjectTypes.Type.Level).Transform.Parent);
        }
    }
}
