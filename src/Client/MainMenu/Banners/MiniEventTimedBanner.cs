/*
 * Shows a mini event with an extension in its lower right corner, chosen by the reward of the
 * event's first quest: a leaderboard button or a totalizer for a prize. Setup resolves the event
 * and builds the ModeParams, and SetupInternal then hides both extensions and shows the one that
 * fits. Each is created when first needed and kept for later use, so code that handles a press has
 * to check whether it is active. The notification flag and the note about collected prizes are
 * derived from the totalizer in OnInventoryChanged.
 */
using Brightoak.UI;
using Proto;
using Proto.Player.Progress;
using MiniEvent = Proto.LiveOps.MiniEvents.Types.MiniEvent;

/// <summary>The banner of a mini event, with the progress of its quest or a button to its leaderboard.</summary>
public class MiniEventTimedBanner : BaseTimedBanner
{
    private LocalizedRichText _dayIndexText = null!;
    private UiRect _corner = null!;
    private UiRect _extensionRoot = null!;
    private UiRect _completedNote = null!;
    private LeaderboardButton? _leaderboardButton;
    private MiniEventTotalizer? _miniEventTotalizer;
    private MiniEvent _miniEvent = new();

    private static MetaGameTools MetaGame => Init.Instance.MetaGame;

    public override void Build(UiRect root)
    {
        base.Build(root);
        _button.Marker(UIElementId.ElementMainmenuBannerMiniEvent);
        var face = _button.Face();

        // The prize and the leaderboard can be pressed anywhere on the banner, except on its other buttons.
        face.Tappable(PressExtension).Named("Touch area").Stretch().Transform.SiblingIndex = 1;
        _extensionRoot = face.Box("Extension").Sized(400, 90).At(Anchor.BottomRight, -20, 14);

        _completedNote = face.PanelRow(PanelStyle.Violet, Theme.GapSmall).Sized(380, 84).At(Anchor.BottomRight, -22, 18);
        _completedNote.Image("icon_gift", 64);
        _completedNote.Heading(AppTexts.General("live:prizes_collected")).Outlined().FontSize(30).Grow();
        _completedNote.Image("icon_check", 48).Tinted(Theme.GoodBright);

        // The badge stands at the start of this strip, or after the day if that is shown.
        _corner = face.Box("Corner");
        _dayIndexText = _corner.Tag(null, out var plate, Tone.Gold);
        plate.At(Anchor.Left);
        Badge.Transform.SetParent(_corner, false);
        Badge.At(Anchor.Left);
    }

    public void Setup(MiniEventProgress progress)
    {
        // Relies on a progress whose mini event is known, which MainMenuBanner checks before it
        // adds the banner.
        _miniEvent = MetaGame.GetMiniEventsFromProgress(progress)!;
        // The times in the player's own progress outrank those of the event. If neither has any,
        // start and end become 0.
        var validity = progress.TimeValidity ?? _miniEvent.TimeValidity;
        var isForNewPlayers = progress.Category == MiniEventCategory.NewPlayer;
        var modeParams = new ModeParams
        {
            StartTime = validity?.From.Seconds ?? 0,
            EndTime = validity?.To.Seconds ?? 0,
            EndsInTimerText = LocalizationEntries.UI_TIME_REMAINING,
            BadgePositionOffset = new Vec2(isForNewPlayers ? 105 : 0, 0),
        };
        modeParams.SetBannerPresentation(_miniEvent.Banner);
        // The strip is wider for new players because it also holds the day. The badge then starts
        // at 105, and 105 plus the 44 it has when alone stays within 150.
        _corner.Sized(isForNewPlayers ? 150 : 44, 42).At(Anchor.TopRight, isForNewPlayers ? -130 : -84, -18);
        _dayIndexText.Transform.Parent!.Object.SetActive(isForNewPlayers);
        // The count of days starts at zero, so the first day is shown as day 1.
        _dayIndexText.Show(LocalizationEntries.UI_DAY_NR, MetaGame.GetPlayerEpochDaysUTC() + 1);
        SetupInternal(modeParams);
    }

