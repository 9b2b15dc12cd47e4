/*
 * Runs whole matches over HTTP and local sockets: a sample server takes logins and searches and
 * launches a child process for the battle, which test clients then join. The usual path is Search,
 * AwaitSeat and Join, with Call carrying each request and WaitFor driving the engine until a
 * condition holds. The constructor prepares the content, the server and a first login, which the
 * tests share. Dispose shuts the server down and then checks that it logged no errors and left no
 * child process running.
 */
using System.Diagnostics;
using System.IO.Compression;
using Brightoak.Content.Configuration;
using Brightoak.Desktop;
using Brightoak.Server;
using Google.Protobuf;
using Network;
using Proto;
using Proto.Api.Session;
using Proto.Matchmaker;

/// <summary>Matches in a real child process, played by clients that show nothing.</summary>
public sealed class BattleServerTests : GameTest
{
    private const string ClientScene = "Assets/Scenes/TestClient.scene";

    /// <summary>
    /// With cookie handling off, the Cookie header written by Call is sent as it stands. One client
    /// can so speak for several players without mixing up their sessions.
    /// </summary>
    private readonly HttpClient _http = new(new SocketsHttpHandler { UseCookies = false, UseProxy = false });
    private readonly SampleServer _server;
    private readonly LoginResponse _login;
    private readonly string _level = CampaignTable.LevelRef(CampaignTable.MainAreas[0], 1);
    /// <summary>
    /// Set by the launcher's Started event, so it is null until a match has been made and then
    /// refers to the process started last.
    /// </summary>
    private Process _child = null!;

    public BattleServerTests()
    {
        GameBootstrap.Register();
        Brightoak.Content.DefinitionFiles.ReadCatalogue().Init(loadSprites: false);
        Scenes.Register(
            ClientScene,
            static () => Brightoak.LevelFeature.AddSyncedObjectTypes(Objects.New("TestClient")).Object.Add<TestClient>()
        );
        File.WriteAllBytes(Path.Combine(App.DataFolder, "all.mpak"), GameWorld.Authored.MapPack);

        var launcher = Hosting.Launcher;
        // The handler is attached before the server gets the launcher, so no start is missed.
        launcher.Started += id => _child = Process.GetProcessById(id);
        _server = SampleServer.Start(
            GameWorld.Authored,
            SampleAccount.Fresh,
            options => options with { Launcher = launcher, BotWait = TimeSpan.FromSeconds(1) }
        );
        // An arena battle can't be given up, only forfeited by doing nothing. The clients keep the authored time.
        _server.Server.Realm.Config.DynamicMetaGameSetup.InactivityForfeiting.InactivityForfeitTime = 1;
        _login = LogInVeteran();
    }

    public override void Dispose()
    {
        // The server has to go first, since the checks below are about what it leaves behind. The
        // last one reads the child process, so each test must have started a battle.
        _server.Dispose();
        _http.Dispose();
        base.Dispose();
        Assert.Empty(_server.Errors);
        Assert.True(_child.HasExited);
    }

