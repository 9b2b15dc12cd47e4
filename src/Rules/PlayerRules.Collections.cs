/*
 * Answers what the player owns, still lacks or can upgrade, by matching inventory records against
 * the definitions in Config. The hero and spell id lists pass through OfRarity, which looks up
 * each id's definition and drops ids that have none. The upgrade counts test cards, levels and
 * passives but leave gold out, so a counted hero may still be too expensive. Passive prices come
 * from one table per passive slot, and CanAffordPassiveAtLevel compares them with the player's
 * tokens. Nothing is cached or changed here: each call computes its answer from the current
 * inventory.
 */
namespace Brightoak.Rules;

// What the player owns and can upgrade. As a filter, Rarity.Invalid stands for any rarity.
public partial class PlayerRules
{
    /// <summary>
    /// GetPassiveCost has one cost table for each of these slots. Raising the number without adding
    /// a switch arm there would price the new slot from the fourth table.
    /// </summary>
    private const int PassivesPerHero = 4;
    private const int MaxPassiveLevel = 3;

    /// <summary>
    /// A missing definition fails even when any rarity is accepted, which is how ids unknown to the
    /// configuration drop out of the lists.
    /// </summary>
    public bool HeroMatchesRarity(Hero? heroDef, Rarity rarity) =>
        heroDef is not null && (rarity == Rarity.Invalid || heroDef.Rarity == rarity);

    public bool SpellMatchesRarity(Spell? spellDef, Rarity rarity) =>
        spellDef is not null && (rarity == Rarity.Invalid || spellDef.Rarity == rarity);

    public virtual void GetCollectedHeroIds(out List<CharacterTypeId> heroes, Rarity rarity = Rarity.Invalid) =>
        heroes = OfRarity(Inventory.Heroes.Select(hero => hero.Id), rarity);

    public void GetUncollectedHeroIds(out List<CharacterTypeId> uncollected, Rarity rarity = Rarity.Invalid) =>
        uncollected = OfRarity(Inventory.HeroesNotOwned, rarity);

    /// <summary>
    /// Locked means known, but neither owned nor listed as not owned. With known heroes A, B and C,
    /// where A is owned and B is in HeroesNotOwned, the result is C alone.
    /// </summary>
    public void GetLockedHeroIds(out List<CharacterTypeId> locked, Rarity rarity = Rarity.Invalid) =>
        locked = OfRarity(KnownHeroes.Where(id => Inventory.FindHero(id) is null && !Inventory.HeroesNotOwned.Contains(id)), rarity);

    public void GetCollectedSpellIds(out List<SpellTypeId> spells, Rarity rarity = Rarity.Invalid) =>
        spells = OfRarity(Inventory.Spells.Select(spell => spell.TypeId), rarity);

    public void GetUncollectedSpellIds(out List<SpellTypeId> uncollected, Rarity rarity = Rarity.Invalid) =>
        uncollected = OfRarity(Inventory.SpellIdsNotOwned, rarity);

    public void GetLockedSpellIds(out List<SpellTypeId> locked, Rarity rarity = Rarity.Invalid) =>
        locked = OfRarity(_knownSpells.Where(id => Inventory.FindSpell(id) is null && !Inventory.SpellIdsNotOwned.Contains(id)), rarity);

    /// <summary>Counts the heroes that have the cards for an upgrade, whether or not the gold is there.</summary>
    public int HeroesCountToUpgrade() =>
        Inventory.Heroes.Count(hero => HasCardsForLevelUp(hero) || HasCardsForSpecialAbility(hero, checkNumRolledOut: true));

    /// <summary>Counts the spells that have the cards for an upgrade, whether or not the gold is there.</summary>
    public int SpellsCountToUpgrade() => Inventory.Spells.Count(spell => HasCardsForLevelUp(spell) || HasCardsForAspect(spell));

    /// <summary>
    /// Adds two separate counts: 2 new heroes and 1 owned hero with a new power upgrade give 3.
    /// Without NewItems both parts are 0.
    /// </summary>
    public int HeroesNewCount() =>
        (Inventory.NewItems?.Heroes.Count ?? 0) + Inventory.Heroes.Count(hero => ShowHeroPowerUpgradesAsNew(hero.Id));

    /// <summary>
    /// Being listed as new is not enough. The hero must also be owned and meet the upgrade
    /// requirements, so an upgrade that is still out of reach is not shown.
    /// </summary>
    public bool ShowHeroPowerUpgradesAsNew(CharacterTypeId heroId) =>
        Inventory.NewItems?.HeroPowerUpgrades.Contains(heroId) == true
        && Inventory.FindHero(heroId) is { } hero
        && HeroMeetsSpecialAbilityUpgradeRequirements(hero);

    /// <summary>
    /// One owned cosmetic is enough, even if the rest of the prize would be new. A product without
    /// a prize gives false.
    /// </summary>
    public bool DoesPlayerAlreadyOwnCosmetics(ShopProductV2 productV2) =>
        productV2.Prize is { } prize
        && (
            prize.PlayerIcons.Any(Inventory.OwnsPlayerIcon)
            || prize.PlayerIconFrames.Any(Inventory.OwnsPlayerIconFrame)
            || prize.HeroSkins.Any(skin => Inventory.OwnsHeroSkin(skin.Id))
        );

    /// <summary>
    /// Despite the name, the level itself is not tested: a hero below the cap counts once the cards
    /// in hand cover all remaining upgrades. One such stack decides for the whole product.
    /// </summary>
    public bool DoesPlayerAlreadyOwnHeroOrSpellAtMaxLevel(ShopProductV2 productV2) =>
        productV2.Prize is { } prize && (prize.HeroCards.Any(NeedsNoMoreCards) || prize.SpellCards.Any(NeedsNoMoreCards));

