using ZQChannelLogger;

/// <summary>All log channels of the program. None may be used before <see cref="InitLogger"/>.</summary>
public static class Log
{
    public static StdChannel Init { get; private set; } = null!;
    public static StdChannel Player { get; private set; } = null!;
    public static StdChannel Legacy { get; private set; } = null!;
    public static StdChannel Characters { get; private set; } = null!;
    public static StdChannel LevelTrigger { get; private set; } = null!;
    public static StdChannel Director { get; private set; } = null!;
    public static StdChannel Pathfinder { get; private set; } = null!;
    public static StdChannel GameActions { get; private set; } = null!;
    public static StdChannel EffectPool { get; private set; } = null!;
    public static StdChannel SessionClient { get; private set; } = null!;
    public static StdChannel MiniCut { get; private set; } = null!;
    public static StdChannel Combat { get; private set; } = null!;
    public static StdChannel GameMode { get; private set; } = null!;
    public static StdChannel Input { get; private set; } = null!;
    public static StdChannel MapLoader { get; private set; } = null!;
    public static StdChannel LevelLoader { get; private set; } = null!;
    public static StdChannel SceneStack { get; private set; } = null!;
    public static StdChannel Squad { get; private set; } = null!;
    public static StdChannel MatchMaking { get; private set; } = null!;
    public static StdChannel Shop { get; private set; } = null!;
    public static StdChannel NetServer { get; private set; } = null!;
    public static StdChannel NetClient { get; private set; } = null!;
    public static StdChannel LocalTransportServer { get; private set; } = null!;
    public static StdChannel LocalTransportClient { get; private set; } = null!;
    public static StdChannel UdpTransportServer { get; private set; } = null!;
    public static StdChannel UdpTransportClient { get; private set; } = null!;
    public static StdChannel TcpMessaging { get; private set; } = null!;
    public static StdChannel TcpTransportServer { get; private set; } = null!;
    public static StdChannel TcpTransportClient { get; private set; } = null!;
    public static StdChannel Notifications { get; private set; } = null!;
    public static StdChannel MapPak { get; private set; } = null!;
    public static StdChannel Cheats { get; private set; } = null!;
    public static StdChannel ServerLevelScene { get; private set; } = null!;
    public static StdChannel SmokeTest { get; private set; } = null!;
    public static StdChannel Ticker { get; private set; } = null!;
    public static StdChannel Magic { get; private set; } = null!;
    public static StdChannel Bot { get; private set; } = null!;
    public static StdChannel Camera { get; private set; } = null!;
    public static StdChannel Vantor { get; private set; } = null!;
    public static StdChannel Plinx { get; private set; } = null!;
    public static StdChannel Loadout { get; private set; } = null!;
    public static StdChannel StagedFight { get; private set; } = null!;
    public static StdChannel MainMenu { get; private set; } = null!;
    public static StdChannel AssetAddress { get; private set; } = null!;
    public static StdChannel Level { get; private set; } = null!;
    public static StdChannel LevelPhase { get; private set; } = null!;
    public static StdChannel GameTime { get; private set; } = null!;
    public static StdChannel Queries { get; private set; } = null!;
    public static StdChannel Tutorials { get; private set; } = null!;
    public static StdChannel Audio { get; private set; } = null!;
    public static StdChannel Ad { get; private set; } = null!;
    public static StdChannel Projectiles { get; private set; } = null!;
    public static StdChannel Onboarding { get; private set; } = null!;

    // Each developer's own; silent until raised.
    public static DebugChannel Ada { get; private set; } = null!;
    public static DebugChannel Finn { get; private set; } = null!;
    public static DebugChannel Juno { get; private set; } = null!;
    public static DebugChannel Otto { get; private set; } = null!;

    private static ILoggerHooks? _globalLoggerHooks;
    private static bool _initialized;

    /// <summary>The channels by the name of their group, in the order in which they are shown.</summary>
    public static Dictionary<string, List<Channel>> ChannelGroups { get; private set; } = [];

    public static bool Initialized => _initialized;

