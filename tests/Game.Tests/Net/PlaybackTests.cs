/*
 * Checks that a battle recorded by a server can be played back to a client and ends in the state
 * that a live client saw. Record plays a short battle, writes it to the temporary file and returns
 * the live client's final state. The tests then put a reader on that file, or on a small web
 * server that hands out its bytes, behind a PlaybackClientTransport and join a client to it. Time
 * is counted in frames, 35 to a second, and the round number in the level's notes tells how far
 * playback has come.
 */
using System.Net;
using Google.Protobuf;
using Network;
using Proto.Api;
using Proto.Playback;

public sealed class PlaybackTests : NetTest
{
    /// <summary>
    /// GetTempFileName creates the file empty. Record fills it, and puts the earlier recording
    /// beside it under the ending .old.
    /// </summary>
    private readonly string _file = Path.GetTempFileName();

    [Fact]
    public void RecordedSessionReplaysToTheSameState()
    {
        var meta = new Meta
        {
            StartArgs = new GameServerStartArgs { MatchId = "m", Players = { new GameServerStartArgs.Types.Player() } },
        };
        meta.StartArgs.Players[0].AuthCookie = ByteString.CopyFromUtf8("secret");
        // A battle hardly ever begins with the program.
        Frames(350);
        var live = Record(meta);
        // The recording holds no cookies, as checked below, but the caller's own message must keep
        // them.
        Assert.Equal("secret", meta.StartArgs.Players[0].AuthCookie.ToStringUtf8());

        var reader = new PlaybackFileReader(_file, ClientId.Nobody);
        var replay = Join(0, new PlaybackClientTransport(new PlaybackClientTransport.ConnectArgs { PlaybackReader = reader }));
        Run(35);
        Assert.Equal("m", reader.GetMeta()!.StartArgs.MatchId);
        Assert.True(reader.GetMeta()!.StartArgs.Players[0].AuthCookie.IsEmpty);
        Assert.Equal((ClientEndpoint.ConnectState.CONNECTED, (ClientId)0), (replay.Endpoint.State, replay.Endpoint.ClientId));
        // A second of five has passed.
        var round = replay.The<TestLevel>().Notes.Number;
        // A round lasts 7 frames, so 35 frames make about 5 rounds; the range leaves two on either
        // side.
        Assert.InRange(round, 3, 7);
        // The others follow one by one, not in leaps.
        for (var frame = 0; frame < 35 * 5; frame++)
        {
            Run(1);
            var next = replay.The<TestLevel>().Notes.Number;
            Assert.InRange(next, round, round + 1);
            round = next;
        }
        Assert.Equal(ClientEndpoint.ConnectState.DISCONNECTED, replay.Endpoint.State);
        Assert.Equal(live, replay.State);
    }

    [Fact]
    public void ReplaySkipsWhatNobodyWantsToWaitFor()
    {
        var live = Record(new Meta());
        var transport = new PlaybackClientTransport(
            new PlaybackClientTransport.ConnectArgs { PlaybackReader = new PlaybackFileReader(_file, ClientId.Nobody) }
        );
        var replay = Join(0, transport);
        for (var frame = 0; frame < 20; frame++)
        {
            Run(1);
            // Twenty jumps of half a second make ten seconds, about twice the recording's length,
            // so the end must come within these few frames.
            transport.SkipAhead(0.5f);
        }
        Assert.Equal(ClientEndpoint.ConnectState.DISCONNECTED, replay.Endpoint.State);
        Assert.Equal(live, replay.State);
    }

    [Fact]
    public void DamagedFilesPlayAsFarAsTheyGo()
    {
        ExpectError("unexpected version");
        Record(new Meta());
        var whole = File.ReadAllBytes(_file);
        // Pins the twelve bytes that close a recording. The cut copy below lacks them, and its
        // reader reports no end.
        Assert.EndsWith("28E28C90E296A05FE296A029", Convert.ToHexString(whole));

        File.WriteAllBytes(_file, whole[..(whole.Length * 2 / 3)]);
        var reader = new PlaybackFileReader(_file, (ClientId)2);
        var replay = Join(0, new PlaybackClientTransport(new PlaybackClientTransport.ConnectArgs { PlaybackReader = reader }));
        // However long nothing comes, the rest may still be on its way.
        Run(35 * 35);
        Assert.Equal((ClientEndpoint.ConnectState.CONNECTED, (ClientId)2), (replay.Endpoint.State, replay.Endpoint.ClientId));
        // Above 7, so the huge text of round 5 came through before the cut; below 25, the last
        // round, which was cut off.
        Assert.InRange(replay.The<TestLevel>().Notes.Number, 8, 24);
        Assert.False(reader.Eof());

        // Only the first byte differs, and the reader must give up on that alone: no meta, and the
        // end at once.
        File.WriteAllBytes(_file, [1, .. whole[1..]]);
        reader = new PlaybackFileReader(_file, 0);
        // No transport drives this reader, so the test has to update it itself.
        reader.Update();
        Assert.Null(reader.GetMeta());
        Assert.True(reader.Eof());
    }

