/*
 * Drives the screen on which a battle's heroes and spells are chosen. It keeps a working loadout,
 * shows the battle's name, recommended power and rules, and holds the callback for the battle's
 * start. The chained setters fill the fields, then OnStart lays out and populates the panel. From
 * there OnUpdate works frame by frame: a rebuild after an inventory change, a few more cards, the
 * slide and the two power counters. The battle's filter decides how many heroes and spells fit,
 * and _stored decides whether closing stores again.
 */
using Brightoak.UI;
using Proto;
using Proto.Ad;
using static LocalizationEntries;
using static LocalizationGlobals;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using PanelState = Proto.LoadoutModalState.Types.State;
using Synergy = Proto.Synergies.Types.Synergy;

/// <summary>The editor in which the player picks heroes and spells before every battle. Its setters may be called in any order before its first frame.</summary>
public partial class LoadoutV2Modal : Modal
{
    /// <summary>
    /// Written into a battle that names no filter, and looked up again when a battle names an
    /// unknown one.
    /// </summary>
    private const string DefaultFilterId = "default";
    private const int PortraitsPerFrame = 2;

    public LocalizedRichText ArenaName = null!;
    public UiRect TopElementsRoot = null!;
    public TopBar TopBarPanel = null!;
    public ScalingButton PlayLevelButton = null!;
    public LocalizedRichText PlayButtonText = null!;
    public Label PlayButtonEnergyCostText = null!;
    public ScalingButton ShowMostUsedHeroesButton = null!;
    public UiRect HeroPortraitsRoot = null!;
    public UiRect HeroSlotsRoot = null!;
    public UiRect HeroListContainer = null!;
    public ScalingButton ShowHeroes = null!;
    public LocalizedRichText HeroesPowerText = null!;
    public UiRect SpellPortraitsRoot = null!;
    public UiRect SpellSlotsRoot = null!;
    public UiRect SpellListContainer = null!;
    public ScalingButton ShowSpells = null!;
    public LocalizedRichText SpellsPowerText = null!;
    public LocalizedRichText SortText = null!;
    public ScalingButton SortButton = null!;
    public UiRect HeroesAnimRoot = null!;
    public UiRect SpellsAnimRoot = null!;
    public UiRect SortAnimRoot = null!;
    public float AnimTime = 0.5f;

    private readonly Dictionary<ElementalType, int> _elementalEnhancement = [];

    private SceneObject _recommendedPowerParent = null!;
    private Label _recommendedPowerValueText = null!;
    private Label _totalPowerText = null!;
    private LocalizedRichText _elementalStrongText = null!;
    private LocalizedRichText _elementalSuperiorText = null!;
    private SceneObject _loadoutButtonsParent = null!;
    private DropDown _browseLoadoutDropdown = null!;
    private DropDown _elementFilter = null!;
    private DropDown _heroTypeFilter = null!;
    private UiRect _noHeroesWithFilterText = null!;
    private SceneObject _elementalLevelInfoRoot = null!;
    private UiRect _elementalStrongLayout = null!;
    private UiRect _elementalSuperiorLayout = null!;
    private LocalizedRichText _loadoutFilterText = null!;
    private UiRect _gameRulesRoot = null!;
    private LocalizedRichText _gameRulesText = null!;
    private UiRect _synergyTexts = null!;
    private LocalizedRichText _noSynergiesText = null!;
    private LocalizedRichText _hint = null!;
    private LoadoutRow _heroes = null!;
    private LoadoutRow _spells = null!;
    private PowerReadOut _heroPower = null!;
    private PowerReadOut _spellPower = null!;

    private GameplayConfig? _gameplayConfig;
    private Campaign.Types.Area? _areaDef;
    private PanelState _state = PanelState.Normal;
    private PanelState _nextState = PanelState.Normal;
    private LoadoutCard? _leader;
    private LevelLoadout _currentLevelLoadout = new();
    /// <summary>
    /// While this is null, closing the editor stores nothing; otherwise it is what the working
    /// loadout is compared with.
    /// </summary>
    private LevelLoadout? _stored;
    private LoadoutId _loadoutId;
    private bool _changed;
    /// <summary>
    /// The nominal counts hold until ShowRules picks a filter, so the slot limits can be asked for
    /// without a battle. They also remain if not even the default filter is found.
    /// </summary>
    private LevelLoadoutFilter _loadoutFilter = new()
    {
        HeroesCount = Globals.NOMINAL_HERO_COUNT,
        SpellsCount = Globals.NOMINAL_SPELL_COUNT,
    };
    private Action<bool, LevelLoadout, AdRewardRequest?>? _onStartBattle;
    private PlacementId _freePlayPlacementId;
    private float _recommendedPower;
    /// <summary>
    /// Set by the inventory event and read in OnUpdate, so several changes between two frames lead
    /// to one rebuild.
    /// </summary>
    private bool _pendingInventoryUpdate;
    private List<Synergy> _synergiesActive = [];
    private TimelineAnim? _slide;

