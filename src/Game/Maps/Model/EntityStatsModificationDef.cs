namespace LevelData;

/// <summary>How one character of a map differs from others of its type.</summary>
public sealed class EntityStatsModificationDef
{
    public sealed class StatsMultipliers
    {
        public float maxHitpointsMultiplier = 1;
        public float damageMultiplier = 1;
    }

    public sealed class StatsOverrides
    {
        /// <summary>-1 leaves the type's own value.</summary>
        public float criticalResistanceOverride = -1;
    }

    public StatsMultipliers? multipliers;
    public StatsOverrides? overrides;
}
