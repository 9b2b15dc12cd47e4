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
    private const int LastLevelWithoutGear = 10;

    /// <summary>
    /// For a common card, by its level; nobody pays the last one. Income hardly grows after the first week, so the steps at the end are small.
    /// </summary>
    private static readonly int[] s_upgradeGold = [15, 60, 135, 240, 375, 750, 1700, 4700, 8200, 12300, 16500, 16500];

    // By area.
    private static readonly int[] s_expertEnemies = [21, 22, 22, 23, 23];
    private static readonly int[] s_nightmareEnemies = [22, 23, 24, 24, 25];

    /// <summary>Those of the event trail's last level, by difficulty. Squads win about half as often there as on the level before it.</summary>
    private static readonly int[] s_lastEventEnemies = [10, 15, 17, 22];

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
    /// Each higher difficulty takes about a week at an hour a day: four to seven days for squads in their best gear, mostly seven to ten for
    /// others. Gear and skills are worth ten levels by the end of hard, so enemies stand far above the squads that beat them. Squads grow slowly
    /// after the first week, so from expert on a single level decides over a quarter of the battles.
    /// </summary>
    /// <param name="number">Position of the level in the main campaign, from 1.</param>
    public static int EnemyLevel(int number, int difficulty) =>
        difficulty switch
        {
            1 => (int)MathF.Round(1.6f * MathF.Sqrt(number)),
            2 => (int)MathF.Round(11 + 1.9f * MathF.Sqrt(number - 1)),
            3 => s_expertEnemies[(number - 1) / CampaignTable.MainAreaLevels],
            _ => s_nightmareEnemies[(number - 1) / CampaignTable.MainAreaLevels],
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

    /// <summary>Levels of the event trail. On nightmare the fourth is a little lower, because squads have to win there without epic heroes.</summary>
    public static int EventLevel(int index, int difficulty) =>
        index == CampaignTable.MainAreas.Count - 1
            ? s_lastEventEnemies[difficulty - 1]
            : Math.Min(LadderLevel(index) + DifficultyLevels(difficulty), 16 + index);

    public static int DeeperFloorLevel(int floor) => 8 + 2 * floor;

    public static int LadderLevel(int index) => 3 + 2 * index;

    public static float Growth(int level) => MathF.Pow(GrowthPerLevel, level - 1);

    /// <summary>
    /// The power of the squads that win most of their battles against enemies of a level. Up to level 10 that is the enemies' own level: the
    /// starting heroes and spells without gear and synergies. Later gear and skills decide, which do more in a battle than for the power.
    /// </summary>
    public static int RecommendedPower(int enemyLevel)
    {
        var squadLevel = Math.Min(enemyLevel, LastLevelWithoutGear);
        var squad = (StarterPower + StarterArmourPower * Growth(squadLevel)) * Growth(squadLevel);
        var gear = 110 * (enemyLevel - squadLevel) * (enemyLevel - squadLevel);
        return (int)(squad + gear) / 100 * 100;
    }

    public static int PassiveEssence(int slot, int rank) => 5 * slot * rank;
}
