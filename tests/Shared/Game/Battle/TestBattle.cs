using Google.Protobuf;
using LevelData;
using Proto;
using Proto.Api;
using Proto.Player;
using Entry = Proto.Api.GameServerStartArgs.Types.Player;

/// <summary>A real server scene that runs one step per engine frame, with any number of clients that show nothing.</summary>
public sealed class TestBattle : IDisposable
{
    private readonly BattleSetup _setup;
    private readonly GameServerStartArgs _args;
    private readonly List<TestClient> _clients = [];
    private readonly Queue<ByteString> _freeCookies = [];

    /// <summary>Returns once the level is running, or, if it waits for clients, once it is populated.</summary>
    public TestBattle(BattleSetup setup)
    {
        _setup = setup;
        _args = new GameServerStartArgs
        {
            GameConfig = setup.Config.Clone(),
            MatchId = "test",
            Players = { Enumerable.Range(0, setup.Players).Select(CreateEntry) },
        };
        _args.GameConfig.MapLoaderConfig ??= new MapLoaderConfig { Seed = setup.Seed };
        setup.EditStartArgs?.Invoke(_args);
        World.StandAloneConfiguration ??= new() { Heroes = setup.Configuration.Heroes, Campaign = setup.Configuration.Campaign };

        Brightoak.LevelFeature.Register();
        var scene = LoadScene(ServerLevelScene.ScenePath);
        scene.Random = new RandomStream(setup.Seed);
        Server = scene.FindFirst<ServerLevelScene>()!;
        Server.SetStartArgs(_args, setup.Configuration);
        Server.StartLevel(new TestLevelLoader(setup, _args.GameConfig));
        RunUntil(Server.IsAsyncInitComplete);
        if (setup.WaitForClients)
            return;
        foreach (var player in Server.Registry.AllPlayers)
            Call(Server.Registry.Director!, DirectorGo.CmdReportClientState, w => w.WriteInt((int)player.ClientId));
        RunUntil(() => Phase >= LevelPhase.Phase.Running);
        Step();
    }

    public ServerLevelScene Server { get; }
    public LevelGo Level => Server.LevelGo!;
    public GameModeBase Mode => Server.GameMode;
    public LevelPhase.Phase Phase => Mode.LevelPhase.CurrentPhase;
    public PlayerGo Player => Server.Registry.AllPlayers[0];
    public List<CharacterGo> Heroes => [.. Player.Squad.Members];
    public CharacterGo Hero => Player.Squad.Members.First();

    public static int StepsFor(float seconds) => (int)MathF.Ceiling(seconds * 35);

    public void Step(int count = 1) => EngineHost.RunFrames(count);

    public void Run(float seconds) => Step(StepsFor(seconds));

    /// <summary>Spawns an enemy, or with <see cref="AiCrew.PlayerCrew1"/> an ally. In a coma it does nothing by itself.</summary>
    public CharacterGo Spawn(
        CharacterTypeId type,
        float x,
        float y,
        AiMode mode = AiMode.Guard,
        AiCrew crew = AiCrew.None,
        int level = 1,
        string tags = ""
    ) =>
        Spawn(
            new Entity
            {
                type = type.ToString(),
                x = x,
                y = y,
                mode = mode,
                crew = crew,
                level = level,
                tags = tags,
            }
        );

    public CharacterGo Spawn(Entity entity)
    {
        using var random = Rng.Use(Server.Object.Scene.Random);
        return Level.SpawnEnemy(entity, true, null);
    }

    /// <summary>Hands a command to a server object, as if its owner had sent it.</summary>
    public void Call(NetworkBehaviour target, int cmd, Action<Network.TypedBinaryWriter>? writePayload = null)
    {
        using var random = Rng.Use(Server.Object.Scene.Random);
        var writer = new Network.TypedBinaryWriter(0);
        writePayload?.Invoke(writer);
        target.OnCommand(cmd, new Network.TypedBinaryReader(writer.ArraySegment, 0), 0);
    }

    /// <summary>
    /// Connects a client for the next player; once every player has one, a spectator. The battle goes on while it joins: with
    /// <paramref name="wait"/> the call returns when it has, after a few steps. A mirrored client needs a symmetrical map.
    /// </summary>
    public TestClient AddClient(bool mirrored = false, bool wait = true)
    {
        var id = _clients.Count;
        if (id >= _args.Players.Count)
            _args.Players.Add(new Entry { PlayerId = _args.Players[0].PlayerId, AuthCookie = CookieOf(id) });
        return Join(CookieOf(id), mirrored, isObserver: id >= _setup.Players, wait);
    }

