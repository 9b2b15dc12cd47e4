/*
 * Describes a rush by its powers, its path and what others see of the user on the way. The area it
 * catches is not stored but put together from Path, MaxDistance and PathWidth, so a mod to any of
 * these changes whom it hits. AbilityDef calls Modify on a shallow copy, so fields are reassigned
 * and shared objects stay untouched.
 */
using static DefMod;

/// <summary>The user rushes along a path and hits whom it meets.</summary>
public sealed class ChargeAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public AimedPowerDef[]? AimedPowers;
    public float PowerTimeEnd = -1;
    public bool HideWhenMoving;
    public bool OnlyDamageOnce;
    public bool CanBeTargetedWhenMoving;
    public VfxSetupDef? AbilityStartEffect;
    public VfxSetupDef? AbilityHitEffect;
    public VfxSetupDef? AbilityMovingEffect;
    public VfxSetupDef? AbilityEndEffect;

    /// <summary>The length to which the path is drawn out.</summary>
    public float MaxDistance;

    /// <summary>
    /// Passed on unchanged as the width of the catch area, whereas MaxDistance becomes its path
    /// scale.
    /// </summary>
    public float PathWidth;

    /// <summary>For those whom the same charge hits again.</summary>
    public PowerDef? SecondPower;

    /// <summary>Must start at once: charges know no delay.</summary>
    public PathDef? Path;

    public SoundDef AttackSound;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        /// <summary>
        /// Reaches only Power; SecondPower and the path's own power can only be replaced.
        /// </summary>
        public PowerDef.ModDef? PowerMod;
        public AimedPowerDef[]? AimedPowers;
        /// <summary>
        /// The definition starts at -1, so unset needs another value for a mod to be able to set -1
        /// again.
        /// </summary>
        public float PowerTimeEnd = UnsetFloat;
        public SerializableBool3 HideWhenMoving = SerializableBool3.None;
        public SerializableBool3 OnlyDamageOnce = SerializableBool3.None;
        public SerializableBool3 CanBeTargetedWhenMoving = SerializableBool3.None;
        public VfxSetupDef? AbilityStartEffect;
        public VfxSetupDef? AbilityHitEffect;
        public VfxSetupDef? AbilityMovingEffect;
        public VfxSetupDef? AbilityEndEffect;
        public float MaxDistance = UnsetFloat;
        public float PathWidth = UnsetFloat;
        public PowerDef? SecondPower;
        public PathDef? Path;
        public SoundDef AttackSound;
    }

    public override PowerDef? GetPowerDef() => Power;

    /// <summary>
    /// The path can carry a power of its own, which is listed only when there is a path to read it
    /// from. Unset powers stay in as gaps: with Power alone the result is Power and null.
    /// </summary>
    public override IEnumerable<PowerDef?> GetAllPowerDefs() => Path is null ? [Power, SecondPower] : [Power, SecondPower, Path.Power];

    public override AimedPowerDef[]? GetAimedPowerDefs() => AimedPowers;

    /// <summary>
    /// Built anew on each call, so it reflects the fields as they are after mods. A missing path is
    /// handed on as null.
    /// </summary>
    public override CatchArea GetCatchArea() =>
        new()
        {
            AreaShape = CatchArea.Shape.Path,
            SourcePath = Path,
            PathScale = MaxDistance,
            PathWidth = PathWidth,
        };

    /// <summary>
    /// AbilityDef joins the tags of all its kinds, so a charge marks the whole ability as moving
    /// its user even when another kind comes first.
    /// </summary>
    public override AbilityDef.AbilityTags GetAbilityTags() => AbilityDef.AbilityTags.MovesUser;

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        // Runs after the replacement above, so the change lands on the new power if the mod brings
        // one.
        Change(ref Power, mod.PowerMod);
        Replace(ref AimedPowers, mod.AimedPowers);
        Replace(ref PowerTimeEnd, mod.PowerTimeEnd);
        Replace(ref HideWhenMoving, mod.HideWhenMoving);
        Replace(ref OnlyDamageOnce, mod.OnlyDamageOnce);
        Replace(ref CanBeTargetedWhenMoving, mod.CanBeTargetedWhenMoving);
        Replace(ref AbilityStartEffect, mod.AbilityStartEffect);
        Replace(ref AbilityHitEffect, mod.AbilityHitEffect);
        Replace(ref AbilityMovingEffect, mod.AbilityMovingEffect);
        Replace(ref AbilityEndEffect, mod.AbilityEndEffect);
        Replace(ref MaxDistance, mod.MaxDistance);
        Replace(ref PathWidth, mod.PathWidth);
        Replace(ref SecondPower, mod.SecondPower);
        // Counts only if the new path has points. It replaces the old path whole, including the
        // power that GetAllPowerDefs reads from it.
        Replace(ref Path, mod.Path);
        Replace(ref AttackSound, mod.AttackSound);
    }
}
