using CharacterAssets;
using Proto;
using Ticker;
using AppGameConfiguration = Proto.Vantor.AppConfiguration.Types.Game;
using TrophyBonus = Proto.Config.TrophyProgress.Types.Item.Types.Bonus;

/// <summary>
/// A participant of a battle, human or bot. The server owns its squad, hand and mana; a client mirrors them and turns its user's input
/// into commands.
/// </summary>
public sealed partial class PlayerGo : NetworkBehaviour, ITickable
{
    private const float InterestRadius = 3000;

    private LevelGo _levelGo = null!;
    private Tutorial.TutorialState _tutorial = null!;
    private Proto.Player.Inventory? _inventory;
    private TrophyBonus? _trophyBonus;
    private string _displayLocName = "";
    private string _botTemplateId = "";
    private bool _hasStarted;

    // Mana and spells. The filled slots of the hand always come first.
    private readonly NewSpellAsset?[] _assignedSpells = new NewSpellAsset?[SPELL_SLOTS];
    private readonly Queue<NewSpellAsset> _spellQueue = [];
    private readonly List<SpellVfxHandler> _runningSpellsVfx = [];
    private List<SpellTypeId> _initialSpells = [];
    private NewSpellAsset? _nextSpell;
    private bool _assignedSpellsChanged;
    private float _manaCharge;

    /// <summary>On a client: the price of the casts that are on their way to the server. It does not know of them yet.</summary>
    private float _manaOnItsWay;

    // Heroes and recall. Each side counts its own recalls.
    private float _heroChargeSpeed;
    private float _serverRecallOrderCooldown;
    private float _serverRecallOrderCooldownTarget;
    private ReplicatedTimer _clientRecallOrderCooldown = NewRecallClock(0);
    private int _recallsUsed;
    private int _lastInteractionId = -1;

    // The drag that the player reports, so that opponents see its preview. Spell and ability drags share the position and the cost.
    private SpellTypeId _syncDraggingSpellId;
    private CharacterTypeId _syncDraggingHeroSpecialId;
    private Vec2 _syncDraggingSpellTargetPos;
    private Vec2 _syncDraggingSpellRenderPos;
    private bool _syncDraggingSpellCostMet;
    private bool _syncDraggingSpellFlipY;
    private bool _syncDraggingSpellIsVisible;
    private bool _syncDraggingHeroSpecialValidAim;
    private bool _syncDraggingHeroSpecialIsVisible;

    private readonly HashSet<int> _loggedFaults = [];
    private float _emoteAllowance = MaxEmotesAtOnce;
    private float _lastEmoteAt;

    private InactivityForfeitTrigger? _inactivityForfeit;

    public PlayerGo() => UserActivityTimer = new UserActivityTimer(this);

    public LevelGo LevelGo => _levelGo;
    public ClientLevelScene? ClientLevelScene => LevelScene as ClientLevelScene;
    public HeroSquad Squad { get; private set; } = null!;
    public CameraOperatorGo? CameraOperator { get; private set; }
    public CombatMaths.TeamId Team { get; set; } = CombatMaths.TeamId.Enemies;

    /// <summary>The path-finder island on which the player's team spawns; -1 if unknown.</summary>
    public int MainPathfinderIsland { get; set; } = -1;
    public bool HeroesAlwaysRun { get; private set; }

    /// <summary>Server only.</summary>
    public Proto.Api.GameServerStartArgs.Types.Player? StartArgs { get; set; }
    public string PlayerKey => StartArgs?.PlayerId ?? "";
    public bool Developer => StartArgs?.Developer ?? false;

    public bool IsBot { get; set; }
    public Proto.Config.BotGameplayPersonalityTemplates.Types.TemplateRefDef? BotTemplate { get; set; }

    /// <summary>Lets the client's bot play the local player even where the game mode has no auto-play.</summary>
    public bool ClientUseBotInArena { get; set; }

    public string DisplayName { get; private set; } = "Not set";
    public int DisplayLevel { get; private set; } = -1;
    public PlayerIconId DisplayPlayerIcon { get; private set; }
    public PlayerIconFrameId DisplayPlayerIconFrame { get; private set; }
    public string DisplayClanName { get; private set; } = "";
    public string DisplayClanBanner { get; private set; } = "";
    public bool HideClan { get; private set; }

    public AppGameConfiguration.Types.FogOfWar? FogOfWarConfiguration { get; private set; }
    public bool FowIsEnabled => FogOfWarConfiguration?.Enabled ?? false;

    /// <summary>The part of the map that the local player sees. The client scene writes it every frame.</summary>
    public Rect ClientsLastVisibleCameraRect { get; set; }
    public Rect CameraRectForAutoPlay => IsServer ? CameraOperator!.CameraController.CurrentCameraRect : ClientsLastVisibleCameraRect;

    /// <summary>Every client receives every player.</summary>
    public override SyncCircle SyncCircle => SyncCircle.Inf;

