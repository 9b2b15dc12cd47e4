/*
 * Shows one category of quests at a time, as bars under three tabs, with a points bar for daily
 * and weekly quests and a countdown to the next refresh. What is on display follows from
 * _currentTab, which SetTab changes, and from the inventory, which RefreshVisuals and SyncPoints
 * read. An inventory change redraws the bars at once, but collected points first fly to the points
 * bar and are added by the effect's callback. SyncPoints ends those flights and sets the bar to
 * the inventory's count.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using QuestInfo = Proto.Player.Inventory.Types.QuestInfo;

/// <summary>The daily, weekly and campaign quests.</summary>
public class QuestsPanel : MainMenuPanelBase, ITemplate
{
    /// <summary>In the order of the tabs.</summary>
    private static readonly QuestCategory[] s_categories = [QuestCategory.Daily, QuestCategory.Weekly, QuestCategory.Campaign];

    private readonly List<QuestBar> _questBars = [];
    /// <summary>
    /// Tickets of the flights that OnCollected started. They stay here until KillFlyingPoints runs,
    /// also when a flight has ended by then.
    /// </summary>
    private readonly List<uint> _flyingPointsTickets = [];
    private readonly QuestRefresher _refresher = new();
    private UiTabs _tabs = null!;
    private ScrollView _questsParent = null!;
    private QuestBar _questBarTemplate = null!;
    private QuestPointsProgressBar _pointsProgressBar = null!;
    private UiRect _topPanelRectTransform = null!;
    private UiRect _emptyNote = null!;
    private ClockTimer _refreshTimer = null!;
    private QuestCategory _currentTab = QuestCategory.Daily;
    private Player? _player;

    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Quests;
    public IReadOnlyList<QuestBar> Bars => _questBars;

    private static MetaGameTools Rules => Init.Instance.MetaGame;
    private QuestInfo? CurrentInfo => Rules.GetQuestInfo(_currentTab);
    private bool HasPointsBar => _currentTab != QuestCategory.Campaign;

    public void Build(UiRect root)
    {
        var body = Page(UI_QUESTS, tone: Tone.Purple);
        _tabs = body.Tabs(UI_QUESTS_DAILY, UI_QUESTS_WEEKLY, UI_QUESTS_CAMPAIGN);
        // The tab's index is looked up in s_categories, so the labels above and that array must
        // keep the same order.
        _tabs.Changed.Add(index => SetTab(s_categories[index], false));
        _topPanelRectTransform = body.Panel(PanelStyle.Violet, 0).Padding(8, 10, 8, 4);
        _pointsProgressBar = _topPanelRectTransform.Widget<QuestPointsProgressBar>();
        _questsParent = body.ScrollList(out var list, 10, PanelStyle.Shade);
        _questBarTemplate = list.Widget<QuestBar>();
        _emptyNote = list.EmptyNote(AppTexts.General("live:no_quests"));
        _refreshTimer = body.Timer(UI_REFRESHES_IN, width: 270);
    }

    public void SetTab(QuestCategory newTab, bool force)
    {
        if (newTab == _currentTab && !force)
            return;

        // Set before the tab is selected: if Select raises Changed, the nested SetTab finds the
        // tab already current and returns.
        _currentTab = newTab;
        _tabs.Select(Array.IndexOf(s_categories, newTab));
        _topPanelRectTransform.SetShown(HasPointsBar);
        _questsParent.Stop();
        _questsParent.Content!.AnchoredPosition = Vec2.Zero;
        RefreshVisuals();
        SyncPoints();
    }

    public void RefreshVisuals()
    {
        var info = CurrentInfo;
        SetQuestBars(info);
        // Without info the comparison with null is false, so the timer is hidden then, just as for
        // a time of 0.
        if (info?.RefreshTime > 0)
            _refreshTimer.Show(false, UI_REFRESHES_IN);
        else
            _refreshTimer.Hide(false);
    }

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        _player = Init.Instance.Player;
        _player.InventoryChangedEvent += OnInventoryChanged;
        // Zip pairs tabs and categories by position, and each getter captures its own category, so
        // a tab's badge counts that tab's quests whichever one is open.
        foreach (var (tab, category) in _tabs.Tabs.Zip(s_categories))
            tab.Badge.AddInfoGetter(() => Rules.GetPendingCollectionQuestsCount(category));
        // Forced, because _currentTab starts as Daily and SetTab would otherwise return before
        // drawing anything.
        SetTab(QuestCategory.Daily, true);
    }

    public override void OnEnter()
    {
        // Forgets the last requested time, so that entering again can repeat a request that didn't
        // move the refresh time. One that is still waiting for its reply keeps blocking.
        _refresher.AllowRetry();
        // Leaves the current tab only if none of its quests can be collected, and takes the first
        // category in tab order that has something. If there is none, the fallback is the current
        // tab and SetTab returns at once.
        if (!Rules.HasAnyPendingCollectQuests(_currentTab))
            SetTab(s_categories.FirstOrDefault(HasSomethingToCollect, _currentTab), false);
        // Needed here as well, since SetTab does nothing when the tab stays the same.
        SyncPoints();
    }

    public override void OnLeave() => SyncPoints();

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The pattern fails both for missing info and for a refresh time of 0, so neither leads to
        // a countdown or a request.
        if (!IsVisible || _player is null || CurrentInfo is not { RefreshTime: not 0 } info)
            return;

        var left = info.RefreshTime - _player.ServerTimeRaw;
        _refreshTimer.UpdateTimer(Math.Max(left, 0));

        // This holds on every update until a new refresh time arrives. QuestRefresher drops the
        // repeats, because it remembers the time it has asked for.
        if (left <= 1)
            _refresher.Request(this, info.RefreshTime, SyncPoints);
    }

    protected override void OnDestroyed()
    {
        _player?.InventoryChangedEvent -= OnInventoryChanged;
        base.OnDestroyed();
    }

    /// <summary>
    /// True for a quest to collect or for a points reward that is reached and not yet taken. With
    /// 50 points and rewards at 20 and 60, of which 20 is taken, the points give nothing: 20 is in
    /// RewardsCollected and 60 is too high. A missing reward list counts as none.
    /// </summary>
    private static bool HasSomethingToCollect(QuestCategory category) =>
        Rules.GetQuestInfo(category) is { } info
        && (
            Rules.HasAnyPendingCollectQuests(category)
            || Rules
                .GetPointQuestRewards(category)
                ?.Any(reward => reward.PointsRequirement <= info.Points && !info.RewardsCollected.Contains(reward.PointsRequirement))
                == true
        );

    private void OnInventoryChanged()
    {
        // The points bar is left alone when the count has grown, as flights may still bring the
        // difference: with 30 on the bar and 40 in the inventory, 10 are on their way. Only a
        // lower count makes it sync.
        RefreshVisuals();
        // Any reply may bring the next day's quests, not only the one to a refresh.
        if (HasPointsBar && CurrentInfo?.Points < _pointsProgressBar.CurrentPointCount)
            SyncPoints();
    }

    /// <summary>Lists what can be collected first, then the active quests by their progress.</summary>
    private void SetQuestBars(QuestInfo? questInfo)
    {
        // Collected quests disappear from the campaign but stay at the end of the daily and weekly
        // lists. Quests without a definition or goal are left out. The sort is stable, so quests
        // that rank equal keep the order of the inventory.
        var quests = (questInfo?.Quests ?? [])
            .Where(quest => _currentTab != QuestCategory.Campaign || quest.State != QuestState.RewardCollected)
            .Where(static quest => Rules.GetQuestDefinition(quest.Id)?.Goal is not null)
            .OrderBy(static quest =>
                quest.State switch
                {
                    QuestState.PendingCollect => 0,
                    QuestState.Active => 1,
                    _ => 2,
                }
            )
            .ThenByDescending(static quest => quest.State == QuestState.Active ? QuestBar.GetProgressPercent(quest) : 0)
            .ToList();
        _questBars.ShowRows(_questBarTemplate, quests, (bar, quest) => bar.Setup(quest, _currentTab, OnCollected));
        _emptyNote.SetShown(quests.Count == 0);
    }

    private void OnCollected(QuestBar questBar)
    {
        // The pattern also fails when the definition is missing, so only a positive number of
        // points starts a flight.
        if (Rules.GetQuestDefinition(questBar.DisplayedQuest!.Id)?.Points is not (> 0 and int points))
            return;

        _flyingPointsTickets.Add(
            FlyingObjectManager.Instance.PlayEffect(
                FlyingObjectManager.EObjectType.QuestPoints,
                questBar.RewardWorldPoint,
                _pointsProgressBar.FlyingPointsTarget,
                points,
                _ => _pointsProgressBar.AddPoints(points)
            )
        );
    }

    private void KillFlyingPoints()
    {
        foreach (var ticket in _flyingPointsTickets)
            FlyingObjectManager.Instance.StopEffect(ticket, true);
        _flyingPointsTickets.Clear();
    }

    /// <summary>Ends the flights and shows the server's count.</summary>
    private void SyncPoints()
    {
        // The flights must end before Setup, so that its count has the last word over anything
        // that stopping them does to the bar.
        KillFlyingPoints();
        if (HasPointsBar && CurrentInfo is { } info)
            _pointsProgressBar.Setup(info.Points, _currentTab);
    }
}
