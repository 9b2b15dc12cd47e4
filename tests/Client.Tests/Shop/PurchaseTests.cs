/*
 * Buys things through the shop's real screens and compares three views of the result: the calls
 * that went out, the client's wallet and what the tiles, banners and modals show. Most tests start
 * an account with a set number of gems, open a tile or tab, click through the purchase modal and
 * close what follows with Dismiss. Others edit the server's player behind the client's back,
 * swallow replies, advance the clock or restart the game, to show that a purchase is neither lost
 * nor made twice.
 */
using Brightoak.Server;
using Proto;
using static ShopPanel;

public class PurchaseTests : ShopTest
{
    [Fact]
    public void CardsCostGoldOnceAndTheTileIsThenTaken()
    {
        StartWithGems(0);
        var tile = ShowTile("daily_2");
        // Both numbers are read before the click, since the purchase changes the wallet and may
        // bring a new shop along.
        var (gold, price) = (Gold, Product("daily_2").GoldPrice);

        Click(tile.Button);
        // The price is drawn with a sprite tag in the label's text, so this finds the button that
        // carries the price.
        ClickText(WaitForModal<GenericPurchaseProductModal>(), "<sprite");
        WaitForModal<OpenChestModal>();
        Assert.Equal(["OpenChestModal"], Dismiss());

        Assert.Equal(["purchase_product"], Purchases);
        Assert.Equal(gold - price, Gold);
        Assert.Equal("Purchased", tile.CostText.Text);
        Assert.False(tile.Button.Interactable);
    }

    /// <summary>
    /// The chest costs 80 gems, so the two cases lie exactly at the price and one gem below it.
    /// </summary>
    [Theory]
    [InlineData(80, true)]
    [InlineData(79, false)]
    public void AChestCostsGemsAndIsRefusedWithoutThem(int gems, bool isBought)
    {
        StartWithGems(gems);
        Click(ShowTile("chest_1").Button);
        var modal = WaitForModal<PurchaseChestModal>();
        Assert.Equal(!isBought, modal.PurchaseButton.IsDimmed);

        // The button is clicked in both cases. When dimmed it still reacts, but answers with a
        // floating text, sends no call and leaves the modal open.
        Click(modal.PurchaseButton);
        Frames(5);
        WaitUntilIdle();

        Assert.Equal(isBought ? 1 : 0, Purchases.Count);
        Assert.Equal(isBought, modal.IsClosing);
        Assert.Equal(isBought, Gems < gems);
        Assert.Equal(!isBought, FindFirst<Brightoak.UI.ZQFloatingText>() is not null);
    }

    [Fact]
    public void ADoubleClickBuysOnce()
    {
        StartWithGems(500);
        Click(ShowTile("chest_1").Button);
        // The position is taken once, before anything is clicked, so both clicks hit the same spot
        // even if the modal has begun to close.
        var button = TestMouse.CenterOf(WaitForModal<PurchaseChestModal>().PurchaseButton);
        // An action in front delays the purchase's spinner.
        ShopUtils.Enqueue(new GameActionWaitForModal(WaitForModal<PurchaseChestModal>()));

        Mouse.Click(button);
        Mouse.Click(button);
        // Waits for the session's queue to drain, since a second purchase could still be waiting
        // there when the first has been answered.
        Until(() => Player.SessionClient.GetQueueSize() == 0);

        Assert.Single(Purchases);
    }

    [Fact]
    public void ARefusalByTheServerShowsTheErrorAndKeepsTheModal()
    {
        StartWithGems(500);
        Click(ShowTile("chest_1").Button);
        var modal = WaitForModal<PurchaseChestModal>();
        // Takes the gems away on the server alone. The client still believes in its 500, so it
        // lets the purchase through and the server has to refuse it.
        Server.Edit(static player => player.Inventory.Wallet.Gems = 0);

        Click(modal.PurchaseButton);
        Click(WaitForModal<ErrorMessageModal>().OKButton);
        WaitUntilIdle();

        // It must be the same modal object, not one opened anew, and the client's count must not
        // have been reduced ahead of the reply.
        Assert.Same(modal, WaitForModal<PurchaseChestModal>());
        Assert.Equal(500, Gems);
    }

