using Proto;

namespace Brightoak.Content.Configuration;

/// <summary>Every number that grows with a level. Balancing starts here.</summary>
public static class Curves
{
    public const int TopPlayerLevel = 30;
    public const int TopCardLevel = 12;
    public const int Difficulties = 4;

    /// <summary>The part of the starting heroes' and spells' power at level 1 that grows with their level.</summary>
    private const float StarterPower = 16095;

    /// <summary>The rest, which is health times defence and so grows twice.</summary>
    private const float StarterArmourPower = 697;

    private const float GrowthPerLevel = 1.072f;

    /// <summary>
    /// For a common card, by its level; nobody pays the last one. Income hardly grows after the first week, so the steps at the end are small.
    /// </summary>
    private static readonly int[] s_upgradeGold = [15, 60, 135, 240, 375, 750, 1700, 4700, 8200, 12300, 16500, 16500];

    /// <summary>Stays the same from level 20 on, so that the last heroes and spells don't come ever more slowly.</summary>
    public static int Experience(int playerLevel) => 75 + 85 * Math.Min(playerLevel, 20);

    public static int EnergyCap(int playerLevel) => 28 + 2 * playerLevel;

    public static int LevelEnergy(int difficulty) => 2 + difficulty;

    /// <summary>Spells cost this square whatever the table says, so heroes do too.</summary>
    public static int UpgradeCards(int cardLevel) => (cardLevel + 1) * (cardLevel + 1);

    /// <summary>Cheap for the first hours, then so much that the last upgrades come in the second month.</summary>
    public static int UpgradeGold(int cardLevel, Rarity rarity) => s_upgradeGold[cardLevel - 1] * ((int)rarity + 1) / 2;

    public static int ChestGold(int playerLevel) => 100 + 50 * playerLevel;

    public static int ChestHeroCards(int playerLevel) => 10 + 3 * playerLevel;

    public static int ChestSpellCards(int playerLevel) => 6 + 2 * playerLevel;

    /// <summary>How many cards of a rarity come with so many common ones.</summary>
    public static float CardsOfRarity(float commonCards, Rarity rarity) =>
        commonCards
        / rarity switch
        {
            Rarity.Common => 1,
            Rarity.Rare => 4,
            _ => 12,
        };

    /// <summary>
    /// Each higher difficulty takes a week at half an hour a day, and four to six days at an hour. Players' skills and gear are then worth four to
    /// seven levels, so these enemies are higher than the heroes who beat them. From expert on they rise only for the last area, because the
    /// later maps are harder anyway.
    /// </summary>
    /// <param name="number">Position of the level in the main campaign, from 1.</param>
    public static int EnemyLevel(int number, int difficulty) =>
        difficulty switch
        {
            1 => (int)MathF.Round(1.6f * MathF.Sqrt(number)),
            2 => (int)MathF.Round(MathF.Min(17, 7 + 2.1f * MathF.Sqrt(number))),
            _ => 15 + difficulty + (number > 32 ? 1 : 0),
        };

    /// <summary>How much higher enemies are outside of the main campaign.</summary>
    public static int DifficultyLevels(int difficulty) =>
        difficulty switch
        {
            1 => 0,
            2 => 3,
            3 => 7,
            _ => 11,
        };

    /// <summary>Levels of the event trail. On nightmare the last ones rise more slowly, so that they end where the main campaign does.</summary>
    public static int EventLevel(int index, int difficulty) => Math.Min(LadderLevel(index) + DifficultyLevels(difficulty), 16 + index);

    public static int DeeperFloorLevel(int floor) => 8 + 2 * floor;

    public static int LadderLevel(int index) => 3 + 2 * index;

    public static float Growth(int level) => MathF.Pow(GrowthPerLevel, level - 1);

    /// <summary>What the loadout editor shows for the starting heroes and spells at a level, without gear and synergies.</summary>
    public static int SquadPower(int level) => (int)((StarterPower + StarterArmourPower * Growth(level)) * Growth(level)) / 100 * 100;

    public static int PassiveEssence(int slot, int rank) => 5 * slot * rank;
}
