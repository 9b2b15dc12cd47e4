/*
 * Describes a beam that lasts for a time and applies its power again and again, with a separate
 * power for the end, and merges mods into it. Three enums settle how the rays, the user and the
 * effects on the targets are turned. Unlike the other kinds with a catch area of their own, this
 * one reports an error when the area is missing. Modify writes to the fields that the getters
 * read, so mods belong before the first request for the area.
 */
using static DefMod;

/// <summary>Rays that stay on their targets.</summary>
public sealed class TargetedBeamAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public PowerDef? PowerAtEnd;

    // Seconds; the power resolves once in each period.
    public float Duration;
    /// <summary>
    /// With this default a Duration of 1 spans five periods.
    /// </summary>
    public float PowerPeriod = 0.2f;

    public VfxSetupDef[]? StartEffects;
    public VfxSetupDef[]? PowerTimeEffects;

    /// <summary>On the targets.</summary>
    public VfxSetupDef[]? CharacterEffects;

    public TargetedBeamVfxBehavior VfxBehavior = TargetedBeamVfxBehavior.TowardsAimDirection;
    public TargetedBeamAngleType AngleType = TargetedBeamAngleType.TowardsAimDirection;
    public TargetedBeamCharacterVfxBehavior CharacterVfxBehavior = TargetedBeamCharacterVfxBehavior.NoRotation;
    public SoundDef AttackSound;

    /// <summary>Beams cannot do without.</summary>
    public CatchAreaDef? CatchArea;

    public bool KeepTargets = true;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef.ModDef? PowerMod;
        public PowerDef? PowerAtEnd;
        public PowerDef.ModDef? PowerAtEndMod;
        public float Duration = UnsetFloat;
        public float PowerPeriod = UnsetFloat;
        public VfxSetupDef[]? StartEffects;
        public VfxSetupDef[]? PowerTimeEffects;
        public VfxSetupDef[]? CharacterEffects;
        /// <summary>
        /// The three choices start at 0, which is Invalid in each of their enums and marks them as
        /// not given. Keep that value reserved when adding members.
        /// </summary>
        public TargetedBeamVfxBehavior VfxBehavior;
        public TargetedBeamAngleType AngleType;
        public TargetedBeamCharacterVfxBehavior CharacterVfxBehavior;
        public SoundDef AttackSound;
        public CatchAreaDef? CatchArea;
        public SerializableBool3 KeepTargets = SerializableBool3.None;
    }

    public override PowerDef? GetPowerDef() => Power;

    public override IEnumerable<PowerDef?> GetAllPowerDefs() => [Power, PowerAtEnd];

    public override CatchArea GetCatchArea()
    {
        var area = CatchArea?.Convert() ?? global::CatchArea.None;
        // The error is only logged. The empty area is still returned, so callers must cope with
        // it, and each further call logs again while the area stays empty.
        if (area.IsNone())
            Log.Combat.Error("Character missing catch area for Targeted Beam ability");
        return area;
    }

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        // Comes after the replacement so that it alters the power that will be used.
        Change(ref Power, mod.PowerMod);
        Replace(ref PowerAtEnd, mod.PowerAtEnd);
        Change(ref PowerAtEnd, mod.PowerAtEndMod);
        Replace(ref Duration, mod.Duration);
        Replace(ref PowerPeriod, mod.PowerPeriod);
        Replace(ref StartEffects, mod.StartEffects);
        Replace(ref PowerTimeEffects, mod.PowerTimeEffects);
        Replace(ref CharacterEffects, mod.CharacterEffects);
        // Definitions start from a valid choice, so a mod that leaves these at Invalid should not
        // disturb them.
        ReplaceChoice(ref VfxBehavior, mod.VfxBehavior);
        ReplaceChoice(ref AngleType, mod.AngleType);
        ReplaceChoice(ref CharacterVfxBehavior, mod.CharacterVfxBehavior);
        Replace(ref AttackSound, mod.AttackSound);
        Replace(ref CatchArea, mod.CatchArea);
        Replace(ref KeepTargets, mod.KeepTargets);
    }
}
