using Brightoak.Rules;

public static class LevelDefExtensions
{
    /// <summary>Difficulties count from 1; those beyond the list cost as much as its last entry. A level without a list is free.</summary>
    public static int GetEnergyCost(this Proto.Campaign.Types.Level? levelDef, int difficulty) =>
        levelDef?.EnergyCost.Clamped(difficulty - 1, 0) ?? 0;
}
