/*
 * Puts prizes into a player's inventory and describes them for the reply. Grant adds the prize's
 * own goods first, then opens, adds and describes its chests one by one; GrantAsOne draws all
 * chests first and adds everything as a single sum. Both go through AddGoods, which spreads the
 * goods over the helpers for currencies, unlocks, cards, gear, souls, supplies and boosts.
 * AddGoods marks new card stacks in the prize it is given, so it must get a copy or a freshly
 * drawn prize, and Describe must come after it.
 */
using Proto.Plinx;

namespace Brightoak.Server;

/// <summary>The one way by which anything gets into an inventory.</summary>
internal static class Grants
{
    /// <summary>Returns what each chest of the prize held, in the prize's order. The prize itself is not changed.</summary>
    public static List<ChestReward> Grant(this PlayerRecord player, Prize prize, ChestSource source)
    {
        // Listed before anything is added, since the prize may hold the hero's cards too, and the
        // hero would then no longer count as new. ToList is needed because a lazy query would look
        // only afterwards.
        var newHeroes = prize.HeroUnlocks.Where(hero => player.Inventory.FindHero(hero) is null).ToList();
        AddGoods(player, prize.Clone());

        var rewards = new List<ChestReward>();
        foreach (var chest in prize.ChestPrizes)
        {
            // Drawn after the prize's own goods and all earlier chests were added, so a hero found
            // in one chest is already owned when the next is rolled.
            var goods = ChestDraw.Open(player, chest);
            // A hero that the prize unlocks comes in its first chest; a spell has to be found.
            foreach (var hero in newHeroes.Where(hero => rewards.Count == 0 && goods.HeroCards.All(stack => stack.Id != hero)))
                goods.HeroCards.Add(new HeroCardStack { Id = hero, Count = 1 });
            AddGoods(player, goods);
            rewards.Add(Describe(player, goods, chest, source));
            player.Count(QuestType.ChestsOpened);
        }
        return rewards;
    }

    /// <summary>For replies with room for one reward only: everything is shown as the contents of the first chest, if there is one.</summary>
    public static ChestReward GrantAsOne(this PlayerRecord player, Prize prize, ChestSource source)
    {
        // The copy keeps the caller's prize unchanged while chest contents are added to it. All
        // chests are drawn from the same inventory, because nothing is granted until the sum is
        // complete.
        var goods = prize.Clone();
        goods.ChestPrizes.Clear();
        foreach (var chest in prize.ChestPrizes)
            goods.Add(ChestDraw.Open(player, chest));
        AddGoods(player, goods);
        // Counts the caller's list, as the copy's own was emptied above.
        player.Count(QuestType.ChestsOpened, prize.ChestPrizes.Count);
        return Describe(player, goods, prize.ChestPrizes.FirstOrDefault(), source);
    }

    public static ChestReward GrantChest(this PlayerRecord player, string id, ChestSource source) =>
        player.GrantAsOne(new() { ChestPrizes = { new ChestPrize { Id = id } } }, source);

    /// <summary>
    /// Changes the first prize and returns it; the second stays as it was. It is cloned before
    /// merging because merged lists share their elements, and the summing of event currency below
    /// would otherwise write into its stacks.
    /// </summary>
    public static Prize Add(this Prize prize, Prize more)
    {
        // Taken before the merge, which overwrites: 100 gold merged with 50 becomes 50, and
        // merging the sums then makes it 150. A number has to be listed here to be added up.
        var sums = new Prize
        {
            Gold = prize.Gold + more.Gold,
            Gems = prize.Gems + more.Gems,
            Xp = prize.Xp + more.Xp,
            Energy = prize.Energy + more.Energy,
            Keys = prize.Keys + more.Keys,
            GearMaterials = prize.GearMaterials?.Clone(),
        };
        sums.GearMaterials?.Add(more.GearMaterials);
        // Merging joins the lists but overwrites the numbers.
        prize.MergeFrom(more.Clone());
        prize.MergeFrom(sums);
        // Screens with room for one card show the first stack only.
        foreach (var stack in prize.EventCurrency.ToList())
            if (prize.EventCurrency.First(other => other.CurrencyType == stack.CurrencyType) is var first && first != stack)
            {
                // Raise the first stack before removing the other, because Remove compares by
                // value. With two stacks of 5, removing first would take out the first stack
                // itself, and its sum would be lost.
                first.Count += stack.Count;
                prize.EventCurrency.Remove(stack);
            }
        return prize;
    }

