using Brightoak.Server;
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static Modal.InspectModalViewMode;
using Hero = Proto.Player.Inventory.Types.Hero;

public class InspectorTests : CollectionTest
{
    private static Hero Otho => Player.Inventory.FindHero(CharacterTypeId.Otho)!;

    private Proto.Player.Inventory OnServer => Server.Player().Inventory;

    [Fact]
    public void EachBonusCountsForItsOwnStat()
    {
        Start();
        (string Stat, Proto.StatBonusDef Bonus)[] cases =
        [
            ("Health", new() { HitpointsPercent = 0.5f }),
            ("Damage", new() { DamagePercent = 0.5f }),
            ("Defense", new() { DefensePercent = 0.5f }),
            ("Protection", new() { MagicalResistancePercent = 0.5f }),
        ];
        foreach (var (stat, bonus) in cases)
        {
            var rows = MainMenuScene.Instance!.GetCurrentPanel().Root.Column(0);
            new HeroStatTable(rows, 20).SetupStatsText(Otho.Id.GetCharacterDef()!, 20, new(new(), ElementalType.Neutral, bonus), false);
            var texts = rows.Object.AllInChildren<Label>().ConvertAll(static label => label.Text);
            Assert.Equal(stat, texts[texts.FindIndex(static text => text.Contains("(+")) - 1]);
            Destroy(rows.Object);
        }
    }

    [Fact]
    public void AfterALevelUpTheHeroInspectorReadsLikeAFreshOne()
    {
        Start();
        var level = Otho.Level;
        InspectHeroModal.Open().SetHero(Otho, Owned);
        var inspector = WaitForModal<InspectHeroModal>();

        AnswerOnce("hero_levelup", new HeroLevelUpResonse { Error = Error.GenericError });
        Click(inspector.UpgradeButton);
        DismissError();
        Assert.Equal(level, Otho.Level);

        Click(WaitForModal<InspectHeroModal>().UpgradeButton);
        WaitForModal<CardLevelUpModal>().Close();
        WaitForModal<InspectHeroModal>();
        Assert.Equal(level + 1, OnServer.FindHero(Otho.Id)!.Level);
        Assert.Equal(Texts(InspectHeroModal.Open().SetHero(Otho, Owned)), Texts(inspector));
    }

    [Fact]
    public void TheLevelUpCardEndsOnTheNumbersThatTheInspectorShows()
    {
        Start(SampleAccount.Veteran);
        foreach (var hero in Player.Inventory.Heroes.Where(hero => hero.Level > 1).Take(6))
        {
            var bare = InspectModalTools.CreateHero(hero.Id, hero.Level);
            var inspector = InspectHeroModal.Open().SetHero(bare, Examine);
            var reveal = CardLevelUpModal.Open().Setup(CardSetup.CreateHeroCardFromInventory(hero.Id, -1));
            Frames(2);
            reveal.OnBackPressed();

            var numbers = Shown<CardStatItem>(reveal)
                .SelectMany(Shown<Label>)
                .Select(label => label.Text)
                .Where(text => text.All(char.IsDigit))
                .ToHashSet();
            Assert.NotEmpty(numbers);
            Assert.Subset(Shown<Label>(inspector).Select(label => label.Text).ToHashSet(), numbers);
            reveal.Close();
            inspector.Close();
        }
    }

    [Fact]
    public void ASpellLevelUpRevealsTheCardsThatItUsed()
    {
        Start();
        var spell = Player.Inventory.Spells.First(spell => spell.Level == 3 && Player.MetaGame.CanSpellLevelUp(spell));
        InspectSpellModal.Open().SetSpell(spell, Owned);

        Click(WaitForModal<InspectSpellModal>().UpgradeButton);

        var reveal = WaitForModal<CardLevelUpModal>();
        Assert.Equal(-16, reveal.Object.GetInChildren<CardBasic>(true)!.CardSetup.Amount);
        Assert.Equal(spell.CardsOwned - 16, OnServer.FindSpell(spell.TypeId)!.CardsOwned);
    }

