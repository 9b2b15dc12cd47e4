/*
 * Checks what the shop's widgets show, on real widgets built under the main menu's canvas or
 * opened as modals. The tests change the client's own copies of products and offers, or build new
 * ones, hand them to a widget, let some frames pass and read back its labels, images and
 * materials. Server time moves only through the test clock, so countdowns and expiry are reached
 * by advancing it. The last test needs no game data and lays out a bare grid.
 */
using Brightoak.UI;
using Google.Protobuf.WellKnownTypes;
using Proto;

public class ProductWidgetTests : ShopTest
{
    private static UiRect Canvas => MainMenuScene.Instance!.Object.Rect;

    [Fact]
    public void AReusedTileOrDisplayLooksLikeAFreshOne()
    {
        StartWithGems(100);
        var now = Player.ServerTimeRaw;
        // The states differ in what a widget has to switch on and off again: a plain product, one
        // without stock, one with a bonus, one not yet on offer, one already expired, and another
        // plain one. Copies are made wherever a field is changed, so the client's own products
        // stay as they were.
        ShopProductV2[] states =
        [
            Product("daily_1"),
            new(Product("daily_2")) { CanPurchase = false, ProductStock = -1 },
            new(Product("gems_6"))
            {
                ProductBonus = new() { BonusResource = ProductBonus.Types.Resource.Gems, Visuals = ProductBonus.Types.Visuals.Blue },
            },
            new(Product("chest_3")) { WhenOffered = At(now + 100), CanPurchase = false },
            new(Product("gold_1")) { WhenOffered = At(now - 200), ValidUntil = At(now - 100) },
            Product("energy_2"),
        ];
        Check(
            static () => Canvas.Widget<MenuShopItem>(static (tile, root) => tile.Build(root, "gems_1", "blue", true)),
            static (tile, product) => tile.Setup(product)
        );
        Check(static () => Canvas.Widget<ProductDisplay>(), static (display, product) => display.Setup(product, "", null, ""));

        // The offer begins ten seconds from now, so the display counts down from "10s". Eleven
        // seconds later it has begun, while its end at 100 is still far off, and no image may keep
        // a material from the waiting state.
        var display = Canvas.Widget<ProductDisplay>();
        display.Setup(new(Product("gold_1")) { WhenOffered = At(now + 10), ValidUntil = At(now + 100) }, "", null, "");
        Frames(2);
        Assert.Contains("10s", TextsOf(display));
        Server.Clock.Advance(TimeSpan.FromSeconds(11));
        Frames(2);
        Assert.All(PartsOf<UiImage>(display), static image => Assert.Null(image.Material));

        void Check<T>(Func<T> create, Action<T, ShopProductV2> setUp)
            where T : Component
        {
            // One widget lives through all the rounds, so it carries whatever earlier states left
            // behind.
            var reused = create();
            foreach (var state in states)
            {
                // The fresh widget sees a single state and therefore serves as the reference for
                // it.
                var fresh = create();
                setUp(fresh, state);
                // Runs through all 36 ordered pairs of the six states, a state followed by itself
                // included. A leftover shows only after the state that caused it, so testing each
                // state once would miss it.
                foreach (var earlier in states)
                {
                    setUp(reused, earlier);
                    // The earlier state gets frames of its own, so that changes made during an
                    // update take hold before the next setup has to undo them.
                    Frames(2);
                    setUp(reused, state);
                    Frames(3);
                    Assert.Equal(Look(fresh), Look(reused));
                }
                // Without this, a reference widget from each round would stay on the canvas.
                Destroy(fresh.Object);
            }
        }

        static Timestamp At(long seconds) => new() { Seconds = seconds };

        // Reduces a widget to comparable text. Disabled graphics are left out, because a reused
        // widget may keep hidden parts that a fresh one lacks. A part without a material gives an
        // empty entry, one with a material gives True or False, and text and style are filled for
        // labels alone.
        static List<string> Look(Component widget) =>
            [
                .. PartsOf<UiGraphic>(widget)
                    .Where(static part => part.Enabled)
                    .Select(static part =>
                        $"{part.Object.Name} {part.Material?.HasKeyword("GREYSCALE")} {(part as Label)?.Text} {(part as Label)?.Style}"
                    ),
                .. PartsOf<ScalingButton>(widget).Select(static button => $"{button.Interactable} {button.IsDimmed}"),
            ];
    }

