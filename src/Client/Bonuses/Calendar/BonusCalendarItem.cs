using Brightoak.UI;
using static Brightoak.UI.PrizeRewardVisual;
using static LocalizationEntries;
using DailyBonus = Proto.Config.DailyBonusCalendar.Types.DailyBonus;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

/// <summary>One day of the bonus calendar.</summary>
public class BonusCalendarItem : Component, ITemplate, IApplyRewardHandler
{
    public enum EItemState
    {
        Disabled = 0,
        WaitingToCollect = 1,
        Collected = 2,
        NextBonus = 3,
    }

    private const long SecondsPerDay = 86400;
    private const float Emphasis = 1.2f;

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
    private float _originalDaySignScale = 1;
    private long _tomorrow;

    public EItemState State { get; private set; }
    public Vec3 RewardWorldPoint => _rewardVisual.Transform.Position;

    private static Player Player => Init.Instance.Player;

    public void Build(UiRect root)
    {
        _button = root.Sized(580, 136).Wide().Tappable(OnButtonClick).Stretch().WithSound(ButtonBase.Sfx.RewardCollect);
        var face = _button.Face().Backed(PanelStyle.Paper).AsRow(Theme.GapLarge).Padding(26, 6, 18, 8);
        _buttonImage = face.Object.Get<UiImage>()!;
        _greenOutline = face.Background("outline").Tinted(Theme.GoodBright).Stretch(-3).Object;
        _daySignImage = face.Images(128, 62, "button_blue", "button_green");
        _dayText = _daySignImage.Object.Rect.Text(TextRole.Number).FontSize(27).Stretch(10, 4, 10, 12);

        var texts = face.Column(0, Anchor.Left).Grow();
        _rewardTypeText = texts.Caption().Left();
        _rewardNameText = texts.Heading().Left();
        _specialNameText = texts.Heading().Left().FontSize(40);
        _clockTimer = face.Timer(width: 160).At(Anchor.TopRight, -128, -8);
        _rewardVisual = face.Widget<PrizeRewardVisual>().Sized(112, 120);
        _checkMark = face.Image("icon_check", 84).Tinted(Theme.GoodBright).At(Anchor.Right, -30).Object;
    }

    public void Setup(DailyBonus item)
    {
        _bonusItem = item;
        if (item.Collectable is not { } collectable)
            return;

        var look = collectable.Presentation ?? new();
        var isSpecial = look.ButtonImage != "";
        var image = isSpecial ? look.ButtonImage : look.Icon;
        _rewardVisual.Setup(
            collectable.Reward,
            new() { ShowText = false, CustomImageAddress = image == "" ? "" : Globals.GetBonusCalendarRewardImageAddress(image) }
        );
        _rewardTypeText.SetShown(!isSpecial);
        _rewardNameText.SetShown(!isSpecial);
        _specialNameText.SetShown(isSpecial);
        if (isSpecial)
        {
            _buttonImage.SetArt("panel_highlight");
            _specialNameText.Show(AppTexts.General(look.TitleText));
            _originalDaySignScale = Emphasis;
            this.Height(150);
        }
        else
            NameReward();
        SwitchStateAnalyze();
    }

    public void SwitchStateAnalyze()
    {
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
        ChangeState(EItemState.Collected);
        (Player.GameProgress.DailyBonusProgress ??= new()).ConsumedRewardDayIndex.Add(day);
        this.CollectPrize(
            _bonusItem.Collectable.Reward ?? new(),
            Player.SessionClient.DailyBonusConsume(new() { Id = day }),
            static reply =>
            {
                if (reply.NewInventory is not null)
                    Player.UpdateInventoryByServer(reply.NewInventory, "DailyBonusConsume response");
                RewardManager.Instance.TopUpChestRewards(reply.ChestsRewards);
            },
            failed: () =>
            {
                Player.GameProgress.DailyBonusProgress?.ConsumedRewardDayIndex.Remove(day);
                if (Exists(this))
                    SwitchStateAnalyze();
            }
        );
    }

    public void OnRewardApplyFinished() { }

    protected override void OnUpdate()
    {
        if (State == EItemState.NextBonus)
            _clockTimer.UpdateTimer(_tomorrow - Player.ServerPlayerTimeRaw);
    }

    private void NameReward()
    {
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

    private void ChangeState(EItemState state)
    {
        State = state;
        var isReady = state == EItemState.WaitingToCollect;
        _button.Interactable = isReady;
        _greenOutline.SetActive(isReady);
        _daySignImage.SelectSpriteByIndex(isReady ? 1 : 0);
        _daySignImage.Transform.LocalScale = Vec3.One * (_originalDaySignScale * (isReady ? Emphasis : 1));
        _dayText.Show(isReady ? UI_COLLECT : UI_DAY_NR.CopyWithArguments(_bonusItem.DayIndex + 1));

        _checkMark.SetActive(state == EItemState.Collected);
        _buttonImage.Material = state == EItemState.Collected ? Theme.GreyOutMaterial : null;
        _rewardVisual.ImageLoader.Image.Material = _buttonImage.Material;

        _clockTimer.SetShown(state == EItemState.NextBonus);
        _tomorrow = (Player.ServerPlayerTimeRaw / SecondsPerDay + 1) * SecondsPerDay;
    }
}
