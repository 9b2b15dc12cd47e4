/*
 * Drives the heroes, spells, quests and inventory panels through visible widgets and compares what
 * they show with the player's data. Tests prepare an account on the server, start the client, open
 * a panel, act, and let frames pass before they look. Some then change the client's Player object
 * directly to see whether the open panel follows. The helpers from CollectionTest search the top
 * modal if there is one, else the current panel, so an open modal changes what a search finds.
 */
using Brightoak;
using Brightoak.Server;
using Brightoak.UI;
using Proto;
using CardsTab = Proto.MainMenuScene.Types.CardsPanelTabs;

public sealed class CollectionPanelTests : CollectionTest
{
    /// <summary>
    /// Keeps the order in which the widgets are found, which the sorting tests take as the order on
    /// screen.
    /// </summary>
    private static List<CardsPanelCard> Cards(CardsPanelCard.Mode mode) =>
        Shown<CardsPanelCard>().FindAll(card => card.CurrentMode == mode);

    [Fact]
    public void Heroes_are_sorted_and_filtered_and_the_order_is_saved()
    {
        Start();
        OpenPanel<HeroesPanel>();
        var lockedCount = Cards(CardsPanelCard.Mode.Locked).Count;

        // The button's caption is the order in force, and a press moves on to the next. Pressing
        // "Name" therefore sorts by level, highest first, and saves index 1.
        Press("Name");
        Assert.Equal(
            Player.Inventory.Heroes.Select(hero => hero.Level).OrderDescending(),
            OwnedHeroes().Select(id => id.GetInventoryHero()!.Level)
        );
        Assert.Equal(1u, Player.SaveGame.Options.HeroSortIndex);

        // The drop-down's value is the element's enum number. Both sides are sorted before
        // comparing, so this tests which heroes remain and not their order.
        Shown<DropDown>()[0].Value = (int)ElementalType.Fire;
        Assert.Equal(
            Player.Inventory.Heroes.Select(hero => hero.Id).Where(id => id.GetHeroDef()!.ElementalType == ElementalType.Fire).Order(),
            OwnedHeroes().Order()
        );
        // The filter applies to owned heroes; the locked cards all stay.
        Assert.Equal(lockedCount, Cards(CardsPanelCard.Mode.Locked).Count);
        // A lesson may speak of any hero.
        TutorialRunner.TriggerStepDoneTransition(
            new()
            {
                MainMenu = new() { Panel = Proto.MainMenuScene.Types.Panel.Heroes, CardsTab = CardsTab.TabHeroes },
            }
        );
        // The step's move to the heroes tab has to clear the Fire filter, so all owned heroes are
        // counted again.
        Frames(2);
        Assert.Equal(Player.Inventory.Heroes.Count, OwnedHeroes().Count());

        // Spells have an order of their own.
        Click(OpenPanel<HeroesPanel>().SpellsTabButton);
        Press("Name");
        // Two presses, from "Name" past "Level", bring the spells to index 2 while the heroes keep
        // their 1.
        Press("Level");
        Assert.Equal((1u, 2u), (Player.SaveGame.Options.HeroSortIndex, Player.SaveGame.Options.SpellSortIndex));

        // The cast needs hero cards, so call this while the heroes tab is showing.
        static IEnumerable<CharacterTypeId> OwnedHeroes() =>
            Cards(CardsPanelCard.Mode.Collected).Select(card => ((HeroCardSetup)card.CardSetup).HeroId);
    }

    [Fact]
    public void A_locked_spell_names_its_level_and_moves_up_once_it_is_owned()
    {
        Start(SampleAccount.AfterIntro);
        Click(OpenPanel<HeroesPanel>().SpellsTabButton);
        Frames(2);
        var locked = Cards(CardsPanelCard.Mode.Locked);
        // Equal levels may stand in any order. The first card is thus one of the earliest to
        // unlock, and the rest of the test uses it.
        Assert.Equal(locked.Select(card => card.UnlockedAtLevel).Order(), locked.Select(card => card.UnlockedAtLevel));

        Click(locked[0].Button);
        Frames(5);
        // A locked card answers a click with a text naming the level, not with a modal.
        Assert.False(Root.IsModalOpen());
        Assert.Contains(
            LocalizationEntries.MSG_REACH_LEVEL_TO_UNLOCK_SPELL.CopyWithArguments(locked[0].UnlockedAtLevel).GetLocalizedString(),
            ShownTexts()
        );

        Server.Grant(
            new Prize
            {
                SpellCards =
                {
                    new SpellCardStack { TypeId = ((SpellCardSetup)locked[0].CardSetup).SpellId, Count = 1 },
                },
            }
        );
        // The grant changes the server's account, so its inventory is handed to the client here.
        Player.UpdateInventoryByServer(Server.Player().Inventory, "test");
        Frames(2);
        // Looks for the same card object, so the panel must move the existing card and not build
        // another.
        Assert.Contains(locked[0], Cards(CardsPanelCard.Mode.Collected));
    }

