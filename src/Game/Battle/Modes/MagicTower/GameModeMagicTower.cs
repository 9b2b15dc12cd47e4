/*
 * Runs an endless climb in which CheckGameOver and the transition hand over to each other. When
 * the enemies are dead, CheckGameOver raises CurrentFloor and starts the transition, whose last
 * server state calls AdvanceFloor to spawn the next group. Groups are tags on the map's entities,
 * drawn either from the map's own spawn tags or from the level's lists for each difficulty.
 * OnServerReady must gather them before the opening transition ends, as the first group is drawn
 * then.
 */
using Proto;
using static CombatMaths;

/// <summary>The heroes hold one room against a new and stronger group of enemies on every floor, until they fall.</summary>
public sealed partial class GameModeMagicTower : GameModeBaseWithFlow, IFloorChangeListener
{
    private enum DifficultyLevel
    {
        None = 0,
        Easy = 1,
        Medium = 2,
        Hard = 3,
    }

    /// <summary>
    /// GetDifficultyOfCurrentLevel also uses this as the length of a round through
    /// _difficultyCurve, so the curve needs at least this many entries.
    /// </summary>
    public const int CheckPointSpacing = 5;

    /// <summary>With no more groups than this to draw from, the same one may come twice in a row.</summary>
    private const int MinGroups = 2;

    private static readonly DifficultyLevel[] _difficultyCurve =
    [
        DifficultyLevel.Easy,
        DifficultyLevel.Easy,
        DifficultyLevel.Medium,
        DifficultyLevel.Medium,
        DifficultyLevel.Hard,
    ];

    private readonly MagicTowerLevelDef? _magicTowerLevelDef;

    /// <summary>Empty when the map's own spawn tags are used.</summary>
    private readonly Dictionary<DifficultyLevel, List<string>> _difficultyLevelTags = [];
    private List<string> _spawnTags = [];
    /// <summary>
    /// None until the first draw. It is no key of _difficultyLevelTags, so nothing is removed
    /// before a group has been fought.
    /// </summary>
    private DifficultyLevel _lastDifficultyLevel;
    private string _lastSpawnedEnemyTag = "";

    public GameModeMagicTower(
        LevelGo levelGo,
        GameplayConfig gameplayConfig,
        MagicTowerDescriptor descriptor,
        LevelConfigDef levelConfig,
        GameModeClientFlow? clientFlow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, clientFlow)
    {
        _magicTowerLevelDef = descriptor.GetLevelDef(levelConfig);
        AllowLevelRestarts = false;
        AutoSpawnEnemiesInLevel = false;
        AllowChangingGameSpeed = true;
        IsSquadOrderTimeoutEnabled = false;
        CreateSinglePlayerTeamAffiliations();
        // The opening fade starts the battle, not the phase's timer.
        LevelPhase.SetPreparePhaseTime(float.MaxValue);
        LevelPhase.SetCompletedPhaseTime(2);
        // Missing parameters or a floor below 1 start on floor 1. A start on floor 7 sets the
        // checkpoint to 5.
        StartNewRun(Math.Max(1, gameplayConfig.ParamsMagicTower?.Floor ?? 1));
        Log.GameMode.Log($"Starting Floor Challenge on Floor {CurrentFloor}, level {gameplayConfig.LevelPath}");
    }

    /// <summary>Counted from 1.</summary>
    public int CurrentFloor { get; private set; }
    public int CurrentCheckpoint { get; private set; }

    public void StartNewRun(int startingFloor)
    {
        CurrentFloor = startingFloor;
        CurrentCheckpoint = CheckpointOf(startingFloor);
    }

    /// <summary>
    /// RestoreHeroes later reads the spawn area of this team to send the squad back to its place.
    /// </summary>
    public override void ServerCreateTeams()
    {
        base.ServerCreateTeams();
        var center = _levelGo.Map.renderSize * 0.5f;
        var team = CreateTeam(TeamId.HeroesA, Vec2.Up, false, center - Vec2.Up * 10, center + Vec2.Up * 10);
        team.StartingBehaviour = LevelData.SquadBehaviour.Guard;
        _teams[TeamId.HeroesA] = team;
    }

    public override void OnServerReady()
    {
        base.OnServerReady();
        ChangeTransitionState(TransitionState.WaitForFadeUp);
        // Spawn tags of the map win over the level's difficulty lists, which are then not read at
        // all.
        if (_levelGo.Map.spawnTags.Count > 0)
            CollectSpawnTags();
        else
            BuildDifficultyMap();
    }

    /// <summary>
    /// Adds one level for each floor above the first: an enemy of level 10 is 13 on floor 4.
    /// </summary>
    public override int ModifyNonHeroLevel(TeamId team, int characterLevel, string tags) =>
        team == TeamId.Enemies ? characterLevel + CurrentFloor - 1 : characterLevel;

