/*
 * Describes a melee ability with a main power and a second one for kills, and merges mods into it.
 * A mod can only swap either power whole, because this ModDef carries no PowerDef.ModDef to adjust
 * one in place. The getters work from the current fields, so they reflect a mod as soon as Modify
 * returns.
 */
using static DefMod;

/// <summary>A blow at arm's length.</summary>
public sealed class CloseCombatAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public PowerDef? OnKillPower;
    public SoundDef AttackSound;

    /// <summary>Without it only the target is hit.</summary>
    public CatchAreaDef? CatchArea;

    public VfxSetupDef? StartEffect;
    public VfxSetupDef? PowerTimeEffect;
    public VfxSetupDef? ImpactEffect;

    // How the effects are oriented; mods leave these alone.
    public bool EffectIgnoreDir;
    public bool MirrorEffectWithCharacter;
    public float[]? TempEffectOffset;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef? OnKillPower;
        public SoundDef AttackSound;
        public CatchAreaDef? CatchArea;
        public VfxSetupDef? StartEffect;
        public VfxSetupDef? PowerTimeEffect;
        public VfxSetupDef? ImpactEffect;
    }

    public override PowerDef? GetPowerDef() => Power;

    /// <summary>
    /// Yields two entries even when a power is not set, so callers must expect nulls.
    /// </summary>
    public override IEnumerable<PowerDef?> GetAllPowerDefs() => [Power, OnKillPower];

    /// <summary>
    /// Converts anew on each call, so an area swapped in by Modify counts from the next call.
    /// </summary>
    public override CatchArea GetCatchArea() => CatchArea?.Convert() ?? global::CatchArea.AimTarget;

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        Replace(ref OnKillPower, mod.OnKillPower);
        Replace(ref AttackSound, mod.AttackSound);
        Replace(ref CatchArea, mod.CatchArea);
        Replace(ref StartEffect, mod.StartEffect);
        Replace(ref PowerTimeEffect, mod.PowerTimeEffect);
        Replace(ref ImpactEffect, mod.ImpactEffect);
    }
}
