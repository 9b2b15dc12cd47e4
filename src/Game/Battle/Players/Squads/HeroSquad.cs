using Ticker;

/// <summary>
/// Moves a player's heroes as one. It does not steer them: it tells each where its slot in the formation is, and their brains walk there.
/// Clients only learn the members, the current order and the squad camera.
/// </summary>
public sealed partial class HeroSquad : ISquad
{
    /// <summary>Setting free roam ticks the squad at once, and that tick may set an order again.</summary>
    private const int MaxTickDepth = 2;

    private readonly PlayerGo _playerGo;
    private readonly LevelGo _levelGo;
    private readonly List<Entry> _members = [];

    /// <summary>On a client: members whose characters have not all arrived yet.</summary>
    private readonly List<SyncedObjectId> _pendingMembers = [];

    // Orders.
    private readonly StateRequestData?[] _activeStates = new StateRequestData?[(int)OrderRequestSource.COUNT];
    private StateRequestData? _lastServerSentData;
    private float _timeSinceLastStateChange;
    private float _standOffUpdateTimer;
    private int _tickDepth;

    // The attack order and its marker.
    private CharacterGo? _attackOrderTarget;
    private bool _hasAttackOrder;
    private int _lastInteractionId = -1;
    private SpriteDrawer? _targetSprite;
    private float _clientSideTargetSizeAnim;

    // Formations; server only.
    private readonly List<Entry>[] _ranksCache =
    [
        [],
        [],
        [],
    ];
    private readonly List<Vec2> _formationTargetCache = [];
    private Pattern _defaultPattern = new("", "", 0);
    private Pattern _columnPattern = new("", "", 0);
    private bool _mirroredDirections;

    // The path; server only, and null until the squad is configured.
    private readonly SquadPosition _futurePos = new();
    private PathSequence? _squadPath;
    private PathSequence.Trolley _squadTrolley = PathSequence.Trolley.None;
    private Entry? _frontMostHero;
    private AStar? _lastPathfinder;
    private int _lastPathfinderGeneration = -1;
    private Vec2 _spawnCenter;
    private Vec2 _destCenter;
    private Vec2 _destForward;
    private Vec2 _destSize;

    // Automatic encounters.
    private AutoEncounterState _autoEncounterState;
    private bool _anyoneHasSpottedTarget;
    private float _combatModeBucket;

    public HeroSquad(PlayerGo playerGo, LevelGo levelGo)
    {
        _playerGo = playerGo;
        _levelGo = levelGo;
        _activeStates[(int)OrderRequestSource.Default] = new StateRequestData();
        TargetSharing = new TargetSharingComponent(this, playerGo);
    }

    public TargetSharingComponent TargetSharing { get; }
    public CombatMaths.TeamId Team => _playerGo.Team;

    /// <summary>In squad order. Dead heroes stay members.</summary>
    public List<Entry> Entries => _members;
    public IEnumerable<CharacterGo> Members => _members.Select(entry => entry.Hero);
    public int NumMembers => _members.Count;
    public int NumberAlive => GetNumAliveHeroes();
    public CharacterGo? AnyHero => _members.Count > 0 ? _members[0].Hero : null;
    public CharacterGo? AnyAliveHero => _members.Find(IsAlive)?.Hero;
    public CharacterGo? FrontMostHero => _frontMostHero?.Hero;
    public PathSequence? Path => _squadPath;
    public PathSequence.Trolley SquadTrolley => _squadTrolley;

    private bool IsServer => _playerGo.IsServer;
    private GameModeBase GameMode => _playerGo.LevelScene.GameMode;
    private Vec2 TeamDirection => GameMode.GetTeamDirectionVector(Team);

