/*
 * Shows one special event at a time and closes itself once that event is over. The event comes
 * from a caller of Setup, from a bookmark in OnInit, or from the active event in FillUnseen, and
 * CurrentEvent holds it from then on. OnUpdate checks each frame whether the event is live: if so
 * it keeps areas and missions up to date, otherwise it leaves the panel. Inventory changes rebuild
 * the missions between OnInit and OnDestroyed.
 */
using Brightoak.UI;
using Proto;
using Proto.Player.Progress;
using static LocalizationEntries;
using Event = Proto.SpecialEvents.Types.Event;

/// <summary>The map of a special event, with its areas and its daily missions.</summary>
public partial class EventPanel : MainMenuPanelBase
{
    public sealed class EventsPanelBookmark : MainMenuScene.MainMenuSubPanelBookmark
    {
        public Vec2 CenterPos { get; init; }
        public string EventId { get; init; } = "";
    }

    private LocalizedRichText _titleText = null!;
    private UiRect _mapContentRoot = null!;
    private AsyncImageLoader _mapImageLoader = null!;
    private EventPointsBox _eventCurrencyTopBar = null!;
    private LeaderboardButton _eventCurrencyLeaderboardButton = null!;

    public Event? CurrentEvent { get; private set; }
    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.EventMap;

    private static Player Player => Init.Instance.Player;
    private static MetaGameTools Rules => Player.MetaGame;
    private static long CurrentTime => Player.ServerTimeRaw;
    /// <summary>
    /// Looks the event up again by its id, so validity follows the current rules and not the stored
    /// copy. No event, no entry or no time range all count as not live.
    /// </summary>
    private bool IsLive =>
        CurrentEvent is not null && Rules.GetEventModeItemById(CurrentEvent.Id)?.TimeValidity?.IsInRange(CurrentTime) == true;

    public void Setup(string eventId) => Setup(Rules.GetEventModeItemById(eventId));

    public void Setup(Event? item)
    {
        // An unknown id arrives here as null and leaves the panel as it is. The same event again
        // is skipped too, which spares a reload of the map.
        if (item is null || item.Id == CurrentEvent?.Id)
            return;

        CurrentEvent = item;
        _titleText.Show(AppTexts.MetaGame(item.Title));
        _eventCurrencyLeaderboardButton.SetShown(item.EventCurrencyLeaderboards.Count > 0);
        // Only the first leaderboard gets a button; with an empty list the button was hidden just
        // above.
        if (item.EventCurrencyLeaderboards is [var board, ..])
            _eventCurrencyLeaderboardButton.Setup(item.Id, board);
        _eventCurrencyTopBar.SetEventCurrencyType(item.BonusMeterCurrencyType);
        _mapImageLoader.LoadSpriteByAddress(Globals.GetEventMapImageAddress(item.MapImage), true, FitMapToImage);
        PopulateMap();
        SetupDailyMissions();
    }

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        Player.InventoryChangedEvent += SetupDailyMissions;
        _missionCompletedBadge.AddNewGetter(static () => Rules.HasAnyPendingCollectQuests(QuestCategory.Event) ? 1 : 0);
        if (bookmark is EventsPanelBookmark stored)
        {
            // The scroll position can be restored before the image loads, because FitMapToImage
            // changes the size of the content and not its position.
            _mapContentRoot.AnchoredPosition = stored.CenterPos;
            Setup(stored.EventId);
        }

        // The order of the test matters: Consume runs only if this panel is the current one, so
        // another panel being on top leaves the completed side quest pending.
        if (menuScene.GetCurrentPanel() == this && Player.Pending.CompletedSideQuest.Consume())
            PopStack();
    }

    public override void OnEnter()
    {
        _refresher.AllowRetry();
        if (CurrentEvent is not { } item || Player.Inventory.NewItems?.NewSpecialEvents.Contains(item.Id) != true)
            return;

        // Marks the event as seen, so that the info modal opens by itself only on the first visit.
        Rules.ConsumeNewItems(new() { NewSpecialEvents = { item.Id } });
        OnInfoButtonClick();
    }

    public override MainMenuScene.MainMenuSubPanelBookmark? StoreBookmark() =>
        CurrentEvent is null ? null : new EventsPanelBookmark { CenterPos = _mapContentRoot.AnchoredPosition, EventId = CurrentEvent.Id };

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.Energy;
        _topBarPosition = new Vec2(20, 35);
    }

    protected override bool FillUnseen()
    {
        Setup(Rules.GetCurrentActiveSpecialEventMode());
        return false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsLive)
        {
            // The result of a climb arrives when the map already shows again.
            if (_shownBestFloor != BestFloor)
                PopulateMap();
            UpdateAreas();
            UpdateMissions();
        }
        // After a battle the panel has the focus for some frames before it gets its event back.
        else if (IsCurrentlyInFocus && _menuScene is not null)
            LeaveEndedEvent();
    }

    protected override void OnDestroyed()
    {
        // Pairs with the subscription in OnInit. The null checks cover a teardown in which the
        // player is already gone.
        Init.Instance?.Player?.InventoryChangedEvent -= SetupDailyMissions;
        base.OnDestroyed();
    }

    private void FitMapToImage()
    {
        // Enlarges the map until it covers the panel in both directions, but never shrinks it. A
        // panel of 1080 x 1920 and an image of 1000 x 1600 give the ratios 1.08 and 1.2, so the
        // map becomes 1200 x 1920. A width of zero means there is no size to divide by.
        var size = _mapImageLoader.Image.NativeSize;
        if (size.x > 0)
            _mapContentRoot.SizeDelta = size * MathF.Max(1, MathF.Max(Root.Size.x / size.x, Root.Size.y / size.y));
    }

    private void OnInfoButtonClick() => EventInfoModal.Open().Setup(CurrentEvent!);

    private static void OnCloudInfoButtonClick() => CloudBattleInfoModal.Open();

    private void LeaveEndedEvent()
    {
        // An event that has yet to start can be looked at.
        if (CurrentEvent is { } item && Rules.GetEventModeItemById(item.Id)?.TimeValidity?.From.Seconds > CurrentTime)
            return;

        MessageBoxSmallModal.Open().SetLocalizedTitle(MSG_EVENT_OVER_TITLE).SetLocalizedMessage(MSG_EVENT_OVER);
        // Leaving the panel also ends the calls from OnUpdate, which would otherwise open the
        // message again while the panel has the focus.
        PopStack();
        Player.RequestUpdateEventProgress();
    }
}
