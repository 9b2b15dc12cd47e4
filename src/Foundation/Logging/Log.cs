/*
 * Holds the program's channels as static properties and builds them from a single table.
 * InitLogger creates one sink and runs SetChannels, which fills each property and sorts the
 * channels into named groups. DestroyLogger runs the same table without a sink, which turns the
 * properties back to null. Code that logs reads a property and calls the channel, which filters
 * and formats the line and passes it to the shared sink. A new channel needs both a property and a
 * row in SetChannels, or its property stays null.
 */
using ZQChannelLogger;

/// <summary>All log channels of the program. None may be used before <see cref="InitLogger"/>.</summary>
public static class Log
{
    // System.
    public static StdChannel Init { get; private set; } = null!;
    /// <summary>
    /// Read the property at each use rather than keeping the channel: InitLogger replaces the
    /// object, and a kept one still writes to its earlier sink at its earlier level. The null! only
    /// quiets the compiler; the value is null until InitLogger runs.
    /// </summary>
    public static StdChannel GameActions { get; private set; } = null!;
    public static StdChannel EffectPool { get; private set; } = null!;
    public static StdChannel SessionClient { get; private set; } = null!;
    public static StdChannel Input { get; private set; } = null!;
    public static StdChannel Legacy { get; private set; } = null!;
    public static StdChannel SceneStack { get; private set; } = null!;
    public static StdChannel Shop { get; private set; } = null!;
    public static StdChannel Player { get; private set; } = null!;
    public static StdChannel Notifications { get; private set; } = null!;
    public static StdChannel MapPak { get; private set; } = null!;
    public static StdChannel ServerLevelScene { get; private set; } = null!;
    public static StdChannel SmokeTest { get; private set; } = null!;
    public static StdChannel Vantor { get; private set; } = null!;
    public static StdChannel Plinx { get; private set; } = null!;
    public static StdChannel MainMenu { get; private set; } = null!;
    public static StdChannel AssetAddress { get; private set; } = null!;
    public static StdChannel LevelLoader { get; private set; } = null!;
    public static StdChannel Tutorials { get; private set; } = null!;
    public static StdChannel Ad { get; private set; } = null!;
    public static StdChannel Audio { get; private set; } = null!;
    public static StdChannel Onboarding { get; private set; } = null!;

    // Gameplay.
    public static StdChannel Characters { get; private set; } = null!;
    public static StdChannel LevelTrigger { get; private set; } = null!;
    public static StdChannel Director { get; private set; } = null!;
    public static StdChannel Pathfinder { get; private set; } = null!;
    public static StdChannel MiniCut { get; private set; } = null!;
    public static StdChannel Combat { get; private set; } = null!;
    public static StdChannel GameMode { get; private set; } = null!;
    public static StdChannel Level { get; private set; } = null!;
    public static StdChannel LevelPhase { get; private set; } = null!;
    public static StdChannel GameTime { get; private set; } = null!;
    public static StdChannel Squad { get; private set; } = null!;
    public static StdChannel Cheats { get; private set; } = null!;
    public static StdChannel Ticker { get; private set; } = null!;
    public static StdChannel Magic { get; private set; } = null!;
    public static StdChannel Bot { get; private set; } = null!;
    public static StdChannel Camera { get; private set; } = null!;
    public static StdChannel Loadout { get; private set; } = null!;
    public static StdChannel StagedFight { get; private set; } = null!;
    public static StdChannel Queries { get; private set; } = null!;
    public static StdChannel Projectiles { get; private set; } = null!;

    // Network.
    public static StdChannel NetServer { get; private set; } = null!;
    public static StdChannel NetClient { get; private set; } = null!;
    public static StdChannel LocalTransportServer { get; private set; } = null!;
    public static StdChannel LocalTransportClient { get; private set; } = null!;
    public static StdChannel UdpTransportServer { get; private set; } = null!;
    public static StdChannel UdpTransportClient { get; private set; } = null!;
    public static StdChannel TcpMessaging { get; private set; } = null!;
    public static StdChannel TcpTransportServer { get; private set; } = null!;
    public static StdChannel TcpTransportClient { get; private set; } = null!;

    // In no group.
    public static StdChannel MapLoader { get; private set; } = null!;
    public static StdChannel MatchMaking { get; private set; } = null!;

    // Each developer's own; silent until raised.
    public static DebugChannel Ada { get; private set; } = null!;
    public static DebugChannel Finn { get; private set; } = null!;
    public static DebugChannel Juno { get; private set; } = null!;
    public static DebugChannel Otto { get; private set; } = null!;

    /// <summary>
    /// The sink shared by the current channels, and so their common pool of buffers; null before
    /// InitLogger and after DestroyLogger.
    /// </summary>
    private static ILoggerHooks? _globalLoggerHooks;
    private static bool _initialized;

    /// <summary>The channels by the name of their group, in the order in which they are shown.</summary>
    public static Dictionary<string, List<Channel>> ChannelGroups { get; private set; } = [];

    public static bool Initialized => _initialized;

    /// <summary>Recreates the sink, all channels and their groups; levels set on earlier channels are lost.</summary>
    public static void InitLogger()
    {
        // Written to the engine directly, since on the first call no channel exists yet.
        EngineLog.Write(LogLevel.Warning, "Initializing Log");
        _initialized = true;
        _globalLoggerHooks = new EngineLoggerWrapper();
        // The new groups replace the old ones as a whole, so a caller that kept the earlier
        // dictionary still sees the earlier channels and must read this property again.
        ChannelGroups = SetChannels(_globalLoggerHooks);
        // Has to follow SetChannels: before it, the property is null on a first call, or holds a
        // channel about to be replaced. Each new LevelLoader needs this again, because the
        // stopwatch belongs to the channel object.
        LevelLoader.IncludeDeltatime();
    }

