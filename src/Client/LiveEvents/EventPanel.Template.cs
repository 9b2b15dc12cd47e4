/*
 * Builds the screen of the event map: a scrolling map, the title and buttons that stay in place
 * over it, and the daily missions panel at the bottom. Build only creates the controls and stores
 * them in fields; Setup and OnInit of the same class fill them, so Build has to run before either.
 */
using Brightoak.UI;
using static LocalizationEntries;

public partial class EventPanel : ITemplate
{
    public void Build(UiRect root)
    {
        Fullscreen = true;
        // Seen only until the map is loaded, whatever its landscape.
        root.Stretch().Wash(Theme.Violet);
        var view = root.Box("View");
        view.Blocker();
        // The height of 1900 holds only until the image has loaded. FitMapToImage then sizes this
        // box, and the image stretches with it.
        _mapContentRoot = view.Box("Map").Sized(Theme.ScreenWidth, 1900).At(Anchor.Bottom);
        var scroller = view.Object.Add<ScrollView>();
        scroller.Content = _mapContentRoot;
        scroller.Movement = ScrollMovement.Clamped;
        _mapImageLoader = _mapContentRoot.AsyncImage(0).Stretch();

        // From here on the controls are children of root, not of the scrolled view, so they stay
        // put while the map moves.
        root.EdgeShade(Anchor.Top, 260);
        root.Ribbon(null, out _titleText, Tone.Purple, 520).At(Anchor.Top, 0, -98);
        _eventCurrencyTopBar = root.Widget<EventPointsBox>().At(Anchor.TopLeft, 14, -20);
        root.IconButton("icon_info", ButtonRole.Neutral, 72, OnInfoButtonClick).At(Anchor.TopLeft, 22, -100);
        root.IconButton("icon_people", ButtonRole.Neutral, 72, OnCloudInfoButtonClick).At(Anchor.TopLeft, 22, -184);
        _eventCurrencyLeaderboardButton = root.Widget<LeaderboardButton>().At(Anchor.TopRight, -18, -92);
        CloseButton = root.IconButton("icon_back", ButtonRole.Danger, 96).At(Anchor.BottomLeft, 24, 110);
        BuildMissions(root);
    }

    // Slid down, only the button at its top stays on the screen.
    private void BuildMissions(UiRect root)
    {
        _dailyMissionsPanel = root.Panel(PanelStyle.Violet, 10).Sized(720, 650).Padding(16, 10, 16, 16).At(Anchor.Bottom);
        // Starts slid down. The panel stays anchored to the bottom edge, so changing the pivot
        // alone moves it.
        _dailyMissionsPanel.Pivot = _missionPanelHiddenPivot;
        // Keeps taps and drags on the panel from reaching the map behind it.
        _dailyMissionsPanel.Object.Get<UiImage>()!.CatchesPointer = true;
        var button = _dailyMissionsPanel
            .Button(ButtonRole.Primary, UI_DAILY_MISSIONS, OnDailyMissionsPanelButtonClicked, icon: "icon_scroll")
            .Sized(460, 78);
        _missionCompletedBadge = button.Face().Badge(false);
        _dailyMissionsPanel.ScrollList(out var rows, 6);
        rows.Padding(0, 4, 0, 0);
        _missionTemplate = rows.Widget<DailyMissionBar>();
        _missionsDoneText = rows.EmptyNote(AppTexts.General("live:missions_done"));
        var footer = _dailyMissionsPanel.Box("Footer").Height(64);
        _newMissionsInTimer = footer.Timer(UI_NEW_MISSIONS_IN, width: 300);
        _lastMissionsText = footer.Body(AppTexts.General("live:last_missions"));
    }
}
