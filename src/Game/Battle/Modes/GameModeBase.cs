/*
 * Holds what the battle modes share and drives it through a battle. The constructor merges the
 * rules and builds the parts, some of them only on the server; the ready hooks then set up heroes
 * and timers. After that Tick runs the rules step by step and Update serves the frames, while
 * deaths and phase changes come in as events and are passed on to the parts. The server's instance
 * checks for the end of the game and sets the level flags; a client's takes the outcome from
 * replication.
 */
using Proto;
using static CombatMaths;
using Phase = LevelPhase.Phase;

/// <summary>
/// The rules of a battle. The server's instance decides; each client's instance mirrors it from the level object's replicated state.
/// </summary>
public abstract partial class GameModeBase
{
    /// <summary>
    /// Raised when the phase turns to Running and lowered at Completed, when LevelEndedFlag goes up
    /// instead.
    /// </summary>
    public const string LevelStartedFlag = "code:LevelStarted";
    public const string LevelEndedFlag = "code:LevelEnded";

    protected readonly LevelGo _levelGo;
    protected readonly GameplayConfig _gameplayConfig;
    /// <summary>
    /// Ordered, since the creation order decides which team counts as first.
    /// </summary>
    protected readonly OrderedDictionary<TeamId, Team> _teams = [];
    protected readonly Escalations? _escalations;

    // Filled by each mode's constructor.
    protected Dictionary<TeamId, TeamId> _teamAllies = [];
    protected Dictionary<TeamId, TeamId> _teamOpponents = [];
    protected OrderedDictionary<LevelData.AiCrew, AiCrewLookup> _aiCrewTranslator = [];
    protected GameModeComponent? _raceIntro;
    protected EnemyLevelModificationHandler? _enemyLevelModificationHandler;
    /// <summary>
    /// Null means no bonus: GetGameModeStatBonusDef then returns an empty one.
    /// </summary>
    protected EnemyStatsModificationHandler? _enemyStatsModificationHandler;

    protected Vec2 _centerTopDestFallback;
    protected Vec2 _centerBottomDestFallback;
    protected Vec2 _centerTopSpawnFallback;
    protected Vec2 _centerBottomSpawnFallback;
    protected Proto.Config.TrophyProgress.Types.Item.Types.Bonus? _mpAvgTrophies;
    protected bool _useDebugInfo;

    private readonly List<StagedFightDirector> _stagedFights = [];
    private readonly Dictionary<TeamId, GameplayResult> _gameplayResultCache = [];
    /// <summary>
    /// Elements without an entry count as 0 levels.
    /// </summary>
    private readonly Dictionary<ElementalType, int> _elementalModifiers = [];
    /// <summary>
    /// Records not yet claimed by a team; shrinks as CreateTeam works.
    /// </summary>
    private List<LevelData.Map.TeamSpawnInfo> _unassignedTeams = [];
    private List<StagedFightDirector.StagedFightResult>? _stagedFightResults;
    /// <summary>
    /// Stays zero until a team's start is stored by CreateTeam.
    /// </summary>
    private Vec2 _defaultEnemyLevelTarget;

    /// <summary>
    /// Parts receive this object before it is complete: the mode's own constructor body has not
    /// run, so the ally and opponent tables are still empty, and parts built further down are still
    /// null. A part's constructor may keep the reference but must not rely on either.
    /// </summary>
    protected GameModeBase(LevelGo levelGo, GameplayConfig gameplayConfig, GameModeDescriptor descriptor, LevelConfigDef levelConfig)
    {
        _levelGo = levelGo;
        _gameplayConfig = gameplayConfig;
        Descriptor = descriptor;
        LevelConfig = levelConfig;
        LevelPhase = new LevelPhase(levelGo);
        // Must come before the timers, resurrections and escalations, which are built from the
        // merged rules.
        Modifiers = GameModifiers.Merge(descriptor.GetModeDef(), levelConfig.GameModeMods, gameplayConfig);
        KillCounter = new KillCounter(this);
        Timers = new GameTimers(this, Modifiers.TimerRules);
        if (Modifiers.HeroResurrection is { } resurrection)
            Resurrections = new Resurrections(this, resurrection);
        // On a client neither is created, hence the null-conditional calls elsewhere.
        if (levelGo.IsServer)
        {
            GameplayResultRecorder = new GameplayResultRecorder(this);
            _escalations = new Escalations(
                this,
                Modifiers.Escalations,
                levelConfig.Escalations,
                levelConfig.TeamEscalationSetups,
                levelConfig.TeamEscalations
            );
        }
        if (gameplayConfig.ElementalEnhancement is { } enhancement)
            SetElementalModifiers(enhancement);
        CreateStagedFights();
        MiniCuts = new GameMiniCuts(this);
        if (levelGo.IsClient)
            MiniCuts.PreloadMiniCuts();
    }

