/*
 * Shows the dungeon that is open now, or a closed notice with a countdown when there is none.
 * Setup is the centre: it picks the dungeon and the cleared floors, stores them in _dungeon and
 * _floorsCleared, and then fills the regular rows, the deeper rows and the boost badges. It runs
 * on start, from FillUnseen, after a paid reset and when OnUpdate sees that _refreshTime has come.
 * Scrolling is only requested through _pendingSetScroll and is done in OnUpdate once the panel is
 * visible. The inventory event is subscribed in OnStart and must be released in OnDestroyed.
 */
using Brightoak.Rules;
using Brightoak.UI;
using Proto;
using static Proto.ElementalDungeonsClientSetup.Types;

/// <summary>The dungeon of the day: ten floors that are climbed in order, and below them the deeper floors.</summary>
public partial class ElementalDungeonPanel : MainMenuPanelBase
{
    private const int RegularFloors = PlayerRules.RegularDungeonFloors;

    private static readonly InventoryTransactionType[] s_modifierIncludeIn = [InventoryTransactionType.ElementalDungeon];

    private readonly List<DungeonFloorElement> _regularDungeonFloors = [];
    private UiImage _todaysElementalTypeImage = null!;
    private UiRect _dungeonFloorElementParent = null!;
    private LocalizedRichText _dungeonTitleText = null!;
    private AsyncImageLoader _background = null!;
    private ClockTimer _openClockTimer = null!;
    private ClockTimer _closedClockTimer = null!;
    private UiRect _openContentRoot = null!;
    private UiRect _closedContentRoot = null!;
    private DungeonFloorElement _dungeonFloorTemplate = null!;
    private BoostBadge _boostBadge = null!;
    private bool _pendingSetScroll;
    /// <summary>
    /// Stays 0 until the first Setup, which keeps OnUpdate idle until then.
    /// </summary>
    private long _refreshTime;
    private DungeonSet? _dungeon;
    /// <summary>
    /// Floors are cleared in order, so this count is also the zero-based index of the next regular
    /// floor to beat.
    /// </summary>
    private int _floorsCleared;

    public IReadOnlyList<DungeonFloorElement> Floors => _regularDungeonFloors;
    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.ElementalDungeon;

    private static Player Player => Init.Instance.Player;
    private static MetaGameTools Rules => Player.MetaGame;

    /// <summary>When the dungeon changes next. The server's information may be several days old.</summary>
    public static long NextRefreshTime()
    {
        var tomorrow = Player.ElementalDungeonInfo.TomorrowTimeStamp;
        // Whole days are added until the time lies after now. With the server time two and a half
        // days past tomorrow, the division gives 2 and the result is tomorrow plus 3 days; at
        // exactly tomorrow it is tomorrow plus 1.
        var overdue = Player.ServerTimeRaw - tomorrow;
        return overdue < 0 ? tomorrow : tomorrow + (overdue / GameCalendar.Day + 1) * GameCalendar.Day;
    }

    public void Setup()
    {
        var info = Player.ElementalDungeonInfo;
        // Once the stored day has ended, tomorrow's dungeon takes over, and the cleared count
        // starts at 0 because the saved progress belongs to the ended day.
        var isCurrent = Player.ServerTimeRaw < info.TomorrowTimeStamp;
        _refreshTime = NextRefreshTime();
        _dungeon = Rules.GetElementalDungeonSet(isCurrent ? info.TodaysDungeon : info.TomorrowsDungeon);
        _floorsCleared = isCurrent ? (int)(Player.GameProgress.ElementalDungeon?.CompletedFloors ?? 0) : 0;
        ToggleDisplay();
        if (_dungeon is not { } dungeon)
            return;

        SetupRegularFloors(dungeon);
        SetupDeeperFloors(dungeon);
        ShowBoosts();
        _pendingSetScroll = true;
    }

    public override bool ShowsEnergyInUpperPosition() => true;

    public override void OnEnter() => _pendingSetScroll = true;

    protected override bool FillUnseen()
    {
        if (Player.Inventory.HasUnlockedFeature(FeatureId.ElementalDungeon))
            Setup();
        return false;
    }

    protected override void OnStart()
    {
        Player.InventoryChangedEvent += OnInventoryChanged;
        Setup();
    }

    protected override void OnUpdate()
    {
        if (!IsVisible || _refreshTime < 1)
            return;
        if (_pendingSetScroll && _dungeon is not null)
            ScrollToCurrentFloor();
        if (Player.ServerTimeRaw >= _refreshTime)
            Setup();

        // Read after a possible Setup, so the timers count towards the new change and don't show a
        // time that has run out.
        var timeLeft = _refreshTime - Player.ServerTimeRaw;
        _openClockTimer.UpdateTimer(timeLeft);
        _closedClockTimer.UpdateTimer(timeLeft);
        _deeperDungeonClockTimer.UpdateTimer(timeLeft);
    }

