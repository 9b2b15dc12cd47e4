namespace Brightoak.Server;

/// <summary>A product that a player can see, wherever it is sold: in the shop, in an event's shop or behind a banner.</summary>
internal sealed record Offer(ShopProductV2 Product, bool IsInShop)
{
    /// <summary>A pack's contents, which stand beside its product.</summary>
    public ProductContent? Content { get; init; }

    public ShopPlanDescriptor? Plan { get; init; }

    /// <summary>Refuses a product that has ended, is sold out or is still locked.</summary>
    public static Offer Find(PlayerRecord player, ByteString uniqueId)
    {
        var offer = All(player).FirstOrDefault(offer => offer.Product.UniqueId == uniqueId);
        Refusal.If(offer is null || offer.Product.ValidUntil?.Seconds <= player.Now, Error.ProductExpiredError);
        Refusal.Unless(offer.Product.CanPurchase, Error.ProductConstraintsNotSatisfiedError);
        player.Require(FeatureId.Shop);
        return offer;
    }

    public static IEnumerable<Offer> All(PlayerRecord player)
    {
        var elsewhere = player
            .Progress.SpecialEvent.Events.SelectMany(record => record.Products)
            .Concat(player.Progress.AdBanners.Progress.SelectMany(record => record.Products));
        return In(ShopWindow.For(player)).Concat(elsewhere.Select(product => new Offer(product, IsInShop: false)));
    }

    public static IEnumerable<Offer> In(ShopInventoryInfo shop) =>
        ShopWindow
            .Products(shop)
            .Select(product => new Offer(product, IsInShop: true)
            {
                Content = shop.PackOffers.FirstOrDefault(pack => ReferenceEquals(pack.Product, product))?.Content,
                Plan = shop.MonthlyPlans.FirstOrDefault(plan => ReferenceEquals(plan.Product, product))?.Descriptor_,
            });

    /// <summary>Draws whatever is random, except for chests.</summary>
    public Prize Goods(PlayerRecord player) =>
        Content switch
        {
            { HasChestId: true } => new() { ChestPrizes = { new ChestPrize { Id = Content.ChestId } } },
            { ChestContent: { } contents } => ChestDraw.Draw(player, contents),
            _ => Product.ChestContent is { } contents ? ChestDraw.Draw(player, contents) : Product.Prize,
        };

    public void TakeFromStock(PlayerRecord player)
    {
        ShopWindow.TakeFromStock(Product);
        if (IsInShop)
            ShopWindow.RememberStock(player, Product);
        else
            EventRecords.UnlockProducts(player);
        // A banner's list closes when nothing is left in it.
        foreach (var banner in player.Progress.AdBanners.Progress)
            banner.Products.RemoveAll(product => product.ProductStock == ShopWindow.SoldOut);
        if (Content is not null)
            player.Inventory.NewItems.Offers.Remove(Product.ProductId);
    }
}
