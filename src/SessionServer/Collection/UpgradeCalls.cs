/*
 * Answers the requests that raise a player, hero, spell, hero power or passive by one level, and
 * those that equip a skin or use a stone. The upgrades share one order: check the request against
 * the rules, take the price of the present level, then raise the level. Raising first would charge
 * for the wrong step. Hero, spell and power upgrades settle gold, experience and quests through
 * Pay, while passives cost essence and do their own counting.
 */
using Proto.Plinx;

namespace Brightoak.Server;

internal static class UpgradeCalls
{
    private const int EnergyPerStone = 5;

    public static PlayerLevelUpResponse LevelUpPlayer(PlayerRecord player, PlayerLevelUpRequest request)
    {
        // A request sent twice still names the old level the second time and is refused, so it
        // cannot buy two levels.
        Refusal.Unless(request.CurrentLevel == player.Level, Error.ClientDataMismatch);
        player.Wallet.Xp = Spending.Less(player.Wallet.Xp, player.Rules.CalcXpRequirementForNextLevel());
        player.Inventory.Player.Level++;
        Chat.Announce(player, new() { Type = InfoMessageType.PlayerLevelUp, PlayerLevel = player.Level });

        // Read after the raise: going from 6 to 7 gives the prize of level 7. A level without a
        // prize grants an empty one, and the steps after it still run.
        var prize = player.Rules.GetPlayerLevelUpPrize(player.Level) ?? new();
        var chests = player.Grant(prize, ChestSource.PlayerLevelUp);
        // Amounts in the shop grow with the level, and a new feature may bring events and quests.
        player.Inventory.ShopInventoryVersion++;
        // Has to come before the answer is built, since NewProgress is read from the player's
        // state after it.
        CatchUp.Run(player);
        return new()
        {
            NewLevel = player.Level,
            Prize = prize,
            Chests = { chests },
            NewProgress = EventRecords.WithoutEmptyBanners(player),
        };
    }

    public static HeroLevelUpResonse LevelUpHero(PlayerRecord player, HeroLevelUpRequest request)
    {
        var rules = player.Rules;
        var hero = player.Hero(request.HeroId);
        Refusal.If(rules.IsMaxHeroLevel(hero.Level), Error.NotUnlocked);
        hero.CardsOwned = Spending.Less(hero.CardsOwned, rules.GetCardsRequiredForLevelingUpCard(hero.Level));
        Pay(
            player,
            rules.GetGoldRequiredForLevelingUpCard(hero.Level, hero.Id),
            rules.CalcXpFromHeroLevelUp(hero.Level),
            QuestType.HeroesUpgraded
        );

        hero.Level++;
        // Levels rise by one here, so the limit is met exactly and equality is enough. Boosts for
        // this hero end at that level.
        if (hero.Level == player.Setup.UnlockHeroBoost.DisabledAtHeroLevel)
        {
            player.Inventory.UnlockHeroBoosts.RemoveAll(boost => boost.HeroId == hero.Id);
            player.Inventory.ShopInventoryVersion++;
        }
        // Asked after the raise, because the new level may be the one that meets the requirements.
        if (rules.HeroMeetsSpecialAbilityUpgradeRequirements(hero))
            player.Inventory.NewItems.HeroPowerUpgrades.AddOnce(hero.Id);
        return new() { Hero = hero };
    }

    public static SpellLevelUpResonse LevelUpSpell(PlayerRecord player, SpellLevelUpRequest request)
    {
        var rules = player.Rules;
        // A request without a spell looks for the default id and is refused as unknown if the
        // player has no such spell.
        var spell = player.Inventory.FindSpell(request.Spell?.TypeId ?? default) ?? throw Refusal.Unknown();
        Refusal.Unless(request.Spell!.Level == spell.Level, Error.ClientDataMismatch);
        Refusal.If(rules.IsMaxSpellLevel(spell.Level), Error.NotUnlocked);
        spell.CardsOwned = Spending.Less(spell.CardsOwned, rules.CalcSpellCardRequirementForNextLevel(spell.Level));
        Pay(
            player,
            rules.GetGoldRequiredForLevelingUpCard(spell.Level, spell.TypeId),
            rules.CalcXpFromSpellLevelUp(spell.Level),
            QuestType.SpellsUpgraded
        );

        spell.Level++;
        if (spell.Level == player.Setup.UnlockSpellBoost.DisabledAtSpellLevel)
        {
            player.Inventory.UnlockSpellBoosts.RemoveAll(boost => boost.SpellId == spell.TypeId);
            player.Inventory.ShopInventoryVersion++;
        }
        return new() { Spell = spell };
    }

