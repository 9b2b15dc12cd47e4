/*
 * Shows one prize at its point threshold and lets the player tap it when it is ready. Build
 * creates the parts, Setup binds a prize, its requirement and the collect callback, and
 * UpdateState then switches between the states. RewardCheckpointsProgressBar holds the instances:
 * it reads Requirement to place them and calls UpdateGlow each frame. Call UpdateState after
 * Setup, because Setup puts the card back to normal size and leaves the other state marks alone.
 */
using Brightoak.UI;
using Proto;

/// <summary>A prize on a <see cref="RewardCheckpointsProgressBar"/>: out of reach, ready to collect, or collected.</summary>
public class RewardCheckpoint : Component, ITemplate, IApplyRewardHandler
{
    private const float ReadyScale = 1.1f;

    private ScalingButton _button = null!;
    private UiImage _collectedCheckMark = null!;
    private SceneObject _pointRequirementParent = null!;
    private Label _pointsRequirementText = null!;
    private LocalizedRichText _requirementText = null!;
    private Label _tapToCollectText = null!;
    private UiRect _collectionGlowImage = null!;
    private SceneObject _collectBadge = null!;
    private CardBasic _rewardCard = null!;
    private UiImage _multipleItemsRewardImage = null!;
    /// <summary>
    /// Ready and not yet collected. It is kept so that UpdateGlow can skip the other states.
    /// </summary>
    private bool _canCollect;
    private Action? _onCollectAction;

    public int Requirement { get; private set; }
    public Prize Prize { get; private set; } = new();
    public Vec3 RewardWorldPoint => _rewardCard.Transform.Position;

    public void Build(UiRect root)
    {
        _collectionGlowImage = root.Sized(84, 100).Image("rays", 170).Tinted(Theme.Gold).Object.Rect;
        // The callback is looked up at the moment of the tap, so Setup can replace it without
        // rebuilding the button.
        _button = root.Tappable(() => _onCollectAction?.Invoke()).Stretch().WithSound(ButtonBase.Sfx.RewardCollect);
        var face = _button.Face();
        _rewardCard = face.Card(80);
        _rewardCard.SetEnableButtons(false);
        _multipleItemsRewardImage = face.Image("icon_plus", 34).At(Anchor.TopLeft, -10, 10);
        _collectedCheckMark = face.Image("icon_check", 72).Tinted(Theme.GoodBright);
        var badge = face.Image("dot_red", 34).At(Anchor.TopRight, 12, 12);
        badge.Object.Rect.Number("!").FontSize(22);
        _collectBadge = badge.Object;

        var requirement = root.Box("Requirement").Sized(110, 52).At(Anchor.Bottom, 0, -52);
        _pointRequirementParent = requirement.Object;
        _pointsRequirementText = requirement.Number().Outlined().FontSize(28).Stretch(0, 0, 0, 20);
        _requirementText = requirement.Text(TextRole.Number).FontSize(20).Stretch(0, 28, 0, 0);
        _tapToCollectText = root.Text(TextRole.Number, LocalizationEntries.UI_COLLECT)
            .FontSize(24)
            .Tinted(Theme.GoodBright)
            .Sized(116, 34)
            .At(Anchor.Bottom, 0, -42);
    }

    /// <summary>A prize that makes no card leaves the rest as it was.</summary>
    public void Setup(int requirement, LocalizationGlobals.LocalizedKey requirementType, Prize prize, Action onCollect)
    {
        Requirement = requirement;
        Prize = prize;
        _requirementText.Show(requirementType);
        // Undoes the 1.1 scale of an earlier ready state.
        ScaleCard(1);
        List<CardSetup> cards = [];
        CardUtils.GenerateCardsFromPrize(prize, CardSpriteSettings.Default, cards);
        if (cards.Count == 0)
            return;

        _rewardCard.ResetLayoutOptions();
        // The generator's order decides which card stands for the prize: 50 gold and 5 gems show
        // the gold card, with the plus icon for the rest.
        _rewardCard.Setup(cards[0], CardUtils.GetDefaultCardLayoutOption(cards[0].CardType, []));
        _multipleItemsRewardImage.Object.SetActive(cards.Count > 1);
        _pointsRequirementText.Text = requirement.ToString();
        _onCollectAction = onCollect;
    }

    public void UpdateState(bool canCollect, bool alreadyCollected)
    {
        // Collected wins over collectable, so (true, true) gives the check mark, a disabled button
        // and normal size.
        _canCollect = canCollect && !alreadyCollected;
        _collectedCheckMark.Object.SetActive(alreadyCollected);
        // The requirement and the collect text share the space below the card, so exactly one of
        // them is shown.
        _pointRequirementParent.SetActive(!_canCollect);
        _tapToCollectText.Object.SetActive(_canCollect);
        _collectionGlowImage.Object.SetActive(_canCollect);
        _collectBadge.SetActive(_canCollect);
        _button.Interactable = _canCollect;
        ScaleCard(_canCollect ? ReadyScale : 1);
    }

    public void UpdateGlow(float scale)
    {
        if (_canCollect)
            _collectionGlowImage.LocalScale = Vec3.One * scale;
    }

    public void OnRewardApplyFinished() { }

    /// <summary>
    /// The plus icon is a sibling of the card, not its child, so it has to be scaled along with it.
    /// </summary>
    private void ScaleCard(float scale) =>
        _rewardCard.Transform.LocalScale = _multipleItemsRewardImage.Transform.LocalScale = Vec3.One * scale;
}
