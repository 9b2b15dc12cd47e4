/*
 * Adds a halo and a ribbon banner to the base card and plays the level boost's own timeline. Build
 * creates both, Setup fills the banner's text, and ShowCard places its steps on the sequence that
 * BeginReveal returns. PrepareCardToShow hides or shows the banner along with what the base class
 * handles.
 */
using Brightoak.UI;

/// <summary>The card of a level boost: it pops in before turning rays, with a banner in place of the texts.</summary>
public class CardFromChestLevelBoost : CardFromChest
{
    private UiGroup _boostBanner = null!;
    private LocalizedRichText _boostText = null!;
    private CardHalo _halo = null!;

    public override void Build(UiRect root)
    {
        base.Build(root);
        _halo = CardHalo.Add(_cardRoot.Rect, 620);
        // The banner hangs beside the card root, not inside it, so the root's own scale does not
        // carry over to it.
        _boostBanner = ((UiRect)_cardRoot.Transform.Parent!)
            .Ribbon(null, out _boostText, Tone.Purple, 440)
            .At(Anchor.Center, 0, 190)
            .Group();
    }

    public override void Setup(CardSetup card, params CardLayoutOption[]? options)
    {
        base.Setup(card, options);
        _boostText.Show(card.ToastLocalizedText);
    }

    public override void ShowCard(Vec3 startPosition, IReadOnlyList<Vec3> waypoints)
    {
        var (sequence, start) = BeginReveal(startPosition, waypoints, false);
        _newCardSequence.Setup(false, _cardSetup);
        SetAlpha(_halo.FrontSparkleImage, 0.2f);
        // Times count from start: with start at 1, the card pops at 1.25, the banner follows at
        // 1.45 and the card counts as visible at 2.1.
        sequence
            .Insert(start + 0.25f, PopCard)
            .Insert(start + 0.45f, () => _boostBanner.ZQTweenShowOutBack(PopSeconds))
            .Insert(start + 1.1f, () => _isCardVisible = true);
    }

    public override void PrepareCardToShow(bool hide)
    {
        base.PrepareCardToShow(hide);
        _boostBanner.Alpha = hide ? 0 : 1;
    }
}
