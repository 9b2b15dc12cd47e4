/*
 * Describes a cast through a single power, from which the catch area is also taken, with sound and
 * effects around it. Modify follows the same order as the other kinds: first a new power, then
 * changes to it.
 */
using static DefMod;

/// <summary>The user casts the spell that its power names.</summary>
public sealed class CastMagicAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public SoundDef AttackSound;
    public VfxSetupDef[]? StartEffects;
    public VfxSetupDef[]? PowerTimeEffects;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef.ModDef? PowerMod;
        public SoundDef AttackSound;
        public VfxSetupDef[]? StartEffects;
        public VfxSetupDef[]? PowerTimeEffects;
    }

    public override PowerDef? GetPowerDef() => Power;

    /// <summary>
    /// Only a missing power falls back to the aimed target; a power whose own area is none keeps
    /// that answer.
    /// </summary>
    public override CatchArea GetCatchArea() => Power is null ? CatchArea.AimTarget : AreaOf(Power);

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        // Alters a clone of whichever power now holds, so the authored one stays as it is.
        Change(ref Power, mod.PowerMod);
        Replace(ref AttackSound, mod.AttackSound);
        Replace(ref StartEffects, mod.StartEffects);
        Replace(ref PowerTimeEffects, mod.PowerTimeEffects);
    }
}