    protected override void SetupInternal(ModeParams modeParams)
    {
        base.SetupInternal(modeParams);
        // Both are hidden first, since an extension from an earlier setup would otherwise stay.
        // Without a quest, or with another kind of reward, neither comes back.
        _miniEventTotalizer?.Object.SetActive(false);
        _leaderboardButton?.Object.SetActive(false);
        var quest = _miniEvent.QuestIds.Count > 0 ? MetaGame.GetQuestDefinition(_miniEvent.QuestIds[0]) : null;
        if (quest?.RewardCase == QuestDefinition.RewardOneofCase.LeaderBoardId)
            ShowLeaderboardButton(quest);
        else if (quest?.RewardCase == QuestDefinition.RewardOneofCase.Prize)
            ShowTotalizer();
    }

    protected override void OnInventoryChanged()
    {
        // The totalizer is updated first because the next two lines read its state. Without one,
        // the comparison with true turns null into false and no badge is asked for.
        _miniEventTotalizer?.SetCurrentQuest();
        _showNotificationBadge = _miniEventTotalizer?.ShowNotification() == true;
        _completedNote.SetShown(IsCompleted());
    }

    private void PressExtension()
    {
        // Only an active extension reacts. A prize also needs its collect button to be
        // interactable, and raising that button's event runs the same handlers as pressing it.
        if (_leaderboardButton is { Object.ActiveSelf: true })
            _leaderboardButton.OnClick();
        else if (_miniEventTotalizer is { Object.ActiveSelf: true, CollectButton.Interactable: true })
            _miniEventTotalizer.CollectButton.OnClick.Raise();
    }

    /// <summary>
    /// A totalizer that exists but is hidden while the event is started means that the prizes are
    /// collected. An event that never had a totalizer is not completed in this sense.
    /// </summary>
    private bool IsCompleted() => _miniEventTotalizer is { Object.ActiveSelf: false } && IsInState(ModeState.Started);

    private void ShowLeaderboardButton(QuestDefinition definition)
    {
        // The player's quest supplies the board id and may be missing, which leaves the id empty.
        // The payout id comes from the definition and does not depend on it.
        var quest = MetaGame.GetQuestInfo(QuestCategory.MiniEvent)?.Quests.FirstOrDefault(quest => quest.Id == definition.Id);
        _leaderboardButton ??= _extensionRoot.Widget<LeaderboardButton>();
        _leaderboardButton.SetButtonTitle(LocalizationEntries.UI_LEADERBOARD);
        ShowExtension(_leaderboardButton, new Vec2(-208, 16));
        _leaderboardButton.Setup(
            new LeaderboardModal.Params
            {
                BoardId = quest?.LeaderboardData?.BoardId ?? "",
                BoardPayoutId = definition.LeaderBoardId,
                LocalizedTitle = CurrentModeParams.Title,
            },
            null
        );
    }

    private void ShowTotalizer()
    {
        _miniEventTotalizer ??= _extensionRoot.Widget<MiniEventTotalizer>();
        ShowExtension(_miniEventTotalizer, Vec2.Zero);
        _miniEventTotalizer.Setup(_miniEvent);
        // Setting up the totalizer changes what the flag and the note are based on, so both are
        // derived again before the badge checks its conditions.
        OnInventoryChanged();
        Badge.ForceCheckConditions();
    }

    private void ShowExtension(Component extension, Vec2 inset)
    {
        // The event's offsets are added to the inset: -208 and 16 with offsets of 10 and -4 give
        // -198 and 12. Without offsets the inset is used as it is.
        var offsets = CurrentModeParams.BannerOffsets;
        extension
            .At(Anchor.BottomRight, inset.x + (offsets?.ExtensionOffsetX ?? 0), inset.y + (offsets?.ExtensionOffsetY ?? 0))
            .Object.SetActive(true);
    }
}
