/*
 * Reveals one card, with an optional flight to its place and then either a quick pop or, for a new
 * card, a long reveal. Setup binds the card, and ShowCard builds _showSeq: BeginReveal hides the
 * parts and adds the flight, and the later steps are timed from the start that it returns.
 * PrepareCardToShow sets both the hidden start and the shown end, so SnapToShown can reuse it. The
 * last step timed in ShowCard sets _isCardVisible.
 */
using Brightoak.UI;
using Proto;

/// <summary>A card that flies out of a chest. A hero or spell that the player did not own gets a long reveal.</summary>
public class CardFromChest : RevealCard
{
    protected const float SHOW_CARD_DELAY = 0.1f;

    private static readonly InventoryTransactionType[] _modifierIncludeIn = [InventoryTransactionType.InsideOfChest];

    protected UiGroup _cardRootCanvasGroup = null!;
    protected NewCardSequence _newCardSequence = null!;
    private UiSparks _effectRootVfx = null!;
    private UiSparks _glitter = null!;
    private UiSparks _confetti = null!;
    private CardHalo _rarityHalo = null!;
    private LocalizedRichText _newCardText = null!;
    private BoostBadge _boostBadge = null!;
    private UiGroup _progressPanelCanvasGroup = null!;

    public override void Build(UiRect root)
    {
        var (face, around) = BuildRevealCard(root, CardParts.Amount | CardParts.Emblems);
        _cardRootCanvasGroup = face.Group();
        _newCardSequence = NewCardSequence.Wrap(face);
        _rarityGlow = face.Image("fx_glow", 620).At(Anchor.Center);
        // As the first child of the face, the glow lies behind the rest of the card.
        _rarityGlow.Transform.SiblingIndex = 0;

        _effectRootVfx = UiSparks.Add(around, UiSparks.Trail, "Trail");
        _effectRootVfx.Source = face;
        _glitter = UiSparks.Add(around, UiSparks.Glitter, "Glitter");
        _confetti = UiSparks.Add(around, UiSparks.Confetti, "EpicConfetti");
        _rarityHalo = CardHalo.Add(around, 600);
        _rarityHalo.BackGlowCardImage.Enabled = false;
        _rarityHalo.FrontSparkleImage.Tinted(Color.White.WithAlpha(0.3f));
        // Moves the face in front of the sparks and the halo added so far. The texts, the badge
        // and the bar are added later, so they still lie above it.
        face.SiblingIndex = around.ChildCount - 1;

        _cardNameText = AddLine(around, "Name", 46, 190);
        _newCardText = AddLine(around, "NewCard", 52, 196).Tinted(Theme.Gold);
        _rarityText = AddLine(around, "Rarity", 30, -168);
        _boostBadge = around.Widget<BoostBadge>().At(Anchor.Center, 170, 100);

        _progressOfCardBar = around.Widget<LevelOfCardBar>().At(Anchor.Center, 0, -250);
        var bar = _progressOfCardBar.Object.Rect;
        _progressPanelCanvasGroup = bar.Group();
        _levelText = AddLine(bar, "Level", 26, 45);
        _progressOfCardBar._infoText = AddLine(bar, "Info", 26, -47).Tinted(Theme.GoodBright);
    }

    public override void Setup(CardSetup card, params CardLayoutOption[]? options)
    {
        base.Setup(card, options);
        // The name stands above the card, which leaves its band to the amount.
        _cardAmountText!.Transform.Parent!.Object.Rect.AnchoredPosition = new Vec2(0, 2);
        _cardAmountText.Align = TextAlign.Center;
        // Types other than Hero get the spell text too, but it stays at alpha 0 unless
        // AddNewCardReveal shows it.
        _newCardText.Show(card.CardType == CardType.Hero ? LocalizationEntries.UI_NEW_HERO_FOUND : LocalizationEntries.UI_NEW_SPELL_FOUND);
        // Gems and gold look up an active multiplier for chests. Other types pass null.
        _boostBadge.Setup(
            card.CardType switch
            {
                CardType.Gems => Init.Instance.MetaGame.GetActiveModifierByType(ModifierType.GemsMultiplier, _modifierIncludeIn),
                CardType.Gold => Init.Instance.MetaGame.GetActiveModifierByType(ModifierType.GoldMultiplier, _modifierIncludeIn),
                _ => null,
            }
        );
    }

    /// <param name="waypoints">World positions. Without any the card appears in its place.</param>
    public virtual void ShowCard(Vec3 startPosition, IReadOnlyList<Vec3> waypoints)
    {
        var isNew = _cardSetup.IsItNewCard;
        var (sequence, start) = BeginReveal(startPosition, waypoints, isNew);
        _newCardSequence.Setup(isNew, _cardSetup);
        // For a card that is not new, the flight takes 0.35, so the pop at start + 0.25 overlaps
        // its last 0.1. Until then the card has alpha 0, and the trail marks its path.
        if (isNew)
            AddNewCardReveal(sequence, start);
        else
            sequence.Insert(start + 0.25f, PopCard).Insert(start + 0.35f, CelebrateRarity);

        // The name and the new-card text stand at almost the same height, 190 and 196, so the name
        // waits until the other has begun to hide at start + 2.95. After a flight, start is 0.1,
        // which puts the texts at 3.25 for a new card and at 0.55 otherwise.
        var texts = start + (isNew ? 3.15f : 0.45f);
        sequence
            .Insert(texts, () => _cardNameText!.ZQTweenShowOutBack(PopSeconds))
            .Insert(texts + 0.05f, () => _rarityText!.ZQTweenShowOutBack(PopSeconds))
            .Insert(texts + 0.1f, () => _progressPanelCanvasGroup.ZQTweenShowOutBack(PopSeconds))
            .Insert(texts + 0.5f, () => _progressOfCardBar!.TriggerCardsToAddAnimation())
            .Insert(start + (isNew ? 4.05f : 1.1f), () => _isCardVisible = true);
    }

