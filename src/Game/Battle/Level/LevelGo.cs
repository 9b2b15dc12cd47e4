/*
 * Owns one battle's map, collision world, path finder, game mode and projectiles, and drives them.
 * OnWake makes the projectiles, and SetLoadedLevel builds the rest and raises _asyncInitDone as
 * its last act. Until then OnUpdate returns early and ShouldTick refuses. OnUpdate then settles
 * the pause mode for the frame, and Tick reads it to decide whether triggers and collisions may
 * run on the server. OnDestroyed gives back the time scale and audio hold, which would outlive the
 * level.
 */
using LevelData;

/// <summary>
/// The level of a battle, replicated to everybody. Each side builds its own collision world, path finder and game mode from its own copy of
/// the map; only the server runs triggers and resolves collisions.
/// </summary>
public sealed partial class LevelGo : NetworkBehaviour, Ticker.ITickable
{
    public enum PauseMode
    {
        NotPaused = 0,

        /// <summary>Any phase but <c>Running</c>: time goes on, the fighting doesn't.</summary>
        SoftPause = 1,

        /// <summary>A dialog is open over a single-player battle, or the player is at another window: time stands still.</summary>
        HardPause = 2,
    }

    public const float PATHFINDER_TILE_SIZE = 33.333332f;
    public const float ENVIRONMENT_COLLISION_SIZE = 14.999999f;

    /// <summary>
    /// The name under which SetPauseMode asks for a time scale and OnDestroyed cancels it. Both
    /// must use the same one.
    /// </summary>
    private const string PauseRequest = "GamePaused";

    /// <summary>
    /// The last state asked for each tag. PackSpawn sends it in the order in which the tags first
    /// came up.
    /// </summary>
    private readonly OrderedDictionary<string, bool> _vfxWithTagState = [];
    private readonly EnemySquadController<GhostSquad> _ghostSquadController = new();
    private readonly EnemySquadController<PsionSquad> _psionSquadController = new();
    private TriggerList? _levelTriggers;
    private ContinueModal? _continueModal;

    // Null in a process that only serves or simulates battles.
    private Init? _app;
    private bool _asyncInitDone;
    private bool _clientReceivedServerCreateAll;
    /// <summary>
    /// While this is false, a finished game makes the server's Tick call DoEndGame.
    /// </summary>
    private bool _hasSentGameOver;
    private bool _hasStarted;

    public override SyncCircle SyncCircle => SyncCircle.Inf;
    public Map Map { get; private set; } = null!;
    public SimpleCollision Collision { get; private set; } = null!;
    public GameModeBase GameMode { get; private set; } = null!;
    public Projectiles Projectiles { get; private set; } = null!;

    /// <summary>Only the server raises flags.</summary>
    public LevelVariables LevelVariables { get; } = new();

    /// <summary>Empty on a client.</summary>
    public LevelMarkup LevelMarkup { get; set; } = new();

    /// <summary>As of the last frame.</summary>
    public PauseMode CurrentPauseMode { get; private set; } = PauseMode.SoftPause;
    public int CurrentEncounterIndex { get; set; }

    /// <summary>On a client, once the level has ended: how far the player got, from 0 to 100.</summary>
    public float LevelProgressOnEnd { get; set; }
    public int ResurrectionStonesUsed { get; set; }
    public bool CombatStateFromLevelTrigger { get; set; }

    /// <summary>Null for a client that doesn't show the battle.</summary>
    public ClientLevelScene? ClientLevelScene
    {
        get
        {
            AssertIsClient();
            return LevelScene as ClientLevelScene;
        }
    }

    /// <summary>
    /// A hard cast, unlike the one for the client: a server with another kind of scene throws here
    /// instead of giving null.
    /// </summary>
    public ServerLevelScene ServerLevelScene
    {
        get
        {
            AssertIsServer();
            return (ServerLevelScene)LevelScene;
        }
    }

    public bool ClientReceivedAllFromServer
    {
        get
        {
            AssertIsClient();
            return _clientReceivedServerCreateAll;
        }
    }

    /// <summary>Null on the server, and on a client until its player has arrived.</summary>
    public PlayerGo? LocalPlayer => (LevelScene as IClientLevelScene)?.LocalPlayer;

    private GameRegistry Registry => LevelScene.Registry;

    public override bool IsAsyncInitComplete() => _asyncInitDone;

