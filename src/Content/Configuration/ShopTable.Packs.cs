/*
 * Builds the special offers of one week, each a product with a price, a shop banner, a pop-up and
 * an info window. Packs yields them one at a time: Offer makes the product, a price call completes
 * it, small helpers fill in the styling, and Pack joins the parts and ties them to the week. The
 * week's number picks the hero and the spell, and the player's level sets the size of some prizes.
 * Pack changes the objects it is given, so each call needs new ones.
 */
using Brightoak.Rules;
using Proto;
using Proto.Ui;

namespace Brightoak.Content.Configuration;

/// <summary>The packs of a week, in every kind of banner.</summary>
internal static partial class ShopTable
{
    private const string GenericBanner = "PackBanners/GenericBanner";
    private const string GenericPopup = "PackPopups/GenericPopup";
    private const string PlanPopup = "PackPopups/ShopPlanPopup";

    /// <summary>
    /// The body is a lazy iterator and runs while Build fills its list. The hero's index is the
    /// week number modulo SquadSize, so there must be at least SquadSize heroes at level 1, or
    /// ElementAt throws. The card pack and the hero boost of a week share that hero and its art.
    /// </summary>
    private static IEnumerable<ProductPackClientInfo> Packs(TimeRange week, int playerLevel)
    {
        // The weeks take turns among the starting heroes, whom every player owns.
        var hero = Roster.HeroesAt(1).ElementAt((int)(GameCalendar.WeekNumber(week.From.Seconds) % Roster.SquadSize));
        var heroArt = $"featured_{hero}".ToLowerInvariant();
        var gold = Curves.ChestGold(playerLevel);

        var starter = Offer("pack_starter", Prizes.Gems(300).And(Prizes.Gold(2000)).And(Prizes.Shards(60, 20))).InTheStore();
        // The tag names a second entry in StorePrices: 599 cents as the list price, beside the 299
        // under the pack's own id. Rename it in both places or in neither.
        starter.ListPriceCatalogTag = "pack_starter_list";
        yield return Pack(
            starter,
            "starter",
            week,
            new()
            {
                BasicTemplate = new()
                {
                    Title = starter.Title,
                    Description2 = Text("shop:pack_starter_desc"),
                    TitleImage = Image("starter"),
                },
            },
            new()
            {
                BasicPopUpTemplate = new()
                {
                    Title = starter.Title,
                    TitleImage = Image("starter"),
                    DescriptionUpper = Text("shop:pack_starter_desc"),
                },
            }
        );

        // The sticker's claim rests on the gold_1 tile, where 60 gems buy the gold of 5 chests. At
        // that rate 120 gems would buy 10, and the pack gives 15, which is half as much again.
        // Changing either price or amount makes the text untrue.
        yield return Pack(
            Offer("pack_gold", Prizes.Gold(15 * gold)).ForGems(120),
            "gold_3",
            week,
            new()
            {
                GoldPackTemplate = new() { Title = "shop:pack_gold", StickerInfo = Sticker("shop:50%extravalue") },
            },
            new()
            {
                LargePopUpTemplate = new()
                {
                    Title = "shop:pack_gold",
                    Description = "shop:pack_gold_desc",
                    ModalImage = new() { Address = "popups/gold_3" },
                },
            }
        );

        // The gems_2 tile gives 450 gems for the same 499 cents, so 700 is about 55% more and
        // bears out the sticker below.
        var gems = Offer("pack_gems", Prizes.Gems(700)).InTheStore();
        // The gift goes to the clan without the buyer and ends with the pack's week. The end time
        // is cloned because protobuf messages are mutable, and a shared one would let a change
        // here reach the week used by the other packs.
        gems.ProductBonus = new()
        {
            Title = "shop:clan_gift",
            BonusResource = ProductBonus.Types.Resource.Gems,
            BonusValue = 10,
            Recipient = ProductBonus.Types.Recipient.ClanButNotSelf,
            InboxMessageTimeoutDays = 7,
            Visuals = ProductBonus.Types.Visuals.Blue,
            EndTime = week.To.Clone(),
        };
        yield return Pack(
            gems,
            "gems_4",
            week,
            new()
            {
                GemPackTemplate = new() { Title = gems.Title, StickerInfo = Sticker("shop:50%extravalue") },
            },
            new()
            {
                BasicPopUpTemplate = new()
                {
                    Title = gems.Title,
                    TitleImage = Image("gems_4"),
                    DescriptionUpper = Text("shop:pack_gems_desc"),
                },
            }
        );

        // Both parts of the prize grow with the level: if a chest holds 20 hero cards and 100
        // gold, the pack gives 60 cards of the week's hero and 200 gold.
        yield return Pack(
            Offer("pack_hero", Prizes.Cards(hero, 3 * Curves.ChestHeroCards(playerLevel)).And(Prizes.Gold(2 * gold))).ForGems(150),
            heroArt,
            week,
            new()
            {
                CardPackTemplate = new()
                {
                    Title = "shop:pack_hero",
                    Description = new() { Text = "shop:pack_hero_desc" },
                    HeroCard = hero,
                },
            },
            new()
            {
                HeroCardPopUpTemplate = new()
                {
                    Title = Text("shop:pack_hero"),
                    Description = Text("shop:pack_hero_desc"),
                    CharacterId = hero,
                    ProductAnchors =
                    {
                        new ProductCounterAnchor
                        {
                            // Empty, yet not the same as unset: protobuf keeps track of whether a
                            // message field is present, so the anchor still says that it has a
                            // hero card.
                            HeroCard = new(),
                            Trs = new()
                            {
                                Position = new() { X = -34, Y = 104 },
                                Scale = 1.3f,
                                RotationDegrees = 5,
                            },
                        },
                    },
                },
            }
        );

        yield return Pack(
            Offer(
                    "pack_boost",
                    new()
                    {
                        HeroLevelBoosts =
                        {
                            new HeroLevelBoost { HeroId = hero, LevelsToBoost = 3 },
                        },
                    }
                )
                .ForGems(60),
            heroArt,
            week,
            new()
            {
                LevelBoostPackTemplate = new()
                {
                    Title = "shop:pack_boost",
                    Description = new() { Text = "shop:pack_boost_desc" },
                    HeroCard = hero,
                },
            },
            new()
            {
                LevelBoostPopUpTemplate = new()
                {
                    Title = Text("shop:pack_boost"),
                    Description = Text("shop:pack_boost_desc"),
                    HeroCard = hero,
                },
            }
        );

        // Here the modulus is the number of spells itself, so the index is in range for any list
        // but an empty one, on which the division throws. With 3 spells, week 2801 gives 2801 % 3
        // = 2, the third spell.
        var spell = Roster.SpellsAt(1).ElementAt((int)(GameCalendar.WeekNumber(week.From.Seconds) % Roster.SpellsAt(1).Count()));
        yield return Pack(
            Offer(
                    "pack_spell_boost",
                    new()
                    {
                        SpellLevelBoosts =
                        {
                            new SpellLevelBoost { SpellId = spell, LevelsToBoost = 3 },
                        },
                    }
                )
                .ForGems(50),
            "gift",
            week,
            new()
            {
                LevelBoostPackTemplate = new()
                {
                    Title = "shop:pack_spell_boost",
                    Description = new() { Text = "shop:pack_spell_boost_desc" },
                    SpellCard = spell,
                },
            },
            new()
            {
                LevelBoostPopUpTemplate = new()
                {
                    Title = Text("shop:pack_spell_boost"),
                    Description = Text("shop:pack_spell_boost_desc"),
                    SpellCard = spell,
                },
            }
        );

        var cards = Curves.ChestHeroCards(playerLevel);
        // Each hero of level 1 gets a full chest's count, not a share of it: 20 cards and 4 heroes
        // make 80 cards. The prize therefore grows with the roster while the price stays at 200
        // gems.
        var friends = new Prize { HeroCards = { Roster.HeroesAt(1).Select(friend => new HeroCardStack { Id = friend, Count = cards }) } };
        yield return Pack(
            Offer("pack_friends", friends).ForGems(200),
            "gift",
            week,
            new()
            {
                BasicTemplate = new()
                {
                    Title = "shop:pack_friends",
                    Description2 = Text("shop:pack_friends_desc"),
                    TitleImage = Image("gift"),
                    GridLayout = CardsInARow(),
                    StickerInfo = Sticker("shop:exclusiveoffer"),
                },
            },
            new()
            {
                BasicPopUpTemplate = new()
                {
                    Title = "shop:pack_friends",
                    TitleImage = Image("gift"),
                    DescriptionUpper = Text("shop:pack_friends_desc"),
                },
            }
        );

        yield return Pack(
            Offer("pack_skin", Prizes.Skin(HeroSkinId.ArmoredOtho).And(Prizes.Shards(40))).ForGems(400),
            "featured_armored_otho",
            week,
            new()
            {
                TemplateAddress = GenericBanner,
                GenericBanner = new() { Title = Text("shop:pack_skin"), DescriptionBody = Text("shop:pack_skin_desc") },
            },
            new()
            {
                TemplateAddress = GenericPopup,
                GenericPopUp = new() { Title = Text("shop:pack_skin"), Description = Text("shop:pack_skin_desc") },
            }
        );
    }

