using Brightoak.Server;
using Brightoak.UI;
using static CardSetup;

public class CardWidgetTests : CollectionTest
{
    private static readonly CardConfig s_gold = CardSpriteSettings.Default.GoldCard;

    [Fact]
    public void AmountsAndRangesAreWritten()
    {
        Start();
        var widget = NewCard(CardParts.Amount);
        (int Amount, int Max, string Text)[] cases =
        [
            (150, NoAmount, "+150"),
            (150, 300, "+150-300"),
            (150, 150, "+150"),
            (150, 100, "+150"),
            (-1, NoAmount, ""),
            (-5, 10, ""),
            (NoAmount, NoAmount, ""),
        ];
        foreach (var (amount, max, text) in cases)
        {
            widget.Setup(CreateGoldCard(amount, s_gold, PrefixType.Plus, max));
            Assert.Equal(text, Shown<Label>(widget).Single().Text);
        }
    }

    [Fact]
    public void AReusedWidgetLooksLikeAFreshOne()
    {
        Start(SampleAccount.Veteran);
        var hero = Player.Inventory.Heroes[1].Id;
        CardSetup[] cards =
        [
            CreateGearCard(World.GearItems.Gear[0].Id),
            CreateHeroCard(hero, 99, 7, 99),
            CreateGoldCard(50, s_gold),
            CreateHeroCard(hero, 2, 12),
            CreateDefaultHeroSkinCard(hero),
            CreateSpellCardFromInventory(Player.Inventory.Spells[0].TypeId)!,
        ];
        var reused = NewCard(CardParts.Collection | CardParts.Amount);
        for (var i = 1; i < cards.Length; i++)
        {
            // The earlier card's sprite may still be loading when the next one comes.
            reused.Setup(cards[i - 1], CardLayoutOption.ShowCardName(false));
            reused.ResetLayoutOptions();
            reused.Setup(cards[i]);
            var fresh = NewCard(CardParts.Collection | CardParts.Amount);
            fresh.Setup(cards[i]);
            Wait(1);
            Assert.Equal(Look(fresh), Look(reused));
        }
    }

    [Fact]
    public void OnlyATrainedPowerIsAddedToTheLevel()
    {
        Start(SampleAccount.Veteran);
        var hero = Player.Inventory.Heroes.First(Player.MetaGame.HeroMeetsSpecialAbilityUpgradeRequirements);
        foreach (var (trained, text) in (ReadOnlySpan<(int, string)>)[(0, $"Level {hero.Level}"), (2, $"Level {hero.Level}+2")])
        {
            hero.SpecialAbilityLevel = trained;
            Assert.Equal(text, CreateHeroCardFromInventory(hero.Id).LevelText!.GetLocalizedString());
        }
    }

    [Fact]
    public void TheBarCountsUpToWhatIsOwned()
    {
        Start();
        var widget = NewCard(CardParts.Bar);
        var card = CreateSpellCard(Player.Inventory.Spells[0].TypeId, level: 2, cardsOwned: 10, amount: 5)!;
        widget.Setup(card);
        var bar = Shown<LevelOfCardBar>(widget).Single();
        Assert.Equal("5 / 9", bar.CardsText.Text);
        Assert.Same(bar.LevelUpArrow.Sprites[1], bar.LevelUpArrow.Sprite);

        Assert.Equal(0.5f, bar.TriggerCardsToAddAnimation(-1)!.Duration, 3);
        Wait(0.25f);
        Assert.InRange(int.Parse(bar.CardsText.Text.Split(' ')[0]), 6, 9);
        Wait(0.45f);

        Assert.Equal("10 / 9", bar.CardsText.Text);
        Assert.Same(bar.LevelUpArrow.Sprites[0], bar.LevelUpArrow.Sprite);
    }

    [Fact]
    public void ABoostsBadgeLeavesWithTheBoost()
    {
        Start();
        var badge = MainMenuScene.Instance!.GetCurrentPanel().Object.Rect.Widget<BoostBadge>();
        badge.Setup(
            new()
            {
                ModifierType = Proto.ModifierType.GoldMultiplier,
                Value = 2,
                ExpireAt = Player.ServerTimeRaw + 60,
            }
        );
        badge.Show(true, animated: false);
        Frames(2);
        Assert.Contains("2x", Shown<Label>(badge).Select(static label => label.Text));

        Server.Clock.Advance(TimeSpan.FromMinutes(1));
        Frames(2);
        Assert.False(badge.Object.ActiveSelf);
    }

    [Fact]
    public void AChestsRandomCardsShowTheirRarities()
    {
        Start();
        var group = new Proto.Chest.Types.ContentGroup { MinCards = 1, MaxCards = 1 };
        List<CardSetup> cards = [];
        CardUtils.GenerateCardsFromChestContents(
            new()
            {
                CommonHeroes = group,
                RareHeroes = group,
                EpicHeroes = group,
            },
            CardSpriteSettings.Default,
            cards
        );

        var looks = cards.Select(card =>
        {
            var widget = NewCard(CardParts.Amount);
            widget.Setup(card);
            return string.Join('|', Look(widget));
        });

        Assert.Equal(3, looks.Distinct().Count());
    }

    [Fact]
    public void CardsInRowsAreReadFromTheUpperLeft()
    {
        Start();
        var cards = Enumerable.Range(0, 6).Select(static _ => NewCard(CardParts.Bar)).ToList();
        CardRows.Arrange(cards, new Vec2(620, 600), 180);
        Frames(2);
        Assert.Equal(
            cards,
            cards.OrderByDescending(static card => MathF.Round(card.Transform.Position.y)).ThenBy(static card => card.Transform.Position.x)
        );
        Assert.NotEqual(cards[0].Transform.Position.y, cards[^1].Transform.Position.y);
    }

    [Fact]
    public void ASlowPressClicksACardThatHasNothingToHold()
    {
        Start();
        var pressed = new List<string>();
        var card = NewCard(CardParts.Amount);
        card.Setup(CreateGoldCard(1, s_gold));
        card.SetOnClickCallback(_ => pressed.Add("click"));
        foreach (var callback in (Action<CardBasic>?[])[_ => pressed.Add("hold"), null])
        {
            card.SetOnHoldCallback(callback);
            Frames(2);
            Mouse.Press(TestMouse.CenterOf(card));
            Wait(0.8f);
            Mouse.Release();
        }
        Assert.Equal(["hold", "click"], pressed);
    }

    private static CardBasic NewCard(CardParts parts) => MainMenuScene.Instance!.GetCurrentPanel().Object.Rect.Card(128, parts);

    private static List<string> Look(CardBasic card) =>
        [
            .. Shown<UiGraphic>(card)
                .Where(graphic => graphic.Enabled)
                .Select(graphic =>
                    $"{graphic.Object.Name} {graphic.Object.Rect.Size} {graphic.Color} {(graphic as Label)?.Text}{(graphic as UiImage)?.Sprite?.Name}"
                ),
        ];
}