    public bool IsDevMode() => LevelScene.GameplayConfig?.Dev is { DevMode: true };

    public bool ShouldAiBePaused() => GameMode.LevelPhase.IsCurrentPhaseSoftPause();

    public GhostSquad GetGhostSquad(string group) => _ghostSquadController.GetSquad(group);

    public PsionSquad GetPsionSquad(string group) => _psionSquadController.GetSquad(group);

    /// <summary>
    /// Builds this side's level from a loader, on the server and on a client alike. A missing map
    /// or an unknown mode throws, and _asyncInitDone then stays false, so the half-built level
    /// neither ticks nor updates.
    /// </summary>
    public void SetLoadedLevel(ILevelLoader loader)
    {
        Map =
            loader.GetMap()
            ?? throw ErrorBroker.FatalClientError(
                ErrorBroker.ClientErrorCode.LevelFailedToLoad,
                $"{loader.GetType().Name} has no map for '{loader.GetGameplayConfig().LevelPath}'"
            );
        _app = Init.Instance;
        Collision = new SimpleCollision(this);
        GameMode =
            GameModeList.Shared.CreateGameMode(this, LevelScene.GameplayConfig, loader.GetLevelConfig(), loader.GetClientFlow())
            ?? throw ErrorBroker.FatalClientError(
                ErrorBroker.ClientErrorCode.LevelFailedToLoad,
                $"There is no game mode {LevelScene.GameplayConfig.Mode}"
            );
        Map.Transform.SetParent(Transform, false);
        Map.Object.SetActive(true);
        // The music is chosen first, because the ambience falls back on it when the config names
        // no known environment.
        if (LevelScene is ClientLevelScene)
            PlayLevelAmbience(PlayLevelMusic());
        PathFinder = Map.CreatePathFinderFromCollisionMap();
        ActivateAllSwitchableCollision();
        CreateCollisionWorld();

        // The command goes out last, so it is sent only when the markup and the teams exist.
        if (IsServer)
        {
            LevelMarkup.BuildFromMap(Map);
            GameMode.ServerCreateTeams();
            LevelScene.GameplayEvents.AddOnCharacterDied(OnCharacterDied);
            BuildCommand(CmdServerCreatedAll).Send();
        }
        _asyncInitDone = true;
    }

    public void OnServerInitComplete()
    {
        AssertIsServer();
        GameMode.OnServerReady();
    }

    /// <summary>
    /// Start and loading may finish in either order, so both flags are needed. Exists comes before
    /// Object, so that a destroyed level isn't asked for its object.
    /// </summary>
    public bool ShouldTick() => _hasStarted && _asyncInitDone && Exists(this) && Object.ActiveInHierarchy;

    public void Tick()
    {
        var pauseMode = CurrentPauseMode;
        var serverIsRunning = IsServer && pauseMode == PauseMode.NotPaused;
        if (serverIsRunning && !GameMode.IsGameOver)
        {
            _levelTriggers?.Tick();
            WakeEncountersReachedEarly();
        }
        GameMode.Tick(pauseMode);
        // IsGameOver is read again because the triggers above may just have ended the game, which
        // then closes in the same tick. The pause mode doesn't matter here, so a game can also end
        // during a pause.
        if (IsServer && GameMode.IsGameOver && !_hasSentGameOver)
            DoEndGame();
        _ghostSquadController.Tick();
        _psionSquadController.Tick();
        Projectiles.Tick();
        // A mask of -1 has all bits set and so leaves out no layer. Collisions wait until the game
        // clock has left zero.
        if (serverIsRunning && GameTimeManager.Instance.Current > 0)
            Collision.ResolveCollisions((SimpleCollision.Mask)(-1), Ticker.Dt.Fixed);
    }

    protected override void OnWake() => Projectiles = new Projectiles(this);

    protected override void OnStart() => _hasStarted = true;