    /// <summary>
    /// Sets the start state when hide is true and the end state when it is false. ShowCard reaches
    /// it through BeginReveal, and SnapToShown calls it directly.
    /// </summary>
    public virtual void PrepareCardToShow(bool hide)
    {
        var shown = hide ? 0 : 1;
        _canvasGroup.Alpha = 1;
        Settle(_cardRootCanvasGroup);
        Settle(_cardNameText);
        Settle(_rarityText);
        _cardRoot.Transform.LocalScale = Vec3.One * shown;
        _cardRoot.Rect.AnchoredPosition = Vec2.Zero;
        _cardRootCanvasGroup.Alpha = shown;
        _progressPanelCanvasGroup.Alpha = shown;
        SetAlpha(_cardNameText, shown);
        SetAlpha(_rarityText, shown);
        // Hidden in both states, because this text belongs to the middle of the long reveal.
        SetAlpha(_newCardText, 0);
        // The end state leaves the halo's scale as it is, so snapping does not remove a halo that
        // CelebrateRarity has raised.
        if (hide)
            _rarityHalo.Transform.LocalScale = Vec3.Zero;
        _boostBadge.Show(!hide, false);
        _effectRootVfx.Stop();
    }

    /// <summary>Starts the show sequence with the flight, if there is one. Returns it with the time from which the other steps count.</summary>
    protected (Sequence Sequence, float Start) BeginReveal(Vec3 startPosition, IReadOnlyList<Vec3> waypoints, bool isSlow)
    {
        Object.SetActive(true);
        // Also puts the card back at its resting position, which the flight below needs as its
        // last point.
        PrepareCardToShow(true);
        var sequence = _showSeq = new Sequence();
        sequence.On(this);
        if (waypoints.Count == 0)
            return (sequence, 0);

        var card = _cardRoot.Transform;
        // The path takes card.Position as its end before the card is moved to startPosition. In
        // the other order the flight would end where it began.
        var flight = Tween.Path(card, [.. waypoints, card.Position], isSlow ? 0.75f : 0.35f).Eased(isSlow ? Ease.Linear : Ease.OutQuad);
        flight.Completed += _effectRootVfx.RunToEnd;
        card.Position = startPosition;
        // In a slow flight the trail starts at 1/30, shortly before the card moves at 0.1. In a
        // quick one both start at 0.1.
        sequence.Insert(isSlow ? 1 / 30f : SHOW_CARD_DELAY, _effectRootVfx.Play).Insert(SHOW_CARD_DELAY, flight);
        return (sequence, SHOW_CARD_DELAY);
    }

    protected void PopCard()
    {
        _boostBadge.Show(true, true);
        _cardRootCanvasGroup.ZQTweenShowOutBack(PopSeconds);
        _glitter.Play();
    }

    protected override void SnapToShown() => PrepareCardToShow(false);

    /// <summary>
    /// Rare raises the halo, Epic raises the halo and adds confetti, and other rarities do neither.
    /// ShowCard schedules this just for cards that are not new.
    /// </summary>
    private void CelebrateRarity()
    {
        if (_cardSetup.Rarity is Rarity.Rare or Rarity.Epic)
            Tween.LocalScale(_rarityHalo.Transform, 1, PopSeconds).Eased(Ease.OutBack);
        if (_cardSetup.Rarity == Rarity.Epic)
            _confetti.Play();
    }

    private void AddNewCardReveal(Sequence sequence, float start)
    {
        var card = _cardRoot.Transform;
        _newCardSequence.Reset(false);
        // The card starts tilted by 25 and turns upright between start + 0.1 and start + 0.35,
        // while it grows to full size by start + 0.5.
        card.LocalRotation = Rotation.FromEuler(0, 0, 25);
        sequence
            .Insert(start, Tween.Alpha(_cardRootCanvasGroup, 1, 0.3f).Eased(Ease.Linear))
            .Insert(start, Tween.LocalScale(card, 1, 0.5f).Eased(Ease.Linear))
            .Insert(start + 0.1f, Tween.LocalRotation(card, Rotation.None, 0.25f))
            .Insert(start + 0.1125f, _newCardSequence.PlaySequence)
            .Insert(start + 0.25f, () => _newCardText.ZQTweenShowOutBack(0.45f))
            .Insert(start + 2.95f, () => _newCardText.ZQTweenHideInBack(PopSeconds, 1));
    }
}
