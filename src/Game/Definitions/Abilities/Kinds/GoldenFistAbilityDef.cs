/*
 * Describes a delayed strike from a distance and merges mods into it. It has no catch area of its
 * own: the area is derived from the main power, so a mod that changes the power can change who is
 * reached as well.
 */
using static DefMod;

/// <summary>A blow from afar that comes down on the target.</summary>
public sealed class GoldenFistAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public SoundDef AttackSound;
    public VfxRefDef EffectStart;
    public VfxRefDef EffectHit;

    // Seconds.
    public float StartDelay;
    public float ReturnDelay;

    public AimedPowerDef[]? AimedPowers;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef.ModDef? PowerMod;
        public SoundDef AttackSound;
        public VfxRefDef EffectStart;
        public VfxRefDef EffectHit;
        public float StartDelay = UnsetFloat;
        public float ReturnDelay = UnsetFloat;
        public AimedPowerDef[]? AimedPowers;
    }

    public override PowerDef? GetPowerDef() => Power;

    public override AimedPowerDef[]? GetAimedPowerDefs() => AimedPowers;

    /// <summary>
    /// Passes on what AreaOf finds, without the OrAimTarget step that LineAttackAbilityDef adds.
    /// </summary>
    public override CatchArea GetCatchArea() => AreaOf(Power);

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        // Works on the outcome of the line above, so PowerMod adjusts a replacement power if the
        // mod brings one.
        Change(ref Power, mod.PowerMod);
        Replace(ref AttackSound, mod.AttackSound);
        Replace(ref EffectStart, mod.EffectStart);
        Replace(ref EffectHit, mod.EffectHit);
        Replace(ref StartDelay, mod.StartDelay);
        Replace(ref ReturnDelay, mod.ReturnDelay);
        Replace(ref AimedPowers, mod.AimedPowers);
    }
}
