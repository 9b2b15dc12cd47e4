/*
 * Answers how much experience the next player level costs, how much an upgrade earns and at which
 * level something unlocks. Costs and prizes come from the tables in Setup.PlayerLevel, the
 * player's own level and experience from Inventory, and nothing is written. Impossible marks a
 * level or unlock that cannot be reached, so test for it before using a result as an amount.
 */
namespace Brightoak.Rules;

// Player levels and what they unlock.
public partial class PlayerRules
{
    /// <summary>A table of n entries makes level n the top level, so its last entry is never asked of anybody.</summary>
    public int GetLevelUpXpRequirements(int idx)
    {
        var table = Setup.PlayerLevel.LevelUpXpRequirements;
        if (table.Count == 0)
            return Missing("No player level progress defined", 0);
        // With 5 entries, indexes 0 to 3 return their entry and 4 or more return Impossible; a
        // negative index reads entry 0.
        return idx < table.Count - 1 ? table[Math.Max(idx, 0)] : Impossible;
    }

    public int CalcXpRequirementForNextLevel(int currentLevel) => GetLevelUpXpRequirements(currentLevel - 1);

    public int CalcXpRequirementForNextLevel() => CalcXpRequirementForNextLevel(Inventory.Player.Level);

    public bool IsPlayerMaxLevel() => CalcXpRequirementForNextLevel() == Impossible;

    public bool CanLevelUp() => CalcXpRequirementForNextLevel() is not Impossible and var required && Inventory.Wallet.Xp >= required;

    public Prize? GetPlayerLevelUpPrize(int level) =>
        Setup.PlayerLevel.LevelUpPrize.FindBy(static entry => entry.PlayerLevel, level)?.Prize;

    public int CalcXpFromHeroLevelUp(int currentHeroLevel) => XpFromUpgrade(currentHeroLevel);

    public int CalcXpFromHeroSpecialAbilityUpgrade(int heroLevel, int specialAbilityLevelBeforeUpgrade) =>
        XpFromUpgrade(heroLevel + specialAbilityLevelBeforeUpgrade);

    public int CalcXpFromSpellLevelUp(int currentSpellLevel) => XpFromUpgrade(currentSpellLevel);

    public int CalcXpFromSpellAspectUpgrade(int spellLevel, int spellAspectBeforeUpgrade) =>
        XpFromUpgrade(spellLevel + spellAspectBeforeUpgrade);

    public ulong GetFeatureBitMask(FeatureId feature) => 1UL << (int)feature;

    public bool IsFeatureNew(FeatureId featureId) => ((Inventory.NewItems?.Features ?? 0) & GetFeatureBitMask(featureId)) != 0;

    /// <summary>
    /// A feature that no prize lists gets level 0, whereas a hero or spell gets Impossible.
    /// </summary>
    public int GetLevelToUnlockFeature(FeatureId feature) => FindLevelWithPrize(prize => prize.FeaturesToUnlock.Contains(feature)) ?? 0;

    public int GetPlayerLevelToUnlockHero(CharacterTypeId heroId) =>
        FindLevelWithPrize(prize => prize.HeroUnlocks.Contains(heroId)) ?? Impossible;

    public int GetPlayerLevelToUnlockSpell(SpellTypeId spellId) =>
        FindLevelWithPrize(prize => prize.SpellIdUnlocks.Contains(spellId)) ?? Impossible;

    /// <summary>
    /// Level 3 gives 35. Ability and aspect upgrades pass a sum, so spell level 4 with aspect 2
    /// gives 65.
    /// </summary>
    private static int XpFromUpgrade(int level) => 10 * level + 5;

    /// <summary>
    /// Takes the first match in table order, not the lowest level, so the order of the entries
    /// matters.
    /// </summary>
    private int? FindLevelWithPrize(Func<Prize, bool> matches) =>
        Setup.PlayerLevel.LevelUpPrize.FirstOrDefault(entry => entry.Prize is not null && matches(entry.Prize))?.PlayerLevel;
}
