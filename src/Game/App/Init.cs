using CharacterAssets;
using DebugInput;

/// <summary>The root of the running client. It lives in the Init scene until a restart replaces it, and owns what all scenes share.</summary>
public sealed partial class Init : Component
{
    /// <summary>A replay to show.</summary>
    public sealed class PlaybackStartArgs
    {
        /// <summary>A web address, or a file if <see cref="MayBeFile"/> allows it.</summary>
        public string Uri { get; init; } = "";

        /// <summary>The player whose view is shown; <c>Nobody</c> means the first player.</summary>
        public ClientId ClientIndexToWatch { get; init; } = ClientId.Nobody;

        /// <summary>Only for what the player started the game with: an address from others must not reach for files.</summary>
        public bool MayBeFile { get; init; }
    }

    private const float UnixTimeCacheSeconds = 0.5f;

    private static bool _isRestartingGame;
    private static Init? _instance;
    private static AnalyticsBase? _analytics;
    private static VantorBase? _vantorBase;
    private static Manager<DebugInputIntents.Intent>? _debugInputManager;
    private static SceneHandle? s_restartLoad;

    private LoadingScreen _loadingScreen = null!;
    private BusySpinner _busySpinner = null!;
    private NewCharacterAssets? _characterAssets;
    private InitTemplateSpawner? _templateSpawner;
    private SceneObject _preStartSplashScreen = null!;
    private Handle? _splashImageOperation;
    private Profiling? _profiling;
    private Player _player = null!;
    private GameActionSequencer _gameActions = null!;
    private GameModeList _gameModeList = null!;
    private double _lastUnixTimeGet = double.NegativeInfinity;
    private long _unixTimeThisFrame;
    private double _lastFocusEventAt;
    private bool _hasFlushedSinceSceneLoad;
    private bool _isShutDown;

    static Init() =>
        EngineHost.OnReset(static () =>
        {
            _isRestartingGame = false;
            _instance = null;
            _analytics = null;
            _vantorBase = null;
            _debugInputManager = null;
            s_restartLoad = null;
            ClientInterface = null!;
            CountFlushCaches = 0;
        });

    /// <summary>Null before the Init scene is loaded, in the fatal-error scene and in a battle server.</summary>
    public static Init Instance => (Exists(_instance) ? _instance : _instance = FindFirst<Init>())!;

    /// <summary>How shared code reaches the screens. The client sets it when it registers its features.</summary>
    public static IClientInterface ClientInterface { get; set; } = null!;

    public static AnalyticsBase Analytics => _analytics ??= ClientInterface.CreateAnalytics();
    public static VantorBase Vantor => _vantorBase ??= ClientInterface.CreateVantor();
    public static Manager<DebugInputIntents.Intent> DebugInput => _debugInputManager ??= new();
    public static bool IsRestartingGame => _isRestartingGame;

    /// <summary>Whether there is a root that is not being torn down. Test it before using the root from a destruction or layout callback.</summary>
    public static bool IsItSasfe => !_isRestartingGame && Instance is { _isShutDown: false };

    public static int CountFlushCaches { get; set; }

    /// <summary>The session servers that a developer can choose from: base address to display name.</summary>
    public static IReadOnlyDictionary<string, string> ServerMap => Settings.Servers;

    public Player Player => _player;
    public MetaGameTools MetaGame => _player.MetaGame;
    public GameActionSequencer GameActions => _gameActions;
    public GameModeList GameModeList => _gameModeList;
    public LoadingScreen LoadingScreen => _loadingScreen;
    public BusySpinner BusySpinner => _busySpinner;
    public GlobalAssets GlobalAssets => GlobalAssets.Instance;
    public int CountOnLowMemory { get; set; }

    /// <summary>Null before the first login.</summary>
    public OnboardingFunnel? Onboarding { get; set; }

    /// <summary>The replay to show in place of the main menu. This build has no way to name one.</summary>
    public static PlaybackStartArgs? PlaybackUri() => null;

    public static string GetShortVersion() => App.Version;

    public static string GetBuildRev() => MorrowenBuildInfo.BuildTag;

    public static string GetLongVersion() => $"{GetShortVersion()}.{GetBuildRev()}";

    public static string GetServerName(string serverUrl) => ServerMap.GetValueOrDefault(serverUrl, serverUrl);

    public static string GetCurrentServerName() => ServerMap.GetValueOrDefault(Player.EffectiveServerUrl, "?");

    public string GetServerVersion() => _player?.LastLoginRequest?.Req?.Response?.AnalyticsValues?.ServerVersion ?? "";

    public string GetPrintableVersionString(bool localized)
    {
        // A fatal error asks for it even if the root has not finished waking.
        var name = _player?.DisplayName ?? "?";
        var customerId = _vantorBase?.Session?.GetCurrentPlayer()?.GetCustomerId() ?? "";
        var server = _player is null ? "?" : GetServerName(Player.EffectiveServerUrl);
        return localized
            ? LocalizationEntries
                .UI_PLAYER_LOGGING_2.CopyWithArguments(name, customerId, GetLongVersion(), server, GetServerVersion())
                .GetLocalizedString()
            : $"Player: {name} ({customerId})\nClient: {GetLongVersion()}\nServer: {server}, {GetServerVersion()}";
    }

    public void DevSetServerAddress(string address, bool restart)
    {
        _player.SaveGame.Dev.ServerHost = address;
        _player.SaveGame.Save();
        Player.ClearTempRedirect();
        if (restart)
            RestartGame(false);
    }

    public void DevSetVantorAppId(string appId)
    {
        _player.SaveGame.Dev.VantorAppId = appId;
        _player.SaveGame.Save();
        Player.ClearTempRedirect();
    }

    /// <summary>The device's clock in Unix seconds. All readers within a frame see the same value.</summary>
    public long GetUnixTime()
    {
        UpdateUnixTime(false);
        return _unixTimeThisFrame;
    }

    public void UpdateUnixTime(bool force)
    {
        var now = Clock.RealTime;
        if (!force && now <= _lastUnixTimeGet + UnixTimeCacheSeconds)
            return;
        _unixTimeThisFrame = MathTools.GetUnixTime();
        _lastUnixTimeGet = now;
    }
}
