/*
 * Matches the slides of a carousel to the player model: the Refresh methods add slides for what
 * has appeared and remove those whose source is gone. RefreshFallback comes last, since it goes by
 * the number of slides the others have left. OnUpdate watches for progress whose time has run out
 * and requests new data, and the answer leads back to RefreshVisuals if the component still
 * exists. One flag per kind of request holds back repeats until the data is good again or
 * AllowProgressRequests clears it. Build has to come first, because it creates the carousel.
 */
using Brightoak.UI;
using Proto;
using Proto.LiveOps;
using Proto.Player.Progress;

/// <summary>Keeps the carousel's banners in step with the player model, and asks the server for fresh progress when some has expired.</summary>
public class MainMenuBanner : Component, ITemplate
{
    public const float Height = BannerKit.SlideHeight + Carousel.DotsHeight;

    private readonly List<EventBanner> _eventBanners = [];
    /// <summary>
    /// The order of insertion matters: GetDefaultSelectedBanner takes the first banner that fits,
    /// so the one added earliest wins.
    /// </summary>
    private readonly OrderedDictionary<string, MiniEventTimedBanner> _miniEventBanners = [];
    private readonly Dictionary<string, AdTimedBanner> _dailyBonusAdBanner = [];
    private readonly Dictionary<string, AdTimedBanner> _adBanners = [];
    private Carousel _carousel = null!;
    private BonusCalendarBanner? _bonusCalendarBanner;
    private DummyBanner? _fallbackBanner;
    private bool _carouselInitialized;
    /// <summary>
    /// Shared by FocusOnBanner, which sets it, and SetAutoPlayLockCarousel, which alone can release
    /// it.
    /// </summary>
    private bool _autoPlayLock;

    // These stay set after a request that failed or changed nothing, or it would be repeated every frame.
    private bool _pendingInProgress;
    private bool _pendingAdBannerInProgress;

    private static Player Player => Init.Instance.Player;
    private static MetaGameTools MetaGame => Player.MetaGame;

    public void Build(UiRect root) => _carousel = root.Sized(Theme.ScreenWidth, Height).Widget<Carousel>().Stretch();

    public void RefreshVisuals()
    {
        RefreshAdBanners();
        RefreshBonusCalendar();
        RefreshEvents();
        RefreshMiniEvents();
        RefreshFallback();
        if (_carouselInitialized)
            return;

        // Init runs once, after the first round of slides, so that the slide to start on can be
        // chosen among them. Later refreshes leave the selection to the carousel.
        _carouselInitialized = true;
        _carousel.Init(GetDefaultSelectedBanner());
    }

    /// <summary>Lets progress requests that came to nothing be made once more.</summary>
    public void AllowProgressRequests()
    {
        // A running sequencer may still hold one.
        if (!Init.Instance.GameActions.IsRunning)
            _pendingInProgress = _pendingAdBannerInProgress = false;
    }

    /// <summary>Also marks the dots of the banners that have news.</summary>
    public int GetBadgeNewCount()
    {
        var total = _bonusCalendarBanner is { } calendar ? Count(calendar, calendar.Badge) : 0;
        foreach (var banner in _miniEventBanners.Values)
            total += Count(banner, banner.Badge);
        foreach (var banner in _eventBanners)
            total += Count(banner, banner.Badge);
        return total;

        // Badges with 2, 0 and 1 new items add up to 3 and give their dots the variants 1, 0 and
        // 1. The dot is written for zero as well, which takes back an earlier mark.
        int Count(Component banner, ZQBadge badge)
        {
            _carousel.SetDotsVariantIndex(banner.Object, badge.NewCount > 0 ? 1 : 0);
            return badge.NewCount;
        }
    }

    /// <summary>Brings the special event into view for a tutorial, and holds it there.</summary>
    public void FocusOnBanner(UIElementId bannerId)
    {
        if (bannerId != UIElementId.ElementMainmenuBannerSpecialEvent || _eventBanners.Count == 0)
            return;

        // A started event is preferred, but any event banner will do for the tutorial. The lock
        // set below lasts until SetAutoPlayLockCarousel(false) is called.
        _carousel.SetFocusToSlide((GetStartedEventBanner() ?? _eventBanners[0]).Object, true);
        _autoPlayLock = true;
    }

