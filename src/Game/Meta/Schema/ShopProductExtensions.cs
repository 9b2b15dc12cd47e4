using Proto;
using PriceKind = Proto.ShopProductV2.PriceOneofCase;

public static class ShopProductExtensions
{
    extension(ShopProductV2 product)
    {
        /// <summary>False before the login.</summary>
        public bool CanPlayerAfford() => Init.Instance?.Player?.MetaGame?.CanAfford(product) ?? false;

        /// <summary>Sets both text and style, so that a reused label shows nothing of its previous product.</summary>
        public void SetProductPriceToText(LocalizedRichText label)
        {
            var isFree = product.PriceCase == PriceKind.Free;
            label.Style = isFree ? TextStyle.UpperCase : label.Style & ~TextStyle.UpperCase;
            if (product.PriceCase is PriceKind.LegacyIapId or PriceKind.IsPpReference)
                Log.Shop.Error($"product {product.AnalyticsId} has a price that cannot be shown: {product.PriceCase}");

            if (PriceText(product) is { } text)
                label.SetNonLocalizedText(text);
            else
                label.SetLocalizationReference(isFree ? LocalizationEntries.UI_FREE : LocalizationEntries.EMPTY);
        }
    }

    private static string? PriceText(ShopProductV2 product) =>
        product.PriceCase switch
        {
            PriceKind.GoldPrice => WithSprite(product.GoldPrice, "gold"),
            PriceKind.GemPrice => WithSprite(product.GemPrice, product.GemPrice > 1 ? "shop" : "gems"),
            PriceKind.EventCurrencyPrice => WithSprite(
                product.EventCurrencyPrice.Amount,
                Init.Instance.MetaGame.GetEventCurrencyDefinition(product.EventCurrencyPrice.Type)?.TextIconAddress
            ),
            PriceKind.CatalogTag => Init.Vantor.GetLocalizedPrice(product.CatalogTag),
            _ => null,
        };

    private static string WithSprite(int amount, string? sprite) =>
        string.IsNullOrEmpty(sprite) ? $"{amount}" : $"{amount} <sprite name=\"{sprite}\">";
}
