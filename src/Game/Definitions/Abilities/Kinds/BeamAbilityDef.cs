/*
 * Describes a beam by its power, timings, effects and the area it must be given. AbilityDef asks
 * it for powers and area through the overrides, and changes it by calling Modify on a copy. That
 * copy is shallow, so Modify assigns fields and leaves the shared objects behind them as they are.
 */
using static DefMod;

/// <summary>A ray that grows, burns for a while and shrinks.</summary>
public sealed class BeamAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public AimedPowerDef[]? AimedPowers;

    // Seconds.
    public float SizeUpTime;
    public float SizeDownTime;
    public float EndDelay;
    public float DamagePeriodTime = 0.2f;

    public bool OnlyDamageOnce;
    public VfxRefDef AbilityPowerEffect;
    public VfxSetupDef[]? StartEffects;
    public VfxSetupDef[]? PowerTimeEffects;
    public SoundDef AttackSound;

    /// <summary>Beams cannot do without.</summary>
    public CatchAreaDef? CatchArea;

    /// <summary>
    /// Mirrors the fields of the definition; PowerMod is the addition, which alters a power instead
    /// of replacing it.
    /// </summary>
    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef.ModDef? PowerMod;
        /// <summary>
        /// Replaces the whole list. An empty array counts as unset, so a mod cannot take the aimed
        /// powers away.
        /// </summary>
        public AimedPowerDef[]? AimedPowers;
        public float SizeUpTime = UnsetFloat;
        public float SizeDownTime = UnsetFloat;
        public float EndDelay = UnsetFloat;
        public float DamagePeriodTime = UnsetFloat;
        /// <summary>
        /// Has a third state for unset, so that a mod can also turn the flag off.
        /// </summary>
        public SerializableBool3 OnlyDamageOnce = SerializableBool3.None;
        public VfxRefDef AbilityPowerEffect;
        public VfxSetupDef[]? StartEffects;
        public VfxSetupDef[]? PowerTimeEffects;
        public SoundDef AttackSound;
        public CatchAreaDef? CatchArea;
    }

    public override PowerDef? GetPowerDef() => Power;

    /// <summary>
    /// Null and empty mean the same to AbilityDef, which then asks the ability's next kind.
    /// </summary>
    public override AimedPowerDef[]? GetAimedPowerDefs() => AimedPowers;

    public override CatchArea GetCatchArea()
    {
        // The field CatchArea hides the type of the same name here, hence the global prefix.
        var area = CatchArea?.Convert() ?? global::CatchArea.None;
        // A missing area is reported and still returned as none; there is no fallback to the aimed
        // target.
        if (area.IsNone())
            Log.Combat.Error("Character missing catch area for Beam ability");
        return area;
    }

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        // Comes after the replacement, so a mod with both fields alters its own new power. Change
        // works on a clone, which keeps the shared power intact, and does nothing when there is no
        // power.
        Change(ref Power, mod.PowerMod);
        Replace(ref AimedPowers, mod.AimedPowers);
        Replace(ref SizeUpTime, mod.SizeUpTime);
        Replace(ref SizeDownTime, mod.SizeDownTime);
        Replace(ref EndDelay, mod.EndDelay);
        Replace(ref DamagePeriodTime, mod.DamagePeriodTime);
        Replace(ref OnlyDamageOnce, mod.OnlyDamageOnce);
        Replace(ref AbilityPowerEffect, mod.AbilityPowerEffect);
        Replace(ref StartEffects, mod.StartEffects);
        Replace(ref PowerTimeEffects, mod.PowerTimeEffects);
        Replace(ref AttackSound, mod.AttackSound);
        Replace(ref CatchArea, mod.CatchArea);
    }
}