    protected override void OnDestroyed()
    {
        // Init or its player may already be gone at shutdown, and then there is nothing to detach
        // from.
        Init.Instance?.Player?.InventoryChangedEvent -= OnInventoryChanged;
        base.OnDestroyed();
    }

    private static void OnElementalDungeonInfoClicked() => ElementalDungeonInfoModal.Open();

    private void ToggleDisplay()
    {
        var element = _dungeon?.ElementalType ?? ElementalType.Neutral;
        _openContentRoot.SetShown(_dungeon is not null);
        _closedContentRoot.SetShown(_dungeon is null);
        _background.Image.PreserveAspect = _dungeon is null;
        var brightness = _dungeon is null ? 1 : 0.5f;
        // The picture is dimmed to half behind the floor list, while its alpha is kept as it was.
        _background.Image.Color = new Color(brightness, brightness, brightness, _background.Image.Color.a);
        _background.LoadSpriteByAddress(Globals.GetElementalBg(element));
        if (_dungeon is not null)
            Init.Instance.LoadSpriteFromAddress(
                _todaysElementalTypeImage,
                Globals.GetElementSpriteAddressByType(element, TokenType.Essence)
            );
        _visibleResourceBoxes = _dungeon is null ? TopBar.Boxes.None : TopBar.Boxes.Energy;
        _menuScene?.RefreshTopBar();
    }

    private void SetupRegularFloors(DungeonSet dungeon)
    {
        _dungeonTitleText.Show(
            LocalizationEntries.UI_ELEMENT_DUNGEON,
            LocalizationGlobals.GetLocalizedKey(dungeon.ElementalType).GetLocalizedString()
        );
        _regularDungeonFloors.ShowRows(
            _dungeonFloorTemplate,
            dungeon.Floors.Take(RegularFloors).Index(),
            (row, floor) =>
            {
                // With three floors cleared, indexes 0 to 2 are open and done, index 3, shown as
                // floor 4, is open but not yet beaten, and the rest are locked.
                row.Setup(floor.Index + 1, floor.Index <= _floorsCleared, floor.Index < _floorsCleared, dungeon.ElementalType, floor.Item);
                row.SetOnClick(() => PlayLevel(dungeon, floor.Item, floor.Index + 1));
            }
        );
    }

    private void ShowBoosts()
    {
        ShowBoost(_boostBadge, ModifierType.EssenceMultiplier);
        ShowBoost(_fragmentBoostBadge, ModifierType.SoulFragments);
    }

    private static void ShowBoost(BoostBadge badge, ModifierType type)
    {
        badge.Setup(Rules.GetActiveModifierByType(type, s_modifierIncludeIn));
        badge.Show(true, true);
    }

    private void PlayLevel(DungeonSet dungeon, FloorData floorData, int floor)
    {
        // Built before the energy check so that OnRecharged starts the floor that was tapped, even
        // if Setup has changed _dungeon meanwhile.
        var config = GameplayConfig.CreateElementalDungeon(
            dungeon.ElementalType,
            dungeon.SegmentedLevelPath,
            floor,
            dungeon.Id,
            floorData,
            TagsOf(dungeon, floorData)
        );
        if (Player.Energy() >= Rules.GetElementalDungeonEnergyCost(floor))
            ModeScreens.StartBattle(config);
        else
            OutOfEnergyModal.Open(OnRecharged, true, null);

        void OnRecharged()
        {
            // A stone's energy can arrive after the player has left.
            if (Exists(this) && _menuScene?.GetCurrentPanel() == this)
                ModeScreens.StartBattle(config);
        }
    }

    /// <summary>
    /// The dungeon's tags come first and the floor's own after them: "a" and "b" with a floor's "c"
    /// give "a,b,c".
    /// </summary>
    private static string TagsOf(DungeonSet dungeon, FloorData floorData) =>
        string.Join(",", dungeon.SegmentTags.Concat(floorData.SegmentTags));

    private void ScrollToCurrentFloor()
    {
        // With the regular floors cleared, the target is the deeper floor after the leading ones
        // marked CompletedPrevious: two of those give index 2, and Min keeps five of five on the
        // last row. Otherwise it is the next regular floor. An empty list gives index -1, for
        // which ElementAtOrDefault returns null, and nothing scrolls.
        Component? row =
            _floorsCleared == RegularFloors && _deeperFloorElements.Count > 0
                ? _deeperFloorElements[
                    Math.Min(DeeperProgress.TakeWhile(static floor => floor.CompletedPrevious).Count(), _deeperFloorElements.Count - 1)
                ]
                : _regularDungeonFloors.ElementAtOrDefault(Math.Min(_floorsCleared, _regularDungeonFloors.Count - 1));
        _pendingSetScroll = false;
        if (row is not null)
            TrySetScrollPosition(row.Object.Rect);
    }

    private void TrySetScrollPosition(UiRect floorElementRect)
    {
        if (_dungeonFloorElementParent.ScrollPositionOf(floorElementRect) is (var position, IsInView: false))
            Tween.AnchoredPosition(_dungeonFloorElementParent, position, 0.5f);
    }
}
