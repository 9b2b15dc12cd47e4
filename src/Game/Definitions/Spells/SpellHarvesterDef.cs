/// <summary>How a spell brings home what its powers harvest.</summary>
public sealed class SpellHarvesterDef
{
    public enum HarvestTimingType
    {
        /// <summary>
        /// The default, as HarvestTiming has no initial value of its own.
        /// </summary>
        UponDamageDealt = 0,
        UponSpellEnd = 1,
    }

    public enum ProjectileSourceType
    {
        None = 0,
        FromHarvestTarget = 1,
        FromSourceSpell = 2,
    }

    public HarvestTimingType HarvestTiming;
    public ProjectileSourceType ProjectileSource = ProjectileSourceType.FromSourceSpell;

    /// <summary>x and y.</summary>
    public float[]? SpellProjectileSourceOffset;

    /// <summary>
    /// Only an array of exactly two numbers counts: [3, 4] gives (3, 4), while null, an empty array
    /// or three numbers give zero.
    /// </summary>
    public Vec2 GetSpellProjectileSourceOffset() => SpellProjectileSourceOffset is [var x, var y] ? new Vec2(x, y) : Vec2.Zero;
}