    /// <summary>
    /// ChestLevel is the level of the tier that the chest was drawn from, not the player's, and is
    /// 0 without a chest.
    /// </summary>
    private static ChestReward Describe(PlayerRecord player, Prize goods, ChestPrize? chest, ChestSource source) =>
        new()
        {
            ChestId = chest?.Id ?? "",
            DropTableId = chest?.DropTableId ?? "",
            Source = source,
            RewardContext = new() { ChestSource = source },
            PlayerLevel = player.Level,
            ChestLevel = chest is null ? 0 : ChestDraw.ContentsOf(player, chest.Id).AvailableAtPlayerLevel,
            Gold = goods.Gold,
            Gems = goods.Gems,
            Keys = goods.Keys,
            PlayerXp = goods.Xp,
            Energy = goods.Energy,
            EnergyMultiple = goods.MaxEnergyMultiple,
            GearMaterial = goods.GearMaterials ?? new(),
            HeroCards = { goods.HeroCards },
            SpellCards = { goods.SpellCards },
            GearPieces = { goods.GearPieces },
            ElementalTokens = { goods.ElementalTokens },
            Stones = { goods.Stones },
            EventCurrency = { goods.EventCurrency },
            PlayerIcons = { goods.PlayerIcons },
            PlayerIconFrames = { goods.PlayerIconFrames },
            HeroSkins = { goods.HeroSkins },
            HeroLevelBoosts = { goods.HeroLevelBoosts },
            SpellLevelBoosts = { goods.SpellLevelBoosts },
            HeroSouls = { goods.HeroSouls },
        };

    /// <summary>Adds all but the chests, and marks the card stacks that are new to the player.</summary>
    private static void AddGoods(PlayerRecord player, Prize goods)
    {
        AddCurrencies(player, goods);
        AddUnlocks(player, goods);
        foreach (var stack in goods.HeroCards)
            AddCards(player, stack);
        foreach (var stack in goods.SpellCards)
            AddCards(player, stack);
        foreach (var piece in goods.GearPieces)
            AddGear(player.Inventory, piece);
        foreach (var stack in goods.HeroSouls)
            Souls.Add(player, stack);
        AddSupplies(player.Inventory, goods);
        AddBoosts(player, goods);
    }

    private static void AddCurrencies(PlayerRecord player, Prize goods)
    {
        var wallet = player.Wallet;
        wallet.Gold += goods.Gold;
        wallet.Gems += goods.Gems;
        wallet.Xp += goods.Xp;
        wallet.GearUpgradeMaterial.Add(goods.GearMaterials);
        // The order matters: the cap rises first, then the refill fills up to it, and then the
        // rest is added on top, even past the cap. With 5 of 20 energy, a refill, 10 energy and a
        // multiple of 1 give 20 + 10 + 20 = 50. A smaller cap in the prize never lowers the
        // wallet's.
        wallet.MaxEnergy = Math.Max(wallet.MaxEnergy, goods.AbsoluteEnergyCap);
        if (goods.RefillEnergy)
            wallet.Energy = Math.Max(wallet.Energy, wallet.MaxEnergy);
        wallet.Energy += goods.Energy + goods.MaxEnergyMultiple * wallet.MaxEnergy;
        player.Inventory.Rewards.DailyModeKeys += goods.Keys;
        player.Inventory.Rewards.ArenaModeKeyPool += goods.ArenaKeyPool;
        // A currency for which GetTimedCurrency returns null is skipped.
        foreach (var stack in goods.TimedCurrency)
            player.Rules.GetTimedCurrency(stack.CurrencyType)?.Amount += stack.Count;
        foreach (var stack in goods.EventCurrency)
            EventRecords.Earn(player, stack.CurrencyType, stack.Count);
        player.Count(QuestType.GoldEarned, goods.Gold);
        player.Count(QuestType.GemsEarned, goods.Gems);
    }

