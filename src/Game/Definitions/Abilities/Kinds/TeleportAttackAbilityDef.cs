/*
 * Describes an ability that takes the user out of sight and sets it down at the target, and merges
 * mods into it. The two teleport times together decide whether there is a gap between vanishing
 * and appearing. As with the other kinds, the getters answer from the current fields and Modify
 * changes those in place, so a mod shows at the next call.
 */
using static DefMod;

/// <summary>The user vanishes and appears at its target.</summary>
public sealed class TeleportAttackAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public AimedPowerDef[]? AimedPowers;

    // Seconds from the start of the act; a start that is not before the end teleports at once.
    public float TeleportStartTime;
    /// <summary>
    /// Both times are 0 by default, which by the rule above means a teleport at once; a gap needs
    /// an end later than the start.
    /// </summary>
    public float TeleportEndTime;
    public float MinAbilityLength;

    public bool KeepAimTargetUpdated;
    public bool ForceLookAtTarget;
    public VfxSetupDef[]? StartEffects;
    public VfxSetupDef[]? TeleportStartEffects;
    public VfxSetupDef[]? TeleportEndEffects;
    public VfxSetupDef[]? PowerTimeEffects;
    public SoundDef AttackSound;

    /// <summary>Without it only the target is hit.</summary>
    public CatchAreaDef? CatchArea;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef.ModDef? PowerMod;
        public AimedPowerDef[]? AimedPowers;
        public float TeleportStartTime = UnsetFloat;
        public float TeleportEndTime = UnsetFloat;
        public float MinAbilityLength = UnsetFloat;
        /// <summary>
        /// None lets a mod stay silent, while False switches off a setting that the definition has
        /// on.
        /// </summary>
        public SerializableBool3 KeepAimTargetUpdated = SerializableBool3.None;
        public SerializableBool3 ForceLookAtTarget = SerializableBool3.None;
        public VfxSetupDef[]? StartEffects;
        public VfxSetupDef[]? TeleportStartEffects;
        public VfxSetupDef[]? TeleportEndEffects;
        public VfxSetupDef[]? PowerTimeEffects;
        public SoundDef AttackSound;
        public CatchAreaDef? CatchArea;
    }

    public override PowerDef? GetPowerDef() => Power;

    public override AimedPowerDef[]? GetAimedPowerDefs() => AimedPowers;

    /// <summary>
    /// The field holds a definition, and Convert makes the area from it on each call. A missing
    /// definition falls back to the aimed target.
    /// </summary>
    public override CatchArea GetCatchArea() => CatchArea?.Convert() ?? global::CatchArea.AimTarget;

    public override AbilityDef.AbilityTags GetAbilityTags() => AbilityDef.AbilityTags.MovesUser;

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        // If this ran before the replacement, a mod with both a new power and a PowerMod would
        // lose the adjustment.
        Change(ref Power, mod.PowerMod);
        Replace(ref AimedPowers, mod.AimedPowers);
        // The times are merged one by one without a check on their order. If a definition goes
        // from 0.2 to 0.4 and a mod sets only the start to 0.5, the start is no longer before the
        // end and the gap is gone.
        Replace(ref TeleportStartTime, mod.TeleportStartTime);
        Replace(ref TeleportEndTime, mod.TeleportEndTime);
        Replace(ref MinAbilityLength, mod.MinAbilityLength);
        Replace(ref KeepAimTargetUpdated, mod.KeepAimTargetUpdated);
        Replace(ref ForceLookAtTarget, mod.ForceLookAtTarget);
        Replace(ref StartEffects, mod.StartEffects);
        Replace(ref TeleportStartEffects, mod.TeleportStartEffects);
        Replace(ref TeleportEndEffects, mod.TeleportEndEffects);
        Replace(ref PowerTimeEffects, mod.PowerTimeEffects);
        Replace(ref AttackSound, mod.AttackSound);
        Replace(ref CatchArea, mod.CatchArea);
    }
}