    public void SetAutoPlayLockCarousel(bool setLocked) => _autoPlayLock = setLocked;

    /// <summary>
    /// The order of preference is a calendar with news, a started event, a mini event with news,
    /// then the first mini event. The result is null if none of these is there, for example with ad
    /// banners alone.
    /// </summary>
    public SceneObject? GetDefaultSelectedBanner() =>
        _bonusCalendarBanner is { Badge.NewCount: > 0 }
            ? _bonusCalendarBanner.Object
            : GetStartedEventBanner()?.Object
                ?? (
                    _miniEventBanners.Values.FirstOrDefault(static banner => banner.Badge.NewCount > 0)
                    ?? _miniEventBanners.Values.FirstOrDefault()
                )?.Object;

    public EventBanner? GetStartedEventBanner() => _eventBanners.Find(static banner => banner.IsInState(BaseTimedBanner.ModeState.Started));

    public void OnEventBannerClick(SpecialEvents.Types.Event eventItem)
    {
        // A tap on the banner has passed this same check in EventBanner.OnClick, but other callers
        // of this public method may not have. Opening the panel relies on a GameModePanel among
        // the parents.
        if (Player.Inventory.HasUnlockedFeatureWithToastText(FeatureId.SpecialEvent, "event_locked"))
            Object.GetInParents<GameModePanel>()!.OpenEventPanel(eventItem);
    }

    protected override void OnUpdate()
    {
        if (!_pendingInProgress && HasStaleMiniEvent())
            RequestMiniEvents();
        if (!_pendingAdBannerInProgress && HasExpiredAdBanner())
        {
            // Set before the call, so that the callback has the last word on the flag even if it
            // runs at once.
            _pendingAdBannerInProgress = true;
            Player.RequestUpdateAdBannerUpdate(() =>
            {
                _pendingAdBannerInProgress = HasExpiredAdBanner();
                RefreshIfAlive();
            });
        }

        // An open modal pauses the carousel only while it is open, because it is asked for each
        // frame and not stored in the lock.
        _carousel.SetAutoPlayLock(_autoPlayLock || Init.Instance.IsModalOpen());
    }

    private static bool HasStaleMiniEvent()
    {
        var events = Player.GameProgress.MiniEvent;
        for (var i = 0; i < events.Count; i++)
        {
            // Comparing with false leaves out events without a validity, for which the expression
            // is null.
            if (events[i].TimeValidity?.IsInRange(Player.ServerTimeRaw) == false)
                return true;
        }

        return false;
    }

    private static bool HasExpiredAdBanner()
    {
        var banners = Player.GameProgress.AdBanners?.Progress;
        // If there is no list, the comparison with a null count is false and the loop is skipped.
        // A banner without a validity does not count as expired either, since null < 0 is false.
        for (var i = 0; i < banners?.Count; i++)
        {
            if (banners[i].TimeValidity?.TimeTillRange(Player.ServerTimeRaw) < 0)
                return true;
        }

        return false;
    }

    private void RequestMiniEvents()
    {
        _pendingInProgress = true;
        Player.RequestUpdateMiniEventProgress(() =>
        {
            // Has to be settled before the refresh: RefreshMiniEvents sends a request whenever the
            // flag is clear and CheckPendingMiniEvent holds, so simply clearing it here could
            // chain one request to the next.
            _pendingInProgress = HasStaleMiniEvent() || MetaGame.CheckPendingMiniEvent();
            RefreshIfAlive();
        });
    }

    private void RefreshIfAlive()
    {
        if (Exists(this))
            RefreshVisuals();
    }

    private T AddSlide<T>()
        where T : Component, ITemplate, new()
    {
        var banner = _carousel.Content.Widget<T>();
        _carousel.AddSlide(banner.Object);
        return banner;
    }

    private void RemoveSlides<T>(IDictionary<string, T> banners, Func<string, bool> isGone)
        where T : Component
    {
        // ToList collects the ids first, because the loop removes entries from the very dictionary
        // whose keys are being read.
        foreach (var id in banners.Keys.Where(isGone).ToList())
        {
            _carousel.RemoveSlide(banners[id].Object);
            banners.Remove(id);
        }
    }

