/*
 * Logs in as a guest over HTTP, keeps the session cookie, and sends it with later protobuf calls
 * and with the chat socket. The constructor must finish its login before anything else is useful,
 * since both Call and Say rely on the cookie it stores.
 */
using System.Net.WebSockets;
using Brightoak.Server;
using Google.Protobuf;
using Proto.Api.Session;

/// <summary>A second client of the test's server, which speaks the wire format directly.</summary>
internal sealed class OtherPlayer
{
    /// <summary>
    /// Shared by all instances, so automatic cookies are off and Call adds the session of its own
    /// instance by hand.
    /// </summary>
    private static readonly HttpClient s_http = new(new SocketsHttpHandler { UseCookies = false, UseProxy = false });

    private readonly SampleServer _server;
    /// <summary>
    /// Null just while the constructor's login call runs, which is why Call tests for it.
    /// </summary>
    private readonly string? _cookie;

    /// <param name="guest">The account; a new one unless it is given.</param>
    public OtherPlayer(SampleServer server, SampleServer.Guest? guest = null)
    {
        _server = server;
        guest ??= server.AddGuest(SampleAccount.MidGame);
        Id = guest.PlayerId;
        _cookie = Call<LoginResponse>(
            "login",
            new LoginRequest
            {
                GuestId = guest.GuestId,
                GuestAuthCode = guest.AuthCode,
                ServerTag = "latest",
            }
        ).Cookie;
    }

    public string Id { get; }

    public TReply Call<TReply>(string path, IMessage request)
        where TReply : IMessage, new()
    {
        using var post = new HttpRequestMessage(HttpMethod.Post, $"{_server.Url}/api/{path}")
        {
            Content = new ByteArrayContent(request.ToByteArray()),
        };
        if (_cookie is not null)
            post.Headers.Add("Cookie", "ses=" + _cookie);
        using var response = s_http.Send(post).EnsureSuccessStatusCode();
        using var body = response.Content.ReadAsStream();
        // A reply starts with a byte of value 1, and the message follows. Reading it here also
        // moves the stream on to where MergeFrom must begin; an empty body gives -1 and fails.
        Assert.Equal(1, body.ReadByte());
        var reply = new TReply();
        reply.MergeFrom(body);
        // A MatchMakerPoll error is let through to the caller; other errors fail the test.
        Assert.True(Brightoak.UI.ServerCall.ErrorOf(reply) is null or { Error: Proto.Error.MatchMakerPoll }, $"{path} answers {reply}");
        return reply;
    }

    /// <summary>The line goes out in the background. Keep the socket until it has arrived.</summary>
    public ClientWebSocket Say(string text)
    {
        var socket = new ClientWebSocket { Options = { Proxy = null } };
        socket.Options.SetRequestHeader("Cookie", "ses=" + _cookie);
        var line = new PlinxWebsocketRequest { RequestType = PlinxRequestType.Message, Message = text };
        _ = Task.Run(async () =>
        {
            await socket.ConnectAsync(new Uri($"ws{_server.Url["http".Length..]}/apiws/plinx"), default);
            await socket.SendAsync(line.ToByteArray(), WebSocketMessageType.Binary, true, default);
        });
        return socket;
    }
}