    [Fact]
    public void FreeGoodsClearTheirBadgesAndComeBackTheNextDay()
    {
        StartWithGems(0);
        var tile = ShowTile("daily_1");
        var tabs = FindFirst<ShopPanel>()!.Tabs;
        Assert.Equal(1, tabs.GetTabButton(ShopPanelTabs.StandardShop)!.Badge.NewCount);
        Click(tile.Button);
        WaitForModal<OpenChestModal>();
        Dismiss();
        Assert.Equal("Collected", tile.CostText.Text);
        Assert.Equal(0, tabs.GetTabButton(ShopPanelTabs.StandardShop)!.Badge.NewCount);

        var deals = ShowTab<ScheduledDealPanelPage>(ShopPanelTabs.ScheduledDeals).Slots;
        // The second deal is tried before the first and must not be bought. Together with the
        // repeated click on the first deal below, four clicks on free goods lead to two purchases.
        Click(deals[1].BuyButton);
        Click(deals[0].BuyButton);
        WaitForModal<OpenChestModal>();
        Dismiss();
        Click(deals[0].BuyButton);
        Assert.Contains("Bought", TextsOf(deals[0]));
        Assert.Equal(["purchase_product", "purchase_product"], Purchases);

        // Moves one second past the time of the next poll, so the shop is fetched again.
        Server.Clock.Advance(TimeSpan.FromSeconds(Shop.Instance!.NextPollAtServerTime - Player.ServerTimeRaw + 1));
        Until(() => !deals[0].BuyButton.IsDimmed);
        // A single fetch must bring back both the deals and the tiles.
        Assert.Single(Calls, "shop_inventory");
        Assert.True(ShowTile("daily_1").Button.Interactable);
        // The tile was shown as collected before, so no material of that look may remain on its
        // images.
        Assert.All(PartsOf<UiImage>(tile), static image => Assert.Null(image.Material));
    }

    [Theory]
    [InlineData("daily_1", false)]
    [InlineData("daily_2", true)]
    [InlineData("gold_1", false)]
    [InlineData("gold_1", true)]
    [InlineData("event_gold", false)]
    [InlineData("event_gold", true)]
    [InlineData("gems_1", false)]
    [InlineData("gems_1", true)]
    public void EveryPriceBuysOnceAlthoughItsReplyIsLost(string id, bool restart)
    {
        StartWithGems(500, SampleAccount.Veteran);
        // Event products are not part of the shop's list, so they are added to the search for the
        // id further down.
        var eventProducts = Player.MetaGame.GetEventProgress(Player.MetaGame.GetCurrentActiveSpecialEventMode()!.Id)!.Products;
        Proto.Player.Inventory? afterFirstTry = null;
        // Loses the reply to a purchase after the server has carried it out. Without a restart
        // just the first reply is lost and the repeated call gets through. With a restart all of
        // them are lost, and the client has to learn the result from its next login.
        LoseReply = (path, _) =>
        {
            if (path is not ("purchase_product" or "iap/purchase2"))
                return false;
            var isFirst = afterFirstTry is null;
            // Keeps the server's inventory as it was after the first try. Later tries leave it
            // alone, so it is the measure for a second charge.
            afterFirstTry ??= Server.Player().Inventory;
            return isFirst || restart;
        };
        var before = Player.Inventory.Wallet.Clone();
        var product = Player.ShopInventoryInfo.ProductsV2.Concat(eventProducts).Single(product => product.ProductId == id);

        ShopUtils.StartPurchaseLoop(product, null);
        // Products with a catalog tag are paid for in the store, whose sheet has to be answered
        // before any call goes out.
        if (product.HasCatalogTag)
            AnswerStore("Buy");
        Until(() => afterFirstTry is not null);
        if (restart)
        {
            // The system sheet shows that the client has stopped trying by itself, which is the
            // moment to restart.
            Until(() => SystemSheet.IsShowing);
            Restart();
        }
        Dismiss();
        ClaimErrors();

        // The first try must have changed the wallet. The two comparisons after it then prove that
        // the repetition changed nothing more and that the client ended up with the server's
        // numbers.
        Assert.NotEqual(before, afterFirstTry!.Wallet);
        Assert.Equal(afterFirstTry.Wallet, Server.Player().Inventory.Wallet);
        Assert.Equal(afterFirstTry.Wallet, Player.Inventory.Wallet);
    }

    [Fact]
    public void AnOfferThatEndsWhileItsModalIsOpenIsNotAskedFor()
    {
        StartWithGems(0);
        Click(ShowTile("daily_2").Button);
        var modal = WaitForModal<GenericPurchaseProductModal>();

        // Advances exactly to the end of the offer, which already counts as over. The click on the
        // price then closes the modal without asking the server.
        Server.Clock.Advance(TimeSpan.FromSeconds(Product("daily_2").ValidUntil.Seconds - Player.ServerTimeRaw));
        ClickText(modal, "<sprite");

        Assert.True(modal.IsClosing);
        Assert.Empty(Purchases);
    }

