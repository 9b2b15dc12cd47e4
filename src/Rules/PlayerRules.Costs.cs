/*
 * Works out what upgrades cost in gold, cards and gear material, where their caps lie, and whether
 * the player can take them. A gold price is found by choosing a table through ByRarity and reading
 * it at an index taken from the current level; Impossible marks a price that cannot be paid, and
 * HasGold refuses it. The CanHero and CanSpell checks join a card test with a gold test. Special
 * abilities and aspects follow level-ups, since both require the maximum level first. The methods
 * only read Setup, Config, Catalogue and Inventory, and spend nothing.
 */
namespace Brightoak.Rules;

// Prices and caps of upgrades. Level-up tables are read at level - 1, ability and aspect tables at the level itself.
public partial class PlayerRules
{
    // For what the configuration leaves out. Its prices are in the server's Curves.
    private const int FallbackMaxGearLevel = 5;
    private const int FallbackGoldPerCardLevel = 50;

    /// <summary>
    /// The level passed in is the one before the upgrade, so a card at level 1 reads the first
    /// entry.
    /// </summary>
    public int GetGoldRequiredForLevelingUpCard(int currentLevel, Rarity rarity)
    {
        var rules = Setup.PlayerLevel;
        var table = ByRarity(
            rarity,
            rules.LevelUpCardGoldRequirements,
            rules.LevelUpRareCardGoldRequirements,
            rules.LevelUpEpicCardGoldRequirements
        );
        // Grows with level and rarity. At level 3, a rarity whose enum number is 2 gives (3 + 2) *
        // 50 = 250.
        var fallback = (currentLevel + (int)rarity) * FallbackGoldPerCardLevel;
        // The fallback is needed twice: as the argument for Clamped, and for a rarity that has no
        // table at all.
        return table?.Clamped(currentLevel - 1, fallback) ?? fallback;
    }

    /// <summary>
    /// An unknown hero has no rarity to derive a price from, so it gets Impossible and not the
    /// fallback formula.
    /// </summary>
    public int GetGoldRequiredForLevelingUpCard(int currentLevel, CharacterTypeId characterTypeId) =>
        Config.FindHero(characterTypeId) is { } hero ? GetGoldRequiredForLevelingUpCard(currentLevel, hero.Rarity) : Impossible;

    public int GetGoldRequiredForLevelingUpCard(int currentLevel, SpellTypeId spellTypeId) =>
        Config.FindSpell(spellTypeId) is { } spell ? GetGoldRequiredForLevelingUpCard(currentLevel, spell.Rarity) : Impossible;

    /// <summary>
    /// Unlike level-ups, there is no formula to fall back on. A rarity without a table makes the
    /// upgrade impossible to buy.
    /// </summary>
    public int GetGoldRequiredForUpgradingHeroSpecialAbility(int currentSpecialAbilityLevel, Rarity rarity)
    {
        var rules = Setup.HeroPowerUpgradeRules;
        var table = ByRarity(
            rarity,
            rules.UpgradeCommonGoldRequirements,
            rules.UpgradeRareGoldRequirements,
            rules.UpgradeEpicGoldRequirements
        );
        return table?.Clamped(currentSpecialAbilityLevel, Impossible) ?? Impossible;
    }

    /// <summary>
    /// An unknown hero becomes Rarity.Invalid, for which ByRarity returns null, and so ends up as
    /// Impossible.
    /// </summary>
    public int GetGoldRequiredForUpgradingHeroSpecialAbility(int currentSpecialAbilityLevel, CharacterTypeId characterTypeId) =>
        GetGoldRequiredForUpgradingHeroSpecialAbility(
            currentSpecialAbilityLevel,
            Config.FindHero(characterTypeId)?.Rarity ?? Rarity.Invalid
        );

    public int GetGoldRequiredForUpgradingSpellAspect(int currentAspect, Rarity rarity)
    {
        var rules = Setup.SpellAspectRules;
        var table = ByRarity(
            rarity,
            rules.UpgradeCommonGoldRequirements,
            rules.UpgradeRareGoldRequirements,
            rules.UpgradeEpicGoldRequirements
        );
        return table?.Clamped(currentAspect, Impossible) ?? Impossible;
    }

