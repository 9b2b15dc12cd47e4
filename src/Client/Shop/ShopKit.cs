using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>The widgets and conventions that the shop's screens share.</summary>
public static class ShopKit
{
    /// <summary>A grid of reward cards that shrink to fit. It needs a size from its parent or from the caller.</summary>
    public static ProductContentArea ContentArea(this UiRect parent, float cardWidth = 110, int columns = 4, int rows = 2) =>
        parent.Widget<ProductContentArea>((area, root) => area.Build(root, cardWidth, columns, rows));

    /// <summary>A button that offers a rewarded ad for the first of the placements that has one, and hides otherwise.</summary>
    public static RewardAdButton RewardAd(this UiRect parent, params Proto.Ad.PlacementId[] placements) =>
        parent.Widget<RewardAdButton>((button, root) => button.Build(root, placements));

    /// <summary>For every screen with prices in money.</summary>
    internal static LocalizedRichText NothingCharged(this UiRect parent) => parent.Caption(Key("nothing_charged")).Outlined();

    internal static string Art(string name) => $"{Globals.SHOP_ATLAS}[{name}]";

    /// <summary>A text of the shop that is not in the key catalogue.</summary>
    internal static LocalizedKey Key(string name) => AppTexts.General("store:" + name);

    /// <summary>A text that the server names.</summary>
    internal static LocalizedKey ServerText(string id) =>
        id == "" ? LocalizationEntries.EMPTY : LocalizedKey.FromFullId(id, LocalizationEntries.LOC_METAGAME_TEXTS, null);

    /// <summary>A green plate for the price of a tile that is a button as a whole.</summary>
    internal static LocalizedRichText PricePlate(this UiRect face, out UiRect plate)
    {
        plate = face.Image("button_green", 200, 64).At(Anchor.Bottom, 0, 14).Object.Rect;
        return plate.Text(TextRole.Number).FontSize(30).Stretch(18, 4, 18, 12);
    }

    internal static void SetGrey(IEnumerable<UiImage> images, bool grey)
    {
        foreach (var image in images)
            image.Material = grey ? Theme.GreyOutMaterial : null;
    }
}