    /// <summary>
    /// The id also makes the title key, so "pack_gold" needs a text "shop:pack_gold". No price is
    /// set here; the caller has to add one with ForGems or InTheStore before it hands the product
    /// to Pack.
    /// </summary>
    private static ShopProductV2 Offer(string id, Prize prize) => Products.New(id, prize, stock: 1).Titled("shop:" + id);

    private static UiTemplateImage Image(string name) => new() { Address = "shop/" + name };

    private static UiStickerInfo Sticker(string text) =>
        new()
        {
            Image = Image("sticker_red"),
            Text = text,
            TextRotation = 12,
        };

    /// <summary>
    /// The fixed value counts rows because the dimensions are set to FixedRows, so more cards make
    /// the row longer and never start a second one.
    /// </summary>
    private static GridLayoutSetup CardsInARow() =>
        new()
        {
            Distribution = GridLayoutSetup.Types.Distribution.ClumpInCenter,
            Dimensions = GridLayoutSetup.Types.Dimensions.FixedRows,
            FixedDimensionValue = 1,
            CellSpacing = new() { X = 6, Y = 6 },
        };

    private static UiTemplateTextEx Text(string key) => new() { Text = key, LocTable = LocalizationTable.Metagame };

    /// <summary>
    /// The art is used for the info window only, without the "shop/" that Image puts before it.
    /// Banner and pop-up bring their own pictures.
    /// </summary>
    private static ProductPackClientInfo Pack(
        ShopProductV2 product,
        string art,
        TimeRange week,
        ProductShopStyling banner,
        ProductPopUpStyling popUp
    )
    {
        // Product and content refer to one and the same Prize object, so a change made to it later
        // shows in both.
        var content = new ProductContent { ChestContent = new() { FixedReward = product.Prize } };
        product.UseCustomPrize = true;
        product.Source = ShopProductV2.Types.ProductSource.CycledPackOffer;
        // Set after the caller has filled the styling, so a Common given by the caller would be
        // replaced, here and in the pop-up.
        banner.Common = new() { UseFallbackContentAreaIfAvailable = true };
        popUp.Common = new() { UseFallbackContentAreaIfAvailable = true };
        // The description key is derived from the title, "shop:pack_gold" giving
        // "shop:pack_gold_desc", so each pack needs a text with that ending even if its banner and
        // pop-up use none.
        return new()
        {
            Product = product.OfferedDuring(week),
            Content = content,
            ShopStyling = banner,
            PopUpStyling = popUp,
            InfoModalStyling = new()
            {
                BasicInfoModalTemplate = new()
                {
                    Title = product.Title,
                    Description2 = new() { Text = product.Title + "_desc" },
                    TitleImage = Image(art),
                },
            },
            ClientHints = new(),
        };
    }
}