    public LevelGo LevelGo => _levelGo;
    public GameModeDescriptor Descriptor { get; }
    public LevelConfigDef LevelConfig { get; }
    public LevelPhase LevelPhase { get; }
    public GameModifiers Modifiers { get; }
    public GameTimers Timers { get; }
    public KillCounter KillCounter { get; }
    public GameMiniCuts MiniCuts { get; }

    /// <summary>Null unless the rules let heroes come back.</summary>
    public Resurrections? Resurrections { get; }

    /// <summary>Null on a client.</summary>
    public GameplayResultRecorder? GameplayResultRecorder { get; set; }
    /// <summary>
    /// These switches hold the defaults; a mode changes them through the protected setters.
    /// </summary>
    public bool AllowLevelRestarts { get; protected set; } = true;
    public bool AllowLevelEnds { get; protected set; } = true;
    public bool AutoSpawnEnemiesInLevel { get; protected set; } = true;
    public bool IsAutoEncounterEnabled { get; protected set; }
    public bool EnableColoringOpponentCharacters { get; protected set; }
    public bool IsAutoPlayEnabled { get; protected set; } = true;
    public bool AllowChangingGameSpeed { get; protected set; }
    public bool IsSquadOrderTimeoutEnabled { get; protected set; } = true;

    /// <summary>Damage is booked only on targets of these teams.</summary>
    public virtual TeamId DamageBookingTeamMask => TeamId.AllEnemies;

    protected GameRegistry Registry => _levelGo.LevelScene.Registry;

    public virtual string GetDebugPanelInfo() => "No GameeMode info here, ask a friendly programmer to add some if needed";

    public virtual void GetLevelResourceRequirements(ref LevelResourceSet set) { }

    public virtual bool CharacterIsSpecialNpc(CharacterGo c) => c.IsServerControlled && c.IsBoss;

    public virtual int GetValidInteractionAreaId(PlayerGo localPlayer) => -1;

    /// <summary>The levels that heroes of an element gain in this battle.</summary>
    public int GetElementalModifier(ElementalType elementalType) => _elementalModifiers.GetValueOrDefault(elementalType);

    public void AddAttackMultiplier(float pp)
    {
        // Adds up instead of multiplying: from 1, two calls with 0.25 give 1.5.
        Modifiers.GlobalAttackScale += pp;
        Log.GameMode.LogFormat("Adding {0} to global attack modifier which is now {1}", pp, Modifiers.GlobalAttackScale);
    }

    public void SetAttackMultiplier(float m)
    {
        // Replaces the scale, including what was added before.
        Modifiers.GlobalAttackScale = m;
        Log.GameMode.LogFormat("Setting global attack modifier to {0}", m);
    }

    /// <summary>The mode's own camera, used when the level sets none. Returns whether it set one.</summary>
    public virtual bool SetCameraMode(CameraController cameraController, PlayerGo playerToFollow) => false;

    public bool SetCameraFromLevelSetup(CameraController cameraController, PlayerGo playerToFollow)
    {
        // The level's camera goes before the one from the mode's rules.
        if ((LevelConfig.GameCamera ?? Modifiers.GameCamera) is not { } def)
            return false;
        Log.Camera.Log($"Setting camera mode {def.Mode} from {(LevelConfig.GameCamera is null ? "game mode" : "level")} setup");
        cameraController.SetCameraModeFromDef(
            def,
            playerToFollow.Squad,
            GetMirrorWorldTeamDirectionVector(playerToFollow.Team),
            GetTeamSpawnPoint(playerToFollow.Team)
        );
        // A definition with mode None is applied too, but reported as no camera set.
        return def.Mode != CameraSetupDef.CameraMode.None;
    }

    public virtual void OnServerPlayersCreated()
    {
        _levelGo.AssertIsServer();
        // Clients get this with the spawn data and each update, where it decides whether debug
        // fields follow.
        _useDebugInfo = Registry.IsEveryPlayerDeveloper();
    }

    public virtual void OnServerReady()
    {
        // An override of SetupHeroes must not add or remove teams, because changing the collection
        // ends the loop with an exception.
        foreach (var team in _teams.Values)
            SetupHeroes(team.TeamId);
        Timers.SetupTimerRules();
    }