    [Fact]
    public void TheArrowsPageThroughTheSpells()
    {
        Start();
        var cards = new LinkedList<CardSetup>(
            Player.Inventory.Spells.Take(3).Select(spell => CardSetup.CreateSpellCardFromInventory(spell.TypeId)!)
        );
        InspectSpellModal.Open().SetSpell(cards.First!.Next);
        var inspector = WaitForModal<InspectSpellModal>();
        Click(inspector.PreviousSpellButton);
        Assert.Equal((cards.First.Value, false), (inspector.PortraitCard.CardSetup, inspector.PreviousSpellButton.Object.ActiveSelf));
        Click(inspector.NextSpellButton);
        Click(inspector.NextSpellButton);
        Assert.Equal((cards.Last!.Value, false), (inspector.PortraitCard.CardSetup, inspector.NextSpellButton.Object.ActiveSelf));
    }

    [Fact]
    public void APassiveIsRankedToTheTopAndTheSpecialAbilityUpgraded()
    {
        Start(SampleAccount.Veteran);
        InspectHeroModal.Open().SetHero(Otho, Owned);
        // Two are owned, and each opens the next.
        Assert.Equal([true, true, true, false], WaitForModal<InspectHeroModal>().PassivesButtons.Select(static button => button.CanAfford));
        Click(WaitForModal<InspectHeroModal>().PassivesButtons[0].Button);
        var passive = WaitForModal<InspectPassiveAbilityModal>();
        while (passive.LevelUpButton.Interactable)
        {
            Click(passive.LevelUpButton);
            Wait(1);
        }
        Assert.InRange(OnServer.FindHero(Otho.Id)!.PassivesOwned[0].Level, 2, 3);
        Assert.Equal($"Rank {Otho.PassivesOwned[0].Level}", passive.RankText.Text);

        Click(passive.NextPassiveButton);
        Click(passive.NextPassiveButton);
        Assert.Equal("", passive.RankText.Text);
        Click(passive.PreviousPassiveButton);
        Assert.Equal("Rank 1", passive.RankText.Text);
        Mouse.Tap(Key.Escape);

        Click(WaitForModal<InspectHeroModal>().SpecialAbilityButton);
        var special = WaitForModal<InspectSpecialAbilityModal>();
        Click(special.UpgradeButton);
        Until(() => Otho.SpecialAbilityLevel == 1);
        Assert.Equal(
            [
                SpecialAbilityUpgradeBox.UpgradeState.Completed,
                SpecialAbilityUpgradeBox.UpgradeState.Progressing,
                SpecialAbilityUpgradeBox.UpgradeState.Locked,
            ],
            Shown<SpecialAbilityUpgradeBox>(special).Select(box => box.State)
        );
    }

    [Fact]
    public void SwitchingTheLookKeepsTheHeroAndIsRemembered()
    {
        Start();
        var cards = new LinkedList<CardSetup>(Player.Inventory.Heroes.Select(hero => CardSetup.CreateHeroCardFromInventory(hero.Id)));
        InspectHeroModal.OpenRespectingStickyFlags().SetHero(cards.First);
        var full = WaitForModal<InspectHeroV2Modal>();
        Click(full.NextHeroButton);
        Press("Skills");
        Assert.Equal(2u, Player.SaveGame.Options.InspectHeroTabIndex);

        Click(Shown<ScalingButton>().Single(button => button.Object.Name == "icon_swap"));
        Until(() => !Exists(full));
        var compact = WaitForModal<InspectHeroModal>();
        Assert.Equal(cards.First!.Next!.Value, compact.PortraitCard.CardSetup);
        Click(compact.PreviousHeroButton);
        Assert.Equal(cards.First.Value, compact.PortraitCard.CardSetup);
        Assert.IsType<InspectHeroModal>(InspectHeroModal.OpenRespectingStickyFlags());
    }

