using Network;
using ZQChannelLogger;

/// <summary>
/// An object of the battle that lives on the server and has a replica on each client that sees it. One class plays both parts.
/// </summary>
public abstract partial class NetworkBehaviour : Component, ILogContextProvider
{
    private const float DefaultSyncRadius = 250;

    private INetEndpoint _endpoint = null!;
    private ClientId _clientId = ClientId.Nobody;
    private SyncedObjectId _syncedObjectId;
    private bool _isLocalPlayer;
    private bool _deleteAfterNextPackUpdate;
    private string _logContext = "";

    public bool IsServer => _endpoint.IsServer;
    public bool IsClient => !_endpoint.IsServer;
    public static bool IsHeadlessServer => false;

    /// <summary>On a client: whether the object belongs to the local player.</summary>
    public bool IsLocalPlayer => _isLocalPlayer;

    /// <summary>The owning client's id; <c>Nobody</c> if there is no owner.</summary>
    public ClientId ClientId => _clientId;
    public virtual SyncedObjectId SyncedObjectId => _syncedObjectId;

    /// <summary>Tells clients what to create as the replica.</summary>
    public virtual SyncedObjectTypes.Type SyncedType => SyncedObjectTypes.GetType(this);

    public virtual ILevelScene LevelScene => _endpoint.Scene!;

    /// <summary>The area that decides which clients see the object.</summary>
    public virtual SyncCircle SyncCircle => new(Transform.Position, DefaultSyncRadius);
    public int MirrorHeight => _endpoint.MirrorHeight;

    /// <summary>Lets the server send the object's last state before it destroys it.</summary>
    public bool DeleteAfterNextPackUpdate
    {
        get => _deleteAfterNextPackUpdate;
        set
        {
            AssertIsServer();
            _deleteAfterNextPackUpdate = value;
        }
    }

    /// <summary>The position of the scene's root in the world.</summary>
    public Vec2 SceneOffset => LevelScene.RootTransform.Position;

    /// <summary>Binds the object to its end of the connection.</summary>
    public void SetNetworkInfo(INetEndpoint endpoint, ClientId clientId, SyncedObjectId syncedObjectId, bool isPlayer)
    {
        _endpoint = endpoint;
        _clientId = clientId;
        _syncedObjectId = syncedObjectId;
        _isLocalPlayer = isPlayer;
        _deleteAfterNextPackUpdate = false;
        _logContext = endpoint.IsServer ? "SER" : $"CL{Math.Max((int)clientId, 0)}";
        OnNetworkSetup();
    }

    /// <summary>Detaches a replica that lives on after its server object was destroyed.</summary>
    public void DisconnectFromEndPoint()
    {
        _clientId = ClientId.Nobody;
        _syncedObjectId = SyncedObjectId.Invalid;
    }

    public virtual bool IsAsyncInitComplete() => true;

    public virtual void AssertIsServer()
    {
        if (!IsServer)
            throw new ExpectedServerException();
    }

    public void AssertIsClient()
    {
        if (IsServer)
            throw new ExpectedClientException();
    }

    public virtual void OnNetworkSetup() { }

    public virtual void OnCommand(int cmd, TypedBinaryReader payload) { }

    /// <summary>
    /// Handles a numbered command from the other side. The delay in seconds is negative when the sender did not ask for latency
    /// compensation.
    /// </summary>
    public virtual void OnCommand(int cmd, TypedBinaryReader payload, float networkDelay) => OnCommand(cmd, payload);

    /// <summary>
    /// Whether a client may call the command on the server's object. Only its owner may, and only on objects that allow it.
    /// </summary>
    public virtual bool AcceptsCommandFrom(ClientId sender, int cmd, TypedBinaryReader payload) => false;

    public abstract void PackSpawn(TypedBinaryWriter w);
    public abstract void UnpackSpawn(TypedBinaryReader r);
    public abstract void PackUpdate(TypedBinaryWriter w);
    public abstract void UnpackUpdate(TypedBinaryReader r);

    /// <summary>Adds what replicas need for their end. The object may be destroyed already.</summary>
    public virtual void PackDespawn(TypedBinaryWriter w, bool destroyed) { }

    /// <summary>Returns whether the replica is destroyed at once; otherwise it is detached and ends by itself.</summary>
    public virtual bool UnpackDespawn(TypedBinaryReader r) => true;

    public virtual string ProvideLogContext() => _logContext;

    public void AddSyncedObject(NetworkBehaviour? parent, NetworkBehaviour go) => _endpoint.AddSyncedObject(parent, go);

    public T? FindSyncedObjectWithId<T>(SyncedObjectId id)
        where T : class => _endpoint.GetSyncedObjectWithId<T>(id);

    public T? FindFirstSyncedObjectOfType<T>()
        where T : class => _endpoint.GetFirstSyncedObjectOfType<T>();

    public NetworkBehaviourRef<T> FindSyncedObjectRefWithId<T>(SyncedObjectId id)
        where T : class => new(_endpoint, id);

    public CommandBuilder BuildCommand(int cmd, bool timeNetworkDelay = false) => _endpoint.BuildCommand(this, cmd, timeNetworkDelay);

    /// <summary>Reads the first bytes of an array, or all of it when the size is negative.</summary>
    public TypedBinaryReader NewTypedBinaryReader(byte[] data, int dataSize = -1) =>
        new(new ArraySegment<byte>(data, 0, dataSize < 0 ? data.Length : dataSize), MirrorHeight);

    public TypedBinaryWriter NewTypedBinaryWriter() => new(MirrorHeight);
}