    [Fact]
    public void Each_badge_counts_what_waits_behind_it()
    {
        StartServer(SampleAccount.Veteran);
        Server.Edit(static player =>
        {
            var (inventory, marks) = (player.Inventory, player.Inventory.NewItems);
            // Gear and soul marks are emptied first, so that exactly 3 and 2 remain for the
            // inventory tabs.
            marks.GearUids.Clear();
            marks.GearUids.Add(inventory.GearOwned.Take(3).Select(piece => piece.Uid));
            marks.HeroSouls.Clear();
            marks.HeroSouls.Add(inventory.HeroSouls.SoulsOwned.Take(2).Select(soul => soul.Id));
            marks.Heroes.Add(inventory.Heroes[0].Id);
            marks.Spells.Add(inventory.Spells.Take(4).Select(spell => spell.TypeId));
            foreach (var (category, waiting) in new[] { (QuestCategory.Daily, 1), (QuestCategory.Weekly, 2), (QuestCategory.Campaign, 0) })
            foreach (var (index, quest) in inventory.QuestInfo.Single(info => info.Category == category).Quests.Index())
                quest.State = index < waiting ? QuestState.PendingCollect : QuestState.RewardCollected;
        });
        Launch();
        WaitForMenu();
        Wait(1);
        // Taken from the client's own count instead of assuming 0, and added to the totals below.
        var campaign = Player.MetaGame.GetPendingCollectionQuestsCount(QuestCategory.Campaign);

        // One daily and two weekly quests make the 3.
        Assert.Equal([3 + campaign], Counts(Shown<QuestsNavigationButton>().Select(static tile => tile.Badge)));
        Assert.Equal([1, 2, campaign], TabsOf<QuestsPanel>());
        Assert.Equal([1, 4], TabsOf<HeroesPanel>()[..2]);
        Assert.Equal([3, 0, 0, 2], TabsOf<InventoryPanel>());

        // Below the panels, what is new comes first, and then what can be upgraded.
        var heroes = MainMenuScene.Instance!.PanelRoots[(int)MenuColumn.Heroes].ButtonRoot.Object.GetInChildren<ZQBadge>()!;
        // One hero and four spells make 5. The upgrade count stays 0 as long as something new is
        // waiting.
        Assert.Equal((5, 0), (heroes.NewCount, heroes.InfoCount));
        Player.Inventory.NewItems = new();
        // With the new marks gone, this many cards make a hero upgradable, so the badge has
        // something to count.
        Player.Inventory.Heroes[1].CardsOwned = 9999;
        Wait(1);
        Assert.Equal(
            (0, Player.MetaGame.HeroesCountToUpgrade() + Player.MetaGame.SpellsCountToUpgrade()),
            (heroes.NewCount, heroes.InfoCount)
        );
        // The comparison above would also hold with 0 on both sides; this rules that out.
        Assert.True(heroes.InfoCount > 0);

        static List<int> TabsOf<T>()
            where T : MainMenuPanelBase => Counts(Shown<UiTab>(OpenPanel<T>()).Select(static tab => tab.Badge));
        // Adds both counts, so a tab's number is the same whichever kind its badge shows.
        static List<int> Counts(IEnumerable<ZQBadge> badges) => [.. badges.Select(static badge => badge.NewCount + badge.InfoCount)];
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(999, 0)]
    public void An_energy_stone_is_used_only_when_energy_is_missing(int energy, int used)
    {
        StartServer(SampleAccount.Veteran);
        Server.Edit(player => player.Inventory.Wallet.Energy = energy);
        Launch();
        WaitForMenu();
        var stones = Player.Inventory.GetStoneCountByType(StoneType.StoneEnergy5);
        OpenPanel<InventoryPanel>();
        Press("Stones");
        Wait(0.2f);

        Press("Energy Stone");
        Click(WaitForModal<InspectStoneModal>().UseButton);
        WaitUntilIdle();
        Wait(1);

        // Checks the server's stock first and then the tile, so both sides must agree on the
        // number.
        Assert.Equal(stones - used, Server.Player().Inventory.GetStoneCountByType(StoneType.StoneEnergy5));
        Assert.Contains(Shown<MenuStoneItem>(), tile => tile.NameText.Text == "Energy Stone" && tile.CountText.Text == $"{stones - used}");
    }

    [Fact]
    public void Souls_fill_their_slots_and_an_activated_one_goes_when_its_time_is_up()
    {
        Start(SampleAccount.Veteran);
        OpenPanel<InventoryPanel>();
        Press("Souls");
        var souls = Player.Inventory.HeroSouls;
        var tiles = Shown<HeroSoulsPanelItem>();
        // Empty tiles and ordinary souls that are not activated add up to the slot cap. Special
        // and activated souls have tiles too but take up no slot.
        Assert.Equal(
            souls.SoulSlotCap,
            tiles.Count(tile => tile.ShownHeroSoul is null or { IsSpecial: false, State: not SoulState.Activated })
        );

        var active = tiles.Single(tile => tile.ShownHeroSoul?.State == SoulState.Activated);
        // Moves the expiry to the present on the client alone, so the open panel must notice it by
        // itself and hide the tile.
        active.ShownHeroSoul!.ExpiresAt = Player.ServerTimeRaw;
        Frames(2);
        Assert.False(active.Object.ActiveSelf);
    }
}