    /// <summary>Whether the player owns the hero and every card that its upgrades still take.</summary>
    public bool NeedsNoMoreCards(HeroCardStack cards) =>
        Inventory.FindHero(cards.Id) is { } hero && CardsRequiredToMaxHero(hero) <= hero.CardsOwned;

    /// <summary>Whether the player owns the spell and every card that its upgrades still take.</summary>
    public bool NeedsNoMoreCards(SpellCardStack cards) =>
        Inventory.FindSpell(cards.TypeId) is { } spell && CardsRequiredToMaxSpell(spell) <= spell.CardsOwned;

    /// <summary>
    /// The default skin counts as owned without any inventory record.
    /// </summary>
    public bool DoesPlayerOwnHeroSkin(HeroSkinId id) => id == HeroSkinId.Default || Inventory.OwnsHeroSkin(id);

    public bool DoesPlayerOwnHeroSkin(HeroSkinUnlock unlock) => DoesPlayerOwnHeroSkin(unlock.Id);

    public HeroSkin? GetHeroSkinDef(HeroSkinId id) => Config.FindHeroSkin(id);

    /// <summary>
    /// Skins are matched on hero and asset id together. A pair that no skin has gives Invalid
    /// rather than Default, so callers can tell the two apart.
    /// </summary>
    public HeroSkinId GetSkinId(CharacterTypeId characterTypeId, string assetId) =>
        assetId == ""
            ? HeroSkinId.Default
            : Config.HeroSkins.HeroSkins_.FindBy(static skin => (skin.HeroId, skin.AssetId), (characterTypeId, assetId))?.Id
                ?? HeroSkinId.Invalid;

    public PassiveId GetPassiveAtIndex(CharacterTypeId hero, int index) =>
        Config.FindHero(hero)?.Passives.ElementAtOrDefault(index) ?? PassiveId.Unknown;

    /// <summary>
    /// The index is a position in PassivesOwned, not a passive id. Level 0 stands for a hero or
    /// passive that is not owned.
    /// </summary>
    public int GetPassiveLevel(Inventory.Types.Hero? hero, int index) => hero?.PassivesOwned.At(index)?.Level ?? 0;

    public int GetPassiveLevel(CharacterTypeId id, int index) => GetPassiveLevel(Inventory.FindHero(id), index);

    public int GetPassiveHeroLevelUnlockRequirement(int passiveIndex)
    {
        var table = Setup.PassiveRules.HeroLevelRequirements;
        return passiveIndex >= 0 && passiveIndex < table.Count ? table[passiveIndex] : Impossible;
    }

    /// <summary>Returns the price of bringing a hero's passive to <paramref name="level"/>.</summary>
    public (int essence, int pureEssence, int primalEssence) GetPassiveCost(int level, int passiveIndex)
    {
        // All three amounts carry the sentinel together, so a caller needs to test only one of
        // them.
        var unpayable = (Impossible, Impossible, Impossible);
        // The level is the one to be reached, from 1 to 3, not the current one.
        if (passiveIndex is < 0 or >= PassivesPerHero || level is < 1 or > MaxPassiveLevel)
            return unpayable;
        var rules = Setup.PassiveRules;
        var table = passiveIndex switch
        {
            0 => rules.SkillOneLevelUpCost,
            1 => rules.SkillTwoLevelUpCost,
            2 => rules.SkillThreeLevelUpCost,
            _ => rules.SkillFourLevelUpCost,
        };
        // Level 1 is the first entry, so reaching level 2 reads index 1.
        return table.At(level - 1) is { } cost
            ? (cost.Essence, cost.PureEssence, cost.PrimalEssence)
            : Missing($"No cost defined for level {level} of passive {passiveIndex}", unpayable);
    }

    public bool CanAffordPassiveAtLevel(ElementalType elementalType, int passiveLevel, int passiveIndex)
    {
        var (essence, pure, primal) = GetPassiveCost(passiveLevel, passiveIndex);
        // The sentinel must be ruled out before the amounts are compared, or it would be treated
        // as a real price.
        return essence != Impossible
            && Inventory.GetTokensCountByType(elementalType, TokenType.Essence) >= essence
            && Inventory.GetTokensCountByType(elementalType, TokenType.PureEssence) >= pure
            && Inventory.GetTokensCountByType(elementalType, TokenType.PrimalEssence) >= primal;
    }

    private List<CharacterTypeId> OfRarity(IEnumerable<CharacterTypeId> ids, Rarity rarity) =>
        [.. ids.Where(id => HeroMatchesRarity(Config.FindHero(id), rarity))];

    private List<SpellTypeId> OfRarity(IEnumerable<SpellTypeId> ids, Rarity rarity) =>
        [.. ids.Where(id => SpellMatchesRarity(Config.FindSpell(id), rarity))];

    /// <summary>
    /// Aspects open only at the maximum spell level, where HasCardsForLevelUp is false, so a spell
    /// qualifies through one of the two tests at most.
    /// </summary>
    private bool HasCardsForAspect(Inventory.Types.Spell spell) =>
        SpellMeetsAspectUpgradeRequirements(spell)
        && !IsMaxSpellAspectLevel(spell.AspectLevel, spell.TypeId, true)
        && spell.CardsOwned >= CalcSpellCardRequirementForNextAspectLevel(spell.AspectLevel);
}
