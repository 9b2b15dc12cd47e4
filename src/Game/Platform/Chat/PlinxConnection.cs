using Proto.Api.Session;
using Session;

/// <summary>The clan chat's socket. While its owner updates it, it connects, reconnects with a growing back-off and keeps itself alive.</summary>
/// <param name="onRecv">Gets each incoming message undecoded; the segment is only valid during the call.</param>
public sealed class PlinxConnection(Action<ArraySegment<byte>>? onRecv)
{
    private const float BackoffStartTime = 0.1f;
    private const float BackoffFactor = 5;
    private const float WaitForSuccessTime = 2;
    private const float PingInterval = 60;

    private SessionClient.WebSocketClient? _client;
    private bool _isCurrentlyConnectingToPlinx;
    private float _backoffTimer;
    private float _backoffTime;
    private int _retries;
    private float _waitingForSuccessTimer = WaitForSuccessTime;
    private float _keepAliveTimer = PingInterval;
    private Action<ArraySegment<byte>>? _onRecv = onRecv;

    public bool IsConnectedToPlinx { get; private set; }

    public bool ShouldConnectToPlinx =>
        !IsConnectedToPlinx && !_isCurrentlyConnectingToPlinx && Init.Instance.Player.IsClanMember && _backoffTimer <= 0;

    /// <summary>Takes effect with the next socket.</summary>
    public void SetOnRecv(Action<ArraySegment<byte>>? onRecv) => _onRecv = onRecv;

    public void Update()
    {
        if (_backoffTimer > 0)
            _backoffTimer -= Clock.Delta;
        // Only a connection that lasts ends a run of failures: a server that accepts and drops at once is not hammered.
        if (_waitingForSuccessTimer < WaitForSuccessTime)
        {
            _waitingForSuccessTimer += Clock.Delta;
            if (_waitingForSuccessTimer >= WaitForSuccessTime)
                ResetBackoff();
        }
        if (ShouldConnectToPlinx)
            Connect();
        if (!IsConnectedToPlinx)
            return;

        _keepAliveTimer -= Clock.Delta;
        if (_keepAliveTimer <= 0)
            SendPing();
    }

    public void SendMessage(string? text)
    {
        if (!string.IsNullOrEmpty(text))
            _client?.SendAsync(new PlinxWebsocketRequest { RequestType = PlinxRequestType.Message, Message = text });
    }

    /// <summary>Sends the request and postpones the next ping. Without a socket the request is dropped.</summary>
    public void SendMessage(PlinxWebsocketRequest request)
    {
        _client?.SendAsync(request);
        _keepAliveTimer = PingInterval;
    }

    public void SendPing() => SendMessage(new PlinxWebsocketRequest { RequestType = PlinxRequestType.Ping });

    public void MarkMessageRead(IEnumerable<long> ids) =>
        SendMessage(new PlinxWebsocketRequest { RequestType = PlinxRequestType.ReadMessages, MessagesRead = { ids } });

    public void MarkAllMessageRead() => SendMessage(new PlinxWebsocketRequest { RequestType = PlinxRequestType.ReadAllMessages });

    public void ResetBackoff()
    {
        _backoffTime = _backoffTimer = 0;
        _retries = 0;
    }

    /// <summary>For a player who is waiting. After a few failures the back-off takes minutes, also when the server has long been back.</summary>
    public void LimitBackoff(float seconds) => _backoffTimer = MathF.Min(_backoffTimer, seconds);

    public void Close()
    {
        _client?.Close();
        _client = null;
        IsConnectedToPlinx = _isCurrentlyConnectingToPlinx = false;
    }

    private void Connect()
    {
        _client = Init.Instance.Player.SessionClient.PlinxConnection();
        Log.Plinx.Log("Creating plinx connection");
        _client.OnConnectSuccess = OnConnected;
        _client.OnNetworkError = OnNetworkError;
        _client.OnRecv = _onRecv;
        _isCurrentlyConnectingToPlinx = true;
    }

    private void OnConnected()
    {
        IsConnectedToPlinx = true;
        _isCurrentlyConnectingToPlinx = false;
        _waitingForSuccessTimer = 0;
        _keepAliveTimer = PingInterval;
        Log.Plinx.Log(_retries < 1 ? "Connected to plinx bridge" : $"Connected to plinx bridge after {_retries} retries");
    }

    private void OnNetworkError()
    {
        Log.Plinx.Log(IsConnectedToPlinx ? "Disconnected from plinx bridge" : "Unable to connect to plinx bridge");
        IsConnectedToPlinx = _isCurrentlyConnectingToPlinx = false;
        _waitingForSuccessTimer = WaitForSuccessTime;
        _backoffTimer = _backoffTime = _retries == 0 ? BackoffStartTime : _backoffTime * BackoffFactor;
        _retries++;

        // Once the server has forgotten the login, no retry can succeed. A refused ping makes the game log in again.
        if (_client?.IsNotAuthenticated == true)
            Init.Instance.Player.SessionClient.Ping(new EmptyRequest());
    }
}