    /// <summary>Connects a client that has no seat, also when bots have all of them.</summary>
    public TestClient AddSpectator(bool mirrored)
    {
        // A server has few client ids, so those of removed clients are used again.
        if (!_freeCookies.TryDequeue(out var cookie))
        {
            cookie = CookieOf(_args.Players.Count);
            _args.Players.Add(new Entry { PlayerId = _args.Players[0].PlayerId, AuthCookie = cookie });
        }
        return Join(cookie, mirrored, isObserver: true, wait: true);
    }

    public void RemoveClient(TestClient client)
    {
        _clients.Remove(client);
        _freeCookies.Enqueue(ByteString.CopyFrom(client.Endpoint.AuthCookie));
        client.DisconnectFromServer();
        Scenes.UnloadNow(client.Object.Scene);
    }

    /// <summary>Stops the server, which ends its recording, and starts a spectator that watches the file.</summary>
    public TestClient AddReplayClient(string recording)
    {
        Server.Object.SetActive(false);
        Server.Endpoint.Close();
        var client = CreateClient();
        client.IsObserver = true;
        client.Join(
            Server.GameConfiguration,
            new TestLevelLoader(_setup, _args.GameConfig),
            [],
            () => new Network.PlaybackClientTransport(new() { PlaybackReader = new PlaybackFileReader(recording, ClientId.Nobody) })
        );
        _clients.Add(client);
        return client;
    }

    /// <summary>Everything about the server's characters that a difference in the simulation would show in.</summary>
    public string DescribeState() =>
        string.Join(
            '\n',
            Server
                .Registry.AllCharacters.Where(static c => Objects.Exists(c))
                .Select(static c =>
                    FormattableString.Invariant(
                        $"{c.TypeId} {c.Position.x:R} {c.Position.y:R} {c.Hitpoints:R} {c.ChargeNormalised:R} {c.Alive} {c.CurrentAct?.Name}"
                    )
                )
                .Prepend(Phase.ToString())
        );

    public void Dispose()
    {
        foreach (var client in _clients)
            Scenes.UnloadNow(client.Object.Scene);
        Scenes.UnloadNow(Server.Object.Scene);
    }

    private static TestClient CreateClient()
    {
        const string address = "Assets/Scenes/TestClient.scene";
        Scenes.Register(
            address,
            static () => Brightoak.LevelFeature.AddSyncedObjectTypes(Objects.New("TestClient")).Object.Add<TestClient>()
        );
        return LoadScene(address).FindFirst<TestClient>()!;
    }

    private static ByteString CookieOf(int index) => ByteString.CopyFromUtf8($"cookie{index}");

    private static Scene LoadScene(string address)
    {
        var load = Scenes.Load(address, false);
        load.FinishNow();
        return load.Scene!;
    }

    private static void RunUntil(
        Func<bool> condition,
        [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(condition))] string text = ""
    )
    {
        for (var frame = 0; !condition(); frame++)
        {
            if (frame == 1000)
                throw new TimeoutException($"Still false: {text}");
            EngineHost.Step();
        }
    }

    private TestClient Join(ByteString cookie, bool mirrored, bool isObserver, bool wait)
    {
        var client = CreateClient();
        client.Join(Server, new TestLevelLoader(_setup, _args.GameConfig), cookie.ToByteArray(), mirrored, isObserver);
        _clients.Add(client);
        if (wait)
            RunUntil(() => client.HasJoined);
        return client;
    }

    private Entry CreateEntry(int index)
    {
        var loadout = new LevelLoadout
        {
            Heroes = { _setup.Heroes },
            SpellIds = { _setup.Spells },
            HeroLeader = (int)_setup.Heroes[0],
        };
        var progress = new Proto.Player.Progress.GameProgress { LoadoutsById = { Enum.GetValues<LoadoutId>().Select(_ => loadout) } };
        var inventory = new Inventory
        {
            Player = new() { Level = 1 },
            Heroes = { _setup.Heroes.Distinct().Select(id => new Inventory.Types.Hero { Id = id, Level = _setup.HeroLevel }) },
            Spells = { _setup.Spells.Select(static id => new Inventory.Types.Spell { TypeId = id, Level = 1 }) },
        };
        return new Entry
        {
            PlayerId = $"tester{index}",
            DisplayName = $"Tester {index}",
            AuthCookie = CookieOf(index),
            Inventory = inventory,
            Progress = progress,
        };
    }
}
