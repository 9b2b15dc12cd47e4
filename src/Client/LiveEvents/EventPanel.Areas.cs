/*
 * Keeps one pooled button on the map for each event area the player may see, and handles taps on
 * them. PopulateMap drops the buttons and rebuilds them, while UpdateAreas compares the schedule
 * with the current time and adds, updates or hides single buttons. The dictionary by area id
 * records which buttons are out of the pool, so AddArea and HideArea must keep it in step. A tap
 * goes through OnPoiClicked, which checks the event and the area's times before StartArea opens
 * the right screen.
 */
using Brightoak.UI;
using Brightoak.ZelPooling;
using Proto;
using static LocalizationEntries;
using static Proto.SpecialEvents.Types;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

// The buttons on the map, which follow the server's clock.
public partial class EventPanel
{
    private readonly Dictionary<uint, PoiButton> _areaButtonsByAreaId = [];
    private int _shownBestFloor;

    public IReadOnlyDictionary<uint, PoiButton> AreaButtons => _areaButtonsByAreaId;

    private static int BestFloor => Player.GameProgress.MagicTower?.HighestReachedFloor ?? 0;

    private void PopulateMap()
    {
        _shownBestFloor = BestFloor;
        // HideArea removes from the dictionary, so the keys are copied before the loop.
        foreach (var id in _areaButtonsByAreaId.Keys.ToList())
            HideArea(id);
        UpdateAreas();
    }

    /// <summary>
    /// Needs a current event. Without progress for it nothing is added, since the level at the
    /// start is unknown.
    /// </summary>
    private void UpdateAreas()
    {
        if (Rules.GetEventProgress(CurrentEvent!.Id) is not { } progress)
            return;

        for (var i = 0; i < CurrentEvent.AreaScheduler.Count; i++)
        {
            var area = CurrentEvent.AreaScheduler[i];
            var range = area.PlayerLevelRange;
            // Uses the level at the event's start, so levelling up during the event does not
            // change the areas. An empty range fits everyone, one value is a minimum, and two are
            // inclusive limits: 10 and 20 admit level 20 but not 21.
            var fitsLevel =
                range.Count == 0
                || (range[0] <= progress.PlayerLevelAtStart && (range.Count < 2 || progress.PlayerLevelAtStart <= range[1]));
            // Without a visibility window the comparison with false fails, so the area counts as
            // visible.
            if (!fitsLevel || area.Visible?.IsInRange(CurrentTime) == false)
                HideArea(area.Id);
            else if (_areaButtonsByAreaId.TryGetValue(area.Id, out var button))
                UpdateArea(area, button);
            else
                AddArea(area);
        }
    }

    private void AddArea(AreaScheduler area)
    {
        // If the pool gives no button the area stays out of the dictionary, and the next
        // UpdateAreas tries again.
        if (ZQPoolManager.Get<PoiButton>(Globals.UI_AREA_BUTTON_ASSET_ID) is not { } button)
            return;

        button.Transform.SetParent(_mapContentRoot, false);
        button.Transform.LocalScale = Vec3.One;
        button.Setup(new PoiButton.PoiButtonParams(area));
        button.SetButtonCallback(() => OnPoiClicked(area));
        ShowLock(area, button);
        _areaButtonsByAreaId[area.Id] = button;
    }

    private void HideArea(uint areaId)
    {
        if (!_areaButtonsByAreaId.Remove(areaId, out var button))
            return;

        // Reset before release, because the pool can hand the same button out for another area.
        button.Reset();
        ZQPoolManager.Release(button.Object);
    }

    /// <summary>
    /// An area without a time window has no clock and keeps the lock state that AddArea gave it.
    /// </summary>
    private static void UpdateArea(AreaScheduler area, PoiButton button)
    {
        if (area.TimeValidity is not { } window)
            return;

        var isOpen = window.IsInRange(CurrentTime);
        // The lock is redrawn only when the area opens or closes, and the dialogue check is
        // requested at that same moment.
        if (isOpen != button.IsUnlocked)
        {
            ShowLock(area, button);
            DialogueRunner.Instance?.SetDialogueCheckPending();
        }

        // Counts down to the end while open and to the start before that. With a window from 1000
        // to 2000, time 900 gives 100 and time 1500 gives 500.
        button.UpdateClockTimer((isOpen ? window.To : window.From).Seconds - CurrentTime);
    }

