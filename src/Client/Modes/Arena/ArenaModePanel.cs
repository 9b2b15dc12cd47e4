/*
 * Runs the arena screen: trophies, key pool and chest, two slots for timed modes, and links to the
 * match history and the leaderboard. Build makes the widgets, OnStart connects the trophy button
 * and fills the slots, and OnEnter refreshes keys and leaderboard and may show the arena's
 * introduction. OnUpdate then watches for newly won keys and for modes that have ended. A press on
 * a mode goes through its explanation, if that is still due, before the start flow begins.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using StickyBit = Proto.Player.Inventory.Types.ClientStickyBitsType;

/// <summary>The way into the player-versus-player modes, with the keys and trophies that they win.</summary>
public class ArenaModePanel : MainMenuPanelBase, ITemplate
{
    private const string DuelBanner = "Arena/duel_right.png";
    private const string ArenaTitle = "GeneralTexts/arena_info_title";
    private const string ArenaInfo = "GeneralTexts/arena_info_description";

    public UiRect ScaledMainScreenRectTransform = null!;

    /// <summary>
    /// Runs parallel to _slots: ConfigureButton uses one index for both, so Build must add to them
    /// in the same pass.
    /// </summary>
    private readonly List<ScalingButton> _infoButtons = [];
    private readonly List<TimedMode> _slots = [];
    private PlayerNameAndTrophyCountTitleBar _trophyBar = null!;
    private LeaderboardButton _currentLeaderBoard = null!;

    public ChestInfo ArenaChest { get; private set; } = null!;
    public ArenaKeysAvaliableInfo ArenaKeysAvaliable { get; private set; } = null!;
    public IReadOnlyList<TimedMode> Slots => _slots;
    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Arena;

    private static Player Player => Init.Instance.Player;

    public static void StartFlow(ActivePvpMode mode) => PvpModes.StartFlow(mode, StartMatchmakingRequest.Types.MatchType.Standard);

    /// <summary>Explains a mode, or without one the arena. Returns null if the player has read it before.</summary>
    public static MessageBoxLargeModal? ShowInfoModalFirstTime(ActivePvpMode? pvpMode, bool force)
    {
        // The presentation's icon decides, not the mode's own GameMode: a mode with the icon Race1
        // is explained as a race whatever battle it starts.
        GameModeType? mode = pvpMode is null ? null : PvpModes.GetGameModeFromPvPMode(pvpMode);
        // Modes without a bit of their own get None, which also selects the general team or duel
        // text below.
        var bit = mode switch
        {
            null => StickyBit.ArenaIntroSeen,
            GameModeType.CastleConquest => StickyBit.ArenaCastleConquestSeen,
            GameModeType.RaceMode => StickyBit.ArenaRaceInfoSeen,
            _ => StickyBit.None,
        };
        // Null is also returned during a tutorial. The bit is not set then, so the explanation can
        // still appear later. With force neither check counts.
        if (!force && (Player.Inventory.HasStickyBit(bit) || Init.ClientInterface.TutorialInProgress()))
            return null;

        // Set as the box opens, also when forced, so reading a mode through its info button spares
        // the player the box at the first press.
        Player.SetStickyBit(bit);
        var box = MessageBoxLargeModal.Open();
        box.BodyText.FontSize += 5;
        box.TitleText.Style |= TextStyle.UpperCase;
        // The bit None arises only from a mode that was passed in, so pvpMode is not null in the
        // first branch. The last branch is reached only without a mode, for the arena itself.
        return bit == StickyBit.None
                ? box.SetLocalizedTitle(LocalizationGlobals.GetLocalizedKey(pvpMode!.GameMode))
                    .SetLocalizedMessage(ModeScreens.Text(mode == GameModeType.Basic2V2 ? "team_info" : "duel_info"))
            : mode is { } known
                ? box.SetLocalizedMessage(LocalizationGlobals.GetGameModeName(known), LocalizationGlobals.GetGameModeInfo(known))
            : box.SetLocalizedMessage(ArenaTitle, ArenaInfo);
    }

    public void Build(UiRect root)
    {
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems;
        var body = ScaledMainScreenRectTransform = Page(UI_ARENA, "bg_meadow");
        _trophyBar = body.Widget<PlayerNameAndTrophyCountTitleBar>();
        _trophyBar.PointsButton.Marker(UIElementId.ElementMainmenuArenaTrophyRoad);
        var keys = body.Row();
        ArenaKeysAvaliable = keys.Widget<ArenaKeysAvaliableInfo>();
        ArenaChest = keys.Widget<ChestInfo>();
        body.Spacer();
        var modes = body.Row(20);
        // Two passes make two slots, index 0 for the left and 1 for the right, as ConfigureButtons
        // expects. The markers belong to the position, whichever mode is shown there.
        foreach (var marker in (UIElementId[])[UIElementId.ElementMainmenuArenaCastleConquest, UIElementId.ElementMainmenuArenaRace])
        {
            _slots.Add(modes.Widget<TimedMode>($"Mode {_slots.Count}"));
            _slots[^1].StartButton.Marker(marker);
            _infoButtons.Add(_slots[^1].Object.Rect.IconButton("icon_info", size: 64).At(Anchor.TopRight, 6, 10));
        }
        body.Spacer();
        var links = body.Row();
        links.RewardAd(Proto.Ad.PlacementId.PlacementKeysPool);
        links
            .Button(
                ButtonRole.Neutral,
                UI_BATTLE_HISTORY,
                static () => ArenaHistoryModal.Open().Setup(Player.PlayerId!, true),
                icon: "icon_scroll"
            )
            .Width(310);
        _currentLeaderBoard = links.Widget<LeaderboardButton>();
    }

    /// <summary>
    /// The effect supplies the duration, and chest and pool get the same amount and duration, so
    /// one fills while the other empties.
    /// </summary>
    public void AddRewardForArenaMode(int amount, Vec3 worldPoint) =>
        FlyingObjectManager.Instance.PlayEffect(
            FlyingObjectManager.EObjectType.Key,
            worldPoint,
            ArenaChest.RewardPosition,
            amount,
            duration =>
            {
                ArenaChest.AddKeyReward(amount, duration);
                ArenaKeysAvaliable.ConsumeKeys(amount, duration);
            }
        );

    public override void OnEnter()
    {
        ShowKeys();
        ShowInfoModalFirstTime(null, false);
        var hasLeaderboard = Player.MetaGame.CurrentOrPreviousSeasonHasLeaderboard();
        // The button is set up only if the current or previous season has a leaderboard; otherwise
        // it stays hidden.
        _currentLeaderBoard.SetShown(hasLeaderboard);
        if (hasLeaderboard)
            _currentLeaderBoard.SetupSeasonButton(LeaderboardModal.ELeaderboardTabs.Solo);
    }

    protected override void OnStart()
    {
        _trophyBar.PointsButton.OnClick.Add(OnPointsButton);
        ConfigureButtons();
    }

    protected override void OnUpdate()
    {
        // Pending keys wait until no modal is open and no game action is running, and are looked
        // for again on each update.
        if (Player.Pending.ArenaKeys.Has() && !Init.Instance.IsModalOpen() && !Init.Instance.GameActions.IsRunning)
        {
            // The match's result has arrived only after the menu was back, so both widgets first go back to before it.
            ShowKeys();
            // ShowKeys reads the pending keys with Peek, so it has to come before Consume takes
            // them.
            AddRewardForArenaMode(Player.Pending.ArenaKeys.Consume(), ArenaKeysAvaliable.GetKeyFlyFromPoint());
        }

        // Removes ended modes from the player's own list, so the slots are redone only when
        // something was dropped. A mode that starts at 100 and lasts 300 goes at 400, and a third
        // mode in the list can then move up.
        if (PvpModes.DropEnded(Player.ActivePvpModes, Player.ServerTimeRaw))
            ConfigureButtons();
    }

    protected override void OnRectChanged()
    {
        if (Init.IsItSasfe)
            ScaledMainScreenRectTransform.FitAboveBottomBar();
    }

    private void OnPointsButton() => PushStack(Sibling<TrophyProgressPanel>());

    private void ShowKeys()
    {
        // Both widgets get the same count, so together they show the state before the flight. With
        // 0 they show the present one.
        var keysOnTheWay = Player.Pending.ArenaKeys.Peek();
        ArenaChest.UpdateChestProgress(keysOnTheWay);
        ArenaKeysAvaliable.Setup(keysOnTheWay);
    }

    private void ConfigureButtons()
    {
        // List order decides, except that a first mode starting half a day in and a second
        // starting at the day's beginning swap places. Either result is null when the list is too
        // short.
        var (left, right) = PvpModes.AssignSlots(Player.ActivePvpModes);
        ConfigureButton(0, left);
        ConfigureButton(1, right);
    }

    /// <summary>
    /// Without a mode the slot is only hidden: it keeps its old texts and actions until the next
    /// mode overwrites them.
    /// </summary>
    private void ConfigureButton(int index, ActivePvpMode? mode)
    {
        var slot = _slots[index];
        slot.SetShown(mode is not null);
        if (mode is null)
            return;

        // The icon stands for a name and an image. A mode without one goes by its own name, and is shown as a duel.
        var presentation = mode.Presentation ?? new();
        var hasIcon = presentation.Icon != default;
        // With an icon the name can differ from the battle, since StartFlow goes by mode.GameMode.
        var name = LocalizationGlobals.GetLocalizedKey(hasIcon ? PvpModes.GetGameModeFromPvPMode(mode) : mode.GameMode);
        slot.Banner.LoadSpriteByAddress(hasIcon ? Globals.GetArenaBannerImageAddress(presentation.Icon, index == 0) : DuelBanner);
        // The mode is passed as enabled, so outside its window it shows as waiting or ended, not
        // as disabled. The final null means that a press then starts nothing.
        slot.SetMode(
            name,
            AppTexts.MetaGame(presentation.SubTitle),
            true,
            mode.StartTime,
            mode.StartTime + mode.Duration,
            () => OnModeClicked(mode),
            null
        );
        // Forced, so it opens however often it was read. The returned box is ignored, so closing
        // it starts no match.
        _infoButtons[index].SetOnClick(() => ShowInfoModalFirstTime(mode, true));
    }

    private static void OnModeClicked(ActivePvpMode mode)
    {
        // If a box opens, the flow starts when it closes; if none is due, it starts at once.
        if (ShowInfoModalFirstTime(mode, false) is { } info)
            info.OnClosedCallback += () => StartFlow(mode);
        else
            StartFlow(mode);
    }
}