    public virtual void OnClientReady()
    {
        // The level object arrives before the players.
        foreach (var team in _teams.Values)
            team.Player ??= _levelGo.FindSyncedObjectWithId<PlayerGo>(team.PlayerSid);
        Timers.SetupTimerRules();
        LevelPhase.OnClientReady();
    }

    /// <summary>Once a step, on both sides.</summary>
    public virtual void Tick(LevelGo.PauseMode pauseMode)
    {
        Timers.Tick(pauseMode);
        // The rules stand still in a pause and after the end. Escalations go before the check for
        // game over, so the check sees what they did in this step.
        if (pauseMode == LevelGo.PauseMode.NotPaused && !IsGameOver)
        {
            _escalations?.Tick();
            if (_levelGo.IsServer)
                CheckGameOver();
            // Still runs in the step that ends the game, as IsGameOver is not asked again.
            Resurrections?.Tick();
        }
        // Outside the condition, so fights and mini cuts still tick after the game is over; the
        // fights are told of a pause.
        foreach (var fight in _stagedFights)
            fight.Tick(pauseMode);
        MiniCuts.Tick();
        _raceIntro?.Tick();
    }

    /// <summary>Once a frame, on both sides.</summary>
    public virtual void Update(LevelGo.PauseMode pauseMode)
    {
        LevelPhase.Update();
        Timers.Update(pauseMode);
        foreach (var fight in _stagedFights)
            fight.Update();
    }

    public virtual void OnGamePhaseChange(Phase fromPhase, Phase toPhase)
    {
        Timers.OnGamePhaseChange(fromPhase, toPhase);
        _raceIntro?.OnGamePhaseChange(fromPhase, toPhase);
        // The level flags below are left to the server.
        if (_levelGo.IsClient)
            return;
        if (toPhase == Phase.Running)
            _levelGo.LevelVariables.RaiseFlag(LevelStartedFlag);
        if (toPhase != Phase.Completed)
            return;
        // Lowered before the other is raised, so the two are not up together.
        _levelGo.LevelVariables.LowerFlag(LevelStartedFlag);
        _levelGo.LevelVariables.RaiseFlag(LevelEndedFlag);
    }

    public virtual void OnCharacterDied(CharacterGo charGo, TeamId sourceTeam)
    {
        // Told even after the end, whereas kills, escalations and recorded results stop counting
        // once the game is over.
        Resurrections?.OnCharacterDied(charGo);
        if (IsGameOver)
            return;
        KillCounter.OnCharacterDied(sourceTeam, charGo.Team);
        _escalations?.OnCharacterDied(sourceTeam, charGo.Team);
        GameplayResultRecorder?.OnCharacterDied(charGo, sourceTeam);
    }

    public virtual void OnLevelEnded() { }

    protected static void RequireCharacter(string typeName, int count, ref LevelResourceSet set)
    {
        // A name that parses to None adds nothing to the set.
        if (Morrowen.Utils.Runtime.EnumTools.Parse(typeName, CharacterTypeId.None) is var type and not CharacterTypeId.None)
            LevelResourceRequirements.ScrapeCharacterAndSummonsForResourceRequirements(type, ref set, count);
    }

    protected CharacterGo? FindCharacter(SyncedObjectId id) => _levelGo.FindSyncedObjectWithId<CharacterGo>(id);

    protected void Announce(string key, params UiEventArg[] args) => _levelGo.DisplayUiEvent(UiEvent.Default(TeamId.Everyone, key, args));

    /// <summary>Reports that the level cannot be played in this mode. The caller throws the result.</summary>
    protected Exception RefuseLevel(string reason) =>
        ErrorBroker.FatalClientError(
            ErrorBroker.ClientErrorCode.LevelFailedToLoad,
            $"Cannot play '{_gameplayConfig.LevelPath}' as {_gameplayConfig.Mode}: {reason}"
        );

    private void SetElementalModifiers(ElementalEnhancement enhancement)
    {
        Log.GameMode.Log(
            $"Elemental Enhancement, number of elements per type: Strong: {enhancement.StrongPresence.Count}, Superior: {enhancement.SuperiorPresence.Count}"
        );
        foreach (var element in enhancement.StrongPresence)
            _elementalModifiers[element] = ElementalEnhancementStrong;
        // Runs second, so an element in both lists ends up with the superior value. Repeats within
        // a list do not add up.
        foreach (var element in enhancement.SuperiorPresence)
            _elementalModifiers[element] = ElementalEnhancementSuperior;
    }
}
