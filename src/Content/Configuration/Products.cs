using Google.Protobuf;
using Proto;

namespace Brightoak.Content.Configuration;

internal static class Products
{
    /// <param name="stock">0: no limit.</param>
    public static ShopProductV2 New(string id, Prize? prize, int stock = 0)
    {
        var product = new ShopProductV2
        {
            ProductId = id,
            AnalyticsId = id,
            UniqueId = ByteString.CopyFromUtf8(id),
            CanPurchase = true,
            ProductStock = stock,
            MaxProductStock = stock,
        };
        if (prize is not null)
            product.Prize = prize;
        return product;
    }

    /// <summary>Each period is an offer of its own, with its own stock.</summary>
    public static ShopProductV2 OfferedDuring(this ShopProductV2 product, TimeRange period)
    {
        product.UniqueId = ByteString.CopyFromUtf8($"{product.ProductId}@{period.From.Seconds}");
        product.WhenOffered = period.From.Clone();
        product.ValidUntil = period.To.Clone();
        return product;
    }

    public static ShopProductV2 Titled(this ShopProductV2 product, string title)
    {
        product.Title = title;
        return product;
    }

    public static ShopProductV2 ForFree(this ShopProductV2 product)
    {
        product.Free = true;
        return product;
    }

    public static ShopProductV2 ForGold(this ShopProductV2 product, int price)
    {
        product.GoldPrice = price;
        return product;
    }

    public static ShopProductV2 ForGems(this ShopProductV2 product, int price)
    {
        product.GemPrice = price;
        return product;
    }

    /// <summary>The price is that of the product's id in the store's catalogue.</summary>
    public static ShopProductV2 InTheStore(this ShopProductV2 product)
    {
        product.CatalogTag = product.ProductId;
        return product;
    }
}
