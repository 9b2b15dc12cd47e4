/*
 * Puts load on an in-process session server over HTTP and prints the median and 99th percentile
 * for each path. Run starts the server and hands it to Measure, which logs the guests in, plays
 * one round for each in sequence, then lets all play at once. Every request goes through Call,
 * which queues its time; Report prints the queue and empties it, so each stage is reported by
 * itself.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using Brightoak.Content.Configuration;
using Brightoak.Server;
using Google.Protobuf;
using Proto.Api.Session;
using Proto.Api.Session.Campaign.V2;

namespace Brightoak.Bench;

/// <summary>Starts a session server on loopback and lets many veterans make a call a second each. It prints the time that each kind of call took.</summary>
internal sealed class ServerLoad(SampleServer server)
{
    public const string Command = "server-load";

    private const int Players = 200;
    private const int Seconds = 20;

    /// <summary>
    /// One client serves all players, so its cookie store is off; otherwise sessions would mix.
    /// Call sends each player's cookie itself.
    /// </summary>
    private readonly HttpClient _http = new(new SocketsHttpHandler { UseCookies = false, UseProxy = false });
    /// <summary>
    /// Concurrent because players add to it in parallel; Report reads and clears it only while no
    /// call is running.
    /// </summary>
    private readonly ConcurrentQueue<(string Path, double Milliseconds)> _times = [];

    public static async Task Run()
    {
        var watch = Stopwatch.StartNew();
        using var server = SampleServer.Start(
            GameWorld.Authored,
            SampleAccount.Fresh,
            options => options with { Clock = TimeProvider.System }
        );
        Console.WriteLine($"Cold start with a new database: {watch.ElapsedMilliseconds} ms");
        await new ServerLoad(server).Measure();
    }

    private async Task Measure()
    {
        List<string> cookies = [];
        // ToList creates every guest before the first login; without it guests would be added
        // lazily between the logins.
        foreach (var guest in Enumerable.Range(0, Players).Select(_ => server.AddGuest(SampleAccount.Veteran)).ToList())
            cookies.Add(
                (
                    await Call<LoginResponse>("", "login", new LoginRequest { GuestId = guest.GuestId, GuestAuthCode = guest.AuthCode })
                ).Cookie
            );

        // Awaited one by one, as a round's calls depend on their order. The first report holds 200
        // logins and 1000 of these calls.
        foreach (var cookie in cookies)
        foreach (var call in Round(cookie))
            await call();
        Report("One call at a time");

        var (start, cpu) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime);
        await Task.WhenAll(cookies.Select(Play));
        // Processor time over elapsed time is the average number of busy cores: 30 s of work in 20
        // s gives 1.50.
        var cores = (Environment.CpuUsage.TotalTime - cpu) / Stopwatch.GetElapsedTime(start);
        Report(
            $"{Players} players at once: {_times.Count} calls in {Stopwatch.GetElapsedTime(start).TotalSeconds:0.0} s on {cores:0.00} cores, clients included"
        );
    }

    private void Report(string title)
    {
        Console.WriteLine($"\n{title}\n{"ms", -28}{"median", 8}{"99 %", 8}");
        foreach (var calls in _times.GroupBy(call => call.Path, call => call.Milliseconds).OrderBy(calls => calls.Key))
        {
            // With 200 times the median is the entry at index 100 and the 99 % value that at 198;
            // a single time serves as both.
            var sorted = calls.Order().ToList();
            Console.WriteLine($"{calls.Key, -28}{sorted[sorted.Count / 2], 8:0.0}{sorted[sorted.Count * 99 / 100], 8:0.0}");
        }
        _times.Clear();
    }

    private async Task Play(string cookie, int index)
    {
        var round = Round(cookie);
        // Spreads the players over the first second, so that they do not call in bursts: index 50
        // waits 0.25 s.
        await Task.Delay(TimeSpan.FromSeconds((double)index / Players));
        // Ticks keep their own pace, so a call's duration is not added to the second. After a call
        // longer than that, the next starts at once.
        using var second = new PeriodicTimer(TimeSpan.FromSeconds(1));
        for (var call = 0; call < Seconds; call++)
        {
            // Twenty turns go through the five calls four times, in order.
            await round[call % round.Length]();
            await second.WaitForNextTickAsync();
        }
    }

    private Func<Task>[] Round(string cookie)
    {
        var level = new CampaignStartLevelRequest { LevelRef = CampaignTable.LevelRef(CampaignTable.FirstArea, 0), Difficulty = 1 };
        // Shared by two of the calls below: start_level stores its cookie here and end_level sends
        // it, so the end must follow its start. Each player has its own instance.
        var end = new CampaignEndLevelRequest { DidWin = 1 };
        var board = new GetLeaderBoardRequest { BoardId = $"{DateTime.UtcNow:yyyy-M}", Limit = 15 };
        return
        [
            () => Call<PendingNotificationsResponse>(cookie, "get_pending_notifications", new EmptyRequest()),
            async () => end.Cookie = (await Call<CampaignStartLevelResponse>(cookie, "campaign/v2/start_level", level)).Cookie,
            () => Call<CampaignEndLevelResponse>(cookie, "campaign/v2/end_level", end),
            () => Call<ShopInventoryResponse>(cookie, "shop_inventory", new EmptyRequest()),
            () => Call<GetLeaderBoardResponse>(cookie, "leaderboard/get", board),
        ];
    }

    private async Task<TReply> Call<TReply>(string cookie, string path, IMessage request)
        where TReply : IMessage, new()
    {
        using var post = new HttpRequestMessage(HttpMethod.Post, $"{server.Url}/api/{path}")
        {
            Content = new ByteArrayContent(request.ToByteArray()),
        };
        post.Headers.Add("Cookie", "ses=" + cookie);
        // A new key for each call, so that no two requests share one.
        post.Headers.Add("Idempotency-Key", Guid.NewGuid().ToString("N"));
        var start = Stopwatch.GetTimestamp();
        using var response = await _http.SendAsync(post);
        // SendAsync has read the whole body by now, so the time covers the transfer but not the
        // parsing. It is queued before the status check, so an error reply is timed too, and then
        // throws.
        _times.Enqueue((path, Stopwatch.GetElapsedTime(start).TotalMilliseconds));

        var reply = new TReply();
        // The message starts at the second byte of the body. A body of one byte gives an empty
        // reply, and one of none throws.
        reply.MergeFrom((await response.EnsureSuccessStatusCode().Content.ReadAsByteArrayAsync()).AsSpan(1));
        return reply;
    }
}
