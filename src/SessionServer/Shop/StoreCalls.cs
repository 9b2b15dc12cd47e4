using Proto.Plinx;
using PendingPurchase = Proto.Player.ShopData.Types.PendingPurchase;
using PurchaseBonus = Proto.Api.Session.PurchasedProduct.Types.PurchaseBonus;
using Recipient = Proto.ProductBonus.Types.Recipient;
using Resource = Proto.ProductBonus.Types.Resource;

namespace Brightoak.Server;

/// <summary>
/// Purchases with a store price. The client announces one, pays in the <see cref="TestStore"/>, and then asks for delivery.
/// A product's ids in the store are its catalogue tag.
/// </summary>
internal static class StoreCalls
{
    /// <summary>The goods are fixed here, so they arrive even if the offer ends before the payment does.</summary>
    public static QueueIAPProductResponse Announce(PlayerRecord player, QueueIAPProductRequest request)
    {
        var offer = Offer.Find(player, request.UniqueProductId);
        var product = offer.Product;
        Refusal.Unless(product.HasCatalogTag, Error.ProductConstraintsNotSatisfiedError);
        // One announcement is stored for each tag, so a second payment would leave the first without goods.
        Refusal.If(
            Pending(player, product.CatalogTag) is { } earlier && (earlier.IsDelayed || IsPaid(player, product.CatalogTag)),
            Error.WaitingForDelayedPendingPurchase
        );

        var pending = player.Doc.ShopData.PendingRealPurchases;
        pending.RemoveAll(unpaid => unpaid.VirtualProductId == product.CatalogTag);
        pending.Add(
            new PendingPurchase
            {
                UniqueProductId = product.UniqueId,
                VirtualProductId = product.CatalogTag,
                Timestamp = player.Now,
                Product = product,
                Prize = offer.Goods(player),
                PurchasedPlan = offer.Plan is null ? null : Plans.New(offer.Plan),
            }
        );
        return new()
        {
            Payload = new()
            {
                ProductId = product.ProductId,
                UniqueProductId = product.UniqueId.ToBase64(),
                VirtualProductId = product.CatalogTag,
                Timestamp = $"{player.Now}",
            },
        };
    }

    public static NotifyIAPProductDelayedResponse MarkDelayed(PlayerRecord player, NotifyIAPProductDelayedRequest request)
    {
        var pending = Pending(player, request.VirtualProductId) ?? throw new Refusal(Error.PendingPurchaseNotFound);
        pending.IsDelayed = true;
        pending.DelayedTimeStamp = player.Now;
        return new();
    }

    public static PurchaseIAPProductResponse Deliver(PlayerRecord player, PurchaseIAPProductRequest request)
    {
        var id = request.PurchaseId;
        var tag =
            player.Db.Text($"SELECT tag FROM purchases WHERE id = {id} AND player = {player.Id}")
            ?? throw new Refusal(Error.ReceiptForUnknownProduct);
        // A repeat succeeds without goods, so that the client stops redelivering.
        if (player.Db.Execute($"UPDATE purchases SET delivered = 1 WHERE id = {id} AND delivered = 0") == 0)
            return new() { Product = ShopCalls.Receipt(player, null) };

        var pending = Pending(player, tag) ?? throw new Refusal(Error.ReceiptForUnknownProduct);
        player.Doc.ShopData.PendingRealPurchases.Remove(pending);
        var goods = player.GrantAsOne(pending.Prize, ChestSource.Purchase);
        Offer.All(player).FirstOrDefault(offer => offer.Product.UniqueId == pending.UniqueProductId)?.TakeFromStock(player);
        if (pending.PurchasedPlan is { } plan)
            Plans.Activate(player, plan);
        var firstPurchase = GrantFirstPurchaseBonus(player);

        var receipt = ShopCalls.Receipt(player, goods);
        if (firstPurchase is not null)
            receipt.AppliedPurchaseBonuses.Add(firstPurchase);
        if (pending.Product.ProductBonus is { } gift && SendGifts(player, gift))
            receipt.AppliedProductBonus.Add(gift);
        return new() { Product = receipt };
    }

    private static PendingPurchase? Pending(PlayerRecord player, string tag) =>
        player.Doc.ShopData.PendingRealPurchases.FirstOrDefault(pending => pending.VirtualProductId == tag);

    private static bool IsPaid(PlayerRecord player, string tag) =>
        player.Db.Number($"SELECT COUNT(*) FROM purchases WHERE player = {player.Id} AND tag = {tag} AND delivered = 0") > 0;

    private static PurchaseBonus? GrantFirstPurchaseBonus(PlayerRecord player)
    {
        if (ShopWindow.For(player).QualifyingPurchaseBonuses is not [var bonus, ..])
            return null;
        player.Doc.ShopData.FirstPurchaseBonusState = PurchaseBonusState.Retracted;
        var plan = player.Realm.Content.FirstPurchasePlan;
        Plans.Activate(player, Plans.New(plan));
        return new()
        {
            BonusClientInfo = bonus.ClientInfo,
            BonusPlan = plan,
            BonusChest = player.GrantAsOne(ChestDraw.Draw(player, plan.PurchaseContent), ChestSource.PurchaseBonus),
        };
    }

    /// <summary>Returns false if there is nobody to send them to. A clan mate whose inbox is full gets none.</summary>
    private static bool SendGifts(PlayerRecord buyer, ProductBonus gift)
    {
        List<string> recipients = gift.Recipient == Recipient.ClanButNotSelf ? [] : [buyer.Id];
        if (gift.Recipient != Recipient.OnlySelf && ClanStore.ClanOf(buyer) is { } clan)
            recipients.AddRange(clan.MatesOf(buyer.Id).Where(mate => !Inbox.IsFull(buyer.Realm.Player(mate.Id))).Select(mate => mate.Id));

        if (recipients.Exists(id => id != buyer.Id))
            Chat.Announce(buyer, new() { Type = InfoMessageType.ProductBonusForClan, ClanRewardResource = gift.BonusResource });

        int Amount(Resource resource) => gift.BonusResource == resource ? (int)gift.BonusValue : 0;
        foreach (var id in recipients)
            Inbox.Send(
                buyer.Realm.Player(id),
                new()
                {
                    Type = InboxItem.Types.Type.ProductBonusPayout,
                    Icon = InboxItem.Types.Icon.WrappedGift,
                    Title = "inbox:clan_bonus_title",
                    Message = "inbox:clan_bonus_message",
                    MessageArgs = { buyer.Name },
                    ExpireAt = buyer.Now + (long)(gift.InboxMessageTimeoutDays * GameCalendar.Day),
                    Prize = new()
                    {
                        Gems = Amount(Resource.Gems),
                        Gold = Amount(Resource.Gold),
                        Keys = Amount(Resource.Keys),
                        Energy = Amount(Resource.Energy),
                        MaxEnergyMultiple = Amount(Resource.EnergyMultiple),
                    },
                }
            );
        return recipients.Count > 0;
    }
}
