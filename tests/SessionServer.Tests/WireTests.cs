/*
 * Drives a running game server over HTTP with protobuf messages and checks status codes, the error
 * inside replies and the stored player. The base class supplies the server and the logged-in
 * clients. A typical test takes a snapshot of the player, sends a call that should fail or be
 * repeated, and compares the snapshot with the state afterwards, so snapshots must be read after
 * all set-up calls. Some tests also reach behind the wire to move the clock, edit a player or make
 * database statements fail.
 */
using System.IO.Compression;
using System.Net;
using System.Reflection;
using Proto.Api.Session.Campaign.V2;
using Proto.Config;

namespace Brightoak.Server.Tests;

public class WireTests : ServerTest
{
    /// <summary>
    /// For these paths Error.Ok must not appear in a reply, while a reply with no error at all
    /// passes. Other replies that have an error field must fill it in.
    /// </summary>
    private static readonly string[] s_errorMeansFailure = ["purchase_product", "inbox/accept", "campaign/hero_stat"];
    private static readonly string s_firstLevel = CampaignTable.LevelRef(CampaignTable.FirstArea, 0);

    /// <summary>
    /// Changes one value in a copy of the base options, so whatever else the base class set stays
    /// in force.
    /// </summary>
    protected override ServerOptions Configure(ServerOptions options) => options with { BotWait = TimeSpan.FromMinutes(1) };

    [Theory]
    [InlineData(SampleAccount.Fresh, 10)]
    [InlineData(SampleAccount.Veteran, 50)]
    public void NoRequestBreaksTheServerAndARefusalChangesNothing(SampleAccount account, int perPath)
    {
        var client = Client(account);
        var other = Client(SampleAccount.Veteran);
        // The fixed seed makes a failing run repeatable. The shuffle and the message generator
        // draw from this one instance, so another endpoint or an extra draw changes all later
        // messages.
        var random = new Random(1);
        // The pool mixes junk with ids and keys taken from live data, so that some requests get
        // past the first lookup and reach deeper code.
        var messages = new RandomMessages(
            random,
            [
                "",
                " ",
                "x",
                "'; DROP TABLE accounts; --",
                new('é', 600),
                "coop/1/" + s_firstLevel,
                "coop/-9/",
                s_firstLevel,
                client.Id,
                other.Id,
                other.Login.PlayerClanInfo.ClanInfo.ClanDbKey,
                client.Login.CurrentEvents.Events[0].Id,
                EventModeTable.CastleLadder,
                client.GameConfiguration.LoadoutFilters.Filters[0].Id,
                "clan_banner_01",
                "brightoak",
            ]
        );

        // Sorting comes before the shuffle because the order of the table's keys is not a promise;
        // without it the same seed could give another sequence.
        var paths = Endpoints.ByPath.Keys.Order().SelectMany(path => Enumerable.Repeat(path, perPath)).ToArray();
        random.Shuffle(paths);
        var before = client.Stored;
        // Each path is called once with an empty message first, then the shuffled random calls
        // follow, perPath for each path.
        foreach (
            var (path, isEmpty) in Endpoints.ByPath.Keys.Order().Select(path => (path, true)).Concat(paths.Select(path => (path, false)))
        )
        {
            var endpoint = Endpoints.ByPath[path];
            var request = isEmpty ? new EmptyRequest() : messages.Make(endpoint.Request);
            using var response = client.Post(path, request);
            Assert.True(response.IsSuccessStatusCode, $"{path} {request}: {string.Join('\n', Server.Errors)}");
            var error = TestClient.ErrorOf(TestClient.Read(response, endpoint.Reply.Parser));
            var after = client.Stored;
            // Only a missing error, Ok and MatchMakerPoll may come with a changed player. With any
            // other error the stored player must equal the snapshot taken just before the call.
            if (error is not (null or Error.Ok or Error.MatchMakerPoll))
                Assert.True(before.Equals(after), $"{path} {request} was refused with {error} and changed the player");
            if (s_errorMeansFailure.Contains(path))
                Assert.NotEqual(Error.Ok, error);
            else if (TestClient.HasErrorField(endpoint.Reply))
                Assert.NotNull(error);
            // Moves the snapshot forward. Otherwise the first successful call that changed the
            // player would make each later refusal look like a change.
            before = after;
        }

        var wallet = client.LogIn().Inventory.Wallet;
        Assert.All([wallet.Gold, wallet.Gems, wallet.Energy, wallet.Xp], amount => Assert.InRange(amount, 0, 1_000_000));
        // Login is not in the endpoint table, so the loop above never sends it. Random logins get
        // their own round here, after the player has been checked.
        for (var i = 0; i < perPath; i++)
            TestClient.LogIn(Server, (LoginRequest)messages.Make(LoginRequest.Descriptor));
    }

