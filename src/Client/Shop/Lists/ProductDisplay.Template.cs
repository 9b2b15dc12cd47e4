/*
 * Builds the widgets of a product tile and sizes its card. Build creates the button first, since
 * the other widgets sit on its face, and stores them in the fields that Setup and ShowState fill.
 * ArrangeCard runs again on each ShowState, so the card and the stock line follow the presence of
 * a countdown.
 */
using Brightoak.UI;

public partial class ProductDisplay : ITemplate
{
    public const float Width = 206;
    public const float Height = 350;

    private const float CardWidth = 140;

    public void Build(UiRect root)
    {
        _button = root.Sized(Width, Height).Tappable(OnButtonClick).Stretch();
        var face = _button.Face();
        face.Background(ShopKit.Art("tile_violet"));
        _productContentCard = face.Card(CardWidth).At(Anchor.Top, 0, -26);
        _productContentCard.SetEnableButtons(false);
        _lockImage = face.Image("icon_lock", 92).At(Anchor.Top, 0, -62);
        _stockText = face.Text(TextRole.Number).FontSize(22);
        _clockTimer = face.Timer(LocalizationEntries.UI_DEAL_ENDS_IN, width: 230).At(Anchor.Bottom, 0, 76);
        _clockTimer.Transform.LocalScale = Vec3.One * 0.78f;
        _priceText = face.PricePlate(out var plate);
        _button.DimmedOverlay = plate.Width(180).Background("button_grey").Hidden().Object;
        _button.DimmedOverlay.Transform.SiblingIndex = 0;
        _bannerText = face.Tag(null, out var banner).FontSize(20);
        _banner = banner.At(Anchor.Top, 0, 6).Object;
        ArrangeCard(true);
    }

    /// <summary>Without a countdown below it the card is larger.</summary>
    private void ArrangeCard(bool hasCountdown)
    {
        var width = hasCountdown ? CardWidth : 164;
        var height = CardBasic.HeightFor(width);
        _productContentCard.Sized(width, height).At(Anchor.Top, 0, -26);
        // The top and bottom insets add up to Height - 28 = 322 for either card size, so the line
        // stays 28 high and just moves with the card's lower edge.
        _stockText.Stretch(10, height + 24, 10, Height - height - 52);
    }
}
