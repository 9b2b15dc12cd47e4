using Proto.Ad;
using Proto.Api.Session.Campaign.V2;
using Proto.Matchmaker;
using Proto.Player;
using Proto.Shop;

namespace Brightoak.Server.Tests;

/// <summary>What players do again and again in a diary, each in one line.</summary>
internal sealed partial class Deeds(SampleServer server, Diary diary, FakeLauncher battles)
{
    private Realm Realm => server.Server.Realm;

    /// <summary>For what would take too long to earn.</summary>
    public void Give(TestClient player, string what, Action<DbPlayer> change) =>
        diary.Step(
            player,
            $"is given {what}",
            () =>
            {
                server.Edit(change, player.Id);
                return "";
            }
        );

    /// <summary>As the server's operator does. It arrives with the next login.</summary>
    public void GiveProduct(TestClient player, string productId) =>
        diary.Step(
            player,
            $"is given {productId}",
            () =>
            {
                ProductGifts.Give(Realm.Options, player.Login.SupportId, productId, "Sorry for the wait");
                return "";
            }
        );

    public void LogIn(TestClient player) =>
        diary.Step(
            player,
            "logs in",
            () =>
            {
                var news = diary.LogIn(player);
                var reply = player.Login;
                return string.Join(
                    ", ",
                    reply
                        .PendingNotifications.Select(notice => notice.Message.Replace('\n', ' '))
                        .Concat(Offers(reply.ProductPlacement))
                        .Concat(reply.ResolvedProductGifts.Select(gift => $"is given {gift.SourceGift.ProductId}"))
                        .Concat(news)
                );
            }
        );

    public void Buy(TestClient player, string productId) =>
        diary.Call<PurchaseProductResponse>(
            player,
            "purchase_product",
            new PurchaseProductRequest { UniqueProductId = Find(player, productId).UniqueId },
            reply => diary.Describe(reply.Product?.BoughtChest),
            productId
        );

    /// <summary>Lists all that is for sale to the player, with its price.</summary>
    public void ShowShop(TestClient player)
    {
        var shop = diary
            .Call<ShopInventoryResponse>(
                player,
                "shop_inventory",
                null,
                reply =>
                    diary.Describe(
                        new ShopInventoryInfo
                        {
                            DailyOffersNextRefreshAt = reply.ShopInventory.DailyOffersNextRefreshAt,
                            ScheduledDealsNextRefreshAt = reply.ShopInventory.ScheduledDealsNextRefreshAt,
                            QualifyingPurchaseBonuses = { reply.ShopInventory.QualifyingPurchaseBonuses },
                            PurchasedPlans = { reply.ShopInventory.PurchasedPlans },
                        }
                    )
            )
            .ShopInventory;
        foreach (var product in ShopWindow.Products(shop))
        {
            var content = shop.PackOffers.FirstOrDefault(pack => pack.Product == product)?.Content;
            var hours = (product.ValidUntil?.Seconds - server.Clock.UnixTime) / GameCalendar.Hour;
            diary.Lines.Add(
                $"    {diary.Describe(product)} {diary.Describe(content)}".TrimEnd()
                    + (hours is null ? "" : $", for {hours}h")
                    + (product.CanPurchase ? "" : ", not to be had")
            );
        }
    }

    /// <summary>Announces the product, pays in the store and asks for the delivery.</summary>
    public PurchaseIAPProductRequest BuyInStore(TestClient player, string productId)
    {
        var delivery = new PurchaseIAPProductRequest();
        diary.Step(
            player,
            $"pays {productId} in the store",
            () =>
            {
                delivery = player.Pay(Find(player, productId));
                return "";
            }
        );
        Deliver(player, delivery);
        return delivery;
    }

    public void Deliver(TestClient player, PurchaseIAPProductRequest delivery) =>
        diary.Call<PurchaseIAPProductResponse>(
            player,
            "iap/purchase2",
            delivery,
            reply =>
                diary.Describe(reply.Product.BoughtChest)
                + (reply.Product.AppliedPurchaseBonuses.Count > 0 ? " with the first purchase's bonus" : ""),
            ""
        );

