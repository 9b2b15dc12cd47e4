/*
 * Shows one calendar day as a row whose look follows a state machine. Build creates the states,
 * Setup fills in the prize, and SwitchStateAnalyze then picks the state by comparing the day with
 * the age of the account. The enter handlers draw a state and the exit handlers undo it. A click
 * marks the day as collected before the server has answered, and a failed request takes that back.
 */
using Brightoak.UI;
using Brightoak.ZelFSM;
using static Brightoak.UI.PrizeRewardVisual;
using static LocalizationEntries;
using DailyBonus = Proto.Config.DailyBonusCalendar.Types.DailyBonus;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

/// <summary>One day of the bonus calendar.</summary>
public class BonusCalendarItem : ZQFiniteStateMachine, ITemplate, IApplyRewardHandler
{
    /// <summary>
    /// State casts the machine's raw value back to this type, so the numbers matter: having no
    /// current state reads as 0, Disabled.
    /// </summary>
    public enum EItemState
    {
        Disabled = 0,
        WaitingToCollect = 1,
        Collected = 2,
        NextBonus = 3,
    }

    private const long SecondsPerDay = 86400;
    private const float Emphasis = 1.2f;

    /// <summary>
    /// A reward type that is missing here gets the EMPTY caption.
    /// </summary>
    private static readonly Dictionary<ERewardType, LocalizedKey> _rewardTypeTextMap = new()
    {
        [ERewardType.Chest] = UI_CHEST,
        [ERewardType.Gems] = UI_GEMS,
        [ERewardType.Gold] = UI_GOLD,
        [ERewardType.GearCard] = UI_GEAR,
        [ERewardType.SpellCard] = UI_SPELL_CARD,
        [ERewardType.HeroCard] = UI_HERO,
    };

    private ScalingButton _button = null!;
    private UiImage _buttonImage = null!;
    private ImageHost _daySignImage = null!;
    private LocalizedRichText _dayText = null!;
    private PrizeRewardVisual _rewardVisual = null!;
    private LocalizedRichText _rewardTypeText = null!;
    private LocalizedRichText _rewardNameText = null!;
    private LocalizedRichText _specialNameText = null!;
    private SceneObject _greenOutline = null!;
    private SceneObject _checkMark = null!;
    private ClockTimer _clockTimer = null!;
    private DailyBonus _bonusItem = new();
    /// <summary>
    /// The sign's resting scale: 1, or Emphasis on a special day. ScaleDaySign multiplies it.
    /// </summary>
    private float _originalDaySignScale = 1;
    /// <summary>
    /// The server time, in seconds, at which the next day begins; set on entering NextBonus.
    /// </summary>
    private long _tomorrow;

    public EItemState State => (EItemState)(CurrentState?.GetStateRawValue() ?? 0);
    public Vec3 RewardWorldPoint => _rewardVisual.Transform.Position;

    private static Player Player => Init.Instance.Player;

    public void Build(UiRect root)
    {
        _button = root.Sized(580, 136).Wide().Tappable(OnButtonClick).Stretch().WithSound(ButtonBase.Sfx.RewardCollect);
        var face = _button.Face().Backed(PanelStyle.Paper).AsRow(Theme.GapLarge).Padding(26, 6, 18, 8);
        // ShowSpecialDay swaps this for another image, so SetMaterial greys out whichever one is
        // in use.
        _buttonImage = face.Object.Get<UiImage>()!;
        _greenOutline = face.Background("outline").Tinted(Theme.GoodBright).Stretch(-3).Hidden().Object;
        _daySignImage = face.Images(128, 62, "button_blue", "button_green");
        _dayText = _daySignImage.Object.Rect.Text(TextRole.Number).FontSize(27).Stretch(10, 4, 10, 12);

        var texts = face.Column(0, Anchor.Left).Grow();
        _rewardTypeText = texts.Caption().Left();
        _rewardNameText = texts.Heading().Left();
        _specialNameText = texts.Heading().Left().FontSize(40).Hidden();
        _clockTimer = face.Timer(width: 160).At(Anchor.TopRight, -128, -8);
        _clockTimer.Hide(false);
        _rewardVisual = face.Widget<PrizeRewardVisual>().Sized(112, 120);
        _checkMark = face.Image("icon_check", 84).Tinted(Theme.GoodBright).At(Anchor.Right, -30).Hidden().Object;

        CreateState(EItemState.Disabled, onEnter: DisabledOnEnter);
        CreateState(EItemState.WaitingToCollect, onEnter: WaitingToCollectOnEnter, onExit: WaitingToCollectOnExit);
        CreateState(EItemState.Collected, onEnter: CollectedOnEnter, onExit: CollectedOnExit);
        // This is the one state with an update handler, because its countdown changes while it
        // lasts.
        CreateState(EItemState.NextBonus, NextBonusOnUpdate, NextBonusOnEnter, NextBonusOnExit);
    }