    /// <summary>
    /// An unknown spell takes the same route through Rarity.Invalid to Impossible.
    /// </summary>
    public int GetGoldRequiredForUpgradingSpellAspect(int currentAspect, SpellTypeId spellTypeId) =>
        GetGoldRequiredForUpgradingSpellAspect(currentAspect, Config.FindSpell(spellTypeId)?.Rarity ?? Rarity.Invalid);

    public int GetCardsRequiredForLevelingUpCard(int currentLevel) =>
        Setup.PlayerLevel.LevelUpCardsRequirements.Clamped(currentLevel - 1, CalcSpellCardRequirementForNextLevel(currentLevel));

    /// <summary>
    /// The fallback here is 0, not Impossible. Where it applies, the card test passes and the gold
    /// price decides.
    /// </summary>
    public int GetCardsRequiredForUpgradingHeroSpecialAbility(int currentSpecialAbilityLevel) =>
        Setup.HeroPowerUpgradeRules.UpgradeCardRequirements.Clamped(currentSpecialAbilityLevel, 0);

    /// <summary>
    /// The next level squared: going from level 3 to 4 takes 4 * 4 = 16 cards. A change here
    /// affects both the spell check in HasCardsForLevelUp and the fallback of
    /// GetCardsRequiredForLevelingUpCard.
    /// </summary>
    public int CalcSpellCardRequirementForNextLevel(int currentSpellLevel) => (currentSpellLevel + 1) * (currentSpellLevel + 1);

    public int CalcSpellCardRequirementForNextAspectLevel(int currentAspectLevel) =>
        Setup.SpellAspectRules.UpgradeCardRequirements.Clamped(currentAspectLevel, 0);

    /// <summary>
    /// Adds up all remaining level-ups and special ability upgrades. Cards already in hand are not
    /// subtracted; NeedsNoMoreCards compares the two.
    /// </summary>
    public int CardsRequiredToMaxHero(Inventory.Types.Hero hero) =>
        SumOverLevels(hero.Level, Setup.LevelCaps.MaxHeroLevel, GetCardsRequiredForLevelingUpCard)
        + SumOverLevels(
            hero.SpecialAbilityLevel,
            Setup.HeroPowerUpgradeRules.MaxUpgradeLevel,
            GetCardsRequiredForUpgradingHeroSpecialAbility
        );

    public int CardsRequiredToMaxSpell(Inventory.Types.Spell spell) =>
        SumOverLevels(spell.Level, Setup.LevelCaps.MaxSpellLevel, GetCardsRequiredForLevelingUpCard);

    public bool IsMaxHeroLevel(int level) => level >= Setup.LevelCaps.MaxHeroLevel;

    public bool IsMaxSpellLevel(int level) => level >= Setup.LevelCaps.MaxSpellLevel;

    /// <summary>
    /// Two caps can apply: the general one from the rules and, on request, the number of upgrades
    /// the catalogue has for this hero. With a general cap of 5 and 2 upgrades in the catalogue,
    /// level 2 is the maximum only when checkNumRolledOut is true.
    /// </summary>
    public bool IsMaxHeroSpecialAbilityLevel(int level, CharacterTypeId hero, bool checkNumRolledOut) =>
        level >= Setup.HeroPowerUpgradeRules.MaxUpgradeLevel
        || (checkNumRolledOut && level >= Catalogue.GetSpecialAbilityUpgradeCount(hero));

    public bool IsMaxSpellAspectLevel(int level, SpellTypeId spell, bool checkNumRolledOut) =>
        level >= Setup.SpellAspectRules.MaxUpgradeLevel || (checkNumRolledOut && level >= Catalogue.GetAspectCount(spell));

    /// <summary>
    /// A hero that is not owned gives false, so false does not mean that a level-up is possible.
    /// </summary>
    public bool IsOwnedHeroMaxLevel(CharacterTypeId heroId) => Inventory.FindHero(heroId) is { } hero && IsMaxHeroLevel(hero.Level);

    public bool IsOwnedHeroMaxSpecialAbilityLevel(CharacterTypeId heroId) =>
        Inventory.FindHero(heroId) is { } hero && IsMaxHeroSpecialAbilityLevel(hero.SpecialAbilityLevel, heroId, true);