    public void CollectQuests(TestClient player)
    {
        foreach (var info in player.Inventory.QuestInfo)
        foreach (var quest in info.Quests.Where(quest => quest.State == QuestState.PendingCollect))
            diary.Call(
                player,
                "consume_quest",
                new ConsumeQuestRequest
                {
                    QuestCategory = info.Category,
                    QuestId = quest.Id,
                    ReferenceId = quest.ReferenceId,
                },
                quest.Id
            );
        foreach (
            var (category, points) in new[]
            {
                (QuestCategory.Daily, 20),
                (QuestCategory.Daily, 40),
                (QuestCategory.Daily, 20),
                (QuestCategory.Daily, 100),
                (QuestCategory.Weekly, 40),
            }
        )
            diary.Call(
                player,
                "consume_quest_point_reward",
                new ConsumeQuestPointsRewardRequest { QuestCategory = category, PointsRequirement = points }
            );
    }

    /// <summary>One mail of each kind.</summary>
    public void ReadMail(TestClient player)
    {
        foreach (var mail in player.Stored.Inbox.DistinctBy(mail => mail.Title + mail.Message))
            diary.Call(player, "inbox/accept", new InboxAcceptRequest { InboxId = mail.Id }, mail.Title);
        diary.Call(player, "inbox/accept", new InboxAcceptRequest { InboxId = 1 }, "the first one again");
        diary.Call<InboxListResponse>(player, "inbox/list", null, reply => $"{reply.InboxItems.Count} mails");
    }

    public void Salvage(TestClient player, params Inventory.Types.GearPieceData[] pieces) =>
        diary.Call(
            player,
            "multi_salvage_gear",
            new MultiSalvageGearRequest { GearUids = { pieces.Select(piece => piece.Uid) } },
            string.Join(", ", pieces.Select(piece => $"{piece.Id} of level {piece.Level}"))
        );

    /// <summary>Pays what was announced before.</summary>
    public void PayDelayed(TestClient player, string tag)
    {
        var delivery = new PurchaseIAPProductRequest();
        diary.Step(
            player,
            $"pays the delayed {tag}",
            () =>
            {
                delivery = player.PayInStore(tag);
                return "";
            }
        );
        Deliver(player, delivery);
    }

    public void Announce(TestClient player, string productId) =>
        diary.Call(player, "iap/queue", new QueueIAPProductRequest { UniqueProductId = Find(player, productId).UniqueId }, productId);

    public void ShowBoards(TestClient player)
    {
        var boards = diary.Call<GetLeaderBoardsListResponse>(
            player,
            "leaderboard/list",
            null,
            reply => string.Join(", ", reply.Entries.Select(board => $"{board.BoardId} rank {board.PlayerRank} with {board.PlayerScore}"))
        );
        var season = boards.Entries[0].BoardId;
        // The page on which the player stands, and that of the clan.
        foreach (var (board, rank) in new[] { (season, Math.Max(2, boards.Entries[0].PlayerRank)), (season + ":clan", 8) })
            diary.Call<GetLeaderBoardResponse>(
                player,
                "leaderboard/get",
                new GetLeaderBoardRequest
                {
                    BoardId = board,
                    Limit = 2,
                    Offset = (int)rank - 1,
                    PreviousBoardId = player.GameConfiguration.Season.PreviousSeason.Id,
                },
                diary.Describe,
                $"{board} from rank {rank} on"
            );
        diary.Call<GetLeaderBoardClanContributionResponse>(
            player,
            "leaderboard/contribution",
            new GetLeaderBoardClanContributionRequest { BoardId = season, ClanId = diary.ClanOf(player) },
            reply => string.Join(", ", reply.Entries.Select(entry => $"{entry.PlayerEntry.PlayerData.PlayerName} {entry.Score}")),
            season
        );
    }

    public void ShowClanWins(TestClient player) =>
        diary.Call<ClanChestInfoResponse>(
            player,
            "clan_chest_info",
            null,
            reply => $"{Wins(reply.PlayerNames, reply.PlayerWins)}; last week {Wins(reply.PreviousNames, reply.PreviousWins)}"
        );

    private static IEnumerable<string> Offers(ProductPlacementResult? offers) =>
        offers?.Placements.Select(offer => $"is offered {offer.ProductId}") ?? [];

    private static string Wins(IEnumerable<string> names, IEnumerable<int> wins) =>
        string.Join(", ", names.Zip(wins, (name, count) => $"{name} {count}"));

    private ShopProductV2 Find(TestClient player, string productId) =>
        Realm.Transact(() => Offer.All(Realm.Player(player.Id)).First(offer => offer.Product.ProductId == productId).Product.Clone());
}
