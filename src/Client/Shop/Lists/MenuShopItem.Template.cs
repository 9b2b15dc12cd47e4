using Brightoak.UI;
using static MenuShopItem.ShopItemTypeSetup;

public partial class MenuShopItem
{
    public const float Width = 232;
    public const float Height = 300;

    /// <param name="hasOwnArt">Whether there is a drawing named after the id, for currencies, which bring no image.</param>
    public void Build(UiRect root, string id, string color, bool hasOwnArt)
    {
        ShopItemId = id;
        Button = root.Sized(Width, Height).Tappable(OnClick).Stretch();
        Button.Interactable = false;
        var face = Button.Face();
        _backgroundImage = face.Background(ShopKit.Art("tile_" + color));
        _shopItemTypeSetup =
        [
            new(EShopItemType.Normal, _backgroundImage.Sprite, Color.White),
            new(EShopItemType.Free, UiArt.Get(ShopKit.Art("tile_green")), Color.FromHex("FFF3B0")),
        ];
        _effectAnchor = face.Box("Effect");

        var stage = face.Box("Stage").Sized(200, 160).At(Anchor.Top, 0, -52);
        _currencyImage = hasOwnArt ? stage.Image(ShopKit.Art(id), 184) : null;
        _productImage = stage.Image(null, 190, 156);
        _spinnerImage = stage.Image("spinner", 80);
        _spinnerImage.Enabled = false;
        Title = face.Text(TextRole.Number).FontSize(28).Stretch(14, 10, 14, Height - 52);
        AmountText = face.Number().FontSize(36).Stretch(14, 178, 14, 78);
        CostText = face.PricePlate(out _);
        _redBannerText = BuildBanner(face, Tone.Red, out _redBannerImage);
        _blueBannerText = BuildBanner(face, Tone.Blue, out _blueBannerImage);
        _yellowBannerText = BuildBanner(face, Tone.Gold, out _yellowBannerImage);
        _imagesToGray = Object.AllInChildren<UiImage>(inactive: true);

        _checkmarkImage = stage.Image("icon_check", 120).Tinted(Theme.GoodBright);
        _checkmarkImage.Enabled = false;
        _productBonusAnchor = face.Box("Bonus").Sized(170, 170).At(Anchor.Center, 70, 64);
        _productBonusAnchor.LocalScale = Vec3.One * 0.65f;
    }

    private static LocalizedRichText BuildBanner(UiRect face, Tone tone, out UiRect plate)
    {
        var text = face.Tag(null, out plate, tone).FontSize(22);
        plate.At(Anchor.TopLeft, -6, -74).Hidden().LocalRotation = Rotation.FromEuler(0, 0, 10);
        return text;
    }
}
