using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Proto.Api.Session.Campaign.V2;

namespace Brightoak.Server.Tests;

/// <summary>Power cuts, cheats and clients that ask too much must not harm other players.</summary>
public class GuestTests : ServerTest
{
    private static readonly string s_firstLevel = CampaignTable.LevelRef(CampaignTable.FirstArea, 0);

    protected override ServerOptions Configure(ServerOptions options) => options with { ChecksBattleTimes = true };

    [Fact]
    public void WhatAReplyConfirmsIsOnTheDisk()
    {
        var client = Client(SampleAccount.MidGame);
        var steps = new ConcurrentQueue<string>();
        List<string> StepsOf(Action call)
        {
            steps.Clear();
            Server.Server.Realm.Db.Executing = steps.Enqueue;
            call();
            Server.Server.Realm.Db.Executing = null;
            return [.. steps.Where(step => step is "COMMIT" or "SYNC")];
        }

        client.Call("ping", new EmptyRequest());
        Assert.Equal(["COMMIT"], StepsOf(() => client.Call("ping", new EmptyRequest())));
        Assert.Equal(["COMMIT", "SYNC"], StepsOf(() => client.StartLevel(s_firstLevel)));
        Assert.Equal(
            ["COMMIT", "SYNC"],
            StepsOf(() => client.PayInStore(client.Products().First(product => product.HasCatalogTag).CatalogTag))[^2..]
        );
        Assert.Equal(["COMMIT", "SYNC"], StepsOf(() => client.LogIn()));
    }

    [Fact]
    public void AWinTakesTime()
    {
        const string end = "campaign/v2/end_level";
        var client = Client(SampleAccount.MidGame);
        CampaignEndLevelRequest Play(float seconds, bool won = true) =>
            new()
            {
                Cookie = client.StartLevel(s_firstLevel).Cookie,
                DidWin = won ? 1 : 0,
                GameplayResult = new() { SecondsToFinishLevel = seconds },
            };

        client.Call(end, Play(0, won: false));
        // At double speed, a minute is enough for two.
        foreach (var (seconds, tooSoon, enough) in new[] { (0, 2, 10), (115, 30, 60), (10, 4, 3600) })
        {
            var win = Play(seconds);
            Advance(tooSoon);
            client.IsRefused(Error.TimerNotReady, end, win);
            Advance(enough - tooSoon);
            client.Call(end, win);
        }

        // What began before a restart is believed.
        var earlier = Play(100);
        Server.Restart();
        client.LogIn();
        client.Call(end, earlier);
    }

    [Fact]
    public void ABossTakesNoMoreDamageThanTheTimeAllows()
    {
        var client = Client(SampleAccount.Veteran);
        MegaBossEndResponse Win(int seconds)
        {
            var start = client.Call<MegaBossStartResponse>(
                "mega_boss_start",
                new MegaBossStartRequest { GameModeContext = client.EventArea(EventTable.ClanBossArea) }
            );
            Advance(seconds);
            return client.Call<MegaBossEndResponse>(
                "mega_boss_end",
                new MegaBossEndRequest { MegaBossCookie = start.MegaBossCookie, DidWin = true }
            );
        }

        var early = Win(5);
        Assert.False(early.GameResult.DidWin);
        Assert.Equal(0, early.MegaBossProgress.CurrentBossIndex);
        Assert.InRange(early.GameResult.MegaBossParams.DamageDealt, 1, 80_000);
        // The strongest squad needs a quarter of a minute for the whole boss at double speed.
        var late = Win(15);
        Assert.True(late.GameResult.DidWin);
        Assert.Equal(1, late.MegaBossProgress.CurrentBossIndex);
    }

    [Fact]
    public void WhatIsPaidAndNotDeliveredIsNotSoldAgain()
    {
        var client = Client(SampleAccount.MidGame);
        var product = client.Products().First(product => product.HasCatalogTag);
        var delivery = client.Pay(product);
        Assert.Equal(delivery, client.PayInStore(product.CatalogTag));
        Assert.Equal([delivery.PurchaseId], client.OpenPurchases());

        client.Call("iap/purchase2", delivery);
        Assert.NotEqual(delivery, client.PayInStore(product.CatalogTag));
    }

    [Fact]
    public async Task StrangersTakeUpLittle()
    {
        var client = Client(SampleAccount.MidGame);
        HttpStatusCode Status(string path, int size, string? cookie) =>
            TestClient.Post($"{Server.Url}/api/{path}", new byte[size], cookie).StatusCode;
        Assert.Equal(HttpStatusCode.RequestEntityTooLarge, Status("login", 20_000, null));
        Assert.Equal(HttpStatusCode.Unauthorized, Status("ping", 10_000, "guessed"));
        // A player's body is read, although this one is no message.
        Assert.Equal(HttpStatusCode.BadRequest, Status("ping", 20_000, client.Cookie));

        using var watch = await client.OpenSocket("mm/watch");
        var server = new Uri(Server.Url);
        var sockets = new List<TcpClient>();
        NetworkStream Connect(string request)
        {
            sockets.Add(new(server.Host, server.Port));
            sockets[^1].GetStream().Write(Encoding.ASCII.GetBytes($"POST /api/{request}\r\n\r\n"));
            return sockets[^1].GetStream();
        }
        async Task<bool> IsClosed(NetworkStream connection)
        {
            try
            {
                return await connection.ReadAsync(new byte[1000], Cancellation) == 0;
            }
            catch (IOException)
            {
                // Some systems report an aborted connection this way.
                return true;
            }
        }

        var first = Connect("hello HTTP/1.1\r\nHost: a\r\nContent-Length: 9");
        for (var i = 0; i < 200; i++)
            Connect("hello HTTP/1.1\r\nHost: a\r\nContent-Length: 9");
        Assert.True(await IsClosed(first));
        // What players have opened stays.
        client.Call("ping", new EmptyRequest());
        await watch.CloseAsync(System.Net.WebSockets.WebSocketCloseStatus.NormalClosure, null, Cancellation);

        // A player has room for many connections too, but not for any number.
        var ping = $"ping HTTP/1.1\r\nHost: a\r\nContent-Length: 0\r\nCookie: ses={client.Cookie}";
        first = Connect(ping);
        Assert.False(await IsClosed(first));
        for (var i = 0; i < 20; i++)
            Assert.False(await IsClosed(Connect(ping)));
        Assert.True(await IsClosed(first));
        sockets.ForEach(socket => socket.Dispose());
    }
}