    [Fact]
    public void AFailedPollIsRepeatedMinutesLaterAlsoOutsideTheShop()
    {
        StartWithGems(0);
        ShowTile("daily_1");
        var old = Player.ShopInventoryInfo;
        var refusal = new Proto.Api.Session.ShopInventoryResponse { Error2 = new() { Error = Error.NotUnlocked } };
        // Answers this one path with the refusal. Null for the others lets them go on to the
        // server.
        Intercept = path => path == "shop_inventory" ? Reply(refusal) : null;

        // Marks the shop as outdated, so that a poll is planned. The clock is then moved to it.
        Player.InventoryShopVersionChanged = true;
        Frames(2);
        AdvanceToPoll();
        Until(() => Calls.Contains("shop_inventory"));
        WaitUntilIdle();
        ExpectError("Postponing shop refresh");
        // The next try must be about four to five minutes away, neither at once nor as late as the
        // next day.
        Assert.InRange(Shop.Instance!.NextPollAtServerTime - Player.ServerTimeRaw, 240, 298);

        Intercept = null;
        // Leaves the shop before the repetition is due, since it has to happen on other screens as
        // well.
        Mouse.Tap(Key.Escape);
        Frames(40);
        AdvanceToPoll();
        // A new object in place of the old one shows that the shop was really replaced.
        Until(() => !ReferenceEquals(Player.ShopInventoryInfo, old));
        Assert.Equal(2, Calls.Count(static path => path == "shop_inventory"));

        void AdvanceToPoll() => Server.Clock.Advance(TimeSpan.FromSeconds(Shop.Instance!.NextPollAtServerTime - Player.ServerTimeRaw + 1));
    }

    [Fact]
    public void AGiftFromTheHostArrivesOnceWithTheNextLogin()
    {
        // The options are caught while the server starts, so that the gifts below reach the same
        // server that the client talks to.
        ServerOptions options = null!;
        StartServer(configure: given => options = given);
        Launch();
        WaitForMenu();
        var gems = Gems;

        Assert.Throws<ArgumentException>(() => ProductGifts.Give(options, "NOBODY", "gems_2", ""));
        Assert.Throws<ArgumentException>(() => ProductGifts.Give(options, Player.SupportId!, "nothing", ""));
        // The support id is given in lower case and must still find the player. The two calls
        // above show that an unknown player or product is refused with an exception.
        ProductGifts.Give(options, Player.SupportId!.ToLowerInvariant(), "gems_2", "Sorry for the wait");
        Restart();

        Assert.Contains("Sorry for the wait", TextsOf(WaitForModal<MessageBoxLargeModal>()));
        // The message comes before the goods. After the second restart nothing may come up, and
        // the 450 gems are counted once.
        Assert.Equal(["MessageBoxLargeModal", "OpenChestModal"], Dismiss());
        Restart();
        Assert.Empty(Dismiss());
        Assert.Equal(gems + 450, Gems);
    }

    [Fact]
    public void ABoughtPackLeavesTheListAndTheRestMoveUp()
    {
        StartServer();
        Server.Edit(static player => player.Inventory.NewItems.Offers.Add("pack_skin"));
        Launch();
        WaitForMenu();
        var banners = ShowTab<PackOfferPanel>(ShopPanelTabs.PackOffer).Banners;
        // Remembers where the pack's banner stood, to see later which one takes its place.
        var (gems, place) = (Gems, banners["pack_gold"].RectTransform.AnchoredPosition);
        // This banner lies too far down to be drawn at first. Its canvas is switched on when the
        // purchase lets it move up.
        Assert.False(banners["pack_hero"].Canvas!.Enabled);

        // The price on the banner opens the pack's modal, and the same price inside the modal
        // buys.
        ClickText(banners["pack_gold"], "120");
        ClickText(WaitForModal<ProductPackUiTemplateModal>(), "120");
        WaitForModal<OpenChestModal>();
        Dismiss();

        Assert.Equal(["purchase_product"], Purchases);
        Assert.Equal(gems - 120, Gems);
        Assert.DoesNotContain("pack_gold", banners.Keys);
        Assert.Equal(place, banners["pack_gems"].RectTransform.AnchoredPosition);
        Assert.True(banners["pack_hero"].Canvas!.Enabled);

        // The offer stays marked as new while its tab is open. Changing to another tab is what
        // clears the mark.
        Assert.Contains("pack_skin", Player.Inventory.NewItems.Offers);
        ShowTile("daily_1");
        Until(() => Player.Inventory.NewItems.Offers.Count == 0);
    }

