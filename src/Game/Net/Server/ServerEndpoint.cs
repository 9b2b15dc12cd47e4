namespace Network;

/// <summary>
/// The server's end of a battle's connection: it lets clients in, tells each what it sees and receives what they command.
/// </summary>
public sealed partial class ServerEndpoint : INetEndpoint
{
    private readonly INetServerEndpointDelegate _delegate;
    private readonly ILevelScene? _scene;
    private readonly List<IServerTransport> _transports = [];
    private readonly bool _useDeflate;
    private readonly int _serverLayer = Layers.Find("Server");
    private readonly List<SyncedObjectInfo> _syncedObjects = [];
    private readonly List<Stranger> _clientsPendingAuthentication = new(10);
    private readonly List<ServerClient> _clients = [];
    private readonly TypedBinaryWriter _sharedWriter = new(0);
    private readonly TypedBinaryReader _sharedReader = new(default, 0);
    private readonly List<int> _pendingRemove = new(20);
    private SharedCommandBuilder? _sharedCommandBuilder;
    private PlaybackWriter? _playbackWriter;
    private float _nextUpdateIn;
    private int _lastStranger;

    /// <summary>The delegate is the battle's scene.</summary>
    public ServerEndpoint(INetServerEndpointDelegate delegate_, bool useDeflate)
    {
        Log.NetServer.Log($"ctor: useDeflate:{useDeflate}");
        _delegate = delegate_;
        _scene = delegate_ as ILevelScene;
        _useDeflate = useDeflate;
    }

    public bool IsServer => true;
    public ILevelScene? Scene => _scene;
    public int MirrorHeight => 0;

    /// <summary>The participants that ever logged in, also those who are disconnected.</summary>
    public int ClientsConnected => _clients.Count;

    /// <summary>Whether a client is still there, or may be looking for a way back.</summary>
    public bool AwaitsClients =>
        _clients.Exists(static client => !client.HasLeft && Clock.UnscaledTime < client.LastHeardAt + ClientEndpoint.FAIL_TIMEOUT);

    /// <summary>Whether a client is there, or was until so many seconds ago: one that closed its connection, or one that fell silent.</summary>
    public bool HadClients(float sinceClosing, float sinceSilence) =>
        _clients.Exists(client => Clock.UnscaledTime < client.LastHeardAt + (client.HasLeft ? sinceClosing : sinceSilence));

    public void AddTransport(IServerTransport transport) => _transports.Add(transport);

    public T? GetFirstTransport<T>()
        where T : class, IServerTransport => _transports.Find(static t => t is T) as T;

    /// <summary>Once a frame, before the battle takes its steps.</summary>
    public void Update()
    {
        for (var i = 0; i < _transports.Count; i++)
            TakeEvents(_transports[i]);
        DropSilentStrangers();
        Replicate();
        foreach (var client in _clients)
        {
            if (client.transport is null)
                continue;
            UpdatePing(client);
            SendQueued(client);
        }
        foreach (var client in _clients)
            client.transport?.Flush(client.connectionId!);
        _playbackWriter?.Flush();
    }

    public bool IsPresent(ClientId clientId) =>
        TryGetServerClient(clientId) is { transport: not null } client && Clock.UnscaledTime < client.LastHeardAt + MaxSilence;

    public ServerClient? TryGetServerClient(ClientId clientId)
    {
        foreach (var client in _clients)
        {
            if (client.clientId == clientId)
                return client;
        }
        return null;
    }

    public ServerClient? GetServerClientForConnectionId(IServerTransport transport, IConnectionId connectionId)
    {
        foreach (var client in _clients)
        {
            if (client.transport == transport && client.connectionId!.Equals(connectionId))
                return client;
        }
        return null;
    }

    /// <summary>Ends a client's connection. It may reconnect.</summary>
    public void Kick(ClientId clientId)
    {
        if (TryGetServerClient(clientId) is { transport: not null } client)
            Drop(client);
    }

    /// <summary>Tells the clients that the battle's stream is over and stops serving.</summary>
    public void Close()
    {
        Log.NetServer.Log("Close");
        CloseRecordedPlayback();
        foreach (var client in _clients)
        {
            SendFin(client);
            client.deflateStream?.Dispose();
            client.deflateStream = null;
        }
        foreach (var transport in _transports)
            transport.Close();
        _transports.Clear();
    }

    /// <summary>Begins a packet with the command that heads it.</summary>
    public static void PackCmd<T>(TypedBinaryWriter writer, T cmd)
        where T : struct, ICmd
    {
        writer.WriteUInt((uint)cmd.CommandId & 0xFF);
        cmd.Pack(writer);
    }

    private void Drop(ServerClient client)
    {
        var (transport, connectionId) = (client.transport!, client.connectionId!);
        transport.Disconnect(connectionId);
        OnDisconnect(transport, connectionId);
        // It was the server that ended the connection.
        client.HasLeft = false;
    }
}