    public void Setup(DailyBonus item)
    {
        _bonusItem = item;
        // Without a collectable there is nothing to show, and no state is chosen.
        if (item.Collectable is not { } collectable)
            return;

        ShowDayNumber();
        var look = collectable.Presentation ?? new();
        if (look.ButtonImage == "")
            ShowReward(collectable.Reward, look.Icon);
        else
            ShowSpecialDay(look.ButtonImage, look.TitleText);
        // Comes last, because the enter handlers work on the image and the sign scale that
        // ShowSpecialDay replaces. Chosen earlier, a collected day would grey out the wrong image.
        SwitchStateAnalyze();
    }

    public void SwitchStateAnalyze()
    {
        // The difference is signed, so past days come out negative. On account day 3, index 6
        // gives 3 and is disabled, index 4 gives 1 and counts down, and index 1 gives -2 and can
        // still be collected unless it has been.
        var daysAhead = _bonusItem.DayIndex - (long)Player.MetaGame.GetPlayerEpochDays();
        ChangeState(
            daysAhead switch
            {
                > 1 => EItemState.Disabled,
                1 => EItemState.NextBonus,
                _ => Player.MetaGame.IsDailyBonusCollected(_bonusItem.DayIndex) ? EItemState.Collected : EItemState.WaitingToCollect,
            }
        );
    }

    public void OnButtonClick()
    {
        if (State != EItemState.WaitingToCollect)
            return;

        var day = _bonusItem.DayIndex;
        // Leaving WaitingToCollect before the request goes out makes the check above reject a
        // second click.
        ChangeState(EItemState.Collected);
        (Player.GameProgress.DailyBonusProgress ??= new()).ConsumedRewardDayIndex.Add(day);
        this.CollectPrize(
            _bonusItem.Collectable.Reward ?? new(),
            Player.SessionClient.DailyBonusConsume(new() { Id = day }),
            static reply =>
            {
                // A reply without an inventory leaves the local one as it is.
                if (reply.NewInventory is not null)
                    Player.UpdateInventoryByServer(reply.NewInventory, "DailyBonusConsume response");
                RewardManager.Instance.TopUpChestRewards(reply.ChestsRewards);
            },
            failed: () =>
            {
                // The day is taken out of the progress before the state is chosen again, so that
                // the choice rests on the restored data. This happens even if the row is gone by
                // then; only the redraw needs it to exist.
                Player.GameProgress.DailyBonusProgress?.ConsumedRewardDayIndex.Remove(day);
                if (Exists(this))
                    SwitchStateAnalyze();
            }
        );
    }

    public void OnRewardApplyFinished() { }

    /// <summary>
    /// Indexes start at 0, so index 0 is shown as day 1.
    /// </summary>
    private void ShowDayNumber() => _dayText.Show(UI_DAY_NR, _bonusItem.DayIndex + 1);