    [Fact]
    public void MangledBytesAreRefusedOrUnderstood()
    {
        var client = Client(SampleAccount.Veteran);
        var random = new Random(1);
        var messages = new RandomMessages(random, ["", s_firstLevel, client.Id]);
        foreach (var (path, endpoint) in Endpoints.ByPath.OrderBy(entry => entry.Key))
            for (var i = 0; i < 20; i++)
            {
                // The two extra bytes are a valid protobuf field, number 1 with the value 1. They
                // also keep the body at least two bytes long, which the random index and the cut
                // below need even when the message itself is empty.
                byte[] body = [.. messages.Make(endpoint.Request).ToByteArray(), 0x08, 0x01];
                // Flips exactly one bit: a shift of 3 gives the mask 8, which turns 0x08 into
                // 0x00.
                body[random.Next(body.Length)] ^= (byte)(1 << random.Next(8));
                // Cuts zero, one or two bytes off the end, so some bodies stop in the middle of a
                // field.
                using var response = TestClient.Post($"{Server.Url}/api/{path}", body[..^random.Next(3)], client.Cookie);
                Assert.True(response.StatusCode is HttpStatusCode.OK or HttpStatusCode.BadRequest, $"{path} {Convert.ToHexString(body)}");
            }
    }

    [Fact]
    public void EveryCallOfTheGameHasAHandlerForItsMessages()
    {
        // Keeps methods whose return type has exactly two type arguments, read as request and
        // reply. Methods that are themselves generic are dropped, because their first argument is
        // only a type parameter.
        var calls = typeof(global::Session.SessionClient)
            .GetMethods(BindingFlags.Public | BindingFlags.Instance)
            .Select(method => method.ReturnType.GenericTypeArguments)
            .Where(types => types is [{ IsGenericParameter: false }, _])
            .Select(types => (types[0], types[1]));
        // Tuples compare by their elements, so a call counts as served only if one endpoint has
        // both its request type and its reply type.
        var unserved = calls.Except(Endpoints.ByPath.Values.Select(endpoint => (endpoint.Request.ClrType, endpoint.Reply.ClrType)));

        // The first three are served outside the table; nothing sends the others.
        string[] expected = ["Hello", "Login", "PollMatchmaking", "FuseGear", "GetPlaybackList", "GetActivePvpModes"];
        // The lists must match in both directions: a call without a handler fails, and so does a
        // listed name that gains one. LoginResponse, for example, is compared as Login.
        Assert.Equal(expected.Order(), unserved.Select(call => call.Item2.Name.Replace("Response", "")).Order().ToList());
    }