    [Fact]
    public void ABannerFollowsThePlayersLevel()
    {
        StartWithGems(1000);
        var banners = ShowTab<PackOfferPanel>(ShopPanelTabs.PackOffer).Banners;
        // Raises the level on the server alone, so the client knows nothing of it until a reply
        // tells it.
        Server.Edit(static player => player.Inventory.Player.Level += 3);
        // The reply to any purchase brings the shop along.
        ShopUtils.StartPurchaseLoop(Product("energy_1"), null);
        Dismiss();

        // Read after the purchase, so this is the amount for the new level. The banner was built
        // for the old one and must have been updated.
        var gold = Player.MetaGame.FindProductInfo("pack_gold")!.Content.ChestContent.FixedReward.Gold;
        Assert.Contains($"<size=85%>x</size>{gold}", TextsOf(banners["pack_gold"]));
    }

    [Fact]
    public void ADoubleClickTakesAnEventsFreeGoodsOnce()
    {
        Start(SampleAccount.Veteran);
        EventShopModal.Open().Setup(Player.MetaGame.GetCurrentActiveSpecialEventMode()!.Id);
        var free = PartsOf<ProductDisplay>(WaitForModal<EventShopModal>()).First(static display => display.Product.Free);
        var button = PartsOf<ScalingButton>(free)[0];

        // Both clicks are raised directly, with no frame in between in which the button could be
        // disabled or covered by a modal.
        button.OnClick.Raise();
        button.OnClick.Raise();
        Dismiss();

        Assert.Single(Purchases);
    }

    [Fact]
    public void SpendingInTheEventShopFillsTheMeterLevelByLevel()
    {
        StartServer(SampleAccount.Veteran);
        // The currency is granted before the launch, so the first login already brings it.
        Server.Grant(
            new()
            {
                EventCurrency =
                {
                    new EventCurrencyStack { CurrencyType = EventCurrencyType.Generic, Count = 2000 },
                },
            }
        );
        Launch();
        WaitForMenu();
        var realm = Server.Server.Realm;
        // Advances the meter on the server by 100 without any purchase by this client.
        realm.Transact(() => EventRecords.AdvanceMeter(realm.Player(Server.PlayerId), EventCurrencyType.Generic, 100));
        EventShopModal.Open().Setup(Player.MetaGame.GetCurrentActiveSpecialEventMode()!.Id);
        var shop = WaitForModal<EventShopModal>();
        var meter = PartsOf<EventShopProgressBar>(shop)[0];
        // What was spent elsewhere counts, too.
        Until(() => meter.CurrentPointCount >= 100);
        // The base for the sum checked below. It is read after the meter has caught up, so those
        // first 100 are not counted again.
        var points = meter.CurrentPointCount;
        Assert.Equal(
            "Buy Gold Chest first",
            Display("event_giant").GetProductUnlockMessage(Display("event_giant").Product)!.GetLocalizedString()
        );
        // While the product is locked, a click on its price opens nothing and the shop stays on
        // top.
        ClickText(Display("event_giant"), "<sprite");
        Assert.Same(shop, Root.GetTopModal(true));

        Buy("event_gold");
        // The order matters: the giant stays locked until the chest has been bought.
        Buy("event_chest");
        Buy("event_giant");
        // Each piece of gold counts a twentieth.
        Display("event_keys").Object.GetInParents<ScrollView>()!.VerticalPosition = 0;
        Frames(2);
        Buy("event_keys");
        // The meter moves up gradually, so the test waits for the final sum instead of reading it
        // at once.
        Until(() => meter.CurrentPointCount == points + 1560 + 100);
        Assert.Contains($"{Player.Inventory.Wallet.EventCurrency.Single().Amount}", TextsOf(shop));
        Assert.Contains("4 available", TextsOf(Display("event_gold")));
        Assert.Contains("Sold out", TextsOf(Display("event_giant")));

        foreach (var checkpoint in PartsOf<RewardCheckpoint>(meter))
        {
            // The level stays at 1 before each click, although the points would be enough for
            // more. A level has to be claimed before the next one begins.
            Assert.Equal(1, meter.Level);
            Click(PartsOf<ScalingButton>(checkpoint)[0]);
            ReturnToShop();
        }
        Assert.Contains("Level 2/2", TextsOf(meter));

        ProductDisplay Display(string id) => PartsOf<ProductDisplay>(shop).Single(display => display.Product.ProductId == id);

        void Buy(string id)
        {
            ClickText(Display(id), "<sprite");
            // Waits for a modal above the shop that already takes input, since a click during its
            // opening would be lost.
            Until(() => Root.GetTopModal(true) is { InputEnabled: true, Root: not null } top && top != shop);
            ClickText(Root.GetTopModal(true)!, "<sprite");
            ReturnToShop();
        }

        void ReturnToShop()
        {
            Frames(5);
            Until(() =>
            {
                // A chest is closed only when no calls are queued, and the loop goes on until the
                // shop is on top again and no action runs. One purchase may bring several modals.
                if (Root.GetTopModal(true) is OpenChestModal { IsClosing: false } chest && Player.SessionClient.GetQueueSize() == 0)
                    chest.Close();
                return Root.GetTopModal(true) == shop && !Root.GameActions.IsRunning;
            });
            Frames(10);
        }
    }