    private static void AddUnlocks(PlayerRecord player, Prize goods)
    {
        var inventory = player.Inventory;
        // Unlocking does not give the hero: it is listed as not owned until its first card arrives
        // and AddCards takes it off the list.
        foreach (var hero in goods.HeroUnlocks.Where(hero => inventory.FindHero(hero) is null))
            inventory.HeroesNotOwned.AddOnce(hero);
        foreach (var spell in goods.SpellIdUnlocks.Where(spell => inventory.FindSpell(spell) is null))
            inventory.SpellIdsNotOwned.AddOnce(spell);
        // Features the player already has are left out, so they are not flagged as new again.
        foreach (var feature in goods.FeaturesToUnlock.Where(feature => !player.Has(feature)))
        {
            inventory.FeaturesMask |= player.Rules.GetFeatureBitMask(feature);
            inventory.NewItems.Features |= player.Rules.GetFeatureBitMask(feature);
        }
        inventory.Customizations.Gain(goods.HeroSkins, goods.PlayerIcons, goods.PlayerIconFrames);
        inventory.HeroSouls.SoulSlotCap += goods.HeroSoulCap;
    }

    private static void AddCards(PlayerRecord player, HeroCardStack stack)
    {
        var inventory = player.Inventory;
        // Gain tells whether this is the player's first card of the hero. For a known hero the
        // steps below are skipped, so its gear is not extended and no second announcement goes
        // out.
        stack.IsItNew = inventory.Gain(stack);
        if (!stack.IsItNew)
            return;
        // Gives the hero one empty gear entry per configured slot. It comes after Gain, which puts
        // the hero into the inventory.
        player.Hero(stack.Id).Gear.Add(player.Config.FindHero(stack.Id)!.GearSlots.Select(_ => new OwnedGear()));
        inventory.HeroesNotOwned.Remove(stack.Id);
        inventory.NewItems.Heroes.AddOnce(stack.Id);
        Chat.Announce(player, new() { Type = InfoMessageType.HeroReceived, Hero = stack.Id });
        // A hero brings along the icon whose enum name equals its own; heroes without such an icon
        // simply skip this.
        if (Enum.TryParse<PlayerIconId>(stack.Id.ToString(), out var icon))
            inventory.Customizations.PlayerIcons.AddOnce(icon);
        player.Count(QuestType.AnyCardUnlocked);
    }

    private static void AddCards(PlayerRecord player, SpellCardStack stack)
    {
        var inventory = player.Inventory;
        stack.IsItNew = inventory.Gain(stack);
        if (!stack.IsItNew)
            return;
        inventory.SpellIdsNotOwned.Remove(stack.TypeId);
        inventory.NewItems.Spells.AddOnce(stack.TypeId);
        Chat.Announce(player, new() { Type = InfoMessageType.SpellReceived, Spell = stack.TypeId });
        player.Count(QuestType.AnyCardUnlocked);
    }

    private static void AddGear(Inventory inventory, GearPiece piece)
    {
        var owned = inventory.Gain(piece);
        // A piece that arrives without a level starts at 1; higher levels are kept.
        owned.Level = Math.Max(1, owned.Level);
        inventory.NewItems.GearUids.Add(owned.Uid);
    }

    private static void AddSupplies(Inventory inventory, Prize goods)
    {
        foreach (var stack in goods.Stones)
            inventory.Gain(stack);
        foreach (var stack in goods.ElementalTokens)
            inventory.Gain(stack);
    }

    private static void AddBoosts(PlayerRecord player, Prize goods)
    {
        var inventory = player.Inventory;
        foreach (var boost in goods.HeroLevelBoosts)
        {
            // A new boost starts from Now, and a further one extends the existing end: at 24 hours
            // each, one with 5 hours left then has 29. Levels are not added up: 2 and 3 give 3 for
            // the whole time.
            var entry = inventory.UnlockHeroBoosts.GetOrAdd(
                entry => entry.HeroId == boost.HeroId,
                () => new() { HeroId = boost.HeroId, ExpireAt = player.Now }
            );
            entry.LevelsBoosted = Math.Max(entry.LevelsBoosted, boost.LevelsToBoost);
            entry.ExpireAt += player.Setup.UnlockHeroBoost.HoursDuration * GameCalendar.Hour;
        }
        foreach (var boost in goods.SpellLevelBoosts)
        {
            // Follows the same rule as for heroes, with the duration set for spells.
            var entry = inventory.UnlockSpellBoosts.GetOrAdd(
                entry => entry.SpellId == boost.SpellId,
                () => new() { SpellId = boost.SpellId, ExpireAt = player.Now }
            );
            entry.LevelsBoosted = Math.Max(entry.LevelsBoosted, boost.LevelsToBoost);
            entry.ExpireAt += player.Setup.UnlockSpellBoost.HoursDuration * GameCalendar.Hour;
        }
    }
}
