/*
 * Runs the menu's home page and leads from it to the other panels. OnWake hooks up the mode
 * buttons, whose clicks look up a sibling panel and push it onto this column's stack, for some
 * modes only once the feature is unlocked. OnStart gives the badges their counting functions and
 * subscribes RefreshVisuals to the player's inventory, a link that OnDestroyed cuts. OnUpdate
 * follows the window size and the event button, while ShowPanel and HidePanel swap another panel
 * with the middle row.
 */
using Brightoak.UI;
using Proto;

/// <summary>The home panel, from which the player reaches every game mode, the banners and the settings.</summary>
public partial class GameModePanel : MainMenuPanelBase
{
    private const float SlideDistance = 800;
    private const float SlideSeconds = 0.8f;

    public CampaignModeBanner CampaignBanner = null!;
    public ChestInfo MissionChest = null!;
    public UiRect ScaledMainScreenRectTransform = null!;
    public ScalingButton ArenaButton = null!;

    private MainMenuBanner _mainMenuBanner = null!;
    private SceneObject _expeditionAndQuestsAndDungeonPanel = null!;
    private ExpeditionNavigationButton _expeditionButton = null!;
    private DungeonNavigationButton _elementalDungeonButton = null!;
    private QuestsNavigationButton _questsButton = null!;
    private ZQBadge _dailyLoginBonusBadge = null!;
    private ScalingButton _eventButton = null!;
    private ZQBadge _eventBadge = null!;
    private ZQBadge _inboxBadge = null!;
    private ZQBadge _settingsBadge = null!;
    private ArenaModeBanner _arenaModeBanner = null!;
    /// <summary>
    /// Starts as an empty rectangle, so the first update with a root at least one unit wide or high
    /// rescales the page.
    /// </summary>
    private Rect _lastSceneRect;
    /// <summary>
    /// Kept so that OnDestroyed unsubscribes from the very player that OnStart subscribed to; null
    /// if the panel never started.
    /// </summary>
    private Player? _player;

    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Gamemode;

    public ScratchBonusPanel ScratchPanel { get; private set; } = null!;
    public MainMenuBanner MainMenuBanner => _mainMenuBanner;

    public CampaignPanel CampaignAnimRoot => Sibling<CampaignPanel>();
    public ArenaModePanel ArenaAnimRoot => Sibling<ArenaModePanel>();
    public ExpeditionPanel ExpeditionAnimRoot => Sibling<ExpeditionPanel>();
    public ElementalDungeonPanel ElementalDungeonAnimRoot => Sibling<ElementalDungeonPanel>();
    public QuestsPanel QuestsAnimRoot => Sibling<QuestsPanel>();
    public AlmanacPanel AlmanacAnimRoot => Sibling<AlmanacPanel>();

    public CampaignPanel PrepareCampaignPanel() => CampaignAnimRoot;

    public void OpenEventPanel(SpecialEvents.Types.Event eventItem)
    {
        var panel = Sibling<EventPanel>();
        panel.Setup(eventItem);
        PushStack(panel);
    }

    /// <summary>Shows a panel in place of the row of expeditions, quests and dungeon.</summary>
    public void ShowPanel(SceneObject panel)
    {
        // Must precede the activation: the Completed handler of a slide begun in HidePanel would
        // otherwise switch the panel off again.
        Tween.KillOf(panel.Transform, true);
        panel.SetActive(true);
        _expeditionAndQuestsAndDungeonPanel.SetActive(false);
    }

    /// <summary>Takes away a panel that covers the row of expeditions, quests and dungeon, and brings that row in.</summary>
    public void HidePanel(SceneObject panelToHide, bool animated, float delay)
    {
        _expeditionAndQuestsAndDungeonPanel.SetActive(true);
        if (!animated)
        {
            panelToHide.SetActive(false);
            return;
        }

        // The slide is measured inside the scaled content, so the scale is divided out: at 0.8 the
        // distance becomes 800 / 0.8 = 1000.
        var distance = SlideDistance / ScaledMainScreenRectTransform.LocalScale.x;
        // Anchored positions stay right if the window is resized meanwhile.
        var leaving = panelToHide.Rect;
        var origin = leaving.AnchoredPosition;
        Tween.AnchoredPosition(leaving, origin with { x = distance }, SlideSeconds).Delayed(delay).Eased(Ease.InBack).Completed += () =>
        {
            // The panel goes back to its old place only once it is inactive, so the next ShowPanel
            // finds it there and no jump is seen.
            panelToHide.SetActive(false);
            leaving.AnchoredPosition = origin;
        };

        var row = _expeditionAndQuestsAndDungeonPanel.Rect;
        Tween.KillOf(row, true);
        // Read after the kill, because this position becomes the one where the row comes to rest.
        var target = row.AnchoredPosition;
        row.AnchoredPosition = target with { x = -distance };
        // Overlaps the leaving panel: with no delay that one moves from 0 to 0.8 s and the row
        // from 0.56 to 1.36 s.
        Tween.AnchoredPosition(row, target, SlideSeconds).Delayed(delay + 0.56f).Eased(Ease.OutBack);
    }