    /// <summary>
    /// The end itself counts as ended. Without a time window the comparison with null is false, so
    /// the area does not end.
    /// </summary>
    private static bool HasEnded(AreaScheduler area) => area.TimeValidity?.To.Seconds <= CurrentTime;

    /// <summary>
    /// An ended area with a leaderboard payout shows the leaderboard image. Otherwise the window
    /// decides, and an area without one is unlocked.
    /// </summary>
    private static void ShowLock(AreaScheduler area, PoiButton button)
    {
        if (HasEnded(area) && area.GetLeaderBoardPayoutId() != "")
            button.SetLockedShowLeaderboardsImage();
        else
            button.SetUnlocked(area.TimeValidity?.IsInRange(CurrentTime) != false);
    }

    /// <summary>
    /// Not a plain check: it also shows a toast when the event is not live.
    /// </summary>
    private bool ValidateCurrentEvent()
    {
        if (!IsLive)
            ZQFloatingTextManager.ShowToastText("event_locked", MSG_EVENT_NOT_LIVE);
        return IsLive;
    }

    /// <summary>
    /// The order of the tests matters: an ended area leads to its leaderboard or a closed notice
    /// before its type is looked at, and one that has not begun shows the wait. Only an open area
    /// reaches the shop or a battle.
    /// </summary>
    private void OnPoiClicked(AreaScheduler area)
    {
        if (!ValidateCurrentEvent())
            return;
        var eventId = CurrentEvent!.Id;
        if (HasEnded(area) && area.GetLeaderBoardPayoutId() == "")
            ZQFloatingTextManager.ShowToastText("event_locked", MSG_EVENT_CLOSED);
        else if (HasEnded(area))
            LeaderboardModal.Open().Setup(LeaderboardButton.AreaToBoardParams(eventId, area), null);
        else if (area.TimeValidity?.From.Seconds - CurrentTime is > 0 and long wait)
            ZQFloatingTextManager.ShowToastText(
                "poi_locked",
                MSG_AREA_UNLOCKED,
                area.GetLocalizedTitle().GetLocalizedString(),
                AppTexts.Duration(wait)
            );
        else if (area.AreaType == AreaType.Shop)
            EventShopModal.Open().Setup(eventId);
        else
            StartArea(
                area.GamePlay,
                new GameModeContext
                {
                    ContextType = GameModeContextType.SpecialEventContext,
                    SpecialEventParams = new() { EventId = eventId, AreaId = area.Id },
                }
            );
    }

    private void StartArea(GameModeGamePlay play, GameModeContext context)
    {
        // Stored before any branch leaves the map.
        _menuScene!.StoreBookmark();
        switch (play.GameMode)
        {
            case GameModeType.Campaign:
                var map = Sibling<MapPanel>();
                map.Setup(
                    new MapPanel.PanelConfig
                    {
                        GameModeType = GameModeType.EventsModeLevel,
                        Context = context,
                        Difficulty = 1,
                        AreaId = play.LevelId,
                        CoopEnabled = false,
                        CheatButtonsEnabled = false,
                    }
                );
                PushStack(map);
                break;
            case GameModeType.WaveChallenge:
                StartWaveChallengeModal.Open().Setup(context);
                break;
            // Stands before the general boss case, which would otherwise take players without a
            // clan too. Without boss settings the location test fails, and the general case
            // applies.
            case GameModeType.MegaBoss when play.MegaBossMode?.GameProgressLocation == GameProgressLocation.Clan && !Player.IsClanMember:
                ZQFloatingTextManager.ShowToastText("poi_locked", MSG_JOIN_CLAN_FOR_PLAY);
                break;
            case GameModeType.MegaBoss:
                MegaBossModeModal.Open().Setup(context, null);
                break;
            case GameModeType.BotBattleCastleConquest or GameModeType.BotBattleRaceMode:
                BotBattleModeModal.Open().Setup(context, -1);
                break;
            default:
                ModeScreens.StartBattle(
                    GameplayConfig.CreateFromEventPanel(
                        play.GameMode,
                        play.LevelId,
                        play.ElementalEnhancement,
                        play.LoadoutFilterId,
                        "",
                        context
                    )
                );
                break;
        }
    }
}
