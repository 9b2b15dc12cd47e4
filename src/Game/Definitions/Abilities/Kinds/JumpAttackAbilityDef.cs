/*
 * Describes a leap that moves the user and strikes with a main power and optional aimed powers,
 * and merges mods into it. The getters give callers either the main power alone, the aimed groups,
 * or all powers in one flat sequence. Modify overwrites the same fields that the getters read, so
 * both views change together.
 */
using static DefMod;

/// <summary>The user leaps at its target.</summary>
public sealed class JumpAttackAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public bool HideWhenMoving;
    public SoundDef AttackSound;
    public AimedPowerDef[]? AimedPowers;

    // Seconds from the start of the act.
    public float MoveStartTime;
    public float MoveEndTime;

    public float AnimMoveCurveHeight;
    public bool KeepAimTargetUpdated = true;
    public bool ForceLookAtTarget;
    public VfxSetupDef? AbilityStartEffect;
    public VfxSetupDef? AbilityMovingEffect;
    public VfxSetupDef? AbilityEndEffect;

    /// <summary>Without it only the target is hit.</summary>
    public CatchAreaDef? CatchArea;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef.ModDef? PowerMod;
        /// <summary>
        /// A plain bool could not tell a mod that says false from one that says nothing; None is
        /// that third state. It matters most for KeepAimTargetUpdated, which is true by default.
        /// </summary>
        public SerializableBool3 HideWhenMoving = SerializableBool3.None;
        public SoundDef AttackSound;
        public AimedPowerDef[]? AimedPowers;
        public float MoveStartTime = UnsetFloat;
        public float MoveEndTime = UnsetFloat;
        public float AnimMoveCurveHeight = UnsetFloat;
        public SerializableBool3 KeepAimTargetUpdated = SerializableBool3.None;
        public SerializableBool3 ForceLookAtTarget = SerializableBool3.None;
        public VfxSetupDef? AbilityStartEffect;
        public VfxSetupDef? AbilityMovingEffect;
        public VfxSetupDef? AbilityEndEffect;
        public CatchAreaDef? CatchArea;
    }

    public override PowerDef? GetPowerDef() => Power;

    /// <summary>
    /// Gives the main power first, null or not, then the powers of each aimed group in order.
    /// Missing arrays count as empty: main power A with one group of B and C and another without
    /// powers gives A, B, C. The sequence is lazy and reads the fields while it is walked, so walk
    /// it after Modify, not across it.
    /// </summary>
    public override IEnumerable<PowerDef?> GetAllPowerDefs()
    {
        yield return Power;
        foreach (var group in AimedPowers ?? [])
        {
            foreach (var power in group.Powers ?? [])
                yield return power;
        }
    }

    public override AimedPowerDef[]? GetAimedPowerDefs() => AimedPowers;

    public override CatchArea GetCatchArea() => CatchArea?.Convert() ?? global::CatchArea.AimTarget;

    public override AbilityDef.AbilityTags GetAbilityTags() => AbilityDef.AbilityTags.MovesUser;

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        Change(ref Power, mod.PowerMod);
        Replace(ref HideWhenMoving, mod.HideWhenMoving);
        Replace(ref AttackSound, mod.AttackSound);
        Replace(ref AimedPowers, mod.AimedPowers);
        // The two times are merged separately and not compared. With 0.2 and 0.6, a mod that gives
        // only a start of 0.9 leaves the end at 0.6, so a mod that shifts one should give both.
        Replace(ref MoveStartTime, mod.MoveStartTime);
        Replace(ref MoveEndTime, mod.MoveEndTime);
        Replace(ref AnimMoveCurveHeight, mod.AnimMoveCurveHeight);
        Replace(ref KeepAimTargetUpdated, mod.KeepAimTargetUpdated);
        Replace(ref ForceLookAtTarget, mod.ForceLookAtTarget);
        Replace(ref AbilityStartEffect, mod.AbilityStartEffect);
        Replace(ref AbilityMovingEffect, mod.AbilityMovingEffect);
        Replace(ref AbilityEndEffect, mod.AbilityEndEffect);
        Replace(ref CatchArea, mod.CatchArea);
    }
}
