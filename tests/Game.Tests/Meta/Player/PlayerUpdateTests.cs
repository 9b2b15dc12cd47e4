using Proto;
using Proto.Ad;
using Proto.Api.Session;
using Proto.Player;
using Placement = Proto.Ad.AdPlacementStatus.Types.Placement;
using SpecialEvent = Proto.Player.Progress.SpecialEventProgress.Types.SpecialEvent;

public class PlayerUpdateTests : SessionTest
{
    public PlayerUpdateTests()
    {
        var reply = LoginReply();
        reply.ShopInventory = new() { SourceShopInventoryVersion = 8 };
        reply.PlayerClanInfo = new() { ClanInfo = new() { ClanDbKey = "clan" } };
        reply.InboxItemCount = 2;
        reply.Inventory.NewItems = new() { Features = 0b110, Heroes = { SampleState.Tank, SampleState.Healer } };
        LogIn(reply);
        Sent.Clear();
    }

    [Theory]
    [InlineData(7u, false, true)]
    [InlineData(8u, true, true)]
    [InlineData(9u, true, false)]
    public void TheShopIsStaleUntilTheAnnouncedVersionArrives(uint version, bool accepted, bool stillStale)
    {
        var updated = false;
        Player.ShopUpdated += () => updated = true;
        Player.UpdateInventoryByServer(new Inventory { ShopInventoryVersion = 9 }, "test");

        Player.UpdateShopInventoryByServer(new ShopInventoryInfo { SourceShopInventoryVersion = version }, "test");

        Assert.Equal((accepted, stillStale), (updated, Player.InventoryShopVersionChanged));
    }

    [Fact]
    public void ALateInventoryReplacesProvisionalCreditsButNotANewerInventory()
    {
        Server = request =>
            request.Path == "/api/purchase_product"
                ? Ok(new PurchaseProductResponse { Product = new() { NewInventory = new() { Wallet = new() { Energy = 1 } } } })
                : Ok(new UseStoneResponse { NewInventory = new() { Wallet = new() { Energy = 2 } } });
        var (first, second) = (Client.PurchaseProduct(new()), Client.UseStone(new()));
        Frames(10);

        Player.UpdateInventoryByServer(second.Response.NewInventory, "test");
        Player.TentativelyAddEnergy(10);
        Player.UpdateInventoryByServer(first.Response.Product.NewInventory, "test");

        Assert.Equal(2, Player.Inventory.Wallet.Energy);
    }

    [Fact]
    public void LateEventProgressIsIgnored()
    {
        Server = _ =>
            Ok(new EventProgressUpdateResponse { EventProgress = new() { Events = { new SpecialEvent { Id = $"{Sent.Count}" } } } });
        var (first, second) = (Client.UpdateEventProgress(new()), Client.UpdateEventProgress(new()));
        Frames(10);

        Player.UpdateEventProgressByServer(second.Response.EventProgress, "test");
        Player.UpdateEventProgressByServer(first.Response.EventProgress, "test");

        Assert.Equal("2", Player.GameProgress.SpecialEvent.Events.Single().Id);
    }

    [Fact]
    public void AStickyBitOutlastsTheInventoriesOfEarlierCallsOnly()
    {
        Server = request => request.Path == "/api/use_stone" ? Ok(new UseStoneResponse { NewInventory = new() }) : new(200, []);
        var earlier = Client.UseStone(new());
        Player.SetStickyBit(Inventory.Types.ClientStickyBitsType.ArenaIntroSeen);
        var later = Client.UseStone(new());
        Frames(10);

        Player.UpdateInventoryByServer(earlier.Response.NewInventory, "test");
        Assert.NotEqual(0UL, Player.Inventory.ClientStickyBits);
        Player.UpdateInventoryByServer(later.Response.NewInventory, "test");
        Assert.Equal(0UL, Player.Inventory.ClientStickyBits);
    }

    [Theory]
    [InlineData(Error.Ok, false, 0)]
    [InlineData(Error.GenericError, true, 2)]
    public void APollOnceAMinuteUpdatesClanAndInboxUnlessItIsRefused(Error error, bool inClan, int inboxItems)
    {
        Server = _ => Ok(new PendingNotificationsResponse { Error = new() { Error = error } });
        PassTime(59);
        Assert.False(Player.ShouldCheckForPendingNotifications());
        PassTime(1);
        Player.CheckForPendingNotifications();
        Player.CheckForPendingNotifications();
        Frames(10);

        Assert.Equal((1, inClan, inboxItems), (Sent.Count, Player.IsClanMember, Player.InboxItemCount));
        Assert.False(Player.ShouldCheckForPendingNotifications());
        Player.SetPendingNotifications();
        Assert.True(Player.ShouldCheckForPendingNotifications());
    }

    [Theory]
    [InlineData(true, "", true, false, false)]
    [InlineData(false, "", false, false, false)]
    [InlineData(true, "wood", false, true, false)]
    [InlineData(true, "side", false, false, true)]
    public void AResultMarksWhatItUnlocked(bool won, string completedArea, bool level, bool area, bool sideQuest)
    {
        Player.UpdateCampaignNewUnlocks(
            new GameResult
            {
                DidWin = won,
                CampaignParams = new() { LevelRef = "wood0", LevelDifficulty = 1 },
                Reward = new() { CampaignRewards = new() { CompletedPoiId = completedArea } },
            }
        );
        var pending = Player.Pending;
        Assert.Equal(
            (level, area, sideQuest),
            (pending.UnlockedNewLevel.Peek(), pending.UnlockedNewArea.Peek(), pending.CompletedSideQuest.Peek())
        );
    }

    [Fact]
    public void NewMarksAreClearedAtOnceAndOnlyReportedIfThereWereAny()
    {
        Player.MetaGame.ConsumeNewItems(new() { Features = 0b1000 });
        Player.MetaGame.ConsumeNewItems(Player.Inventory.NewItems);
        Assert.Equal(new Inventory.Types.NewItems(), Player.Inventory.NewItems);

        Frames(10);
        Assert.Equal(2, ConsumeNewItemsRequest.Parser.ParseFrom(Assert.Single(Sent).Body).ItemsToConsume.Heroes.Count);
    }

    [Fact]
    public void OfTwoPlacementsWithOneIdTheOneWithStockIsOffered()
    {
        const PlacementId Id = PlacementId.PlacementKeys;
        Player.SetAvailableAdPlacements(
            new()
            {
                AvailablePlacements =
                {
                    new Placement { Id = Id },
                    new Placement { Id = Id, Stock = 1 },
                },
            },
            true
        );
        Assert.Equal((true, 0), (Player.IsAdPlacementAllowed(Id, out _), Player.GetPlacementStock(Id)));
        Player.ReduceAdPlacementStock(Id);
        Assert.Equal((false, true), (Player.IsAdPlacementAllowed(Id, out _), Player.GetPlacementConfig(Id, out _)));
    }

    [Fact]
    public void TheSaveIsWrittenEveryFiveMinutesAndPlayTimeEndsWithTheDay()
    {
        var save = Player.SaveGame;
        save.PlayTime.ResetAtTime = SampleState.Noon + 400;
        PassTime(299);
        Assert.Equal(SampleState.Noon, save.LastSaveLocalTime);
        PassTime(1);
        Assert.Equal(SampleState.Noon + 300, save.LastSaveLocalTime);
        Assert.True(save.PlayTime.SecondsPlayedToday > 0);
        PassTime(100);
        Assert.Equal(0, save.PlayTime.SecondsPlayedToday);
    }
}
