/*
 * Builds a card's widgets at a fixed design width of 240 units and lets ScaleToFit bring them to
 * the real size. BuildCard makes the frame and the button, then adds the images and whichever
 * texts, emblems, bar and notices the parts ask for. Fields of parts left out stay null, which the
 * drawing code allows for. Building has to come before Setup, since the button, the blank card and
 * the image holder are used there without a null check.
 */
using Brightoak.UI;

public partial class CardBasic
{
    /// <summary>Cards are laid out at this size and then scaled to fit their rectangle.</summary>
    public const float FaceWidth = 240,
        FaceHeight = 288,
        BarHeight = 58;

    private const float BandHeight = 66;
    private const float LevelHeight = 52;
    private const float NameLineHeight = 42;

    /// <summary>A longer name takes two lines, since one would have to shrink too far.</summary>
    private const int NameLineLength = 11;

    /// <summary>A narrower card shows no name, because nobody could read it.</summary>
    private const float MinNamedWidth = 100;

    /// <summary>The height of a card of the given width, for the cells of a grid.</summary>
    public static float HeightFor(float width, CardParts parts = CardParts.Reward) =>
        width / FaceWidth * (FaceHeight + (parts.HasFlag(CardParts.Bar) ? BarHeight : 0));

    public virtual void Build(UiRect root) => BuildCard(root, CardParts.Reward);

    /// <summary>
    /// Builds the card, which from then on scales to whatever size its rectangle gets. Returns the face, 240 x 288, which is also
    /// <see cref="_cardRoot"/>; its parent sinks with the button and stays when the face is hidden.
    /// </summary>
    public UiRect BuildCard(UiRect root, CardParts parts, float width = 128)
    {
        // At the default width of 128 the height is 128 / 240 x 288 = 153.6, or about 184.5 with a
        // bar, which makes the design 346 high instead of 288.
        _canvasGroup = root.Sized(width, HeightFor(width, parts)).Group();
        _cardArrangementBaseRoot = root.Box("Arranged");
        var design = _cardArrangementBaseRoot.Box("Design").Sized(FaceWidth, HeightFor(FaceWidth, parts));
        _cardArrangementBaseRoot.Object.Add<ScaleToFit>().Content = design;

        _button = design.Object.Add<ScalingButton>();
        _button._downScale = 0.94f;
        // The hitbox lies on the design box and only the inner Pressed box shrinks, so the touch
        // area keeps its size during a press.
        _button.HitboxOverride = design.Blocker();
        _button.ScaledRoot = design.Box("Pressed").Object;
        var face = _button.ScaledRoot.Rect.Box("Face").Sized(FaceWidth, FaceHeight);
        // With a bar the design is 346 high, and moving the face up by 58 / 2 = 29 leaves the
        // lowest 58 units for the bar. Without one the shift is 0.
        face.AnchoredPosition = new Vec2(0, (design.SizeDelta.y - FaceHeight) / 2);
        _cardRoot = face.Object;

        BuildImages(face, parts);
        // Decided once from the width given here; a card that is scaled down later keeps its name.
        BuildTexts(face, width < MinNamedWidth ? parts & ~CardParts.Name : parts);
        if (parts.HasFlag(CardParts.Emblems))
            BuildEmblems(face);
        if (parts.HasFlag(CardParts.Bar))
            _progressOfCardBar = face.Widget<LevelOfCardBar>().At(Anchor.Bottom, 0, -BarHeight);
        if (parts.HasFlag(CardParts.Notices))
            BuildNotices(face);
        return face;
    }

    /// <summary>
    /// The widgets are made from back to front: glow, blank card, art, rim.
    /// </summary>
    private void BuildImages(UiRect face, CardParts parts)
    {
        if (parts.HasFlag(CardParts.Emblems))
        {
            // The same sprite three times keeps the rarity index valid from 0 to 2.
            _elemenatGlowImage = face.Images(0, 0, "card_glow", "card_glow", "card_glow").Stretch(-28);
            _elemenatGlowImage.Enabled = false;
        }
        _back = face.Images(0, 0, "card_blank_plain", "card_blank_common", "card_blank_rare", "card_blank_epic").Stretch();
        _cardArrangementImageRoot = face.Box("Art");
        _imageHolder = _cardArrangementImageRoot.Box("Holder");
        _cardImage = _imageHolder.Image(null).Stretch();
        // Only the image itself is scaled to the hot area, while the holder keeps the margins that
        // ArrangeFace sets.
        _cardScaleRoot = _cardImage.Object.Rect;
        _playerIconImage = _imageHolder.Image(null).Named("PlayerIcon").Stretch(8).Hidden();
        _playerIconRoot = _playerIconImage.Object;
        _rim = face.Image("card_rim").Stretch();
        _rim.Enabled = false;
    }

    private void BuildTexts(UiRect face, CardParts parts)
    {
        if (parts.HasFlag(CardParts.Name))
        {
            _cardNameText = _nameInBand = face.Text(TextRole.Number).Named("Name").FontSize(40).Fitted();
            _nameInBand.MinSize = 16;
            PlaceName(extraHeight: 0);
        }

        if (parts.HasFlag(CardParts.Level))
        {
            _levelHolder = face.Box("Level").Sized(FaceWidth - 44, LevelHeight).At(Anchor.Bottom);
            _levelText = _levelHolder.Text(TextRole.Number).FontSize(42);
            _levelBoostText = face.Tag(null, out var banner, Tone.Purple).FontSize(32);
            _levelBoostBannerParent = banner.Named("Boost").Height(46).At(Anchor.TopRight, 4, 8).Object;
        }

        if (!parts.HasFlag(CardParts.Amount))
            return;
        _amountHolder = face.Box("Amount").Sized(FaceWidth - 36, BandHeight).At(Anchor.Bottom);
        _cardAmountText = _amountHolder.Number().FontSize(56);
        _cardAmountText.MinSize = 22;
        // Arrangements move the text and ArrangeFace moves its holder, so neither overwrites the
        // other's position.
        _cardArrangementCounterRoot = _cardAmountText.Object.Rect;
    }

    /// <summary>
    /// One line gets a top margin of 288 - 66 + 3 = 225, which leaves 288 - 225 - 7 = 56 units of
    /// height. An extra 42 lowers the margin to 183 and leaves 98.
    /// </summary>
    private void PlaceName(float extraHeight) => _nameInBand?.Stretch(12, FaceHeight - BandHeight + 3 - extraHeight, 12, 7);

    private void BuildEmblems(UiRect face)
    {
        _elementImage = face.Image("Elements&Stones[element_frame]", 68).Named("Element").At(Anchor.TopLeft, -6, 6);
        _roleImage = face.Image("icon_shield", 64).Named("Role").At(Anchor.TopLeft, -4, -60);
        var mana = face.Image("hud_mana", 96).At(Anchor.TopLeft, -18, 18).Object.Rect;
        _manaCostText = mana.Number().FontSize(50).Stretch(8, 24, 8, 0);
    }

    private void BuildNotices(UiRect face)
    {
        face.Tag(LocalizationEntries.UI_NEW, out var sign).FontSize(36);
        _newCardSign = sign.Named("New").Height(52).At(Anchor.Top, 8, 14).Object;
        _notificationBadge = face.Badge(false, 64).At(Anchor.TopRight, 10, 10);
    }
}