    [Fact]
    public void ABannerShopThatIsBoughtOutLeavesTheMenuForTheDay()
    {
        // Enough gems and gold to buy the whole banner shop.
        StartWithGems(5000, gold: 1_000_000);
        var banner = Player.MetaGame.GetActiveAdBanners().Single(static banner => banner.ShopInfo is not null);
        var id = banner.Id;
        Assert.Contains("Traveling Shop", AllTexts());

        var shop = GenericProductScrollModal.Open();
        // The products are passed as a function that looks up the progress by id each time,
        // because a purchase or a level-up replaces the record and it can be missing altogether.
        shop.SetupBanner(
            banner.ShopInfo.Title,
            banner.ShopInfo.Description,
            () => Player.MetaGame.GetAdBannerProgressById(id)?.Products,
            "",
            0
        );
        Frames(20);
        // Picks a product without chest prizes, whose purchase leads through the generic modal
        // expected below.
        var bought = Offers().First(static offer => offer.Product.Prize is null or { ChestPrizes.Count: 0 });
        var product = bought.Product.ProductId;
        PartsOf<ScalingButton>(bought)[0].OnClick.Raise();
        ClickText(WaitForModal<GenericPurchaseProductModal>(), "<sprite");
        Until(() =>
        {
            if (Root.GetTopModal(true) is { Root: not null, IsClosing: false, InputEnabled: true } reward && reward != shop)
                reward.Close();
            return Root.GetTopModal(true) == shop && !Root.GameActions.IsRunning;
        });
        Assert.NotEmpty(Offers());
        Assert.DoesNotContain(Offers(), offer => offer.Product.ProductId == product);
        Dismiss();

        // Buys the first product until the list is empty or the record is gone. Each purchase has
        // to remove its product, or the loop would not end.
        while (Player.MetaGame.GetAdBannerProgressById(id) is { Products: [var next, ..] })
        {
            ShopUtils.StartPurchaseLoop(next, null);
            Dismiss();
        }
        // Leaves the menu for the shop and returns, after which the banner must be gone.
        ShowTile("daily_1");
        Mouse.Tap(Key.Escape);
        Frames(40);
        Assert.DoesNotContain("Traveling Shop", AllTexts());

        // A level-up replaces the whole progress.
        Server.Edit(static player => player.Inventory.Wallet.Xp += 100_000);
        // The reply carries a complete new progress. If it still held the finished banner, the
        // banner would come back here.
        var levelUp = Player.SessionClient.PlayerLevelUp(new() { CurrentLevel = Player.Inventory.Player.Level });
        WaitUntilIdle();
        Assert.DoesNotContain(levelUp.Response.NewProgress.AdBanners.Progress, record => record.AdBannerId == id);
        Server.Edit(static player => player.Inventory.Wallet.Xp = 0);

        Restart();
        Assert.DoesNotContain("Traveling Shop", AllTexts());

        List<ProductDisplay> Offers() => PartsOf<ProductDisplay>(shop);

        static List<string> AllTexts()
        {
            // Inactive labels are included, so a banner that is merely hidden would still be
            // found.
            var labels = FindFirst<MainMenuBanner>()!.Object.AllInChildren<Label>(inactive: true);
            return [.. labels.Select(static label => label.Text)];
        }
    }

    [Fact]
    public void AVoucherPaysOnce()
    {
        StartWithGems(0);
        // A copy is needed, because the comparison below is with the inventory after the reward.
        var before = Player.Inventory.Clone();
        Redeem();
        // The reward may open several chest modals, so their number is left open and only their
        // type is fixed.
        Assert.Equal(["OpenChestModal"], Dismiss().Distinct());
        Assert.NotEqual(before.Wallet, Player.Inventory.Wallet);

        Redeem();
        Assert.Equal("Code Already Used", WaitForModal<ErrorMessageModal>().TitleText.Text);

        void Redeem()
        {
            EnterVoucherModal.Open();
            var modal = WaitForModal<EnterVoucherModal>();
            Mouse.Type("brightoak");
            Frames(2);
            ClickText(modal, "Redeem");
        }
    }
}