    private void RefreshAdBanners()
    {
        var todays = MetaGame.GetDailyBonusAdBanners();
        // The setting only stops daily banners from being added. Those already shown still leave
        // through the removal below once they drop out of today's list.
        if (!Player.GameProgress.DisableNewPlayerMiniEvent)
            AddMissing(todays, _dailyBonusAdBanner);
        RemoveSlides(_dailyBonusAdBanner, id => !todays.Exists(banner => banner.Id == id));
        // Adding and removing use the same IsGone test, or a banner without progress would be
        // added and taken away again in each refresh.
        AddMissing(MetaGame.GetActiveAdBanners().Where(static banner => !IsGone(banner.Id)), _adBanners);
        RemoveSlides(_adBanners, IsGone);

        static bool IsGone(string id) => MetaGame.GetAdBannerProgressById(id) is null;

        void AddMissing(IEnumerable<AdBanner> banners, Dictionary<string, AdTimedBanner> shown)
        {
            // The filter runs lazily, one banner at a time, so a second banner with the same id
            // finds the first already entered and is skipped.
            foreach (var banner in banners.Where(banner => !shown.ContainsKey(banner.Id)))
                (shown[banner.Id] = AddSlide<AdTimedBanner>()).Setup(banner);
        }
    }

    private void RefreshBonusCalendar()
    {
        if (MetaGame.ShowBonusCalendarBanner())
            (_bonusCalendarBanner ??= AddSlide<BonusCalendarBanner>()).Setup();
        else if (_bonusCalendarBanner is not null)
        {
            _carousel.RemoveSlide(_bonusCalendarBanner.Object);
            _bonusCalendarBanner = null;
        }
    }

    private void RefreshEvents()
    {
        // Without any event the old banners stay, to say that theirs has ended.
        var events = MetaGame.GetEventBannersToShow(true);
        if (events.Count == 0)
            return;

        // Banners are reused by position and set up again each time. With two banners and three
        // events, the first two get new content and a third is added.
        for (var i = 0; i < events.Count; i++)
        {
            if (i == _eventBanners.Count)
                _eventBanners.Add(AddSlide<EventBanner>());
            _eventBanners[i].Setup(events[i], OnEventBannerClick);
        }

        // The range is a copy of the surplus, which lets the loop remove from the list itself.
        // With three banners and one event, it holds the second and third.
        foreach (var banner in _eventBanners[events.Count..])
        {
            _eventBanners.Remove(banner);
            _carousel.RemoveSlide(banner.Object);
        }
    }

    private void RefreshMiniEvents()
    {
        if (!_pendingInProgress && MetaGame.CheckPendingMiniEvent())
            RequestMiniEvents();

        RemoveSlides(_miniEventBanners, static id => MetaGame.GetMiniEventProgressById(id) is null);
        foreach (var progress in Player.GameProgress.MiniEvent)
        {
            // The last condition upholds what MiniEventTimedBanner.Setup takes for granted, that
            // the progress leads to a mini event. Banners already shown are not set up again.
            if (
                progress.Category != MiniEventCategory.Invalid
                && !_miniEventBanners.ContainsKey(progress.MiniEventId)
                && MetaGame.GetMiniEventsFromProgress(progress) is not null
            )
                (_miniEventBanners[progress.MiniEventId] = AddSlide<MiniEventTimedBanner>()).Setup(progress);
        }
    }

    private void RefreshFallback()
    {
        // The fallback counts as a slide itself. Alone it makes the count 1, so neither branch
        // runs; a real banner raises the count to 2, and the fallback goes.
        if (_carousel.SlideCount == 0 && Player.MetaGameSetup.FallbackBanner is { } presentation)
            (_fallbackBanner = AddSlide<DummyBanner>()).Setup(presentation);
        else if (_carousel.SlideCount > 1 && _fallbackBanner is not null)
        {
            _carousel.RemoveSlide(_fallbackBanner.Object);
            _fallbackBanner = null;
        }
    }
}