    public override void CheckGameOver()
    {
        base.CheckGameOver();
        // The dead enemies remain until the screen is black. Without this return, each check in
        // that time would raise the floor again.
        if (_isTransitioningToNextFloor)
            return;
        // Tested before the heroes, so if both sides are dead at the same check the floor counts
        // as won and the transition revives the squad.
        if (AreAllCharactersDead(TeamId.Enemies))
        {
            ChangeTransitionState(TransitionState.WaitForFadeDown);
            // Raised before the command is built, because clients take their floor number from it.
            CurrentFloor++;
            LevelPhase.RequestPhase(LevelPhase.Phase.Intermission);
            _levelGo.BuildCommand(LevelGo.CmdMagicTowerFloorChange).WriteInt(CurrentFloor).Send();
        }
        else if (IsTeamDead(TeamId.HeroesA))
            EndGame(TeamId.Enemies, "Hero squad died", false, GameOverProperties.ReasonType.Completed);
    }

    /// <summary>
    /// Integer division rounds down to a multiple of the spacing: 4 gives 0, 5 and 9 give 5, 12
    /// gives 10.
    /// </summary>
    private static int CheckpointOf(int floor) => floor / CheckPointSpacing * CheckPointSpacing;

    private void CollectSpawnTags()
    {
        var map = _levelGo.Map;
        // Keeps only tags that some entity carries, once each, so a drawn tag has something to
        // spawn.
        _spawnTags = [.. map.entities.SelectMany(static entity => StringTools.Undelimit(entity.tags)).Intersect(map.spawnTags)];
        if (_spawnTags.Count == 0)
            Log.GameMode.Error("No floors with specified tags found!");
        Log.GameMode.Log("Floors: " + string.Join(", ", _spawnTags));
    }

    private void BuildDifficultyMap()
    {
        if (_magicTowerLevelDef is not { EasyLevelsTags.Length: > 0, MediumLevelsTags.Length: > 0, HardLevelsTags.Length: > 0 } def)
        {
            Log.GameMode.Error("The tower has neither spawn tags nor tags for every difficulty; each floor has all the map's enemies");
            return;
        }
        // The lists are copied because GetTagsByDifficulty removes entries, which must not reach
        // the level's definition.
        _difficultyLevelTags[DifficultyLevel.Easy] = [.. def.EasyLevelsTags];
        _difficultyLevelTags[DifficultyLevel.Medium] = [.. def.MediumLevelsTags];
        _difficultyLevelTags[DifficultyLevel.Hard] = [.. def.HardLevelsTags];
    }

    private void AdvanceFloor()
    {
        Log.GameMode.Log($"Advancing Floor Challenge mode {_gameplayConfig.Mode} from floor {CurrentFloor} to {CurrentFloor + 1}");
        CurrentCheckpoint = CheckpointOf(CurrentFloor);
        PickAndSpawnEnemies();
    }

    private void PickAndSpawnEnemies()
    {
        var tags = _difficultyLevelTags.Count > 0 ? GetTagsByDifficulty() : GetTagsOfMap();
        _lastSpawnedEnemyTag = tags.Count > 0 ? tags[Rng.Range(0, tags.Count)] : "";
        // An entity with several tags belongs to several groups. With no tags to draw from, the
        // whole map spawns.
        foreach (var entity in _levelGo.Map.entities)
        {
            if (tags.Count == 0 || StringTools.Undelimit(entity.tags).Contains(_lastSpawnedEnemyTag))
                _levelGo.SpawnEnemy(entity, true, null, true);
        }
    }

    /// <summary>A group that has been fought leaves its list for the rest of the run.</summary>
    private List<string> GetTagsByDifficulty()
    {
        // Removes the last group from the list it was drawn from, before the difficulty moves on.
        // A list of four shrinks to three, then two, and stays there.
        if (_difficultyLevelTags.GetValueOrDefault(_lastDifficultyLevel) is { Count: > MinGroups } previous)
            previous.Remove(_lastSpawnedEnemyTag);
        _lastDifficultyLevel = GetDifficultyOfCurrentLevel();
        return _difficultyLevelTags[_lastDifficultyLevel];
    }

    /// <summary>
    /// Leaves out only the group fought last, so unlike the difficulty lists this one does not
    /// shrink. With three tags, two are candidates.
    /// </summary>
    private List<string> GetTagsOfMap() =>
        _spawnTags.Count > MinGroups ? _spawnTags.FindAll(tag => tag != _lastSpawnedEnemyTag) : _spawnTags;

    private DifficultyLevel GetDifficultyOfCurrentLevel()
    {
        // Floors 1 to 4 use entries 0 to 3, and floor 5 starts again at entry 0, so Hard first
        // comes on floor 9 and then on 14. The floor must be at least 1, as 0 would give the index
        // -1.
        var position = CurrentFloor < CheckPointSpacing ? CurrentFloor - 1 : CurrentFloor;
        var difficulty = _difficultyCurve[position % CheckPointSpacing];
        Log.GameMode.Warning("Next Difficulty: " + difficulty);
        return difficulty;
    }
}
