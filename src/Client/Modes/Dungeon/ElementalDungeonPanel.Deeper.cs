/*
 * Runs the deeper floors: their rows, waiting times, battles and the paid reopening. Setup calls
 * SetupDeeperFloors with the current dungeon, and OnInventoryChanged does so again once the
 * feature is unlocked. A tap on a row goes through OnDeeperFloorClicked to PlayDeeperLevel, which
 * checks the waiting time before it starts the battle. A tap on the reset button goes through
 * OnResetClicked and a confirmation to the server request, whose reply updates the player before
 * the rows are set up again. Floor numbers start at 1, while the lists behind them start at 0.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using static Proto.ElementalDungeonsClientSetup.Types;
using DeeperFloor = Proto.Player.Progress.ElementalDungeonProgress.Types.DeeperFloor;

// The deeper floors. A played one stays closed until its time is up or the player pays to reopen it.
public partial class ElementalDungeonPanel
{
    private const int MaxDeeperFloors = 5;
    private const string ResetReason = "Reset deeper dungeon timers";

    private readonly List<DeeperDungeonFloorElement> _deeperFloorElements = [];
    private DeeperDungeonFloorElement _deeperDungeonFloorTemplate = null!;
    private UiRect _deeperDungeonInfo = null!;
    private BoostBadge _fragmentBoostBadge = null!;
    private UiRect _deeperDungeonUnlockInfo = null!;
    private LocalizedRichText _deeperDungeonUnlockInfoText = null!;
    private UiAmount _deeperDungeonResetPriceText = null!;
    private ClockTimer _deeperDungeonClockTimer = null!;

    public ScalingButton ResetDeeperTimersButton { get; private set; } = null!;
    public IReadOnlyList<DeeperDungeonFloorElement> DeeperFloors => _deeperFloorElements;

    private static IEnumerable<DeeperFloor> DeeperProgress => Player.GameProgress.ElementalDungeon?.DeeperFloors ?? [];
    /// <summary>
    /// An opening time above 0 counts as played, even when that time has already passed.
    /// </summary>
    private static bool HasPlayedDeeperFloor => DeeperProgress.Any(static floor => floor.OpensAtTime > 0);
    private static bool HasDeeperDungeons => Player.Inventory.HasUnlockedFeature(FeatureId.DeeperDungeons);

    // A new level may open the deeper floors, and what they give depends on the player's souls.
    private void OnInventoryChanged()
    {
        // On a closed day _dungeon is null, and then there are no rows to build.
        if (_dungeon is not null && HasDeeperDungeons)
            SetupDeeperFloors(_dungeon);
        ShowBoosts();
    }

    private void SetupDeeperFloors(DungeonSet dungeon)
    {
        ToggleDeeperDungeonInfo(dungeon, showUnlockInfo: !HasDeeperDungeons);
        if (!HasDeeperDungeons)
            return;

        // The list stops at the first floor without settings. With seven floors in the dungeon and
        // settings for 1, 2 and 4, the cap leaves 1 to 5 and TakeWhile keeps 1 and 2. The row
        // callback relies on this when it treats the settings as not null.
        var floors = Enumerable
            .Range(1, Math.Min(dungeon.DeeperDungeonFloors.Count, MaxDeeperFloors))
            .TakeWhile(static floor => Rules.GetDeeperDungeonSettings(floor) is not null);
        _deeperFloorElements.ShowRows(
            _deeperDungeonFloorTemplate,
            floors,
            (row, floor) =>
            {
                row.SetupDeeperDungeonFloor(
                    floor,
                    _floorsCleared >= RegularFloors,
                    OpensAt(floor),
                    dungeon.ElementalType,
                    Rules.GetDeeperDungeonSettings(floor)!
                );
                row.SetOnClick(() => OnDeeperFloorClicked(dungeon, floor));
            }
        );

        var canReset = _floorsCleared >= RegularFloors && Rules.AnyDeeperDungeonResetsLeft();
        ResetDeeperTimersButton.SetShown(canReset);
        if (!canReset)
            return;
        _deeperDungeonResetPriceText.Set(Rules.DeeperDungeonResetGemPrice());
        // The dimming uses the same two conditions that OnResetClicked checks, so keep them in
        // step.
        ResetDeeperTimersButton.SetDimmed(!HasPlayedDeeperFloor || !Rules.CanAffordDeeperDungeonTimerReset());
    }

    private void ToggleDeeperDungeonInfo(DungeonSet dungeon, bool showUnlockInfo)
    {
        _deeperDungeonInfo.SetShown(!showUnlockInfo && dungeon.DeeperDungeonFloors.Count > 0);
        _deeperDungeonUnlockInfo.SetShown(showUnlockInfo);
        if (showUnlockInfo)
            _deeperDungeonUnlockInfoText.Show(UI_UNLOCK_DEEPER_DUNGEON_AT, Rules.GetLevelToUnlockFeature(FeatureId.DeeperDungeons));
    }

    /// <summary>
    /// A floor without a progress entry gives 0, which counts as open.
    /// </summary>
    private static long OpensAt(int floor) => DeeperProgress.ElementAtOrDefault(floor - 1)?.OpensAtTime ?? 0;

    private static bool CanWinSouls() => Rules.CountSoulsToCollect() > 0;

    private void OnDeeperFloorClicked(DungeonSet dungeon, int floor)
    {
        // Playing with no souls to win is allowed, but the player has to confirm it first.
        if (CanWinSouls())
        {
            PlayDeeperLevel(dungeon, floor);
            return;
        }
        var box = MessageBoxSmallModal.Open().SetLocalizedTitle(UI_CANT_WIN_SOULS_TITLE).SetLocalizedMessage(UI_CANT_WIN_SOULS_BODY);
        box.SetClickHandler(() => PlayDeeperLevel(dungeon, floor)).SetLocalizedButton2Text(UI_CANCEL).SetClickButton2Handler(box.Close);
    }

    private void PlayDeeperLevel(DungeonSet dungeon, int floor)
    {
        // The wait is checked here so that it also holds after the confirmation box. With an
        // opening time of 1000 and a server time of 940, wait is 60 and the toast shows it; from
        // 1000 on the battle starts.
        if (OpensAt(floor) - Player.ServerTimeRaw is > 0 and var wait)
        {
            ZQFloatingTextManager.ShowToastText("deeper_dungeon", MSG_PLEASE_WAIT, AppTexts.Duration(wait));
            return;
        }
        var floorData = dungeon.DeeperDungeonFloors[floor - 1];
        ModeScreens.StartBattle(
            GameplayConfig.CreateDeeperDungeon(
                dungeon.ElementalType,
                dungeon.SegmentedLevelPath,
                floor,
                dungeon.Id,
                floorData,
                TagsOf(dungeon, floorData)
            )
        );
    }

    private void OnResetClicked()
    {
        if (!HasPlayedDeeperFloor)
            MessageBoxSmallModal.Open().SetLocalizedTitle(UI_CANT_REOPEN_TITLE).SetLocalizedMessage(UI_CANT_REOPEN_BODY);
        else if (CheckFunds())
            MessageBoxSmallModal
                .Open()
                .SetLocalizedTitle(UI_RESET_DD_CONFIRM_TITLE)
                .SetLocalizedMessage(UI_RESET_DD_CONFIRM_BODY, Rules.DeeperDungeonResetGemPrice())
                .SetClickHandler(OnDeeperDungeonResetTimerButtonClicked)
                .RequireClick();
    }

    private void OnDeeperDungeonResetTimerButtonClicked()
    {
        // The funds are checked again because they may have changed while the box was open.
        if (!CheckFunds())
            return;
        this.Send(
            Player.SessionClient.DeeperDungeonsResetTimers(new DeeperDungeonsResetTimersRequest()),
            apply: static reply =>
            {
                // Each piece of the reply is applied only if present, so a missing one leaves the
                // player's current data alone.
                if (reply.NewInventory is not null)
                    Player.UpdateInventoryByServer(reply.NewInventory, ResetReason);
                if (reply.ElementalDungeonProgress is not null)
                    Player.UpdateElementalDungeonProgressByServer(reply.ElementalDungeonProgress, ResetReason);
            },
            show: _ => Setup()
        );
    }

    /// <summary>
    /// Shows the toast itself on failure, so callers just stop.
    /// </summary>
    private static bool CheckFunds()
    {
        if (Rules.CanAffordDeeperDungeonTimerReset())
            return true;
        ZQFloatingTextManager.ShowToastText("missing_funds", MSG_NOT_ENOUGH_FUNDS);
        return false;
    }
}
