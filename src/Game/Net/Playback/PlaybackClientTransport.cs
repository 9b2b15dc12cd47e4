/*
 * Feeds a client from a PlaybackReaderBase through the transport interface. GetNextMessage first
 * makes up a connect event and a login answer, then passes on recorded broadcasts as they fall
 * due, and ends with a disconnect event. Here the reader advances only inside that method, so the
 * client must keep calling it. Clearing the connect arguments ends the connection: Update then
 * reports it as disconnected and no more messages come.
 */
using Proto.Playback;

namespace Network;

/// <summary>Plays a recording to a client as if it came from a server.</summary>
public sealed class PlaybackClientTransport(PlaybackClientTransport.ConnectArgs connectArgs) : IClientTransport
{
    public sealed class ConnectArgs : IClientTransport.ConnectArgs
    {
        public required PlaybackReaderBase PlaybackReader { get; init; }
    }

    private enum Step
    {
        Connect,
        Login,
        Play,
    }

    /// <summary>Null after a disconnect or the end of the recording.</summary>
    private ConnectArgs? _connectArgs = connectArgs;
    private Step _connectStep;

    public bool IsObserver => true;
    public bool LocalConnection => true;
    public IClientTransport.ConnectArgs? CurrentConnectArgs => null;

    /// <summary>Whose view is shown.</summary>
    public ClientId ClientId => _connectArgs?.PlaybackReader.ClientToWatch ?? ClientId.Nobody;

    /// <summary>Ready from the beginning.</summary>
    public void Connect(IClientTransport.ConnectArgs connectArgs) { }

    public void Disconnect() => _connectArgs = null;

    public IClientTransport.UpdateResult Update() =>
        _connectArgs is null ? IClientTransport.UpdateResult.Disconnected : IClientTransport.UpdateResult.Ok;

    public bool GetNextMessage(ref EventType eventType, ref ArraySegment<byte> data)
    {
        eventType = EventType.Nothing;
        data = default;
        if (_connectArgs?.PlaybackReader is not { } reader)
            return false;
        reader.Update();
        // These two events do not wait for the recording's bytes to arrive.
        switch (_connectStep)
        {
            case Step.Connect:
                eventType = EventType.ConnectEvent;
                _connectStep = Step.Login;
                return true;
            case Step.Login:
                eventType = EventType.DataEvent;
                data = LoginResponse(reader.ClientToWatch);
                _connectStep = Step.Play;
                return true;
        }

        // Asked before the next message is fetched. Clearing the arguments makes the disconnect
        // event come only once; later calls return false.
        if (reader.Eof())
        {
            eventType = EventType.DisconnectEvent;
            _connectArgs = null;
            return true;
        }
        // Nothing has arrived or is due yet, but the recording goes on.
        if (reader.GetNextMessage() is not { } message)
            return false;
        if (message.DataCase != Message.DataOneofCase.Broadcast)
            throw new NetworkStreamException($"PlaybackClientEndpoint: Datatype not support yet: {message.DataCase}");
        eventType = EventType.DataEvent;
        data = message.Broadcast.Payload.ToByteArray();
        return true;
    }

    public void SkipAhead(float seconds) => _connectArgs?.PlaybackReader.SkipAhead(seconds);

    /// <summary>
    /// A recording cannot react, so the client's data is dropped.
    /// </summary>
    public bool Send(ArraySegment<byte> data) => false;

    public bool Flush() => false;

    /// <summary>
    /// Laid out like a server's packet: first the prefix that marks the rest as not compressed,
    /// then the command, which tells the client the id of the watched player.
    /// </summary>
    private static ArraySegment<byte> LoginResponse(ClientId clientId)
    {
        var writer = new TypedBinaryWriter(0);
        writer.WriteByte(ProjConnectionConfig.NotCompressedPrefix, false);
        ServerEndpoint.PackCmd(writer, new LoginRespCmd { ClientId = clientId });
        return writer.ArraySegment;
    }
}
