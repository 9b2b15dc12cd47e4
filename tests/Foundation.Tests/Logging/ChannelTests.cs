/*
 * Checks which lines the log channels write, at which level and in what layout. A channel gets its
 * sink in the constructor; FakeSink stores each line behind a letter for the method that was
 * called and reports a fixed frame, so whole lines can be compared. The last test goes through the
 * static Log class instead and listens to EngineLog.Received.
 */
using System.Text;
using ZQChannelLogger;

public sealed class ChannelTests : EngineTest
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test, so the list of lines starts out
    /// empty.
    /// </summary>
    private readonly FakeSink _sink = new();

    [Fact]
    public void A_line_joins_frame_elapsed_time_channel_context_and_message()
    {
        var channel = new StdChannel("LevelLoader", _sink);
        channel.Log("plain");
        // An empty context drops out together with its separator, so the line equals one logged
        // without a context.
        channel.Log("nameless", new Named(""));
        channel.Warning("hurt", new Named("Knight 7"));
        channel.IncludeDeltatime();
        channel.Error("first");
        // The first timed line shows a zero TimeSpan, which prints without a fraction. The pause
        // makes the next one non-zero, so it prints seven decimals, and only a pattern can match
        // them.
        Thread.Sleep(2);
        channel.Log("second");

        Assert.Equal(
            [
                "L 1520 // LevelLoader // plain",
                "L 1520 // LevelLoader // nameless",
                "W 1520 // LevelLoader // Knight 7 // hurt",
                "E 1520 // 00:00:00 // LevelLoader // first",
            ],
            _sink.Lines[..4]
        );
        Assert.Matches(@"^L 1520 // 00:00:00\.\d{7} // LevelLoader // second$", _sink.Lines[4]);
    }

    [Fact]
    public void The_verbosity_decides_what_is_written()
    {
        var channel = new StdChannel("C", _sink);
        channel.Spam("dropped");
        channel.SetMaxVerbosityLevel(Channel.Verbosity.Spam, true);
        channel.SetVerbosityLevel(Channel.Verbosity.Log, true);
        Assert.Empty(_sink.Lines);

        // The maximum caps the channel's own level: that was set to Log above, yet Log is now
        // dropped and Warning still passes.
        channel.SetMaxVerbosityLevel(Channel.Verbosity.Warning, false);
        channel.Log("dropped");
        channel.Warning("written");
        // Setting the property writes a notice at Log level, although Log lines are being dropped
        // and the new level is Off.
        channel.VerbosityLevel = Channel.Verbosity.Off;
        channel.Error("dropped");

        var own = new DebugChannel("Own", _sink);
        // A DebugChannel starts out silent even for errors, until its own level is set.
        own.Error("dropped");
        own.SetVerbosityLevel(Channel.Verbosity.Spam, false);
        own.Spam("written");

        Assert.Equal(["W 1520 // C // written", "L 1520 // C // Verbosity level changed: Off", "S 1520 // Own // written"], _sink.Lines);
    }

    [Fact]
    public void A_text_that_lacks_an_argument_is_logged_as_it_stands()
    {
        var channel = new StdChannel("C", _sink);
        // A null argument turns into empty text. In the next call {1} has no argument at all, and
        // the raw template is written instead of an exception being thrown.
        channel.LogFormat("{0} of {1}", 1.5f, null);
        channel.ErrorFormat("{0} of {1}", 1);
        Assert.Equal(["L 1520 // C // 1.5 of ", "E 1520 // C // {0} of {1}"], _sink.Lines);
    }

    [Fact]
    public void The_program_has_57_channels_in_four_groups()
    {
        var heard = new List<(string Text, LogLevel Level)>();
        // The handler has to be attached before InitLogger, which already writes the first
        // expected line.
        EngineLog.Received += (text, _, level) => heard.Add((text, level));
        Log.InitLogger();
        Log.Combat.Warning("hit");

        Assert.Equal([("Initializing Log", LogLevel.Warning), ("0 // Combat // hit", LogLevel.Warning)], heard);
        // This counts properties that hold a channel, whereas the groups count distinct channels
        // and add up to 55, so the two figures need not agree.
        Assert.Equal(57, typeof(Log).GetProperties().Count(p => p.GetValue(null) is Channel));
        Assert.Equal(
            [("System", 22), ("Gameplay", 20), ("Network", 9), ("Debug", 4)],
            Log.ChannelGroups.Select(g => (g.Key, g.Value.Distinct().Count()))
        );
        // Log is static and would stay initialized beyond this test.
        Log.DestroyLogger();
        Assert.False(Log.Initialized);
    }

    private sealed record Named(string Name) : ILogContextProvider
    {
        public string ProvideLogContext() => Name;
    }

    private sealed class FakeSink : ILoggerHooks
    {
        public List<string> Lines { get; } = [];

        public void Spam(string msg) => Lines.Add("S " + msg);

        public void Log(string msg) => Lines.Add("L " + msg);

        public void Warning(string msg) => Lines.Add("W " + msg);

        public void Error(string msg) => Lines.Add("E " + msg);

        public int GetFrameNum() => 1520;

        public StringBuilder GetStringBuilder() => new();

        /// <summary>
        /// Nothing needs to be given back, as each request gets a new builder.
        /// </summary>
        public void ReturnStringBuilder(StringBuilder sb) { }
    }
}