    [Fact]
    public void APlayerReconnectsGivesUpAndIsChargedOnce()
    {
        var energy = _server.Player(_login.AnalyticsValues.UserId).Inventory.Wallet.Energy;
        var seat = FindMatch();
        var port = seat.Assignment.ServerPort;

        var first = Join(
            seat,
            new UdpClientTransport(),
            new UdpClientTransport.ConnectArgs { ServerHost = "127.0.0.1", ServerPort = port }
        );
        WaitFor(() => first.Phases.Contains(LevelPhase.Phase.Running));
        // Only one client has joined, yet the battle has two players: nobody else searched, so the
        // other seat was filled after the bot wait.
        Assert.Equal(2, first.Registry.AllPlayers.Count);
        first.DisconnectFromServer();
        Scenes.UnloadNow(first.Object.Scene);

        // Messages compare by value, so the server must return the very same seat, including its
        // cookie. The second client then uses that seat over TCP, where the first one used UDP.
        Assert.Equal(seat, Call<ReconnectMatchResponse>("api/mm/reconnect", new ReconnectMatchRequest()).Assignment);
        var second = Join(
            seat,
            new TcpClientTransport(),
            new TcpClientTransport.ConnectArgs { ServerHost = "127.0.0.1", ServerPort = port }
        );
        second.LocalPlayer!.ConcedeDefeat();
        WaitFor(() => second.Phases.Contains(LevelPhase.Phase.Done));

        var request = new PendingGameResultRequest { MatchId = seat.Assignment.MatchId };
        var reply = Call<PendingGameResultResponse>("api/get_pending_game_result", request);
        Assert.False(reply.Result.DidWin);
        Assert.Equal(_level, reply.Result.CampaignParams.LevelRef);
        // The battle was lost, but it still costs energy.
        Assert.True(reply.NewInventory.Wallet.Energy < energy);
        second.DisconnectFromServer();
        WaitFor(() => _child.HasExited);
        // Asking again after the process has ended must give an equal reply, inventory included. A
        // second charge would show up here as a lower wallet.
        Assert.Equal(reply, Call<PendingGameResultResponse>("api/get_pending_game_result", request));

        PlaybackMeta? playback = null;
        // The recording is not there as soon as the result is, so the server is asked until it has
        // one.
        WaitFor(() =>
            (playback = Call<GetPlaybackResponse>("api/ply/single", new GetPlaybackRequest { MatchId = request.MatchId }).Playback)
                is not null
        );
        var reader = PlaybackReaderBase.Open(new() { Uri = playback!.PlaybackStreamUrl })!;
        WaitFor(() =>
        {
            // The reader loads its stream piece by piece, and the metadata appears only after
            // enough updates.
            reader.Update();
            return reader.GetMeta() is not null;
        });
        Assert.Equal(request.MatchId, reader.GetMeta()!.StartArgs.MatchId);
        // The cookies admit players to a battle, so they must not end up in a recording.
        Assert.All(reader.GetMeta()!.StartArgs.Players, player => Assert.Empty(player.AuthCookie));
    }

    [Fact]
    public void ABattleServerThatDiesCostsNothingAndNoneOutlivesTheServer()
    {
        var wallet = _server.Player(_login.AnalyticsValues.UserId).Inventory.Wallet;
        var lost = FindMatch();
        _child.Kill();
        // The server needs a moment to notice the death of the process. The seat is gone once a
        // reconnect returns no assignment.
        WaitFor(() => Call<ReconnectMatchResponse>("api/mm/reconnect", new ReconnectMatchRequest()).Assignment is null);
        Assert.Equal(wallet, _server.Player(_login.AnalyticsValues.UserId).Inventory.Wallet);

        // The player is free to search again and gets a new match. Nobody plays it to its end, so
        // Dispose then checks that its process stops with the server.
        Assert.NotEqual(lost.Assignment.MatchId, FindMatch().Assignment.MatchId);
    }

    [Fact]
    public void TwoPlayersMeetInTheArenaAndGetOppositeResults()
    {
        LoginResponse[] players = [_login, LogInVeteran()];
        var trophies = _login.Inventory.Player.Trophies;
        // Both players must be searching before either one is polled, because AwaitSeat does not
        // return until its player has been matched.
        foreach (var player in players)
            Search(_login.ActivePvpModes[0].Key, player);
        var seats = players.Select(AwaitSeat).ToList();
        var port = seats[0].Assignment.ServerPort;

        var winner = Join(
            seats[0],
            new UdpClientTransport(),
            new UdpClientTransport.ConnectArgs { ServerHost = "127.0.0.1", ServerPort = port }
        );
        var loser = Join(
            seats[1],
            new TcpClientTransport(),
            new TcpClientTransport.ConnectArgs { ServerHost = "127.0.0.1", ServerPort = port }
        );
        WaitFor(() => loser.Phases.Contains(LevelPhase.Phase.Running));
        // The server's limit was lowered to 1 in the constructor, so after 2 seconds the loser is
        // past it. The command is repeated every 2 seconds until the winner sees the battle
        // completed, and if it could not be sent it is tried again at the next step.
        var idle = Stopwatch.StartNew();
        WaitFor(() =>
        {
            if (idle.Elapsed.TotalSeconds > 2 && loser.LocalPlayer!.SendInactivityForfeitCmd())
                idle.Restart();
            return winner.Phases.Contains(LevelPhase.Phase.Completed);
        });
        winner.DisconnectFromServer();
        loser.DisconnectFromServer();
        WaitFor(() => _child.HasExited);

        var request = new PendingGameResultRequest { MatchId = seats[0].Assignment.MatchId };
        // Both logins come from the same sample account and start with equal trophies, so one base
        // serves for both: from 1000 they would go to 1030 and 985.
        Assert.Equal(
            [(true, trophies + 30), (false, trophies - 15)],
            players
                .Select(player => Call<PendingGameResultResponse>("api/get_pending_game_result", request, player))
                .Select(reply => (reply.Result.DidWin, reply.NewInventory.Player.Trophies))
        );
    }