    public static HeroPowerUpgradeResponse UpgradeHeroPower(PlayerRecord player, HeroPowerUpgradeRequest request)
    {
        var rules = player.Rules;
        var hero = player.Hero(request.HeroId);
        // Kept from before the raise, so that cards, gold and experience all belong to the same
        // step. The hero's own level does not change here.
        var power = hero.SpecialAbilityLevel;
        Refusal.Unless(
            rules.HeroMeetsSpecialAbilityUpgradeRequirements(hero) && !rules.IsOwnedHeroMaxSpecialAbilityLevel(hero.Id),
            Error.NotUnlocked
        );
        hero.CardsOwned = Spending.Less(hero.CardsOwned, rules.GetCardsRequiredForUpgradingHeroSpecialAbility(power));
        Pay(
            player,
            rules.GetGoldRequiredForUpgradingHeroSpecialAbility(power, hero.Id),
            rules.CalcXpFromHeroSpecialAbilityUpgrade(hero.Level, power),
            QuestType.HeroesUpgraded
        );

        hero.SpecialAbilityLevel++;
        return new() { Hero = hero };
    }

    /// <summary>Passives are bought in slot order, since clients read them by index.</summary>
    public static LevelUpPassiveResponse LevelUpPassive(PlayerRecord player, LevelUpPassiveRequest request)
    {
        var rules = player.Rules;
        var hero = player.Hero(request.HeroId);
        var definition = player.Config.FindHero(hero.Id) ?? throw Refusal.Unknown();
        // The place in the definition's list is also the index into PassivesOwned, so reordering
        // Passives in the config would mix up what heroes own. An id of another hero gives -1 and
        // is refused.
        var slot = definition.Passives.IndexOf(request.PassiveId);
        Refusal.If(slot < 0, Error.InvalidItem);
        // Levels are bought one at a time: a passive at level 2 accepts a request for 3 and no
        // other.
        Refusal.Unless(request.NewLevel == rules.GetPassiveLevel(hero, slot) + 1, Error.ClientDataMismatch);
        // With 2 passives owned, slots 0 and 1 can be raised and slot 2 can be bought, but slot 3
        // would leave a gap.
        Refusal.If(
            slot > hero.PassivesOwned.Count
                || hero.Level < rules.GetPassiveHeroLevelUnlockRequirement(slot)
                || request.NewLevel > player.Setup.PassiveRules.MaxLevel,
            Error.NotUnlocked
        );

        var (essence, pure, primal) = rules.GetPassiveCost(request.NewLevel, slot);
        player.SpendEssence(definition.ElementalType, TokenType.Essence, essence);
        player.SpendEssence(definition.ElementalType, TokenType.PureEssence, pure);
        player.SpendEssence(definition.ElementalType, TokenType.PrimalEssence, primal);
        // The next free slot does not exist yet, and assigning to it by index would throw. The
        // empty entry makes room and is replaced at once.
        if (slot == hero.PassivesOwned.Count)
            hero.PassivesOwned.Add(new Inventory.Types.Passive());
        hero.PassivesOwned[slot] = new() { Id = request.PassiveId, Level = request.NewLevel };
        // Counted here and not through Pay, so a passive does not add to AnyCardUpgraded.
        player.Count(QuestType.PassivesUpgraded);
        return new() { NewLevel = request.NewLevel, Hero = hero };
    }

    public static HeroSkinEquipResponse EquipSkin(PlayerRecord player, HeroSkinEquipRequest request)
    {
        var hero = player.Hero(request.HeroId);
        var skin = player.Config.FindHeroSkin(request.SkinToEquip);
        // The default skin needs no ownership. Any other must belong to this very hero and be
        // owned; an id that the config lacks gives a null skin, which fails the comparison.
        Refusal.Unless(
            request.SkinToEquip == HeroSkinId.Default || (skin?.HeroId == hero.Id && player.Inventory.OwnsHeroSkin(skin.Id)),
            Error.InvalidItem
        );
        hero.Skin = skin?.AssetId ?? "";
        return new();
    }

    /// <summary>A resurrection stone has its effect in the client's battle.</summary>
    public static UseStoneResponse UseStone(PlayerRecord player, UseStoneRequest request)
    {
        // Used-up stones leave the list, so having none shows as a missing entry and is answered
        // as a lack of funds.
        var stone = player.Inventory.GetStoneByType(request.StoneType) ?? throw new Refusal(Error.NotEnoughFunds);
        stone.NumberOwned = Spending.Less(stone.NumberOwned, 1);
        if (stone.NumberOwned == 0)
            player.Inventory.Stones.Remove(stone);
        // The energy stone is the one type with an effect on the server. For the others, this call
        // just takes the stone.
        if (stone.Type == StoneType.StoneEnergy5)
            player.Grant(new() { Energy = EnergyPerStone }, ChestSource.Unknown);
        return new();
    }

    /// <summary>
    /// Gold goes first, so a refused payment adds no experience and counts for no quest. Each
    /// upgrade counts twice: for its own quest type and for AnyCardUpgraded.
    /// </summary>
    private static void Pay(PlayerRecord player, int gold, int experience, QuestType upgrade)
    {
        player.SpendGold(gold);
        player.Wallet.Xp += experience;
        player.Count(upgrade);
        player.Count(QuestType.AnyCardUpgraded);
    }
}