    /// <summary>The file is missing at first and then grows, with long breaks. At its end the server knows nothing of parts and sends all of it.</summary>
    [Fact]
    public void RecordingOnTheWebIsFollowedWhileItGrows()
    {
        var live = Record(new Meta { StartArgs = new GameServerStartArgs { MatchId = "m" } });
        var whole = File.ReadAllBytes(_file);
        var clock = new TestClock();
        MathTools.TimeProvider = clock;
        Init.ClientInterface = TestRoot.NewClientInterface();
        using var web = new HttpListener();
        var address = $"http://127.0.0.1:{LoopbackPort.Free()}/";
        web.Prefixes.Add(address);
        web.Start();
        var requests = new List<string>();
        web.BeginGetContext(Answer, null);

        void Answer(IAsyncResult result)
        {
            // Stopping the listener also completes the pending wait, and EndGetContext would then
            // throw.
            if (!web.IsListening)
                return;
            var context = web.EndGetContext(result);
            requests.Add($"{context.Request.Url!.Query} {context.Request.Headers["Range"]}");
            // Requests 3, 4, 6 and 7 fall through to 416, which means no new bytes yet. The eighth
            // asks from byte 150 but gets the file from byte 0 with status 200, so the reader has
            // to drop the 150 bytes it already has.
            var (status, part) = requests.Count switch
            {
                1 => (404, 0..0),
                2 => (200, 0..100),
                5 => (206, 100..150),
                8 => (200, 0..whole.Length),
                _ => (416, 0..0),
            };
            context.Response.StatusCode = status;
            context.Response.OutputStream.Write(whole.AsSpan(part));
            context.Response.Close();
            // The next wait starts only after this answer is closed, so one callback runs at a
            // time and the request count stays in order.
            web.BeginGetContext(Answer, null);
        }

        var reader = new PlaybackHttpReader(address + "?match=1", 0);
        var replay = Join(0, new PlaybackClientTransport(new PlaybackClientTransport.ConnectArgs { PlaybackReader = reader }));
        // Time only passes between the requests, however long the machine takes for one.
        var underWay = false;
        // The reader's log tells when a request is open: a line starting with "[playback]
        // requesting" opens it, and a different "[playback]" line closes it.
        EngineLog.Received += (text, _, _) =>
        {
            if (text.StartsWith("[playback]"))
                underWay = text.StartsWith("[playback] requesting");
        };
        RunUntil(
            () =>
            {
                if (!underWay)
                    clock.Now += TimeSpan.FromSeconds(1);
                return replay.Endpoint.State == ClientEndpoint.ConnectState.DISCONNECTED;
            },
            "the end of the recording"
        );
        Assert.Equal(live, replay.State);
        Assert.Equal(8, requests.Count);
        Assert.Equal("?match=1 ", requests[1]);
        Assert.Matches(@"^\?match=1&cb=\d+ bytes=100-$", requests[2]);
        Assert.EndsWith(" bytes=150-", requests[7]);

        web.Stop();
        var lost = new PlaybackHttpReader(address, 0);
        RunUntil(
            () =>
            {
                lost.Update();
                return lost.Eof();
            },
            "the end of a recording that nobody serves"
        );
    }

    /// <summary>
    /// A null address stands for the temporary file, whose name an attribute cannot hold. A web
    /// address opens without MayBeFile; a path or a file address does not.
    /// </summary>
    [Theory]
    [InlineData("https://example.org/battle", false, true)]
    [InlineData("/etc/passwd", false, false)]
    [InlineData("file:///etc/passwd", false, false)]
    [InlineData(null, true, true)]
    public void OnlyThePlayersOwnStartMayNameFiles(string? address, bool mayBeFile, bool opens)
    {
        Init.ClientInterface = TestRoot.NewClientInterface();
        var args = new Init.PlaybackStartArgs { Uri = address ?? _file, MayBeFile = mayBeFile };
        Assert.Equal(opens, PlaybackReaderBase.Open(args) is not null);
    }

    /// <summary>Five seconds of battle, recorded from its start. Returns what a client saw at the end.</summary>
    private string Record(Meta meta)
    {
        var transport = new LocalServerTransport();
        var server = Serve(true, transport);
        server.Endpoint.RecordPlayback(_file + ".old", meta);
        var level = server.Add<TestLevel>();
        var player = server.Add<TestPlayer>(0);
        var client = JoinLocally(0, transport);
        Run(7);
        // The next recording begins in the middle of the battle.
        server.Endpoint.RecordPlayback(_file, meta);
        for (var round = 1; round <= 25; round++)
        {
            level.Notes.Number = round;
            player.Notes.Number = round * 7;
            var come = server.Add<TestCharacter>();
            // Round 5 carries 70,000 marks, more than a sixteen-bit length could count, so large
            // packets are recorded too.
            come.Notes.Text = $"came in round {round}{new string('!', round == 5 ? 70_000 : 1)}";
            // Rounds 3, 6 and so on up to 24 destroy their character before a frame has run, which
            // leaves 17 of the 25.
            if (round % 3 == 0)
                Destroy(come.Object);
            Run(7);
        }
        Run(7);
        // The frame after closing lets the live client take in the end. Clearing both lists then
        // leaves only the replaying client for later frames.
        server.Endpoint.Close();
        Run(1);
        Servers.Clear();
        Clients.Clear();
        return client.State;
    }
}
