/*
 * Describes a projectile attack with separate powers for the hit, the kill and the flight, and
 * merges mods into it. The three powers are independent: each can be replaced, adjusted or both.
 * The catch area comes from the main power, with the aimed target as the fallback, while the spawn
 * offset is turned from a raw array into a vector on request.
 */
using static DefMod;

/// <summary>A shot. Its powers travel with the projectile.</summary>
public sealed class RangedAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public PowerDef? OnKillPower;

    /// <summary>Applied to the characters that the projectile passes in flight.</summary>
    public PowerDef? FlightPower;

    public AimedPowerDef[]? AimedPowers;
    public float FlightPathWidth;

    /// <summary>Counts the projectiles of the character.</summary>
    public int ProjectileIndex = -1;

    /// <summary>x and y.</summary>
    public float[]? ProjectileSpawnOffset;

    public SoundDef AttackSound;
    public VfxSetupDef[]? StartEffects;

    // Mods leave these alone.
    public float TargetPositionModifier = 1;
    public Vec2[]? ProjectilePath;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef.ModDef? PowerMod;
        public PowerDef? OnKillPower;
        public PowerDef.ModDef? OnKillPowerMod;
        public PowerDef? FlightPower;
        public PowerDef.ModDef? FlightPowerMod;
        public AimedPowerDef[]? AimedPowers;
        public float FlightPathWidth = UnsetFloat;
        public int ProjectileIndex = UnsetInt;
        public float[]? ProjectileSpawnOffset;
        public SoundDef AttackSound;
        public VfxSetupDef[]? StartEffects;
    }

    /// <summary>
    /// The pattern matches an array of exactly two numbers: 10 and 25 give the vector (10, 25).
    /// Null or any other length gives zero and no error, so a wrongly sized array goes unnoticed.
    /// </summary>
    public Vec2 GetProjectileSpawnOffset() => ProjectileSpawnOffset is [var x, var y] ? new Vec2(x, y) : Vec2.Zero;

    public override PowerDef? GetPowerDef() => Power;

    /// <summary>
    /// Has three entries in a fixed order, null where a power is not set. Aimed powers are not
    /// among them and have their own getter.
    /// </summary>
    public override IEnumerable<PowerDef?> GetAllPowerDefs() => [Power, OnKillPower, FlightPower];

    public override AimedPowerDef[]? GetAimedPowerDefs() => AimedPowers;

    public override CatchArea GetCatchArea() => OrAimTarget(AreaOf(Power));

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        Change(ref Power, mod.PowerMod);
        Replace(ref OnKillPower, mod.OnKillPower);
        // Each adjustment directly follows the replacement of the same power, which keeps the
        // pairs in the right order.
        Change(ref OnKillPower, mod.OnKillPowerMod);
        Replace(ref FlightPower, mod.FlightPower);
        Change(ref FlightPower, mod.FlightPowerMod);
        Replace(ref AimedPowers, mod.AimedPowers);
        Replace(ref FlightPathWidth, mod.FlightPathWidth);
        Replace(ref ProjectileIndex, mod.ProjectileIndex);
        Replace(ref ProjectileSpawnOffset, mod.ProjectileSpawnOffset);
        Replace(ref AttackSound, mod.AttackSound);
        Replace(ref StartEffects, mod.StartEffects);
    }
}