    [Fact]
    public void BrokenRequestsGetTheirStatus()
    {
        var client = Client(SampleAccount.Newcomer);
        // Kept from before the second login, which replaces it. The server must tell a replaced
        // cookie (Conflict) from one it never issued (Unauthorized).
        var old = client.Cookie;
        client.LogIn();
        HttpStatusCode Status(string path, byte[] body, string? cookie) =>
            TestClient.Post($"{Server.Url}/api/{path}", body, cookie).StatusCode;

        Assert.Equal(HttpStatusCode.OK, Status("hello", [], null));
        Assert.Equal(HttpStatusCode.Unauthorized, Status("ping", [], null));
        Assert.Equal(HttpStatusCode.Unauthorized, Status("ping", [], "guessed"));
        Assert.Equal(HttpStatusCode.Conflict, Status("ping", [], old));
        Assert.Equal(HttpStatusCode.NotFound, Status("cheat", [], client.Cookie));
        // A lone 0x08 announces a number for field 1 and then ends, so it can't be parsed as a
        // message.
        Assert.Equal(HttpStatusCode.BadRequest, Status("levelup", [0x08], client.Cookie));
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, Status("ping", new byte[256 * 1024 + 1], client.Cookie));
        // A session ends a day after its last call.
        foreach (var (hours, status) in new[] { (23, HttpStatusCode.OK), (23, HttpStatusCode.OK), (25, HttpStatusCode.Unauthorized) })
        {
            // The two steps of 23 hours add up to 46, yet the session lives because each ping
            // renews it. Only the 25 hours without a call end it.
            Advance(hours * GameCalendar.Hour);
            Assert.Equal(status, Status("ping", [], client.Cookie));
        }
    }

    [Fact]
    public async Task AWebPageGetsNothing()
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, Server.Url + "/api/login") { Content = new ByteArrayContent([]) };
        // Even the server's own address as origin is refused: the presence of the header is
        // enough, whatever page sent it.
        request.Headers.Add("Origin", Server.Url);
        Assert.Equal(HttpStatusCode.Forbidden, (await TestClient.Http.SendAsync(request, Cancellation)).StatusCode);
    }

    [Fact]
    public async Task ALaterPollEndsTheEarlierOne()
    {
        var client = Client(SampleAccount.Veteran);
        client.Call("mm/start", new StartMatchmakingRequest { PvpModeKey = GameWorld.Authored.PvpModes.Modes[0].Key });
        Task<HttpResponseMessage> Poll()
        {
            // Built anew for each poll, because HttpClient refuses to send the same request
            // message twice.
            var request = new HttpRequestMessage(HttpMethod.Post, Server.Url + "/apilp/mm/poll") { Content = new ByteArrayContent([]) };
            request.Headers.Add("Cookie", "ses=" + client.Cookie);
            return TestClient.Http.SendAsync(request, Cancellation);
        }

        var polls = Enumerable.Range(0, 20).Select(_ => Poll()).ToList();
        while (polls.Count > 1)
        {
            // The polls run at once and may arrive in any order, so the test can't know which one
            // survives. It takes whichever ends next and expects 19 of the 20 to be turned away.
            // If the server kept two open, this would go on waiting.
            var ended = await Task.WhenAny(polls);
            polls.Remove(ended);
            Assert.Equal(HttpStatusCode.TooManyRequests, (await ended).StatusCode);
        }
        // The last poll is still open here; leaving the queue is what lets it finish with OK.
        client.Call("mm/stop", new EmptyRequest());
        Assert.Equal(HttpStatusCode.OK, (await polls[0]).StatusCode);
    }

    [Fact]
    public void ARepeatedCallPaysOnceAndASecondTapTwice()
    {
        var client = Client(SampleAccount.Veteran);
        // Gives the player enough to pay for each call twice. Otherwise the second tap could be
        // refused for lack of means.
        Server.Edit(
            player =>
            {
                player.Inventory.Wallet.Xp = 100_000;
                player.Inventory.Rewards.DailyModeKeys = 100;
            },
            client.Id
        );
        (string Path, Func<IMessage> Request)[] calls =
        [
            ("levelup", () => new PlayerLevelUpRequest { CurrentLevel = client.Inventory.Player.Level }),
            ("consume_reward", () => new ConsumeRewardRequest()),
            (
                "purchase_product",
                () =>
                    new PurchaseProductRequest
                    {
                        UniqueProductId = client.Products().First(product => product is { GemPrice: > 0, MaxProductStock: 0 }).UniqueId,
                    }
            ),
            ("campaign/v2/end_level", () => new CampaignEndLevelRequest { Cookie = client.StartLevel(s_firstLevel).Cookie, DidWin = 1 }),
        ];
        // Each entry holds a function and not a finished request, since the second tap must be
        // built from the state the first one left: a new current level, or the cookie of a newly
        // started play.
        foreach (var (path, make) in calls)
        {
            var request = make();
            // Read after the request is made, because making it can already start a level. The
            // difference checked below then comes from the call itself.
            var before = client.Inventory;
            // The key marks a call as the same one: "levelup1" is sent twice and must give the
            // same reply and leave the inventory alone, while "levelup2" counts as a new call.
            var reply = client.Call(path, request, key: path + 1);
            var once = client.Inventory;
            // Without this check, a call that does nothing would pass the repeat test below.
            Assert.NotEqual(before, once);
            Assert.Equal(reply, client.Call(path, request, key: path + 1));
            Assert.Equal(once, client.Inventory);

            client.Call(path, make(), key: path + 2);
            Assert.NotEqual(once, client.Inventory);
        }
    }

    [Fact]
    public void FoundingAClanHappensWhollyOrNotAtAll()
    {
        var client = Client(SampleAccount.Veteran);
        client.Call("leave_clan", new EmptyRequest());
        var before = client.Stored;
        var db = Server.Server.Realm.Db;
        var request = new CreateClanRequest { Name = "Acorns", BannerIcon = "clan_banner_01" };

        var failures = 0;
        // Round n lets n write statements through and fails the next, so the failure moves one
        // statement further each time until the clan is founded.
        for (; ; failures++)
        {
            var writesLeft = failures;
            db.Executing = sql =>
            {
                // The counter drops only for the four listed statements, as the right side of &&
                // is skipped for others. With writesLeft at 2, the third write throws. The counter
                // is then -1, so later statements in the same round, such as clean-up, pass.
                if (sql.Split(' ')[0] is "INSERT" or "UPDATE" or "DELETE" or "COMMIT" && writesLeft-- == 0)
                    throw new IOException("The disk is full.");
            };
            var status = client.Post("create_clan", request).StatusCode;
            // Cleared before the checks, so that they don't run into the simulated failure.
            db.Executing = null;
            if (status == HttpStatusCode.OK)
                break;
            Assert.Equal(HttpStatusCode.InternalServerError, status);
            Assert.Equal(before, client.Stored);
            Assert.Empty(client.Call<FindClanResponse>("find_clan", new FindClanRequest { QueryString = request.Name }).Clans);
        }

        // Shows that the hook really cut into the work: at least four rounds failed before one got
        // through.
        Assert.True(failures > 3);
        // Tells the base class how many server errors this test caused on purpose, one for each
        // failed round.
        ExpectedErrors = failures;
        // The price is taken once, however many rounds failed before.
        Assert.Equal(before.Inventory.Wallet.Gold - client.GameConfiguration.ClanRules.CreationCost, client.Inventory.Wallet.Gold);
        Assert.Equal(request.Name, client.LogIn().PlayerClanInfo.ClanInfo.Name);
    }

    [Fact]
    public void OnlyTheOpenPlaysOwnCookieEndsIt()
    {
        const string end = "campaign/v2/end_level";
        var (client, stranger) = (Client(SampleAccount.MidGame), Client(SampleAccount.MidGame));
        // Starting the same level again makes this first cookie worthless, although the server
        // issued it.
        var replaced = client.StartLevel(s_firstLevel).Cookie;
        var cookie = client.StartLevel(s_firstLevel).Cookie;
        // A clone, so that changing the level leaves the real cookie intact. It keeps the old
        // signature, which no longer fits the data.
        var forged = cookie.Clone();
        forged.SignedData.LevelRef = CampaignTable.LevelRef(CampaignTable.ThirdArea, 7);

        foreach (
            var wrong in new[]
            {
                null,
                replaced,
                forged,
                new(cookie) { Signature = ByteString.CopyFrom(new byte[16]) },
            }
        )
            client.IsRefused(Error.NoRunningMatch, end, new CampaignEndLevelRequest { Cookie = wrong, DidWin = 1 });
        var win = new CampaignEndLevelRequest { Cookie = cookie, DidWin = 1 };
        // The cookie is genuine and its play is still open, but it belongs to another player.
        stranger.IsRefused(Error.NoRunningMatch, end, win);

        // DidWin is left at zero, so the play ends as a loss. Sending the same cookie again as a
        // win must return the first reply: the result can't be changed afterwards.
        var loss = client.Call(end, new CampaignEndLevelRequest { Cookie = cookie });
        Assert.Equal(loss, client.Call(end, win));
    }

    [Fact]
    public async Task StrangersGetNothingAndNoSecretIsStored()
    {
        var guest = TestClient.LogIn(Server, new());
        var wrongCode = TestClient.LogIn(Server, new() { GuestId = guest.GuestId, GuestAuthCode = "guessed" });
        Assert.NotEqual(Error.Ok, TestClient.ErrorOf(wrongCode));
        Assert.Equal("", wrongCode.Cookie);
        // The right code still opens the same account after the failed try.
        Assert.Equal(
            guest.PlinxUid,
            TestClient.LogIn(Server, new() { GuestId = guest.GuestId, GuestAuthCode = guest.GuestAuthCode }).PlinxUid
        );

        var client = Client(SampleAccount.Veteran);
        client.IsRefused(
            Error.NotUnlocked,
            "store_loadout",
            new StoreLoadoutRequest { StoreMethod = LoadoutStoreMethod.Dev, Loadout = new() }
        );

        var folder = Server.Server.Realm.Options.DataFolder;
        foreach (var file in Directory.GetFiles(folder))
        {
            var stored = ReadOpenFile(file);
            Assert.All(
                [guest.Cookie, guest.GuestAuthCode, client.Cookie!],
                secret => Assert.DoesNotContain(secret, stored, StringComparison.Ordinal)
            );
            // The encoded slash keeps ".." and the file name in one path segment, so the client
            // doesn't resolve it before sending. The file does exist in the data folder, so
            // NotFound can't come from a wrong name.
            using var response = await TestClient.Http.GetAsync($"{Server.Url}/playbacks/..%2F{Path.GetFileName(file)}", Cancellation);
            Assert.Equal(HttpStatusCode.NotFound, response.StatusCode);
        }
    }

    [Theory]
    [InlineData("terms", "Brightoak: terms")]
    [InlineData("privacy", "Brightoak: what is stored where")]
    [InlineData("licenses", "Apache License")]
    public async Task EachPageOfTheSettingsHasItsOwnText(string page, string text) =>
        Assert.Contains(text, await TestClient.Http.GetStringAsync($"{Server.Url}/{page}", Cancellation), StringComparison.Ordinal);

    [Fact]
    public void ABattleKnowsTheSameTablesAsItsPlayers()
    {
        var known = Client(SampleAccount.MidGame).GameConfiguration.FillAbsentTables();
        var sent = Server.Server.Realm.Published.ForBattleServers.ToByteArray();
        // The bytes for battle servers are zlib-compressed and must be unpacked before parsing.
        using var plain = new ZLibStream(new MemoryStream(sent), CompressionMode.Decompress);
        var tables = GameConfigurationForGameServer.Parser.ParseFrom(plain);
        // The two messages are different types, so their tables are paired by field name. Tables
        // that the players' configuration lacks are skipped.
        foreach (var table in GameConfigurationForGameServer.Descriptor.Fields.InDeclarationOrder())
            if (GameConfiguration.Descriptor.FindFieldByName(table.Name) is { } original)
                Assert.Equal(original.Accessor.GetValue(known), table.Accessor.GetValue(tables));
    }

    [Fact]
    public async Task TheMapPackDownloadResumes()
    {
        var url = Client(SampleAccount.Fresh).Login.MapPakUrl;
        var pack = GameWorld.Authored.MapPack;
        // An open-ended range: offset 100 asks for everything from byte 100 to the end.
        Task<HttpResponseMessage> From(long offset) =>
            TestClient.Http.SendAsync(new(HttpMethod.Get, url) { Headers = { Range = new(offset, null) } }, Cancellation);

        var rest = await From(100);
        Assert.Equal(HttpStatusCode.PartialContent, rest.StatusCode);
        Assert.Equal(pack[100..], await rest.Content.ReadAsByteArrayAsync(Cancellation));
        // An offset equal to the length lies one past the last byte. A pack of 500 bytes ends at
        // offset 499, so 500 can't be served.
        Assert.Equal(HttpStatusCode.RequestedRangeNotSatisfiable, (await From(pack.Length)).StatusCode);
    }
}