    /// <summary>The area whose objects are sent to this player's client.</summary>
    public SyncCircle CameraCircle => new(Squad.SquadCenterPosition, InterestRadius);

    public Proto.Player.Inventory? Inventory
    {
        get
        {
            AssertIsServer();
            return _inventory;
        }
    }

    public TrophyBonus? TrophyBonus
    {
        get
        {
            AssertIsServer();
            return _trophyBonus;
        }
    }

    internal bool IsPaused => _levelGo.CurrentPauseMode != LevelGo.PauseMode.NotPaused;

    private GameModeBase GameMode => LevelScene.GameMode;

    public void SetInventory(Proto.Player.Inventory? inventory)
    {
        AssertIsServer();
        _inventory = inventory;
    }

    public void SetTrophyBonus(TrophyBonus? bonus)
    {
        AssertIsServer();
        _trophyBonus = bonus;
    }

    public void SetAppGameConfiguration(AppGameConfiguration? configuration)
    {
        AssertIsServer();
        FogOfWarConfiguration = configuration?.FogOfWar;
    }

    public void SetUpHeroesAlwaysRun() => HeroesAlwaysRun |= _levelGo.GameMode?.Descriptor?.UsesHeroesAlwaysRun() == true;

    /// <summary>Looks up the island of the team's spawn point. Call it once the team is set.</summary>
    public void SetUpMainPathfinderIsland()
    {
        var cell = LevelGo.ToPathFinderTile(GameMode.GetTeamSpawnPoint(Team));
        if (_levelGo.PathFinder is { } grid && grid.IsValidCoordinate(cell))
            MainPathfinderIsland = grid.IslandId(cell);
    }

    public void SetCameraOperator(CameraOperatorGo? cameraOperator) => CameraOperator = cameraOperator;

    public void SetPlayerName(string name)
    {
        DisplayName = name;
        Object.Name = $"{(IsLocalPlayer ? "Local player " : "Remote player")} ({name}) Client [{ClientId}] SID [{SyncedObjectId}]";
    }

    /// <summary>An empty key keeps the plain name. The server, which has no texts, only passes the key on.</summary>
    public void SetLocalizedPlayerName(string key)
    {
        _displayLocName = key;
        if (key.Length > 0 && IsClient)
            SetPlayerName(LocalizationGlobals.GetLocalizedPlayerName(key).GetLocalizedString());
    }

    public void SetPlayerLevel(int level) => DisplayLevel = level;

    public void SetPlayerClanName(string name) => DisplayClanName = name;

    public void SetPlayerClanBanner(string banner) => DisplayClanBanner = banner;

    public void SetPlayerHideClan(bool hide) => HideClan = hide;

    public void SetPlayerIcon(PlayerIconId icon) => DisplayPlayerIcon = icon;

    public void SetPlayerIconFrame(PlayerIconFrameId frame) => DisplayPlayerIconFrame = frame;

    public override void OnNetworkSetup()
    {
        _levelGo = FindFirstSyncedObjectOfType<LevelGo>() ?? throw new InvalidOperationException("A player needs a level");
        Squad = new HeroSquad(this, _levelGo);
        Squad.CreateStuff();
        _tutorial = new Tutorial.TutorialState(IsServer);
    }

    protected override void OnStart()
    {
        var initialRecallCooldown = Interactions?.InitialRecallCooldown ?? 0;
        if (IsServer)
        {
            _manaCharge = GameMode.Modifiers.GameRules.InitialMana;
            _serverRecallOrderCooldownTarget = initialRecallCooldown;
        }
        else
            _clientRecallOrderCooldown = NewRecallClock(initialRecallCooldown);
        _hasStarted = true;
    }

    public bool ShouldTick() => Exists(this) && Object.ActiveInHierarchy && _hasStarted;

    public void Tick()
    {
        if (IsPaused)
            return;
        Squad.Tick();
        TickBot();
        if (IsClient)
        {
            _clientRecallOrderCooldown.Tick(Dt.Fixed);
            return;
        }
        GiveMana(GameMode.Modifiers.GameRules.ManaGenerationSpeed * ManaChargeModifier * Dt.Fixed);
        _serverRecallOrderCooldown = MathF.Min(_serverRecallOrderCooldown + Dt.Fixed, _serverRecallOrderCooldownTarget);
        if (_heroChargeSpeed > 0)
            AddHeroCharge(_heroChargeSpeed * Dt.Fixed);
    }

    protected override void OnUpdate()
    {
        if (IsClient)
        {
            Squad.UpdatePendingMembers();
            UpdateDragReportTimeouts();
            if (!IsLocalPlayer)
                UpdateMirroredDrag();
            RemoveFinishedSpellEffects();
        }
        if (!IsPaused)
            Squad.Update();
        UpdateBot();
        UserActivityTimer.Update();
        _inactivityForfeit?.Update();
    }
}