    [Fact]
    public void EveryStylingGivesATemplateAlsoFromAnEmptyRecord()
    {
        StartWithGems(0);
        // Each pack is tried twice, once as the server sent it and once with its stylings emptied,
        // so the templates have to cope with missing colours, texts and images.
        foreach (var full in Player.ShopInventoryInfo.PackOffers)
        foreach (var offer in (ProductPackClientInfo[])[full, Emptied(full)])
        {
            var banner = ProductPackTemplateManager.InstantiateBanner(offer.ShopStyling, Canvas)!;
            ProductUiTemplateControllerBase[] templates =
            [
                banner,
                ProductPackTemplateManager.InstantiatePopUpModal(offer.PopUpStyling, null, null).Controller!,
                ProductPackTemplateManager.InstantiateInfoModal(offer.InfoModalStyling, null, null).Controller!,
            ];
            foreach (var template in templates)
                ProductPackSetup.SetOffer(template, offer);
            Frames(2);
            // A brace in a label means that a placeholder of a localized text was never filled in.
            Assert.DoesNotContain(templates.SelectMany(TextsOf), static text => text.Contains('{'));
            // The materials must be collected while the templates still exist. The list is made at
            // once, since a lazy query would look through destroyed objects later.
            var materials = templates.SelectMany(PartsOf<UiImage>).Select(static image => image.Material).OfType<Material>().ToList();
            Destroy(banner.Object);
            // The banner stands on the canvas and is destroyed by hand, while the two modals go
            // when they are closed. After that none of their materials may be left, or every
            // opened offer would leak some.
            Dismiss();
            Assert.DoesNotContain(materials, static material => Exists(material));
        }

        static ProductPackClientInfo Emptied(ProductPackClientInfo full)
        {
            // Works on a clone, so the client's offer keeps its stylings for later use.
            var offer = full.Clone();
            foreach (var styling in (Google.Protobuf.IMessage[])[offer.ShopStyling, offer.PopUpStyling, offer.InfoModalStyling])
            {
                // Finds out which template the styling's oneof holds and replaces it with a
                // message parsed from zero bytes, in which every field has its default. The choice
                // of template survives and its contents do not. A styling with no template chosen
                // would give no descriptor here and fail the test.
                var kind = styling.Descriptor.Oneofs[0].Accessor.GetCaseFieldDescriptor(styling);
                kind.Accessor.SetValue(styling, kind.MessageType.Parser.ParseFrom([]));
            }
            return offer;
        }
    }

    [Fact]
    public void ABoostStopsAtTheLevelCapAndAnExpiredBannerSellsNothing()
    {
        StartWithGems(500);
        var offer = Player.MetaGame.FindProductInfo("pack_boost")!;
        var hero = offer.ShopStyling.LevelBoostPackTemplate.HeroCard;
        // The finder must return the very same product object, not an equal one, because the next
        // lines change the offer's product in place.
        Assert.Same(offer.Product, ProductFinder.GetUnlockBoostProductInfo(hero).Product);
        var banner = ProductPackTemplateManager.InstantiateBanner(offer.ShopStyling, Canvas)!;
        // The end is moved to five seconds from now before the banner is set up, so the banner
        // starts out valid and expires during the test.
        offer.Product.ValidUntil.Seconds = Player.ServerTimeRaw + 5;
        ProductPackSetup.SetOffer(banner, offer);

        var cap = Player.MetaGameSetup.LevelCaps.MaxHeroLevel;
        // Two levels below the cap leaves room for exactly two more, so the banner has to promise
        // "+2 levels" and end at the cap itself.
        Player.Inventory.FindHero(hero)!.Level = cap - 2;
        // The level was written straight into the client's inventory, which tells nobody. The
        // event is raised by hand so that the banner draws itself again.
        Player.InvokeInventoryChanged();
        // The banner may show further texts, but these three have to be among them.
        Assert.Superset(new HashSet<string> { $"Level {cap - 2}", $"Level {cap}", "+2 levels" }, TextsOf(banner).ToHashSet());

        // Moves the clock by the full five seconds, so the moment of ValidUntil itself already
        // counts as expired. The click must then open no modal.
        Server.Clock.Advance(TimeSpan.FromSeconds(5));
        Frames(2);
        banner.OnClickBuy();
        Assert.Null(Root.GetTopModal(true));
    }

