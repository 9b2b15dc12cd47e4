/*
 * Turns chest and loot tables into a concrete prize with the player's random generator. Open finds
 * the contents for the player's level, lets Draw roll them and then applies the gold and gem
 * modifiers. Draw rolls the currencies, calls AddRarity once per rarity for cards and gear, and
 * adds tokens, souls and the fixed reward last. DrawLoot is a separate way in, for loot lists with
 * a chance per entry, and shares AddGear with the chests.
 */
using static Proto.Chest.Types;

namespace Brightoak.Server;

/// <summary>Rolls the dice for chests and loots. It changes nothing of the player: the result is a prize to be granted.</summary>
internal static class ChestDraw
{
    private const int Percent = 100;

    /// <summary>
    /// The choices for a stack whose element is randomized; Neutral is never among them.
    /// </summary>
    private static readonly ElementalType[] s_elements =
    [
        .. Enum.GetValues<ElementalType>().Where(element => element != ElementalType.Neutral),
    ];

    /// <summary>
    /// Picks the highest tier that the player's level reaches: with tiers at 1, 5 and 10, level 7
    /// gets the one at 5. An unknown chest and a level below the lowest tier both end in null, and
    /// so in the same refusal.
    /// </summary>
    public static ChestContents ContentsOf(PlayerRecord player, string chestId) =>
        player
            .Config.Chests.Chests.FirstOrDefault(chest => chest.Id == chestId)
            ?.Contents.Where(contents => contents.AvailableAtPlayerLevel <= player.Level)
            .MaxBy(contents => contents.AvailableAtPlayerLevel)
        ?? throw new Refusal(Error.UnableToGenerateChest);

    public static Prize Open(PlayerRecord player, ChestPrize chest)
    {
        var goods = Draw(player, ContentsOf(player, chest.Id), chest.DropTableId);
        // Draw has already added the fixed reward, so the modifiers raise that gold and those gems
        // too. A caller that uses Draw directly gets the amounts without them.
        goods.Gold = player.Boosted(goods.Gold, ModifierType.GoldMultiplier, InventoryTransactionType.InsideOfChest);
        goods.Gems = player.Boosted(goods.Gems, ModifierType.GemsMultiplier, InventoryTransactionType.InsideOfChest);
        return goods;
    }

    public static Prize Draw(PlayerRecord player, ChestContents contents, string dropTableId = "")
    {
        var random = player.Random;
        var goods = new Prize
        {
            Gold = random.Between(contents.GoldMin, contents.GoldMax),
            Gems = random.Between(contents.GemsMin, contents.GemsMax),
        };
        if (contents.GearMaterialMax is { } most)
        {
            // Without a minimum each material starts at zero; without a maximum the prize gets no
            // rolled materials at all.
            var least = contents.GearMaterialMin ?? new();
            goods.GearMaterials = new()
            {
                Common = random.Between(least.Common, most.Common),
                Rare = random.Between(least.Rare, most.Rare),
                Epic = random.Between(least.Epic, most.Epic),
            };
        }

        AddRarity(player, goods, Rarity.Common, contents.CommonHeroes, contents.CommonSpells, contents.CommonGear, dropTableId);
        AddRarity(player, goods, Rarity.Rare, contents.RareHeroes, contents.RareSpells, contents.RareGear, dropTableId);
        AddRarity(player, goods, Rarity.Epic, contents.EpicHeroes, contents.EpicSpells, contents.EpicGear, dropTableId);

        foreach (var stack in contents.ElementalReward?.Stacks ?? [])
            goods.ElementalTokens.Add(
                new ElementalTokenStack
                {
                    ElementalType = contents.ElementalReward!.RandomizeAllElements ? random.Pick(s_elements) : stack.ElementalType,
                    TokenType = stack.TokenType,
                    Count = random.Between(stack.MinTokens, stack.MaxTokens),
                }
            );
        foreach (var coins in contents.EventCurrency)
            goods.EventCurrency.Add(
                new EventCurrencyStack { CurrencyType = coins.CurrencyType, Count = random.Between(coins.CountMin, coins.CountMax) }
            );
        goods.HeroSouls.Add(SoulDraw.Draw(player, contents));
        // Add copies what it takes in, so the configured reward is not changed when the prize
        // later is.
        return goods.Add(contents.FixedReward ?? new());
    }

    /// <summary>Each entry of a loot is drawn by itself.</summary>
    public static Prize DrawLoot(PlayerRecord player, string lootId, string dropTableId = "")
    {
        var random = player.Random;
        var prize = new Prize();
        foreach (var entry in player.Config.Loots.Loots_.FirstOrDefault(loot => loot.Id == lootId)?.Rewards ?? [])
        {
            // The roll is 0 to 99, so a chance of 25 passes on 0 to 24, 0 never passes and 100
            // always does. An unknown loot id gives an empty prize, where an unknown chest is
            // refused.
            if (random.Next(Percent) >= entry.Chance)
                continue;
            if (entry.PossibleReward.Count > 0)
                prize.Add(random.Pick(entry.PossibleReward));
            if (entry.GearReward is not { } gear)
                continue;
            // The three chances are weights and need not add up to 100. With 70, 25 and 5, rolls
            // up to 69 are common, 70 to 94 rare and 95 to 99 epic.
            var roll = random.Next(Math.Max(1, gear.CommonChance + gear.RareChance + gear.EpicChance));
            var rarity =
                roll < gear.CommonChance ? Rarity.Common
                : roll < gear.CommonChance + gear.RareChance ? Rarity.Rare
                : Rarity.Epic;
            AddGear(player, prize, rarity, 1, null, dropTableId);
        }
        return prize;
    }