    protected override void OnUpdate()
    {
        if (!_asyncInitDone)
            return;
        SetPauseMode(CalculatePauseMode());
        // Audio is held only for the lost focus. An open dialog stops time as well but lets the
        // sound go on.
        Audio.IsHeld = CanPause && !App.HasFocus;
        GameMode.Update(CurrentPauseMode);
        if (IsServer)
        {
            _levelTriggers?.DebugDraw();
            GameMode.DebugDraw();
            ServerLevelScene.Combat.DebugDraw();
            DebugDrawObjects();
        }
        else if (LevelScene is ClientLevelScene && Camera.Main is { } camera)
        {
            // OrthoSize is half the height of the view. With size 10 and aspect 1.5 the half size
            // is 15 by 10, which gives a rectangle of 30 by 20 around the camera, moved by
            // SceneOffset into the level's own coordinates.
            var halfSize = new Vec2(camera.OrthoSize * camera.Aspect, camera.OrthoSize);
            Map.UpdateEnvAudio(new Rect((Vec2)camera.Transform.Position - halfSize - SceneOffset, halfSize * 2));
        }
    }

    protected override void OnDestroyed()
    {
        Audio.IsHeld = false;
        // The time manager is shared, so a level destroyed during a hard pause would leave the
        // time scale at 0 for whatever comes next.
        if (CurrentPauseMode == PauseMode.HardPause)
            GameTimeManager.Instance.CancelTimeScale(PauseRequest);
        if (!Exists(_app) || IsServer)
            return;
        if (Exists(_continueModal))
            _continueModal.Close();
        if (ClientLevelScene is { IsCurrentClientScene: true })
            Init.ClientInterface?.CloseSettingsModal();
    }

    private void DebugDrawObjects()
    {
        if (DebugGlobals.ShowTargets)
        {
            foreach (var character in LevelScene.Registry.AllCharacters)
            {
                if (character.IsActiveAndNotDead())
                    character.TargetFinder.DebugDraw();
            }
        }
        if (DebugGlobals.ShowMagic)
        {
            foreach (var magic in LevelScene.Registry.AllMagic)
                magic.DebugDraw();
        }
    }

    /// <summary>
    /// The hard pause is tested first and wins over the phase. At GameOver with a dialog open, a
    /// single-player battle gets HardPause, a multiplayer one SoftPause.
    /// </summary>
    private PauseMode CalculatePauseMode()
    {
        if (CanPause && (!App.HasFocus || Exists(_app) && _app.IsModalOpen()))
            return PauseMode.HardPause;
        return ShouldAiBePaused() ? PauseMode.SoftPause : PauseMode.NotPaused;
    }

    /// <summary>On the side that decides about a single player's time.</summary>
    private bool CanPause => LevelScene.IsEmbeddedServer && !GameMode.Descriptor.IsMultiplayerMode();

    /// <summary>
    /// Asks for a new time scale only on a change, not in each frame. SoftPause keeps the scale at
    /// 1, which also fits the initial value of CurrentPauseMode.
    /// </summary>
    private void SetPauseMode(PauseMode mode)
    {
        if (mode == CurrentPauseMode)
            return;
        CurrentPauseMode = mode;
        GameTimeManager.Instance.SetTimeScale(PauseRequest, mode == PauseMode.HardPause ? 0 : 1);
    }

    /// <summary>
    /// Takes the first name that parses as a music state. With ForceMusic the config's name is
    /// tried before the map's, otherwise the map's comes before the config's. If none parses, the
    /// default music and level type stay.
    /// </summary>
    private GlobalAudioHandler.Music PlayLevelMusic()
    {
        var config = LevelScene.GameplayConfig;
        var music = GlobalAudioHandler.Music.st_mus_default;
        GlobalAudioHandler.LevelType levelType = default;
        foreach (var name in (ReadOnlySpan<string>)[config.ForceMusic ? config.Music : "", Map.levelMusic, config.Music])
        {
            if (!GlobalAudioHandler.TryParseMusicState(name, out var parsed, out var parsedType))
                continue;
            music = parsed;
            levelType = parsedType;
            break;
        }
        GlobalAudioHandler.Instance?.SetMusicState(music, levelType, false);
        return music;
    }

    /// <summary>
    /// The parse only tests the name, ignoring case; the text itself is passed on. A null or
    /// unknown name gets the default environment together with the level's music.
    /// </summary>
    private void PlayLevelAmbience(GlobalAudioHandler.Music music)
    {
        var name = LevelScene.GameplayConfig.EnvAudio;
        if (Enum.TryParse<GlobalAudioHandler.Environment>(name, true, out _))
            GlobalAudioHandler.Instance?.SetEnvironment(name, GlobalAudioHandler.Music.Undefined);
        else
            GlobalAudioHandler.Instance?.SetEnvironment("st_env_default", music);
    }
}