    public PanelState State => _state;

    /// <summary>
    /// Empty both without a battle and for a battle that has no level, so callers need no null
    /// check.
    /// </summary>
    public string LevelRef => _gameplayConfig?.LevelRef ?? "";

    public bool AllHeroSlotsAssigned => _heroes.IsFull;

    public bool AllSpellSlotsAssigned => _spells.IsFull;

    /// <summary>
    /// False under a filter that allows zero spells, for instance in a battle for heroes alone.
    /// </summary>
    public bool CanSelectSpell => MaxSpellCount() > 0;

    internal GameplayConfig? Battle => _gameplayConfig;

    private static Player Player => Init.Instance.Player;

    private bool HasElementalModifiers => _elementalEnhancement.Count > 0;

    private bool IsCoop => _gameplayConfig?.Mode == GameModeType.CoopCampaign;

    public static LoadoutV2Modal Open() => OpenModal<LoadoutV2Modal>();

    /// <summary>The editor works on a copy.</summary>
    public LoadoutV2Modal SetLoadout(LevelLoadout? loadout)
    {
        // Cloning keeps edits out of the caller's loadout until it is stored. Null starts an empty
        // loadout.
        _currentLevelLoadout = loadout?.Clone() ?? new LevelLoadout();
        // Both marks belong to the loadout that was just replaced. If _stored stayed, closing
        // would compare the new loadout with the old one and could store it without an edit.
        _stored = null;
        _changed = false;
        return this;
    }

    /// <summary>
    /// Null skips the name, recommendation and rules, whose widgets then stay as they are; the
    /// icons and buttons are refreshed either way. ShowRules comes before UpdateButtons, so that
    /// the buttons are updated with the new filter in place.
    /// </summary>
    public LoadoutV2Modal SetGameplayConfig(GameplayConfig? gameplayConfig)
    {
        _gameplayConfig = gameplayConfig;
        if (gameplayConfig is not null)
        {
            ShowBattleName(gameplayConfig);
            ShowRecommendations(gameplayConfig);
            ShowRules(gameplayConfig);
        }
        SetupElementalIcons();
        UpdateButtons();
        return this;
    }

    /// <summary>The callback gets whether the loadout was changed, the loadout, and the reward of an ad that paid for the battle.</summary>
    public LoadoutV2Modal SetCallback(Action<bool, LevelLoadout, AdRewardRequest?>? onStartBattle)
    {
        _onStartBattle = onStartBattle;
        return this;
    }

    public LoadoutV2Modal SetLoadoutId(LoadoutId loadoutId)
    {
        _loadoutId = loadoutId;
        return this;
    }

    public LoadoutV2Modal SetFreePlayAdPlacementId(PlacementId placementId)
    {
        _freePlayPlacementId = placementId;
        return this;
    }

    public bool IsHeroAssigned(CharacterTypeId heroId) => GetHeroIds().Contains(heroId);

    /// <summary>
    /// Empty slots are ruled out first, so the id left in one cannot count as an assigned spell.
    /// </summary>
    public bool IsSpellAssigned(SpellTypeId spellId) => _spells.Slots.Exists(slot => !slot.IsEmpty() && slot.SpellId == spellId);

    public override void OnClosePressed()
    {
        // Must come before the comparison, which reads _currentLevelLoadout and not the slots on
        // the screen.
        ScrapeLoadout();
        // Once "Done" has stored the loadout, what is changed afterwards counts, too.
        if (_stored is not null && !_stored.Equals(_currentLevelLoadout))
            StoreLoadout();
        base.OnClosePressed();
    }

    /// <summary>
    /// Goes through the same path as the close button, so that leaving with "back" also stores late
    /// changes.
    /// </summary>
    public override void OnBackPressed() => OnClosePressed();

    protected override void OnWake() => SetupFilterOptions();

    protected override void OnStart()
    {
        // Paired with the removal in OnDestroyed. Without that, the player, who outlives this
        // modal, would go on calling it and keep it in memory.
        Player.InventoryChangedEvent += OnInventoryChanged;
        base.OnStart();
        PlaceAtRest();
        UpdateButtons();
        PopulatePanel();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The flag waits until this modal has the focus, however many frames that takes.
        if (_pendingInventoryUpdate && HasUiFocus)
            RefreshVisuals();
        FillHiddenLists();
        UpdateSlide();
        _heroPower.Update();
        _spellPower.Update();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The null checks cover a shutdown in which Init or its player is already gone when this
        // modal is destroyed.
        Init.Instance?.Player?.InventoryChangedEvent -= OnInventoryChanged;
    }

    /// <summary>Some cards in each frame, because all at once would hold up the editor's first one.</summary>
    private void FillHiddenLists()
    {
        // The hero list goes first: spells get their share only in a frame in which the call for
        // the heroes returns false. One frame thus never fills both lists.
        if (!_heroes.FillPortraits(PortraitsPerFrame))
            _spells.FillPortraits(PortraitsPerFrame);
    }

