using Network;
using Proto;
using Proto.Matchmaker;

// How a battle enters the client. The scene is created frames later, so what it starts from waits in statics.
public sealed partial class ClientLevelScene
{
    public sealed class StartArgs
    {
        public GameplayConfig? GameplayConfig;

        /// <summary>Names a remote server. Like the two fields after it, it is cleared once the endpoint exists.</summary>
        public PlayerAssignment? MatchmakingMatch;
        public PlaybackReaderBase? PlaybackReader;

        /// <summary>An endpoint to adopt instead of creating one.</summary>
        public ClientEndpoint? NetClient;
        public string? MatchId;
        public GameModeClientFlow? ClientFlow;
        public DevLaunchMechanism DevLaunchMechanism;
        public LoadingScreen.StartArgs? LoadingScreenArgs;

        /// <summary>For developers: the seats of the embedded server. With bots in them it can run a multiplayer mode.</summary>
        public Proto.Api.GameServerStartArgs? ServerStartArgs;

        public bool IsCloudGame => MatchmakingMatch is not null;
    }

    private static StartArgs? _nextStartArgs;
    private static ILevelLoader? _nextLevelLoader;
    private static ClientLevelScene? _instance;

    static ClientLevelScene() =>
        EngineHost.OnReset(static () =>
        {
            _nextStartArgs = null;
            _nextLevelLoader = null;
            _instance = null;
            DisplayDamageFloatingTexts = true;
            DevNetworkErrors = false;
        });

    /// <summary>Null outside a battle.</summary>
    public static ClientLevelScene? FindCurrentClientScene() => Exists(_instance) ? _instance : null;

    /// <summary>The loader of the next or current level, until the level object takes it.</summary>
    public static ILevelLoader? LevelLoader => _nextLevelLoader;

    /// <summary>Starts a single-player battle on the embedded server. For a multiplayer mode it loads nothing.</summary>
    public static void LoadScene(GameModeClientFlow flow, string? matchId) =>
        LoadScene(
            new StartArgs
            {
                GameplayConfig = flow.GameplayConfig,
                MatchId = matchId,
                ClientFlow = flow,
            }
        );

    /// <summary>Joins the battle on a remote server.</summary>
    public static void LoadScene(PlayerAssignment assignment, GameModeClientFlow? flow, LoadingScreen.StartArgs? loadingScreenArgs)
    {
        var match = assignment.Assignment;
        EngineLog.Write(
            LogLevel.Log,
            $"LoadScene with Assignment: ts:{match.Extensions.CreatedTimestamp} matchId={match.MatchId}, addr:{string.Join('.', match.ServerAddress)}:{match.ServerPort}"
        );
        var args = new StartArgs
        {
            ClientFlow = flow,
            GameplayConfig = match.Extensions.MatchConfig,
            MatchmakingMatch = assignment,
            LoadingScreenArgs = loadingScreenArgs ?? new LoadingScreen.StartArgs(),
            MatchId = match.MatchId,
        };
        args.LoadingScreenArgs.IsCloudGame = args.IsCloudGame;
        BeginLoad(args);
    }

    /// <summary>Shows a recording whose header has been read.</summary>
    public static void LoadScene(PlaybackReaderBase reader)
    {
        var config = reader.GetMeta()!.StartArgs?.GameConfig;
        LoadScene(
            new StartArgs
            {
                PlaybackReader = reader,
                GameplayConfig = config,
                ClientFlow = new GameModeClientFlow { IsObserver = true, GameplayConfig = config },
            }
        );
    }

    public static void LoadScene(StartArgs startArgs)
    {
        var config = startArgs.GameplayConfig;
        var needsMatchmaking =
            config is not null
            && startArgs is { PlaybackReader: null, ServerStartArgs: null }
            && GameModeList.Shared.IsMultiplayerMode(config.Mode);
        if (!needsMatchmaking)
            BeginLoad(startArgs);
        if (config?.Mode != GameplayConfig.Types.GameModeType.Campaign)
            Init.Instance.CurrentSmokeTest = null;
    }

    /// <summary>For the smoke test: plays the same battle again.</summary>
    public void ReloadScene()
    {
        GameTimeManager.Instance.Clear();
        Init.Instance.PopSceneStack();
        BeginLoad(_startArgs!);
    }

    public ILevelLoader TakeOwnershipOfLevelLoader()
    {
        var loader = _levelLoader ?? throw new NetworkStreamException("The server sent a second level");
        _levelLoader = null;
        if (_nextLevelLoader == loader)
            _nextLevelLoader = null;
        return loader;
    }

    private static void BeginLoad(StartArgs args)
    {
        // A request that is overtaken before its scene starts leaves a loader that nobody else would release.
        if (_nextStartArgs is not null)
            _nextLevelLoader?.Release("CLIENT");
        _nextStartArgs = args;
        _nextLevelLoader = new ClientLevelLoader(args);
        _nextLevelLoader.StartLoadingLevel(Init.Instance, true);
    }

    private void ReleaseUntakenLoader()
    {
        if (_levelLoader is not null)
            TakeOwnershipOfLevelLoader().Release("CLIENT");
    }
}