    [Fact]
    public void APopUpNamesItsHeroesCountsTheirCardsAndTakesTheServersColours()
    {
        StartWithGems(0);
        var offer = Player.MetaGame.FindProductInfo("pack_hero")!;
        CharacterTypeId[] heroes = [CharacterTypeId.Otho, CharacterTypeId.Raol, CharacterTypeId.Dagmyr];
        // The offer is changed in place before the pop-up opens, because the pop-up is found by
        // product id and shows what the client holds at that moment.
        offer.ContentSelection = new() { Heroes = { heroes } };
        offer.PopUpStyling.HeroCardPopUpTemplate.Background = new()
        {
            Address = "shop/popup_bg_blue",
            ImageMod = new()
            {
                Recolor = new() { Hue = 255, Saturation = 128 },
            },
        };
        offer.Product.ProductBonus = new()
        {
            BonusResource = ProductBonus.Types.Resource.EnergyMultiple,
            BonusValue = 3,
            Visuals = ProductBonus.Types.Visuals.Green,
        };

        ProductPackSetup.OnClickBuy("pack_hero", new());
        var modal = WaitForModal<ProductPackUiTemplateModal>();
        // The bonus may appear some frames after the modal does, so the test waits for exactly one
        // before reading texts.
        Until(() => PartsOf<ProductBonusUi>(modal).Count == 1);

        // The heroes are expected in descending order of their enum values, whatever order the
        // selection lists them in.
        Assert.Contains(string.Join(", ", heroes.OrderDescending()), TextsOf(modal));
        Assert.Contains(
            $"x{offer.Content.ChestContent.FixedReward.HeroCards[0].Count}",
            TextsOf(PartsOf<ProductResourceCounter>(modal).Single())
        );
        // A BonusValue of 3 for the multiplied energy is written as "x3".
        Assert.Equal(["x3", "Bonus"], TextsOf(PartsOf<ProductBonusUi>(modal)[0]));
        // Only one image may carry the hue shift. A second one would mean that the recolouring of
        // the background had spread to another image.
        Assert.Single(PartsOf<UiImage>(modal), static image => image.Material?.HasKeyword("HUESAT") is true);
    }

    [Fact]
    public void AFocusedTileIsScrolledToOnceAndKeepsOneEffect()
    {
        StartWithGems(0);
        // Registers a small effect under a name of its own, so that its image can be told apart
        // and counted on the tile.
        UiTemplates.Add("Effects/test.template", static root => root.Image("rays").Named("Sparkle"));
        // No other product may ask for the focus, or the panel could scroll somewhere else.
        // Products without a presentation are skipped by the null check.
        foreach (var product in Player.ShopInventoryInfo.ProductsV2)
            product.Presentation?.FocusOnFirstShopOpen = false;
        Product("energy_3").Presentation = new() { FocusOnFirstShopOpen = true, ParticleEffect = "Effects/test.template" };

        var panel = ShowTab<PlainShopPanel>(ShopPanel.ShopPanelTabs.StandardShop);
        var tile = panel.Tiles["energy_3"];
        // Two further setups with the same product must not add a second effect.
        tile.Setup(tile.ShopProductObject);
        tile.Setup(tile.ShopProductObject);
        Frames(5);
        Assert.True(IsInView());
        Assert.Single(PartsOf<UiImage>(tile), static image => image.Object.Name == "Sparkle");

        // Scrolls away to another tile and then leaves the tab and returns. The focus has been
        // used up by the first opening, so the panel must not jump back to the tile.
        panel.CenterShopItem(panel.Tiles["daily_1"], onlyIfNotScrolled: false);
        ShowTab<PackOfferPanel>(ShopPanel.ShopPanelTabs.PackOffer);
        ShowTab<PlainShopPanel>(ShopPanel.ShopPanelTabs.StandardShop);
        Assert.False(IsInView());

        // Any overlap with the panel counts as being in view, even if the tile is partly cut off.
        bool IsInView() => tile.Object.Rect.WorldBounds.Overlaps(panel.Object.Rect.WorldBounds);
    }