    public bool IsOwnedSpellMaxLevel(SpellTypeId spellId) => Inventory.FindSpell(spellId) is { } spell && IsMaxSpellLevel(spell.Level);

    /// <summary>
    /// Also false for a hero with no upgrade in the catalogue, however far the hero has been
    /// developed.
    /// </summary>
    public bool HeroMeetsSpecialAbilityUpgradeRequirements(Inventory.Types.Hero hero) =>
        IsMaxHeroLevel(hero.Level)
        && HasAllPassivesAt(hero, Setup.HeroPowerUpgradeRules.MinPassiveLevel)
        && Catalogue.GetSpecialAbilityUpgradeCount(hero.Id) > 0;

    public bool SpellMeetsAspectUpgradeRequirements(Inventory.Types.Spell spell) => IsMaxSpellLevel(spell.Level);

    public bool CanHeroLevelUp(Inventory.Types.Hero heroStats) => HasCardsForLevelUp(heroStats) && CanAffordHeroLevelUp(heroStats);

    public bool CanHeroLevelUp(CharacterTypeId heroId) => Inventory.FindHero(heroId) is { } hero && CanHeroLevelUp(hero);

    /// <summary>
    /// Passing false leaves MaxUpgradeLevel as the upper limit on the level, whereas
    /// HeroesCountToUpgrade also applies the catalogue's count.
    /// </summary>
    public bool CanHeroUpgradeSpecialAbility(Inventory.Types.Hero heroStats) =>
        HasCardsForSpecialAbility(heroStats, checkNumRolledOut: false) && CanAffordHeroSpecialAbilityUpgrade(heroStats);

    public bool CanHeroUpgradeSpecialAbility(CharacterTypeId heroId) =>
        Inventory.FindHero(heroId) is { } hero && CanHeroUpgradeSpecialAbility(hero);

    /// <summary>
    /// Looks at gold alone. Cards and the level cap are left to HasCardsForLevelUp, so use
    /// CanHeroLevelUp for the full answer.
    /// </summary>
    public bool CanAffordHeroLevelUp(Inventory.Types.Hero heroStats) =>
        HasGold(GetGoldRequiredForLevelingUpCard(heroStats.Level, heroStats.Id));

    public bool CanAffordHeroSpecialAbilityUpgrade(Inventory.Types.Hero heroStats) =>
        HasGold(GetGoldRequiredForUpgradingHeroSpecialAbility(heroStats.SpecialAbilityLevel, heroStats.Id));

    public bool CanSpellLevelUp(Inventory.Types.Spell spellStats) => HasCardsForLevelUp(spellStats) && CanAffordSpellLevelUp(spellStats);

    public bool CanSpellLevelUp(SpellTypeId spellId) => Inventory.FindSpell(spellId) is { } spell && CanSpellLevelUp(spell);

    public bool CanAffordSpellLevelUp(Inventory.Types.Spell spellStats) =>
        HasGold(GetGoldRequiredForLevelingUpCard(spellStats.Level, spellStats.TypeId));

    public bool CanAffordSpellAspectUpgrade(Inventory.Types.Spell spellStats) =>
        HasGold(GetGoldRequiredForUpgradingSpellAspect(spellStats.AspectLevel, spellStats.TypeId));

    /// <summary>
    /// The base cost grows in proportion to the level: a base of 10 common material costs 30 at
    /// level 3.
    /// </summary>
    public GearUpgradeMaterial CalcUpgradeMaterialCost(Rarity rarity, int level)
    {
        var rules = Setup.GearRules;
        return Multiply(ByRarity(rarity, rules.CommonLevelUpBaseCost, rules.RareLevelUpBaseCost, rules.EpicLevelUpBaseCost), level);
    }

    /// <summary>
    /// Scales like the upgrade cost but from its own base amounts, so the two can be tuned
    /// separately.
    /// </summary>
    public GearUpgradeMaterial CalcSalvageMaterialAmount(Rarity rarity, int level)
    {
        var rules = Setup.GearRules;
        return Multiply(ByRarity(rarity, rules.CommonSalvageBaseAmount, rules.RareSalvageBaseAmount, rules.EpicSalvageBaseAmount), level);
    }

