/*
 * Joins a battle as a client and keeps its replica in step with the server. Join stores what the
 * client needs, starts loading the map and runs JoinAsync, which connects once the map is there
 * and then waits for the replicated level, player and director. OnSpawnedNewSyncedGo fills in
 * LevelGo and LocalPlayer, for which that wait looks. OnUpdate handles the network from the start,
 * but ticks the battle only after HasJoined is set. Members that read LevelGo or the loader fail
 * before these exist.
 */
using System.Collections;
using Network;

/// <summary>A client's battle scene that replicates and steps the battle but shows nothing, so it needs no application, HUD or art.</summary>
public sealed class TestClient : Component, IClientLevelScene, INetClientEndpointDelegate
{
    private readonly Ticker.TickManager _tickManager;
    private Func<IClientTransport> _connect = null!;
    private ILevelLoader _loader = null!;
    /// <summary>
    /// Set only by the Join that takes a server scene; a client that joins by the other one stays
    /// unmirrored.
    /// </summary>
    private bool _mirrored;

    public TestClient()
    {
        _tickManager = new Ticker.TickManager(this);
        Endpoint = new ClientEndpoint(this);
    }

    public ClientEndpoint Endpoint { get; }
    public bool HasJoined { get; private set; }

    /// <summary>Every phase that this client has been in since it joined.</summary>
    public List<LevelPhase.Phase> Phases { get; } = [];
    public Proto.GameplayConfig GameplayConfig => _loader.GetGameplayConfig();
    public Proto.Config.GameConfigurationForGameServer GameConfiguration { get; private set; } = null!;
    public Transform RootTransform => Transform;
    public Camera Camera { get; private set; } = null!;
    public GameRegistry Registry { get; } = new();
    public LevelGo? LevelGo { get; private set; }
    public GameModeBase GameMode => LevelGo!.GameMode;
    public GameplayEvents GameplayEvents => throw new NotImplementedException("Clients have no gameplay events");
    public AStar Pathfinder => LevelGo!.PathFinder;
    public SyncedObjectPool SyncedObjectPool { get; private set; } = null!;
    public bool IsRemoteServer => false;
    public bool IsEmbeddedServer => true;
    public PlayerGo? LocalPlayer { get; private set; }
    public ClientId LocalPlayerClientId => Endpoint.ClientId;
    public bool IsObserver { get; set; }

    /// <summary>This client's replica of a server object; null if it has none.</summary>
    public T? Find<T>(T original)
        where T : NetworkBehaviour => Endpoint.GetSyncedObjectWithId<T>(original.SyncedObjectId);

    /// <summary>
    /// Overload resolution prefers this method for a CharacterGo. The explicit type argument in its
    /// body picks the generic one; without it the method would call itself forever.
    /// </summary>
    public CharacterGo? Find(CharacterGo original) => Find<CharacterGo>(original);

    /// <summary>Turns one of this client's positions into the server's frame.</summary>
    public Vec2 ToServer(Vec2 position) => LevelGo!.MirrorAbsPos(position);

    public void Join(ServerLevelScene server, ILevelLoader loader, byte[] cookie, bool mirrored, bool isObserver)
    {
        Camera = server.Camera;
        _mirrored = mirrored;
        IsObserver = isObserver;
        Join(
            server.GameConfiguration,
            loader,
            cookie,
            () =>
            {
                // Runs only when JoinAsync connects, so the server needs its LocalServerTransport
                // by then, not yet when Join is called.
                var transport = new LocalClientTransport();
                transport.Connect(
                    new LocalClientTransport.ConnectArgs { ServerTransport = server.Endpoint.GetFirstTransport<LocalServerTransport>()! }
                );
                return transport;
            }
        );
    }

    /// <param name="connect">Called once the map is loaded.</param>
    public void Join(
        Proto.Config.GameConfigurationForGameServer configuration,
        ILevelLoader loader,
        byte[] cookie,
        Func<IClientTransport> connect
    )
    {
        // Keeps the server's camera if the other Join has set it, and makes one otherwise.
        Camera ??= Objects.New("Camera", Transform).Add<Camera>();
        GameConfiguration = configuration;
        _loader = loader;
        _connect = connect;
        Endpoint.AuthCookie = cookie;
        // Must exist before the transport is set, because OnCreateNewSyncedGo takes each
        // replicated object from this pool. The SyncedObjectTypes component has to be in place
        // before Join.
        SyncedObjectPool = new SyncedObjectPool(Transform, Get<SyncedObjectTypes>()!, false);
        SyncedObjectPool.ConfigurePoolType(SyncedObjectTypes.Type.Character, Transform, 0, 0);
        loader.KickOffMapLoading(this);
        Run(JoinAsync());
    }

    public ILevelLoader TakeOwnershipOfLevelLoader() => _loader;

    public void MirrorWorld(int mirrorHeight) => Endpoint.SecretMirrorHeightSetter(mirrorHeight);

    public void DisconnectFromServer() => Endpoint.Disconnect();

    public NetworkBehaviour OnCreateNewSyncedGo(SyncedObjectTypes.Type type)
    {
        var go = SyncedObjectPool.Get(type);
        Registry.AddGo(go);
        return go;
    }

    public void OnSpawnedNewSyncedGo(NetworkBehaviour go)
    {
        // The first match stays. A player takes its own PlayerGo, while an observer takes
        // whichever spawns first, since JoinAsync waits for a LocalPlayer in both cases.
        if (go is PlayerGo player && (IsObserver || player.IsLocalPlayer))
            LocalPlayer ??= player;
        if (go is not LevelGo level)
            return;
        LevelGo = level;
        // The mirror height is that of the map, so mirroring has to wait for the level object.
        if (_mirrored)
            MirrorWorld((int)level.Map.renderSize.y);
    }

    public void OnDeletedSyncedGo(SyncedObjectId id, bool deleteNow) => Registry.RemoveGo(id);

    protected override void OnUpdate()
    {
        // Comes before the check of HasJoined, because joining itself depends on the objects that
        // arrive here.
        Endpoint.UpdateNetwork();
        if (!HasJoined)
            return;
        // Only a change is added: phases seen as A, A, B, A are listed as A, B, A. They are
        // sampled once per update, before its ticks.
        if (Phases.Count == 0 || Phases[^1] != GameMode.LevelPhase.CurrentPhase)
            Phases.Add(GameMode.LevelPhase.CurrentPhase);
        _tickManager.BeginFrame(false);
        while (_tickManager.DoStep())
            _tickManager.TickRegistry();
        _tickManager.EndFrame();
    }

    private IEnumerator JoinAsync()
    {
        while (!_loader.IsDoneLoading())
            yield return null;
        Endpoint.SetTransport(_connect());
        // The pattern also fails while LevelGo is null. The wait has no time limit, so a test
        // should bound its own wait for HasJoined.
        while (LevelGo is not { ClientReceivedAllFromServer: true } || LocalPlayer is null || Registry.Director is null)
            yield return null;
        foreach (var player in Registry.AllPlayers)
            player.CameraOperator!.ResetCameraController(player);
        Registry.Director.OnClientLoadComplete(Endpoint.ClientId);
        GameMode.OnClientReady();
        // Set last, so that OnUpdate ticks nothing before the cameras are reset and the director
        // and game mode know that the client is ready.
        HasJoined = true;
    }
}
