/*
 * Shows the state of a clan chest: a collect button when a chest is pending, otherwise the climb
 * up the configured ladder, along with a countdown or a tallying note. Setup takes the data and
 * chooses the view; OnUpdate keeps the countdown going and switches to tallying when it runs out.
 * After OnStart the widget also follows PlayerClanInfoChangedEvent and sets itself up again from
 * LocalPlayer. Collecting sends a request and hands the reply to LocalPlayer.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static ClanScreens;
using static LocalizationEntries;

/// <summary>How far the clan's arena wins of this week have climbed the ladder of chests, or last week's chest to collect.</summary>
public class ClanTotalizerChest : Component, ITemplate
{
    private static readonly Color s_notReached = new(0.5f, 0.5f, 0.5f);

    public UiBar ProgressBar = null!;

    private Label _chestIndexText = null!;
    private LocalizedRichText _winsProgressText = null!;
    private UiImage _chestImage = null!;
    private ScalingButton _chestButton = null!;
    private ScalingButton _infoButton = null!;
    private ScalingButton _collectButton = null!;
    private UiImage _collectButtonChestImage = null!;
    private LocalizedRichText _tallyingText = null!;
    private ClockTimer _endsInTimer = null!;
    /// <summary>
    /// Last data given to Setup, or null before that. While it is null, OnUpdate hides both the
    /// countdown and the tallying note.
    /// </summary>
    private ClanChestInfo? _clanChestInfo;
    /// <summary>
    /// The player subscribed to in OnStart. It is kept so that OnDestroyed unsubscribes from the
    /// same object even if LocalPlayer has become another one.
    /// </summary>
    private Player? _observedPlayer;

    public void Build(UiRect root)
    {
        root.AsRow(Theme.Gap, Anchor.Left).Backed(PanelStyle.Violet).Padding(16, 6, 16, 10).Height(124);
        _chestButton = root.Tappable(name: "Chest").Sized(108, 108);
        _chestImage = _chestButton.Face().Image(null, 108);
        _chestIndexText = _chestButton.Face().Number().FontSize(24).Stretch(40, 76, -6, 0);
        _collectButton = root.Button(ButtonRole.Confirm, UI_COLLECT, OnCollectClicked, icon: "icon_chest").Width(250);
        _collectButtonChestImage = _collectButton.Face().Object.Find("icon_chest")!.Get<UiImage>()!;

        var middle = root.Column(4, Anchor.Left).Grow();
        middle.Text(TextRole.Number, UI_CLAN_CHEST).FontSize(28).Left();
        ProgressBar = middle.Bar(Tone.Gold);
        _winsProgressText = ProgressBar.Object.Rect.Text(TextRole.Number).FontSize(26).Stretch(8, -4, 8, -4);

        var status = root.Box("Status").Sized(190, 76);
        _endsInTimer = status.Timer(UI_ENDS_IN, width: 190);
        _tallyingText = status.Text(TextRole.Number, ClanText("tallying")).FontSize(26);
        _infoButton = root.IconButton("icon_info", size: 64, onClick: OpenDetails);
    }

    public void Setup(ClanChestInfo? info)
    {
        // Null leaves the last state on screen instead of clearing it.
        if (info is null)
            return;
        _clanChestInfo = info;
        var isPending = info.PendingChest != "";
        // With no chests configured there is no ladder to draw, and ShowLadder would fail on its
        // first index.
        var hasLadder = ClanConfig.TotalizerChests.Count > 0;
        _collectButton.SetShown(isPending);
        _chestButton.SetShown(!isPending && hasLadder);
        ProgressBar.SetShown(!isPending && hasLadder);
        // The label depends on what is on show: with a chest to collect, the time is for the next
        // one. The time itself comes from OnUpdate.
        _endsInTimer.Show(false, isPending ? ClanText("next_chest") : UI_ENDS_IN);
        if (isPending)
            ShowChest(_collectButtonChestImage, info.PendingChest, Color.White);
        else if (hasLadder)
            ShowLadder(info.ArenaWins, ClanConfig.TotalizerChests);
    }

    /// <summary>For the modal that this button would open.</summary>
    public void HideInfoButton() => _infoButton.SetShown(false);

    public void OnCollectClicked()
    {
        if (_clanChestInfo is null)
            return;
        this.Send(
            Calls.ConsumeClanChest(new ConsumeClanChestRequest()),
            apply: static reply =>
            {
                // Inventory and reward are optional in the reply, and each is handled if present.
                // The button is not changed here; that happens when Setup receives the new clan
                // data.
                if (reply.NewInventory is not null)
                    LocalPlayer.UpdateInventoryByServer(reply.NewInventory, "Consume clan chest");
                if (reply.ChestReward is not null)
                    OpenChestModal.Open(reply.ChestReward);
                LocalPlayer.UpdatePlayerClanInfoByServer(reply.PlayerClanInfo, "Consumed clan chest");
            }
        );
    }

    protected override void OnStart()
    {
        _observedPlayer = LocalPlayer;
        _observedPlayer.PlayerClanInfoChangedEvent += OnClanInfoChanged;
        // Hides the button if no data has come yet, and otherwise repeats what Setup decided.
        _collectButton.SetShown(_clanChestInfo is { PendingChest: not "" });
    }

    protected override void OnUpdate()
    {
        _tallyingText.SetShown(_clanChestInfo is { TallyingInProgress: true });
        _endsInTimer.SetShown(_clanChestInfo is { TallyingInProgress: false });
        if (_clanChestInfo is not { TallyingInProgress: false } info)
            return;
        // Seconds until the next chest: a timestamp of 1000 at time 940 leaves 60.
        var timeLeft = info.NewChestTimestamp - LocalPlayer.ServerTimeRaw;
        if (timeLeft > 0)
            _endsInTimer.UpdateTimer(timeLeft);
        else
            info.TallyingInProgress = true;
    }

    protected override void OnDestroyed() => _observedPlayer?.PlayerClanInfoChangedEvent -= OnClanInfoChanged;

    private static void OpenDetails()
    {
        if (LocalPlayer.ClanInfo is { } clan)
            InspectClanTotalizerChestModal.Open().Setup(clan.ClanDbKey);
    }

    /// <summary>
    /// The tint is set in the loader's callback, so that it changes together with the sprite and
    /// not ahead of it.
    /// </summary>
    private static void ShowChest(UiImage image, string chestId, Color tint) =>
        Init.Instance.LoadSpriteFromAddress(
            image,
            Globals.GetChestSpriteAddressById(chestId),
            () => image.Color = tint,
            releaseAfterLoad: true
        );

    private void OnClanInfoChanged() => Setup(LocalPlayer.PlayerClanInfo?.ChestInfo);

    private void ShowLadder(int wins, IList<ClanRules.Types.TotalizerChest> rungs)
    {
        // Each requirement is counted from the rung before, not from zero, so passed rungs are
        // subtracted. With requirements 10, 20 and 30, 35 wins leave 25, then 5: two rungs are
        // reached, the label says 2/3 and the bar 5/30.
        var reached = 0;
        while (reached < rungs.Count && wins >= rungs[reached].WinRequirement)
            wins -= rungs[reached++].WinRequirement;

        // The chest shown is the highest one reached. Before the first rung it is the first chest,
        // tinted grey.
        var chestId = rungs[Math.Max(0, reached - 1)].ChestId;
        ShowChest(_chestImage, chestId, reached == 0 ? s_notReached : Color.White);
        _chestIndexText.Text = $"{reached}/{rungs.Count}";
        // Setup runs repeatedly, so the old handler is removed first; otherwise one tap would open
        // a modal for each earlier call.
        _chestButton.OnClick.Clear();
        _chestButton.OnClick.Add(() => PurchaseChestModal.Open().SetupChest(chestId).SetupCallback(EMPTY, null));
        // At the top there is no next rung, and rungs[reached] below would be out of range.
        if (reached == rungs.Count)
        {
            _winsProgressText.Show(UI_COMPLETED);
            ProgressBar.Value = 1;
            return;
        }
        _winsProgressText.SetNonLocalizedText($"{wins}/{rungs[reached].WinRequirement}");
        ProgressBar.Value = (float)wins / rungs[reached].WinRequirement;
    }
}
