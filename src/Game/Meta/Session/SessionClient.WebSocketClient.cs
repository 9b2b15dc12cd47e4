using System.Net.WebSockets;
using Google.Protobuf;

namespace Session;

public sealed partial class SessionClient
{
    /// <summary>One web socket that delivers whole messages on the main thread. It is never reopened, and its owner must close it.</summary>
    public sealed class WebSocketClient
    {
        private const int RecvBufferHeadroom = 4096;
        private const int KeepAliveSeconds = 30;

        private readonly Uri _uri;
        private ClientWebSocket? _socket = new();
        private Task? _recvTask;

        // The socket allows one send at a time, so each send waits for the one before it.
        private Task _lastSend;
        private byte[] _recvBuffer = new byte[RecvBufferHeadroom];
        private int _recvBufferOffset;

        internal WebSocketClient(Uri uri, string cookie, (string Name, string Value)[] headers)
        {
            _uri = uri;
            var options = _socket.Options;
            options.KeepAliveInterval = TimeSpan.FromSeconds(KeepAliveSeconds);
            options.CollectHttpResponseDetails = true;
            if (uri.IsLoopback)
                options.Proxy = null;
            options.SetRequestHeader("Cookie", cookie);
            foreach (var (name, value) in headers)
                options.SetRequestHeader(name, value);
            _lastSend = _socket.ConnectAsync(uri, CancellationToken.None);
            WhenDone(_lastSend, "connect", OnConnected);
        }

        ~WebSocketClient()
        {
            MainThread.Post(static () => EngineLog.Write(LogLevel.Warning, "WebSocketClient: Close was not called!"));
            _socket?.Dispose();
        }

        /// <summary>Whether the server turned the connection down because it doesn't know the cookie. Read it in <see cref="OnNetworkError"/>.</summary>
        public bool IsNotAuthenticated => _socket?.HttpStatusCode == System.Net.HttpStatusCode.Unauthorized;

        public Action? OnConnectSuccess { get; set; }

        /// <summary>Called at most once; the client then closes itself.</summary>
        public Action? OnNetworkError { get; set; }

        /// <summary>The segment is only valid during the call.</summary>
        public Action<ArraySegment<byte>>? OnRecv { get; set; }

        public void SendAsync(IMessage message) => SendAsync(message.ToByteArray());

        /// <summary>Sends the first <paramref name="count"/> bytes, or all if it is negative, as one binary message.</summary>
        public void SendAsync(byte[] bytes, int count = -1)
        {
            if (_socket is not { } socket)
                return;
            var message = bytes[..(count < 0 ? bytes.Length : count)];
            _lastSend = After(_lastSend, () => socket.SendAsync(message, WebSocketMessageType.Binary, true, CancellationToken.None));
            WhenDone(_lastSend, "send", null);
        }

        /// <summary>Ends the connection. No callback runs afterwards.</summary>
        public void Close()
        {
            if (_socket is not { } socket)
                return;
            _socket = null;
            OnConnectSuccess = null;
            OnNetworkError = null;
            OnRecv = null;
            GC.SuppressFinalize(this);
            if (socket.State is not (WebSocketState.Open or WebSocketState.CloseReceived))
            {
                socket.Dispose();
                return;
            }
            var closing = After(_lastSend, () => socket.CloseAsync(WebSocketCloseStatus.NormalClosure, "", CancellationToken.None));
            closing.WaitAsync(TimeSpan.FromSeconds(KeepAliveSeconds)).ContinueWith(_ => socket.Dispose(), TaskScheduler.Default);
        }

        public void Update() => Log.SessionClient.Log($"[websock] update. state={_socket?.State} recv.status={_recvTask?.Status}");

        private static Task After(Task previous, Func<Task> next) => previous.ContinueWith(_ => next(), TaskScheduler.Default).Unwrap();

        private void WhenDone(Task task, string operation, Action? onSuccess) =>
            task.ContinueWith(_ => MainThread.Post(() => Complete(task, operation, onSuccess)), TaskScheduler.Default);

        private void Complete(Task task, string operation, Action? onSuccess)
        {
            if (_socket is null)
                return;
            if (task.IsCompletedSuccessfully)
            {
                Log.SessionClient.Spam($"[websock] {operation} complete. Uri={_uri}");
                onSuccess?.Invoke();
                return;
            }
            // Nothing but Close cancels an operation, so a cancelled one means a broken connection too.
            Log.SessionClient.Log($"[websock] {operation} failed. Uri={_uri}  Fault={task.Exception?.GetBaseException().Message}");
            FailAndClose();
        }

        private void OnConnected()
        {
            OnConnectSuccess?.Invoke();
            RecvAsync();
        }

        private void RecvAsync()
        {
            if (_socket is null)
                return;
            if (_recvBuffer.Length - _recvBufferOffset < RecvBufferHeadroom)
                Array.Resize(ref _recvBuffer, _recvBuffer.Length * 2);
            var receive = ReceiveFrame(_socket, _recvBuffer.AsMemory(_recvBufferOffset));
            _recvTask = receive;
            WhenDone(receive, "recv", () => OnFrame(receive.Result));
        }

        // Async, so that a socket that is already broken fails the task instead of throwing at the caller.
        private static async Task<ValueWebSocketReceiveResult> ReceiveFrame(ClientWebSocket socket, Memory<byte> buffer) =>
            await socket.ReceiveAsync(buffer, CancellationToken.None).ConfigureAwait(false);

        private void OnFrame(ValueWebSocketReceiveResult frame)
        {
            if (frame.MessageType == WebSocketMessageType.Close)
            {
                Log.SessionClient.Log($"[websock] closed by the server. Uri={_uri}");
                FailAndClose();
                return;
            }
            _recvBufferOffset += frame.Count;
            if (frame.EndOfMessage)
                Deliver();
            RecvAsync();
        }

        private void Deliver()
        {
            try
            {
                OnRecv?.Invoke(new ArraySegment<byte>(_recvBuffer, 0, _recvBufferOffset));
            }
            catch (Exception exception)
            {
                Log.SessionClient.Error($"websocket OnRecv failed with {exception}");
            }
            _recvBufferOffset = 0;
        }

        private void FailAndClose()
        {
            OnNetworkError?.Invoke();
            Close();
        }
    }
}