    [Fact]
    public void ChestRowsAddFixedCardsAndJoinSoulsOfTheSameQualities()
    {
        StartWithGems(0);
        // The fixed reward needs a common hero, because its 10 cards are to be added to the row of
        // common heroes: 2 to 5 random cards become 12 to 15.
        var hero = Player.GameConfiguration.Heroes.Heroes_.First(static hero => hero.Rarity == Rarity.Common).Id;
        var contents = new Chest.Types.ChestContents
        {
            GoldMin = 100,
            GoldMax = 250,
            GemsMin = 1,
            GemsMax = 1,
            CommonHeroes = new() { MinCards = 2, MaxCards = 5 },
            RareHeroes = new() { MinCards = 3, MaxCards = 3 },
            EpicHeroes = new() { MinCards = 4, MaxCards = 4 },
            CommonSpells = new() { MinCards = 5, MaxCards = 5 },
            RareSpells = new() { MinCards = 6, MaxCards = 6 },
            EpicSpells = new() { MinCards = 7, MaxCards = 7 },
            CommonGear = new() { MinItems = 8, MaxItems = 8 },
            RareGear = new() { MinItems = 9, MaxItems = 9 },
            EpicGear = new() { MinItems = 10, MaxItems = 11 },
            FixedReward = new()
            {
                HeroCards =
                {
                    new HeroCardStack { Id = hero, Count = 10 },
                },
            },
            SpecialTierSouls = new() { CountMin = 1, CountMax = 2 },
            SpecialQualitySouls =
            {
                new Chest.Types.SpecialQualitySoulReward
                {
                    // These 3 to 4 souls list the qualities 1 to 5 and share a row with the 1 to 2
                    // souls above, so the modal shows 3 + 1 to 4 + 2, that is "4-6".
                    CountMin = 3,
                    CountMax = 4,
                    Options =
                    {
                        Enumerable
                            .Range(1, 5)
                            .Select(static quality => new Chest.Types.SpecialQualitySoulReward.Types.QualityOption
                            {
                                Quality = (SoulQuality)quality,
                            }),
                    },
                },
            },
        };
        var modal = PurchaseChestModal.Open().SetupChest(new Chest { Title = "chst:test", Contents = { contents } });
        Frames(2);

        // Equal bounds are written as one number, as with the single gem, and different ones as a
        // range. The line breaks of the expected text become spaces, so it reads as one
        // comma-separated list that also fixes the order of the rows.
        Assert.Equal(
            """
            Test Chest, Gold, 100-250, Gems, 1, Common hero cards, x12-15, Rare hero cards, x3, Epic hero cards, x4,
            Common spell cards, x5, Rare spell cards, x6, Epic spell cards, x7, Gear, Common, x8, Rare, x9, Epic, x10-11,
            Souls, Random soul, 4-6, Close
            """.ReplaceLineEndings(" "),
            string.Join(", ", TextsOf(modal))
        );
    }

    /// <summary>
    /// The grid is 400 by 200 with items of 100. Three clumped items have their centres at 100, 200
    /// and 300, and two evenly spaced ones get 200 each, with centres at 100 and 300. From the
    /// upper right the second item lies left of the first, at 250. Nine items do not fit into 4 by
    /// 2 places, so they shrink to 80, which gives 5 by 2. The ninth is then the fourth of its row,
    /// at 40 + 3 * 80 = 280.
    /// </summary>
    [Theory]
    [InlineData(3, CheapGridLayout.DistributionHandling.ClumpInCenter, 300, -100, 100)]
    [InlineData(2, CheapGridLayout.DistributionHandling.SpaceEvenly, 300, -100, 100)]
    [InlineData(2, CheapGridLayout.DistributionHandling.StartInUpperRight, 250, -50, 100)]
    [InlineData(9, CheapGridLayout.DistributionHandling.ClumpInCenter, 280, -140, 80)]
    public void TheGridPlacesAndShrinksItsItems(
        int count,
        CheapGridLayout.DistributionHandling distribution,
        float lastX,
        float lastY,
        float size
    )
    {
        var root = NewUi("Grid").Rect.Sized(400, 200);
        var items = Enumerable.Range(0, count).Select(_ => root.Box()).ToList();
        var grid = root.Object.Add<CheapGridLayout>();
        grid.ItemSize = new Vec2(100, 100);
        grid.Distribution = distribution;

        // Lays out at once, so the positions can be read without letting a frame pass.
        grid.PerformLayout();

        Assert.Equal(
            (lastX, lastY, size),
            (MathF.Round(items[^1].AnchoredPosition.x), MathF.Round(items[^1].AnchoredPosition.y), MathF.Round(items[^1].Size.x))
        );
    }
}
