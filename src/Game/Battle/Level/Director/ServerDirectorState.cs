/// <summary>The server's half of the start handshake: waits until every client has loaded, or the time runs out.</summary>
public sealed class ServerDirectorState(float timeout, DirectorGo director)
{
    public enum ServerState
    {
        Invalid = 0,
        Initializing = 1,
        WaitingForClients = 2,
        Ready = 3,
    }

    private readonly List<ClientId> _remainingClients = [];
    private readonly DirectorGo _director = director;
    private ServerState _serverState = ServerState.Initializing;
    private float _waitingForClientsTimeout = timeout;

    public bool IsReady() => _serverState == ServerState.Ready;

    public bool IsWaitingFor(ClientId clientId) => _remainingClients.Contains(clientId);

    public void OnServerInitComplete(IEnumerable<ClientId> clientsToWaitFor)
    {
        var clients = clientsToWaitFor.ToList();
        Log.Director.Log($"OnServerInitComplete, Num clients={clients.Count}, Pre-State={_serverState}", _director);
        if (_serverState == ServerState.Initializing)
        {
            _serverState = ServerState.WaitingForClients;
            _remainingClients.AddRange(clients);
        }
        Log.Director.Log($"OnServerInitComplete, Post-State={_serverState}", _director);
    }

    public void OnReceivedClientReadySignal(ClientId clientId)
    {
        Log.Director.Log(
            $"OnReceivedClientReadySignal, ClientId={clientId}, State={_serverState}, Num clients not ready={_remainingClients.Count}, Timer={_waitingForClientsTimeout}",
            _director
        );
        if (!IsReady())
            _remainingClients.Remove(clientId);
    }

    public void Update()
    {
        if (_serverState == ServerState.WaitingForClients)
            _waitingForClientsTimeout -= Clock.UnscaledDelta;
    }

    /// <summary>True exactly once, when the waiting ends.</summary>
    public bool ReportAllGo()
    {
        if (_serverState != ServerState.WaitingForClients || (_remainingClients.Count > 0 && _waitingForClientsTimeout > 0))
            return false;
        Log.Director.Log(
            $"ReportAllGo reports READY, Num clients not ready={_remainingClients.Count}, Timer={_waitingForClientsTimeout}",
            _director
        );
        _serverState = ServerState.Ready;
        return true;
    }
}