    private static void AddRarity(
        PlayerRecord player,
        Prize goods,
        Rarity rarity,
        ContentGroup? heroes,
        ContentGroup? spells,
        GearReward? gear,
        string dropTableId
    )
    {
        var random = player.Random;
        if (heroes is not null)
        {
            player.Rules.GetCollectedHeroIds(out var owned, rarity);
            player.Rules.GetUncollectedHeroIds(out var missing, rarity);
            bool Admits(CharacterTypeId id) => RewardFilters.Admits(heroes.Filter, player.Config.FindHero(id)!);
            // FindAll makes new lists, which matters because DrawStacks removes ids from the lists
            // it is given.
            goods.HeroCards.Add(
                DrawStacks(random, heroes, owned.FindAll(Admits), missing.FindAll(Admits))
                    .Select(stack => new HeroCardStack { Id = stack.Id, Count = stack.Count })
            );
        }
        if (spells is not null)
        {
            player.Rules.GetCollectedSpellIds(out var owned, rarity);
            player.Rules.GetUncollectedSpellIds(out var missing, rarity);
            bool Admits(SpellTypeId id) => RewardFilters.Admits(spells.Filter, player.Config.FindSpell(id)!);
            goods.SpellCards.Add(
                DrawStacks(random, spells, owned.FindAll(Admits), missing.FindAll(Admits))
                    .Select(stack => new SpellCardStack { TypeId = stack.Id, Count = stack.Count })
            );
        }
        // This chance is a fraction from 0 to 1, unlike the percentages of a loot entry. Once it
        // passes, the lower bound is at least one piece, even if MinItems is 0.
        if (gear is not null && random.NextSingle() < gear.Chance)
            AddGear(player, goods, rarity, random.Between(Math.Max(1, gear.MinItems), gear.MaxItems), gear.Filter, dropTableId);
    }

    /// <summary>Spreads the group's cards over different ids. Where the player has nothing to draw from, there are none.</summary>
    private static List<(T Id, int Count)> DrawStacks<T>(Random random, ContentGroup group, List<T> owned, List<T> missing)
    {
        if (group.Filter?.OwnershipFilter == RewardFilter.Types.OwnershipFilter.Owned)
            missing.Clear();
        var cards = random.Between(group.MinCards, group.MaxCards);
        var wanted = Math.Max(1, random.Between(group.MinUnique, group.MaxUnique));
        var stacks = new List<(T, int)>();
        // There are never more stacks than cards or ids, so each stack gets a card and each draw
        // finds an id. If ids are short, the same number of cards goes into fewer stacks; zero
        // cards give no stacks.
        for (var left = Math.Min(wanted, Math.Min(cards, owned.Count + missing.Count)); left > 0; left--)
        {
            // NewCardChance decides only while both lists have ids; once one is empty, the other
            // serves. Removing the drawn id keeps the stacks' ids different.
            var pool = missing.Count > 0 && (owned.Count == 0 || random.NextSingle() < group.NewCardChance) ? missing : owned;
            var id = random.Pick(pool);
            pool.Remove(id);
            var share = cards / left;
            // Each stack takes about two to four thirds of an even share, and the last takes the
            // rest, so the total is exact. For 20 cards in 3 stacks the share is 6, so the first
            // gets around 4 to 8. The upper limit leaves one card for each later stack, and the
            // lower one lifts a share of 1, whose two thirds round down to 0.
            var count = left == 1 ? cards : Math.Clamp(random.Between(share * 2 / 3, share * 4 / 3), 1, cards - left + 1);
            stacks.Add((id, count));
            cards -= count;
        }
        return stacks;
    }

    private static void AddGear(PlayerRecord player, Prize goods, Rarity rarity, int count, RewardFilter? filter, string dropTableId)
    {
        var table = player.Config.DropTables.Tables.FirstOrDefault(table => table.Id == dropTableId);
        var kinds = player
            .Realm.Content.Catalogue.GearKinds.Where(kind =>
                kind.Rarity == rarity && RewardFilters.Admits(table, kind) && RewardFilters.Admits(filter, kind)
            )
            .ToList();
        // Kinds stay in the list, so one kind can come up more than once. If none passes the
        // filters, no gear is added and nothing is refused.
        for (var i = 0; i < count && kinds.Count > 0; i++)
            goods.GearPieces.Add(player.Random.Pick(kinds).NewPiece());
    }
}
