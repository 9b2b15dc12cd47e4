/*
 * Turns seasons, event areas, campaign areas and event currencies into board parameters and opens
 * LeaderboardModal with them on a tap. Most Setup overloads end in the one that takes two
 * parameter sets, which clears the button, registers OnClick again and stores the current and
 * previous board. Clear also drops callbacks from AddOnClickCallback, so these have to be added
 * after such a Setup.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using static Proto.SpecialEvents.Types;
using Params = LeaderboardModal.Params;

/// <summary>A button of 96 x 96 that opens the board that it has been set up with.</summary>
public class LeaderboardButton : Component, ITemplate
{
    private ScalingButton _button = null!;
    private Params? _currentLeaderBoardParams;
    private Params? _previousLeaderBoardParams;

    /// <summary>
    /// Null passes through, so a missing season yields a button without a board.
    /// </summary>
    public static Params? SeasonToBoardParams(Proto.Config.Season? season) =>
        season is null
            ? null
            : new()
            {
                BoardId = season.Id,
                BoardPayoutId = season.TrophyLeaderboardPayoutId,
                LocalizedTitle = UI_ARENA_TROPHIES,
            };

    /// <summary>
    /// Joins event and area into one board id: event "spring" and area 3 give "spring:3".
    /// </summary>
    public static Params AreaToBoardParams(string eventId, AreaScheduler area) =>
        new()
        {
            BoardId = $"{eventId}:{area.Id}",
            BoardPayoutId = area.GetLeaderBoardPayoutId(),
            LocalizedTitle = area.GetLocalizedTitle(),
        };

    public void Build(UiRect root) =>
        _button = root.Sized(96, 96).CaptionedButton("icon_crown", AppTexts.General("ui:hub_leaderboards"), OnClick);

    /// <summary>The callback lasts until the next <see cref="Clear"/>.</summary>
    public void AddOnClickCallback(Action action) => _button.OnClick.Add(action);

    public void EnableButton(bool enable) => _button.Enabled = enable;

    public void SetButtonTitle(LocalizationGlobals.LocalizedKey title) => _button.CaptionLabel().Show(title);

    /// <summary>Does nothing outside a special event.</summary>
    public void Setup(GameModeContext context)
    {
        // If the event or its area is not found, the method returns early and leaves boards and
        // visibility as they were; it does not hide the button.
        if (
            context is not { ContextType: GameModeContextType.SpecialEventContext, SpecialEventParams: { } place }
            || Init.Instance.MetaGame.GetEventAreaSchedulerByAreaId(place.EventId, (int)place.AreaId) is not { } area
        )
            return;

        Setup(place.EventId, area);
        this.SetShown(true);
    }

    /// <summary>The board of a campaign area outside events, which starts over with each season.</summary>
    public void Setup(Campaign.Types.Area area) =>
        Setup(
            new Params
            {
                BoardId = Init.Instance.Player.GameConfiguration.Season.GetAreaBoardId(area),
                BoardPayoutId = area.LeaderboardPayoutId,
                LocalizedTitle = area.LocalizedTitle,
            },
            null
        );

    /// <summary>
    /// Unlike the other overloads this replaces the current board alone. The previous board and the
    /// click handlers, callbacks included, stay as they are.
    /// </summary>
    public void Setup(string eventId, AreaScheduler area) => _currentLeaderBoardParams = AreaToBoardParams(eventId, area);

    public void Setup(string eventId, Event.Types.EventCurrencyLeaderboard board) =>
        Setup(
            new Params
            {
                BoardId = board.GetLeaderBoardId(eventId),
                BoardPayoutId = board.LeaderboardPayoutId,
                LocalizedTitle = UI_EC_LEADERBOARD,
            },
            null
        );

    public void Setup(Params? current, Params? previous)
    {
        // Build has already registered OnClick, so without clearing first a tap would open the
        // modal twice.
        Clear();
        _button.OnClick.Add(OnClick);
        _currentLeaderBoardParams = current;
        _previousLeaderBoardParams = previous;
    }

    public void SetupSeasonButton(LeaderboardModal.ELeaderboardTabs selectedTab)
    {
        var seasons = Init.Instance.Player.GameConfiguration.Season;
        var current = SeasonToBoardParams(seasons?.CurrentSeason);
        // The assignment is skipped when there is no current season. The tab is set on the current
        // board alone, as the previous one is passed along just for comparison in the same modal.
        current?.SelectedTab = selectedTab;
        Setup(current, SeasonToBoardParams(seasons?.PreviousSeason));
    }

    public void Clear()
    {
        _button.OnClick.Clear();
        _currentLeaderBoardParams = null;
        _previousLeaderBoardParams = null;
    }

    public void OnClick()
    {
        // A null board or an empty id makes the tap do nothing, which is the state after Clear.
        if (_currentLeaderBoardParams is { BoardId.Length: > 0 } current)
            LeaderboardModal.Open().Setup(current, _previousLeaderBoardParams);
    }
}