    public int GetMaxGearLevel(Rarity rarity) =>
        rarity switch
        {
            Rarity.Common => Setup.GearRules.CommonMaxLevel,
            Rarity.Rare => Setup.GearRules.RareMaxLevel,
            Rarity.Epic => Setup.GearRules.EpicMaxLevel,
            _ => FallbackMaxGearLevel,
        };

    /// <summary>
    /// Shifts a level by the configured amount for the rarity. Only the three real rarities are
    /// accepted; passing Rarity.Invalid throws.
    /// </summary>
    public int GetRarityCorrectedHeroLevel(Rarity rarity, int level)
    {
        var increase = rarity switch
        {
            Rarity.Common => Setup.CharacterRarity.LevelIncreaseCommon,
            Rarity.Rare => Setup.CharacterRarity.LevelIncreaseRare,
            Rarity.Epic => Setup.CharacterRarity.LevelIncreaseEpic,
            _ => throw new ArgumentOutOfRangeException(nameof(rarity), rarity, null),
        };
        // An increase may be negative, so the result stops at 0: level 2 with an increase of -3
        // gives 0, not -1.
        return Math.Max(level + increase, 0);
    }

    /// <summary>
    /// Impossible is an ordinary int, so it is excluded explicitly before the price is compared
    /// with the player's gold.
    /// </summary>
    private bool HasGold(int price) => price != Impossible && Inventory.Wallet.Gold >= price;

    private bool HasCardsForLevelUp(Inventory.Types.Hero hero) =>
        !IsMaxHeroLevel(hero.Level) && hero.CardsOwned >= GetCardsRequiredForLevelingUpCard(hero.Level);

    /// <summary>
    /// The square formula yields a number for levels past the cap too, so only the cap test stops a
    /// finished spell.
    /// </summary>
    private bool HasCardsForLevelUp(Inventory.Types.Spell spell) =>
        !IsMaxSpellLevel(spell.Level) && spell.CardsOwned >= CalcSpellCardRequirementForNextLevel(spell.Level);

    /// <summary>
    /// Draws on the same CardsOwned as level-ups. The requirements include the maximum level, so
    /// the two card tests never both pass for one hero.
    /// </summary>
    private bool HasCardsForSpecialAbility(Inventory.Types.Hero hero, bool checkNumRolledOut) =>
        HeroMeetsSpecialAbilityUpgradeRequirements(hero)
        && !IsMaxHeroSpecialAbilityLevel(hero.SpecialAbilityLevel, hero.Id, checkNumRolledOut)
        && hero.CardsOwned >= GetCardsRequiredForUpgradingHeroSpecialAbility(hero.SpecialAbilityLevel);

    /// <summary>
    /// A level of 0 or less passes without a lookup; otherwise an unknown hero fails. Passives are
    /// matched by id, and one that is not owned yields null, which fails the comparison.
    /// </summary>
    private bool HasAllPassivesAt(Inventory.Types.Hero hero, int level) =>
        level <= 0
        || (
            Config.FindHero(hero.Id) is { } definition
            && definition.Passives.All(id => hero.PassivesOwned.FindBy(static passive => passive.Id, id)?.Level >= level)
        );

    /// <summary>
    /// The class constraint lets null stand for a rarity without a table, which callers turn into
    /// their own fallback.
    /// </summary>
    private static T? ByRarity<T>(Rarity rarity, T common, T rare, T epic)
        where T : class =>
        rarity switch
        {
            Rarity.Common => common,
            Rarity.Rare => rare,
            Rarity.Epic => epic,
            _ => null,
        };

    /// <summary>
    /// The cap itself is left out, because each cost is that of leaving a level: from 3 to a cap of
    /// 5 adds the costs at 3 and 4. Max keeps the count at 0 for levels past the cap, since Range
    /// throws on a negative count.
    /// </summary>
    private static int SumOverLevels(int from, int cap, Func<int, int> costAt) =>
        Enumerable.Range(from, Math.Max(cap - from, 0)).Sum(costAt);

    /// <summary>
    /// Fills a new message, so the base amounts held in the configuration stay unchanged. A null
    /// base gives an empty material.
    /// </summary>
    private static GearUpgradeMaterial Multiply(GearUpgradeMaterial? material, int factor) =>
        material is null
            ? new()
            : new()
            {
                Common = material.Common * factor,
                Rare = material.Rare * factor,
                Epic = material.Epic * factor,
            };
}