    private void ShowReward(Proto.Prize reward, string icon)
    {
        // Has to run first, because the type and the name used below are read back from the
        // visual. An empty icon passes on an empty image address.
        _rewardVisual.Setup(
            reward,
            new() { ShowText = false, CustomImageAddress = icon == "" ? "" : Globals.GetBonusCalendarRewardImageAddress(icon) }
        );
        var type = _rewardVisual.ShowedRewardRewardType;
        var name = _rewardVisual.RewardName;
        _rewardTypeText.Show(_rewardTypeTextMap.GetValueOrDefault(type, EMPTY));
        _rewardNameText.SetNonLocalizedText(
            type switch
            {
                ERewardType.Gems or ERewardType.Gold => $"<size=130%>{name}</size>",
                ERewardType.HeroCard => name.ToUpperInvariant(),
                _ => name,
            }
        );
    }

    /// <summary>The day's own image shows its prize, and reaches beyond the row.</summary>
    private void ShowSpecialDay(string image, string title)
    {
        _buttonImage.Enabled = false;
        _buttonImage = _button.Face().Background("panel_highlight").Stretch(-13, -31.69f, -13, -14.47f);
        // Puts the new image right after the outline among its siblings, ahead of the day sign and
        // the texts.
        _buttonImage.Transform.SiblingIndex = _greenOutline.Transform.SiblingIndex + 1;
        _buttonImage.Type = ImageType.Simple;
        _buttonImage.PreserveAspect = true;
        Init.Instance.LoadSpriteFromAddress(_buttonImage, Globals.GetBonusCalendarRewardImageAddress(image), releaseAfterLoad: true);
        this.Height(150);

        _rewardVisual.SetShown(false);
        _rewardTypeText.SetShown(false);
        _rewardNameText.SetShown(false);
        _specialNameText.Show(AppTexts.General(title)).SetShown(true);
        _greenOutline.Rect.Stretch(-7);
        _button.Face().Padding(42, 6, 172, 8).Object.Get<LinearLayout>()!.Spacing = 40;
        // Raises the resting scale to 1.2, and the next call applies it. While the day waits to be
        // collected, the two factors multiply to 1.44.
        _originalDaySignScale = Emphasis;
        ScaleDaySign(1);
    }

    private void ScaleDaySign(float factor) => _daySignImage.Transform.LocalScale = Vec3.One * (_originalDaySignScale * factor);

    private void SetButtonInteractable(bool interactable) => _button.Interactable = interactable;

    /// <summary>
    /// Covers both the row's image and the prize's; null takes the grey away again.
    /// </summary>
    private void SetMaterial(Material? material)
    {
        _buttonImage.Material = material;
        _rewardVisual.ImageLoader.Image.Material = material;
    }

    private void DisabledOnEnter(FSMState? from) => SetButtonInteractable(false);

    private void WaitingToCollectOnEnter(FSMState? from)
    {
        SetButtonInteractable(true);
        ScaleDaySign(Emphasis);
        _daySignImage.SelectSpriteByIndex(1);
        _dayText.Show(UI_COLLECT);
        _greenOutline.SetActive(true);
    }

    private void WaitingToCollectOnExit(FSMState? to)
    {
        ScaleDaySign(1);
        _daySignImage.SelectSpriteByIndex(0);
        // Entering the state put the collect caption in the place of the day number, so it has to
        // be written again.
        ShowDayNumber();
        _greenOutline.SetActive(false);
    }

    private void CollectedOnEnter(FSMState? from)
    {
        SetButtonInteractable(false);
        _checkMark.SetActive(true);
        SetMaterial(Theme.GreyOutMaterial);
    }

    private void CollectedOnExit(FSMState? to)
    {
        _checkMark.SetActive(false);
        SetMaterial(null);
    }

    private void NextBonusOnEnter(FSMState? from)
    {
        SetButtonInteractable(false);
        _clockTimer.Show(true);
        // The whole-number division drops the part of the day that has passed. At 200000 seconds
        // it gives 2, so the next day starts at 3 * 86400 = 259200, which leaves 59200 seconds.
        _tomorrow = (Player.ServerPlayerTimeRaw / SecondsPerDay + 1) * SecondsPerDay;
    }

    private void NextBonusOnUpdate() => _clockTimer.UpdateTimer(_tomorrow - Player.ServerPlayerTimeRaw);

    private void NextBonusOnExit(FSMState? to) => _clockTimer.Hide(true);
}