    [Fact]
    public void WhoeverMissesABattleIsKnownAndTheOneWhoCameIsNotBlamed()
    {
        LoginResponse[] players = [_login, LogInVeteran()];
        foreach (var player in players)
            Search(_login.ActivePvpModes[0].Key, player);
        var seats = players.Select(AwaitSeat).ToList();
        var present = Join(
            seats[0],
            new UdpClientTransport(),
            new UdpClientTransport.ConnectArgs { ServerHost = "127.0.0.1", ServerPort = seats[0].Assignment.ServerPort }
        );
        // The second player never joins, and the first leaves right after joining. Only the one
        // who stayed away may be listed as absent, which is why the expected values are false and
        // then true.
        present.DisconnectFromServer();
        WaitFor(() => _child.HasExited);
        var absences = _server.Server.Realm.Matchmaker.Absences;
        Assert.Equal([false, true], players.Select(player => absences.KeepApart(player.AnalyticsValues.UserId)));
    }

    /// <summary>A friendly match has no search in common: the second player joins the first one's invitation.</summary>
    [Theory]
    [InlineData("friendly", GameplayConfig.Types.GameModeType.RaceMode)]
    [InlineData("search", GameplayConfig.Types.GameModeType.Basic2V2)]
    [InlineData("coop", GameplayConfig.Types.GameModeType.CoopCampaign)]
    public void TwoPlayersShareABattleWithTheSquadsTheyChose(string kind, GameplayConfig.Types.GameModeType mode)
    {
        LoginResponse[] players = [_login, LogInVeteran()];
        // A co-op search names its level in the key, while the other modes use the key that the
        // login lists as active.
        var key =
            kind == "coop"
                ? ByteString.CopyFromUtf8("coop/1/" + _level)
                : _login.ActivePvpModes.First(active => active.GameMode == mode).Key;
        var search = new StartMatchmakingRequest { PvpModeKey = key };
        if (kind == "friendly")
            search.MatchType = StartMatchmakingRequest.Types.MatchType.ClanFriendly;
        Call<StartMatchmakingResponse>("api/mm/start", search, players[0]);
        if (kind == "friendly")
        {
            var invitation = Call<GetFriendlyMatchesResponse>("api/mm/friendly_list", new GetFriendlyMatchesRequest(), players[1])
                .Matches.First(match => match.PlayerInfo.PlayerId == players[0].AnalyticsValues.UserId);
            // The request is replaced and not extended: the joining player sends the owner's id
            // and the cookie of the invitation, without a mode key.
            search = new()
            {
                FriendlyMatchParams = new() { OwnerPlayerId = invitation.PlayerInfo.PlayerId, Cookie = invitation.Cookie },
            };
        }
        Call<StartMatchmakingResponse>("api/mm/start", search, players[1]);

        var seats = players.Select(AwaitSeat).ToList();
        var address = new UdpClientTransport.ConnectArgs { ServerHost = "127.0.0.1", ServerPort = seats[0].Assignment.ServerPort };
        // The list is built at once, so the second client connects only after the first has
        // joined.
        var clients = seats.Select(seat => Join(seat, new UdpClientTransport(), address)).ToList();
        WaitFor(() => clients.TrueForAll(client => client.Phases.Contains(LevelPhase.Phase.Running)));
        foreach (var (player, client) in players.Zip(clients))
            Assert.Equal(
                seats[0].Assignment.Players.First(info => info.PlayerId == player.AnalyticsValues.UserId).UsedHeroes.Order(),
                client.LocalPlayer!.Squad.Members.Select(hero => hero.TypeId).Order()
            );
    }