    /// <summary>Recreates the sink, all channels and their groups; levels set on earlier channels are lost.</summary>
    public static void InitLogger()
    {
        EngineLog.Write(LogLevel.Warning, "Initializing Log");
        _initialized = true;
        var hooks = _globalLoggerHooks = new EngineLoggerWrapper();

        Init = new StdChannel("Init", hooks);
        Player = new StdChannel("Player", hooks);
        Legacy = new StdChannel("Legacy", hooks);
        Characters = new StdChannel("Characters", hooks);
        LevelTrigger = new StdChannel("Level Triggers", hooks);
        Director = new StdChannel("Director", hooks);
        Pathfinder = new StdChannel("Pathfinder", hooks);
        GameActions = new StdChannel("GameActions", hooks);
        EffectPool = new StdChannel("Effect Pool", hooks);
        SessionClient = new StdChannel("Session Client", hooks);
        MiniCut = new StdChannel("MiniCut", hooks);
        Combat = new StdChannel("Combat", hooks);
        GameMode = new StdChannel("GameMode", hooks);
        Input = new StdChannel("Input", hooks);
        MapLoader = new StdChannel("Map", hooks);
        LevelLoader = new StdChannel("LevelLoader", hooks);
        LevelLoader.IncludeDeltatime();
        SceneStack = new StdChannel("SceneStack", hooks);
        Squad = new StdChannel("Squad", hooks);
        MatchMaking = new StdChannel("MM", hooks);
        Shop = new StdChannel("Shop", hooks);
        NetServer = new StdChannel("NetSrv", hooks);
        NetClient = new StdChannel("NetCli", hooks);
        LocalTransportServer = new StdChannel("LocalTxSrv", hooks);
        LocalTransportClient = new StdChannel("LocalTxCli", hooks);
        UdpTransportServer = new StdChannel("UdpTxSrv", hooks);
        UdpTransportClient = new StdChannel("UdpTxCli", hooks);
        TcpMessaging = new StdChannel("TcpMessaging", hooks);
        TcpTransportServer = new StdChannel("TcpTxSrv", hooks);
        TcpTransportClient = new StdChannel("TcpTxCli", hooks);
        Notifications = new StdChannel("Notifications", hooks);
        MapPak = new StdChannel("MapPak", hooks);
        Cheats = new StdChannel("Cheats", hooks);
        ServerLevelScene = new StdChannel("ServerLevelScene", hooks);
        SmokeTest = new StdChannel("SmokeTest", hooks);
        Ticker = new StdChannel("Ticker", hooks);
        Magic = new StdChannel("Magic", hooks);
        Bot = new StdChannel("Bot", hooks);
        Camera = new StdChannel("Camera", hooks);
        Vantor = new StdChannel("Vantor", hooks);
        Plinx = new StdChannel("Plinx", hooks);
        Loadout = new StdChannel("Loadout", hooks);
        StagedFight = new StdChannel("StagedFight", hooks);
        MainMenu = new StdChannel("MainMenu", hooks);
        AssetAddress = new StdChannel("AssetAddress", hooks);
        Level = new StdChannel("Level", hooks);
        LevelPhase = new StdChannel("LevelPhase", hooks);
        GameTime = new StdChannel("GameTime", hooks);
        Queries = new StdChannel("Queries", hooks);
        Tutorials = new StdChannel("Tutorials", hooks);
        Audio = new StdChannel("Audio", hooks);
        Ad = new StdChannel("Ad", hooks);
        Projectiles = new StdChannel("Projectiles", hooks);
        Onboarding = new StdChannel("Onboarding", hooks);

        Ada = new DebugChannel("Ada", hooks);
        Finn = new DebugChannel("Finn", hooks);
        Juno = new DebugChannel("Juno", hooks);
        Otto = new DebugChannel("Otto", hooks);

        ChannelGroups = new Dictionary<string, List<Channel>>
        {
            ["System"] =
            [
                Init,
                GameActions,
                EffectPool,
                SessionClient,
                Input,
                Legacy,
                SceneStack,
                Shop,
                Player,
                Notifications,
                MapPak,
                ServerLevelScene,
                SmokeTest,
                Vantor,
                Plinx,
                MainMenu,
                AssetAddress,
                LevelLoader,
                Tutorials,
                Ad,
                Audio,
                Onboarding,
            ],
            ["Gameplay"] =
            [
                Characters,
                LevelTrigger,
                Director,
                Pathfinder,
                MiniCut,
                Combat,
                GameMode,
                Level,
                LevelPhase,
                GameTime,
                Squad,
                Cheats,
                Ticker,
                Magic,
                Bot,
                Camera,
                Loadout,
                StagedFight,
                Queries,
                Projectiles,
            ],
            ["Network"] =
            [
                NetServer,
                NetClient,
                LocalTransportServer,
                LocalTransportClient,
                UdpTransportServer,
                UdpTransportClient,
                TcpMessaging,
                TcpTransportServer,
                TcpTransportClient,
            ],
            ["Debug"] = [Ada, Finn, Juno, Otto],
        };
    }

    /// <summary>Drops the sink and all channels; the groups keep the last ones.</summary>
    public static void DestroyLogger()
    {
        EngineLog.Write(LogLevel.Warning, "Destroying Log");
        _globalLoggerHooks = null;
        Init =
            Player =
            Legacy =
            Characters =
            LevelTrigger =
            Director =
            Pathfinder =
            GameActions =
            EffectPool =
            SessionClient =
            MiniCut =
            Combat =
            GameMode =
            Input =
            MapLoader =
            LevelLoader =
            SceneStack =
            Squad =
            MatchMaking =
            Shop =
            NetServer =
            NetClient =
            LocalTransportServer =
            LocalTransportClient =
            UdpTransportServer =
            UdpTransportClient =
            TcpMessaging =
            TcpTransportServer =
            TcpTransportClient =
            Notifications =
            MapPak =
            Cheats =
            ServerLevelScene =
            SmokeTest =
            Ticker =
            Magic =
            Bot =
            Camera =
            Vantor =
            Plinx =
            Loadout =
            StagedFight =
            MainMenu =
            AssetAddress =
            Level =
            LevelPhase =
            GameTime =
            Queries =
            Tutorials =
            Audio =
            Ad =
            Projectiles =
            Onboarding =
                null!;
        Ada = Finn = Juno = Otto = null!;
        _initialized = false;
    }
}