    /// <summary>Sets the members and builds their formations. Server only.</summary>
    public void Init(List<CharacterGo> heroes)
    {
        _mirroredDirections = GameMode.GetMirrorWorld(Team);
        SetHeroes(heroes);
        _columnPattern = CreateColumnPattern(false);
        if (FindMatchingPattern(true) is { } setup)
        {
            Log.Squad.Log($"Picked formation {setup.Config} for player {_playerGo.DisplayName}'s squad");
            _defaultPattern = CreateFromDesignedPattern(setup);
            return;
        }
        Log.Squad.Warning("Unable to find formation for selected team. Using auto-formation.");
        _defaultPattern = CreateAutoPattern();
    }

    public void SetHeroes(List<CharacterGo> heroes)
    {
        foreach (var hero in heroes)
        {
            _members.Add(new Entry(hero, _members.Count));
            hero.SetSquad(this);
        }
    }

    public int GetNumAliveHeroes()
    {
        var count = 0;
        foreach (var entry in _members)
        {
            if (IsAlive(entry))
                count++;
        }
        return count;
    }

    public CharacterGo? GetRandomHero() =>
        _members.FindAll(IsAlive) is { Count: > 0 } living ? living[Rng.Range(0, living.Count)].Hero : null;

    public CharacterGo? GetHeroClosestToPos(Vec2 pos) =>
        _members.Where(IsAlive).MinBy(entry => MathTools.DistanceSq(entry.Hero.Position, pos))?.Hero;

    public CharacterGo? HeroWithId(Proto.CharacterTypeId id) => _members.Find(entry => entry.Hero.TypeId == id)?.Hero;

    // Heroes use their special abilities when their player says so.
    public void TriggerSpecialAbilityCooldown(CharacterGo? target) { }

    public bool IsSpecialAbilityCooldownReady(CharacterGo? target) => true;

    /// <summary>Sends the living heroes back to respawn points.</summary>
    public void Recall()
    {
        _playerGo.AssertIsServer();
        CancelAttackOrder();
        foreach (var hero in Members)
        {
            if (!Exists(hero) || hero.IsDead())
                continue;
            var position = Vec2.Zero;
            if (GameMode.PickRandomRespawnPoint(hero.Team, hero.Position, ref position))
                hero.JumpToPosition(position, true);
            else
                Log.Squad.Error($"Unable to find recall position for SID {hero.SyncedObjectId}");
        }
    }

    public void KillSquad(string debugReason)
    {
        Log.Squad.Log($"KillSquad {Team}: {debugReason}");
        _playerGo.AssertIsServer();
        foreach (var hero in Members)
        {
            if (Exists(hero))
                hero.DieOnServer(null, CombatMaths.TeamId.None, debugReason, true);
        }
    }

    public void Tick()
    {
        if (_tickDepth >= MaxTickDepth)
            return;
        _tickDepth++;
        try
        {
            if (_squadPath is not null)
                TickMovement();
            TargetSharing.Tick();
            UpdateSquadCoords();
            TickAttackOrder();
            if (!IsServer)
                return;
            UpdateSquadCameraServer();
            UpdateSquadOrderReleaseFallback();
            _timeSinceLastStateChange += Dt.Fixed;
        }
        finally
        {
            _tickDepth--;
        }
    }

    public void Update()
    {
        if (!IsServer)
            UpdateSquadCameraClient();
        if (DebugGlobals.ShowSquadState)
            DebugDrawState();
    }

    private void TickMovement()
    {
        if (_levelGo.PathFinder != _lastPathfinder || _levelGo.PathFinder.DistanceMapGeneration != _lastPathfinderGeneration)
            RecalcSquadPath();
        UpdateFormation();
        if (CurrentState == StateType.FreeRoam)
            TickFreeRoam();
        else if (CurrentState == StateType.StandOff)
            TickStandOff();
        TickAutoEncounters();
    }

    private void TickFreeRoam()
    {
        UpdateFormationChanges();
        TickRubberBanding();
        UpdateFuturePos();
    }

    private static bool IsAlive(Entry entry) => entry.Hero.IsActiveAndNotDead();

    /// <summary>Only these members count for the squad's movement, so that a straggler does not hold it back.</summary>
    private static bool IsWithSquad(Entry entry) => entry.HasBeenInCamera && IsAlive(entry);
}