    public void RescaleUI() => ScaledMainScreenRectTransform.FitAboveBottomBar();

    /// <summary>
    /// Can run before OnInit, so nothing here may need the menu scene, as PushStack does.
    /// </summary>
    public override void OnEnter()
    {
        base.OnEnter();
        _mainMenuBanner.AllowProgressRequests();
        RefreshVisuals();
        MissionChest.UpdateChestProgress(0);
    }

    public override void OnVisibilityChanged(bool visible)
    {
        base.OnVisibilityChanged(visible);
        _expeditionButton.RefreshVisual();
    }

    /// <summary>
    /// Replaces the base class's sum over tabs, so a badge counts towards this panel's total only
    /// if it is added here.
    /// </summary>
    public override int GetBadgeNewCount() =>
        _mainMenuBanner.GetBadgeNewCount()
        + _expeditionButton.Badge.NewCount
        + _elementalDungeonButton.Badge.NewCount
        + _arenaModeBanner.Badge.NewCount
        + _settingsBadge.NewCount
        + _inboxBadge.NewCount;

    public override int GetBadgeInfoCount() => _expeditionButton.Badge.InfoCount + _questsButton.Badge.InfoCount;

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems | TopBar.Boxes.Energy;
        CampaignBanner.Setup(this);
        ArenaButton.OnClick.Add(OnArenaButton);
        // The panel is looked up at the click, not here; Sibling throws if it finds none.
        _expeditionButton.SetOnClickCallback(() => PushIfUnlocked(ExpeditionAnimRoot, FeatureId.Expedition, "expedition_locked"));
        _elementalDungeonButton.SetOnClickCallback(() =>
            PushIfUnlocked(ElementalDungeonAnimRoot, FeatureId.ElementalDungeon, "elementaldungeon_locked")
        );
        _questsButton.SetOnClickCallback(() => PushStack(QuestsAnimRoot));
    }

    protected override void OnStart()
    {
        var player = _player = Init.Instance.Player;
        _dailyLoginBonusBadge.AddNewGetter(() => player.MetaGame.IsDailyLoginBonusAvailable() ? 1 : 0);
        _eventBadge.AddNewGetter(() => _mainMenuBanner.GetStartedEventBanner()?.Badge.NewCount ?? 0);
        _inboxBadge.AddNewGetter(() => player.InboxItemCount);
        SupportDeskWrapper.Instance?.UpdatePendingMessageCount();
        _settingsBadge.AddNewGetter(static () => SupportDeskWrapper.Instance?.MessageCount ?? 0);
        player.InventoryChangedEvent += RefreshVisuals;
        RefreshVisuals();
    }

    protected override void OnUpdate()
    {
        _eventButton.SetShown(_mainMenuBanner.GetStartedEventBanner() is not null);
        // _lastSceneRect stays as it is while the change is under one unit both ways, so small
        // steps add up: of three steps of 0.4, the third makes 1.2 and rescales.
        var change = Root.Size - _lastSceneRect.Size;
        if (MathF.Abs(change.x) < 1 && MathF.Abs(change.y) < 1)
            return;

        _lastSceneRect = Root.Rect;
        RescaleUI();
    }

    protected override void OnDestroyed()
    {
        _player?.InventoryChangedEvent -= RefreshVisuals;
        base.OnDestroyed();
    }

    private static void OnClickDailyLoginBonusButton()
    {
        if (Init.Instance.Player.Inventory.HasUnlockedFeatureWithToastText(FeatureId.DailyBonus, "daily_login"))
            DailyLoginBonusModal.Open().Setup();
    }

    private void RefreshVisuals()
    {
        var player = Init.Instance.Player;
        // Dims under the same two conditions that OnArenaButton tests at the click, so change them
        // together.
        ArenaButton.SetDimmed(!player.IsMultiplayerEnabled || !player.Inventory.HasUnlockedFeature(FeatureId.ArenaMenu));
        _mainMenuBanner.RefreshVisuals();
        // Set up by the first refresh that finds the feature unlocked; after that only its state
        // is refreshed.
        if (ScratchPanel.IsSetUp)
            ScratchPanel.RefreshState();
        else if (player.Inventory.HasUnlockedFeature(FeatureId.DailyBonus))
            ScratchPanel.Setup(MissionChest, this);
    }

    private void OnArenaButton()
    {
        if (Init.Instance.Player.IsMultiplayerEnabled)
            PushIfUnlocked(ArenaAnimRoot, FeatureId.ArenaMenu, "arena_locked");
        else
            ZQFloatingTextManager.Instance?.ShowCurrentlyDisabled();
    }

    private void PushIfUnlocked(MainMenuPanelBase panel, FeatureId feature, string toastId)
    {
        if (Init.Instance.Player.Inventory.HasUnlockedFeatureWithToastText(feature, toastId))
            PushStack(panel);
    }
}
