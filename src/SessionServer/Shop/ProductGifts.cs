namespace Brightoak.Server;

/// <summary>Products of the shop that the server's operator gives to a player. They arrive with the player's next login.</summary>
public static class ProductGifts
{
    private const string Title = "A Gift for You";

    /// <summary>Works on the server's database, whether or not the server is running. Returns the player's name.</summary>
    /// <param name="supportId">As the player's settings show it.</param>
    /// <exception cref="ArgumentException">The id names no single player, or the player's shop has no such product.</exception>
    /// <exception cref="FileNotFoundException">The data folder has no server in it.</exception>
    public static string Give(ServerOptions options, string supportId, string productId, string message)
    {
        if (!File.Exists(options.DatabaseFile))
            throw new FileNotFoundException($"There is no server in {options.DataFolder}. Name the game's data folder with --data.");
        using var realm = new Realm(options);
        var name = realm.Transact(() =>
        {
            var ids = realm.Db.Query(
                $"SELECT id FROM accounts WHERE guest_id IS NOT NULL OR login_name IS NOT NULL",
                row => row.GetString(0)
            );
            if (ids.FindAll(id => Login.SupportId(id).Equals(supportId, StringComparison.OrdinalIgnoreCase)) is not [var playerId])
                throw new ArgumentException($"There is no player with the support id {supportId}.");

            var player = realm.Player(playerId);
            var known = Giftable(player).Select(offer => offer.Product.ProductId).ToList();
            if (!known.Contains(productId))
                throw new ArgumentException($"There is no product {productId}. The products are {string.Join(", ", known)}.");

            player.Doc.ShopData.GiftedProducts.Add(
                new ProductGift
                {
                    ProductId = productId,
                    MessageTitle = Title,
                    MessageBody = message,
                    GiftedAt = realm.Now,
                    Source = ProductGift.Types.GiftSource.PlayerSupportDonation,
                }
            );
            return player.Name;
        });
        realm.Db.Sync().GetAwaiter().GetResult();
        return name;
    }

    /// <summary>A gift takes nothing from the shop's stock, and is no first purchase.</summary>
    internal static List<LoginResponse.Types.ProductGift> Deliver(PlayerRecord player)
    {
        List<LoginResponse.Types.ProductGift> delivered = [];
        var waiting = player.Doc.ShopData.GiftedProducts;
        foreach (var gift in waiting.ToList())
        {
            if (Giftable(player).FirstOrDefault(offer => offer.Product.ProductId == gift.ProductId) is not { } offer)
                continue;
            waiting.Remove(gift);
            if (offer.Plan is not null)
                Plans.Activate(player, Plans.New(offer.Plan));
            delivered.Add(
                new()
                {
                    SourceGift = gift,
                    ResolvedProductContent = { player.GrantAsOne(offer.Goods(player), ChestSource.PlayerSupportGift) },
                }
            );
        }
        return delivered;
    }

    /// <summary>The shop as authored, whatever the player has bought, without the tiles that are filled for each player.</summary>
    private static IEnumerable<Offer> Giftable(PlayerRecord player) =>
        Offer.In(player.Realm.Content.Shop(player.Now, player.Level)).Where(offer => !offer.Product.HasPrizeGenerator);
}