    /// <summary>
    /// Steps the engine until the condition holds and fails after one minute of real time. Clients
    /// make progress only through these steps, so a plain sleep would never end the wait. The
    /// compiler passes the source text of the condition, which names it in the failure message.
    /// </summary>
    private static void WaitFor(
        Func<bool> condition,
        [System.Runtime.CompilerServices.CallerArgumentExpression(nameof(condition))] string text = ""
    )
    {
        var watch = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(watch.Elapsed < TimeSpan.FromMinutes(1), $"Still false: {text}");
            EngineHost.Step();
            Thread.Sleep(TimeSpan.FromSeconds(SteppedClock.BattleStep));
        }
    }

    /// <summary>
    /// Each call creates a guest of its own, so two logins are two players with the same starting
    /// state.
    /// </summary>
    private LoginResponse LogInVeteran()
    {
        var guest = _server.AddGuest(SampleAccount.Veteran);
        return Call<LoginResponse>(
            "api/login",
            new LoginRequest
            {
                GuestId = guest.GuestId,
                GuestAuthCode = guest.AuthCode,
                ServerTag = "latest",
            }
        );
    }

    private PlayerAssignment FindMatch()
    {
        Search(ByteString.CopyFromUtf8("coop/1/" + _level), _login);
        return AwaitSeat(_login);
    }

    private void Search(ByteString modeKey, LoginResponse player) =>
        Assert.Equal(
            Error.MatchMakerPoll,
            Call<StartMatchmakingResponse>("api/mm/start", new StartMatchmakingRequest { PvpModeKey = modeKey }, player).ResponseError.Error
        );

    private PlayerAssignment AwaitSeat(LoginResponse player)
    {
        var poll = new PollMatchmakingResponse();
        // The cursor of the last reply goes into the next request, so each poll continues where
        // the one before ended. The first request carries an empty cursor.
        do poll = Call<PollMatchmakingResponse>("apilp/mm/poll", new PollMatchmakingRequest { Cursor = poll.Cursor }, player);
        while (poll.ResponseError.Error == Error.MatchMakerPoll);
        Assert.Equal(Error.Ok, poll.ResponseError.Error);
        return poll.Assignment;
    }

    private TestClient Join(PlayerAssignment seat, IClientTransport transport, IClientTransport.ConnectArgs address)
    {
        using var plain = new DeflateStream(new MemoryStream(_login.GameConfigurationBytes.ToByteArray()), CompressionMode.Decompress);
        // The login delivers the configuration compressed. It is also stored statically, where
        // other code can reach it without a login.
        var configuration = World.StandAloneConfiguration = Proto.Config.GameConfiguration.Parser.ParseFrom(plain);
        var load = Scenes.Load(ClientScene, false);
        load.FinishNow();
        var client = load.Scene!.FindFirst<TestClient>()!;
        client.Join(
            new()
            {
                Heroes = configuration.Heroes,
                Campaign = configuration.Campaign,
                DynamicMetaGameSetup = GameWorld.Authored.MetaGame.Shared,
            },
            new TestLevelLoader(new(), seat.Assignment.Extensions.MatchConfig),
            seat.AuthCookie.ToByteArray(),
            () =>
            {
                // The connection is opened inside the callback, so it starts when the client asks
                // for its transport and not while the arguments are put together.
                transport.Connect(address);
                return transport;
            }
        );
        WaitFor(() => client.HasJoined);
        return client;
    }

    private TReply Call<TReply>(string path, IMessage request, LoginResponse? player = null)
        where TReply : IMessage, new()
    {
        using var post = new HttpRequestMessage(HttpMethod.Post, $"{_server.Url}/{path}")
        {
            Content = new ByteArrayContent(request.ToByteArray()),
        };
        // During the first login there is neither a player nor a stored login, and the header then
        // carries an empty session.
        post.Headers.Add("Cookie", "ses=" + (player ?? _login)?.Cookie);
        using var body = _http.Send(post).EnsureSuccessStatusCode().Content.ReadAsStream();
        // One byte precedes the message in the body. It has to be consumed first, or parsing would
        // start at the wrong place.
        body.ReadByte();
        var reply = new TReply();
        reply.MergeFrom(body);
        return reply;
    }
}