    /// <summary>Drops the sink and all channels; the groups keep the last ones.</summary>
    public static void DestroyLogger()
    {
        EngineLog.Write(LogLevel.Warning, "Destroying Log");
        _globalLoggerHooks = null;
        // The returned groups, all empty in this case, are ignored on purpose of keeping
        // ChannelGroups as it was. The listed channels still hold their sink, so they can be read
        // and can write, although the properties are null.
        SetChannels(null);
        _initialized = false;
    }

    /// <summary>The table of all channels. Without a sink it sets them to null.</summary>
    private static Dictionary<string, List<Channel>> SetChannels(ILoggerHooks? hooks)
    {
        Dictionary<string, List<Channel>> groups = [];

        var system = Group("System");
        Init = Std(system, "Init");
        GameActions = Std(system, "GameActions");
        // The text is what appears in the log lines, and it may differ from the property's name,
        // as here with the space. Changing it alters the output but no calling code.
        EffectPool = Std(system, "Effect Pool");
        SessionClient = Std(system, "Session Client");
        Input = Std(system, "Input");
        Legacy = Std(system, "Legacy");
        SceneStack = Std(system, "SceneStack");
        Shop = Std(system, "Shop");
        Player = Std(system, "Player");
        Notifications = Std(system, "Notifications");
        MapPak = Std(system, "MapPak");
        ServerLevelScene = Std(system, "ServerLevelScene");
        SmokeTest = Std(system, "SmokeTest");
        Vantor = Std(system, "Vantor");
        Plinx = Std(system, "Plinx");
        MainMenu = Std(system, "MainMenu");
        AssetAddress = Std(system, "AssetAddress");
        LevelLoader = Std(system, "LevelLoader");
        Tutorials = Std(system, "Tutorials");
        Ad = Std(system, "Ad");
        Audio = Std(system, "Audio");
        Onboarding = Std(system, "Onboarding");

        var gameplay = Group("Gameplay");
        Characters = Std(gameplay, "Characters");
        LevelTrigger = Std(gameplay, "Level Triggers");
        Director = Std(gameplay, "Director");
        Pathfinder = Std(gameplay, "Pathfinder");
        MiniCut = Std(gameplay, "MiniCut");
        Combat = Std(gameplay, "Combat");
        GameMode = Std(gameplay, "GameMode");
        Level = Std(gameplay, "Level");
        LevelPhase = Std(gameplay, "LevelPhase");
        GameTime = Std(gameplay, "GameTime");
        Squad = Std(gameplay, "Squad");
        Cheats = Std(gameplay, "Cheats");
        Ticker = Std(gameplay, "Ticker");
        Magic = Std(gameplay, "Magic");
        Bot = Std(gameplay, "Bot");
        Camera = Std(gameplay, "Camera");
        Loadout = Std(gameplay, "Loadout");
        StagedFight = Std(gameplay, "StagedFight");
        Queries = Std(gameplay, "Queries");
        Projectiles = Std(gameplay, "Projectiles");

        var network = Group("Network");
        // Both ends of a connection have their own channel, so their lines can be told apart and
        // filtered separately.
        NetServer = Std(network, "NetSrv");
        NetClient = Std(network, "NetCli");
        LocalTransportServer = Std(network, "LocalTxSrv");
        LocalTransportClient = Std(network, "LocalTxCli");
        UdpTransportServer = Std(network, "UdpTxSrv");
        UdpTransportClient = Std(network, "UdpTxCli");
        TcpMessaging = Std(network, "TcpMessaging");
        TcpTransportServer = Std(network, "TcpTxSrv");
        TcpTransportClient = Std(network, "TcpTxCli");

        var debug = Group("Debug");
        // Calls Add directly because Std creates only StdChannel. Both branches give a
        // DebugChannel or null, so a run without a sink clears these properties too.
        Ada = Add(debug, hooks is null ? null : new DebugChannel("Ada", hooks));
        Finn = Add(debug, hooks is null ? null : new DebugChannel("Finn", hooks));
        Juno = Add(debug, hooks is null ? null : new DebugChannel("Juno", hooks));
        Otto = Add(debug, hooks is null ? null : new DebugChannel("Otto", hooks));

        // In no group.
        MapLoader = Std([], "Map");
        // The list passed here is a throwaway: the channel works like the others but cannot be
        // found through ChannelGroups, so code that walks the groups does not reach it.
        MatchMaking = Std([], "MM");
        return groups;

        // Stores a new list under the name and returns that same list, so channels added later
        // show up in the dictionary. Names must differ: a second call with the same name would
        // replace the first list and lose its channels from the groups.
        List<Channel> Group(string name) => groups[name] = [];

        // Captures hooks, so one null argument to SetChannels makes each row yield null without a
        // second table for clearing.
        StdChannel Std(List<Channel> group, string text) => Add(group, hooks is null ? null : new StdChannel(text, hooks));

        static T Add<T>(List<Channel> group, T? channel)
            where T : Channel
        {
            // Keeps nulls out of the groups, so code that walks them needs no check. Channels are
            // appended, so the order of the rows is the order within a group.
            if (channel is not null)
                group.Add(channel);
            // May really be null here; the mark lets the result go into the non-nullable
            // properties when they are being cleared.
            return channel!;
        }
    }
}