    [Fact]
    public void AnOwnedSkinIsEquipped()
    {
        Start(SampleAccount.Veteran);
        SelectHeroSkinModal.Open().Setup(Otho);
        WaitForModal<SelectHeroSkinModal>();

        Click(Shown<SelectSkinCard>().Single(card => card.SkinId == HeroSkinId.OthoFrozen));
        Assert.Single(
            PartsOf<UiImage>(WaitForModal<SelectHeroSkinModal>()),
            static image => image is { Object.Name: "rounded", Enabled: true }
        );
        Press("Use skin");

        Until(() => Player.MetaGame.GetSkinId(Otho.Id, Otho.Skin) == HeroSkinId.OthoFrozen);
    }

    [Fact]
    public void ASkinThatTheEventSellsLeadsToItsShop()
    {
        Start(SampleAccount.Veteran);
        var goods = Player.MetaGame.GetEventProgress(Player.CurrentSpecialEvents[0].Id)!.Products;
        var skin = goods.SelectMany(static product => product.Prize?.HeroSkins ?? []).First().Id;
        Player.Inventory.Customizations.HeroSkinIds.Remove(skin);
        SelectHeroSkinModal.Open().Setup(Player.Inventory.FindHero(Player.MetaGame.GetHeroSkinDef(skin)!.HeroId)!);
        WaitForModal<SelectHeroSkinModal>();
        Click(Shown<SelectSkinCard>().Single(card => card.SkinId == skin));
        Press("In the Harbor Raid shop");
        WaitForModal<EventShopModal>();
    }

    [Fact]
    public void ASoulIsCapturedActivatedAndRemoved()
    {
        Start(SampleAccount.Veteran);
        var soul = Player.Inventory.HeroSouls.SoulsOwned.First(soul => soul.State == SoulState.ReadyToCapture);
        CaptureHeroSoulModal.Open().Setup(soul);
        WaitForModal<CaptureHeroSoulModal>();
        Press("Free");
        Confirm();
        Assert.Equal(SoulState.Captured, OnServer.FindHeroSoul(soul.Id)!.State);
        Root.GetTopModal(true)?.Close();

        var hero = Player.Inventory.Heroes[1];
        InspectHeroModal.Open().SetHero(hero, Owned);
        var inspector = WaitForModal<InspectHeroModal>();
        var withoutSoul = Texts(inspector);
        Press("Hero soul");
        WaitForModal<ActivateSoulInHeroModal>();
        Click(Shown<OwnedSoulItem>().Last(item => item.AttachedHeroSoul.Id != soul.Id));
        Click(Shown<OwnedSoulItem>().First(item => item.AttachedHeroSoul.Id == soul.Id));
        Assert.Single(Shown<UiImage>(), static image => image is { Object.Name: "outline", Enabled: true });
        AnswerOnce("souls/activate", new ActivateHeroSoulResponse { Error = new() { Error = Error.GenericError } });
        Press("Activate");
        DismissError();
        WaitForModal<ActivateSoulInHeroModal>();
        Press("Activate");
        WaitForModal<InspectHeroModal>();
        Assert.Equal(hero.Id, OnServer.FindHeroSoul(soul.Id)!.BoundToHero);
        Assert.NotEqual(withoutSoul, Texts(inspector));

        Press("Hero soul");
        WaitForModal<InspectCapturedSoulModal>();
        Press("Remove soul");
        Confirm();
        Assert.Equal(withoutSoul, Texts(WaitForModal<InspectHeroModal>()));
    }

    private static List<string> Texts(Modal modal)
    {
        Wait(1);
        return [.. Shown<Label>(modal).Where(label => label.Enabled).Select(label => label.Text)];
    }

    private void Confirm()
    {
        Click(WaitForModal<MessageBoxSmallModal>().OKButton);
        Wait(1.5f);
    }
}