    /// <summary>
    /// Asked of the filter on each call and not cached, so a new battle's filter and its co-op
    /// count take effect at once.
    /// </summary>
    private int MaxHeroCount() => _loadoutFilter.GetHeroesCount(IsCoop);

    private int MaxSpellCount() => _loadoutFilter.GetSpellsCount(IsCoop);

    // An inspector on top may be paging through the cards, so they are only rebuilt once it has closed.
    private void OnInventoryChanged() => _pendingInventoryUpdate = true;

    /// <summary>
    /// Picks the title by the first case that fits: the area of the battle's level, the element and
    /// floor of a dungeon, the start floor of the magic tower, and last the name of the mode. A
    /// level whose area is not found falls through to the later cases.
    /// </summary>
    private void ShowBattleName(GameplayConfig battle)
    {
        // Assigned for an empty level as well, so that an area from an earlier battle does not
        // linger.
        _areaDef = battle.LevelRef == "" ? null : World.GetLevelArea(Player.MetaGame.GetLevelByFullLevelRef(battle.LevelRef));
        if (_areaDef is not null)
            ArenaName.Show(_areaDef.LocalizedTitle);
        else if (battle is { Mode: GameModeType.ElementalDungeon, ParamsElementalDungeon: { } dungeon })
        {
            var element = GetLocalizedKey(Player.MetaGame.GetElementalTypeOfDungeon(dungeon.DungeonId)).GetLocalizedString();
            // The key and its floor argument must be chosen by the same test: with HasDeeperFloor
            // both come from the deeper floor, otherwise both from the plain one.
            ArenaName.Show(
                dungeon.HasDeeperFloor ? UI_DEEPER_DUNGEON_FLOOR : UI_ELEMENT_DUNGEON_FLOOR,
                element,
                dungeon.HasDeeperFloor ? dungeon.DeeperFloor : dungeon.Floor
            );
        }
        else if (battle.Mode == GameModeType.MagicTower)
            ArenaName.Show(AppTexts.MetaGame("gm:magic_tower_floor"), Player.MetaGame.GetMagicTowerStartFloor());
        else
            ArenaName.Show(GetLocalizedKey(battle.Mode, battle.ParamsMegaBoss?.ProgressType ?? default));
    }

    private void ShowRecommendations(GameplayConfig battle)
    {
        // Statistics and recommended power need a campaign battle with a level and a difficulty
        // above zero. For other battles the method leaves the fields and texts untouched.
        if (battle is not { Mode: GameModeType.Campaign, LevelRef.Length: > 0, DifficultyOfLevel: > 0 })
            return;

        // The answer arrives later through OnLevelHeroStatReceived; the lines below do not wait
        // for it.
        Player.SessionClient.CampaignGetHeroStat(new() { LevelRef = battle.LevelRef, Difficulty = battle.DifficultyOfLevel }).OnSuccess =
            OnLevelHeroStatReceived;
        _recommendedPower = battle.GetRecommendedMinPowerScore();
        // The cast cuts off the fraction: 1234.9 is shown as 1234.
        _recommendedPowerValueText.Text = ((int)_recommendedPower).ToString();
        _recommendedPowerParent.SetActive(_recommendedPower > 0);
    }

    private void ShowRules(GameplayConfig battle)
    {
        // This writes into the caller's config, which therefore carries the default id from here
        // on.
        if (battle.LoadoutFilterId == "")
            battle.LoadoutFilterId = DefaultFilterId;
        var filter = Player.MetaGame.GetLoadoutFilterById(battle.LoadoutFilterId);
        if (filter is null)
            EngineLog.Write(LogLevel.Error, $"Unknown loadout filter '{battle.LoadoutFilterId}'");
        // Tries the battle's filter, then the default one, then keeps the present one.
        // _loadoutFilter is thus never null, and an unknown id costs a log entry but not the
        // battle.
        _loadoutFilter = filter ?? Player.MetaGame.GetLoadoutFilterById(DefaultFilterId) ?? _loadoutFilter;

        _loadoutFilterText.Object.SetActive(_loadoutFilter.Description != "");
        if (_loadoutFilter.Description != "")
            _loadoutFilterText.Show(AppTexts.MetaGame(_loadoutFilter.Description));
        // The battle's own rule text takes precedence. Without one the box is hidden here and, for
        // a magic tower where a floor above 0 has been reached, shown again below with that best
        // floor.
        _gameRulesRoot.Object.SetActive(battle.GameRuleText != "");
        if (battle.GameRuleText != "")
            _gameRulesText.Show(LocalizedKey.FromFullId(battle.GameRuleText, LocalizationGlobals.LOC_METAGAME_TEXTS));
        else if (battle.Mode == GameModeType.MagicTower && Player.GameProgress.MagicTower is { HighestReachedFloor: > 0 and var floor })
        {
            _gameRulesRoot.Object.SetActive(true);
            _gameRulesText.Show(AppTexts.MetaGame("gm:magic_tower_best"), floor);
        }
    }
}
