/// <summary>A client's half of the start handshake. One that joins late is ready before it has loaded.</summary>
public sealed class ClientDirectorState(DirectorGo director)
{
    public enum ClientState
    {
        Invalid = 0,
        Initializing = 1,
        WaitingForServerGo = 2,
        Ready = 3,
    }

    private readonly DirectorGo _director = director;

    public ClientState State { get; private set; } = ClientState.Initializing;

    public bool IsReady() => State == ClientState.Ready;

    /// <summary>Returns whether the server has to be notified.</summary>
    public bool OnClientLoadComplete()
    {
        Log.Director.Log($"OnClientLoadComplete, Pre-State={State}", _director);
        if (State != ClientState.Initializing)
            return false;
        State = ClientState.WaitingForServerGo;
        Log.Director.Log($"OnClientLoadComplete, Post-State={State}", _director);
        return true;
    }

    public void OnServerReady()
    {
        Log.Director.Log($"OnServerReady, Pre-State={State}", _director);
        State = ClientState.Ready;
        Log.Director.Log($"OnServerReady, Post-State={State}", _director);
    }
}
