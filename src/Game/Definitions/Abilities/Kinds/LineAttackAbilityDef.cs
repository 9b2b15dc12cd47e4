/*
 * Describes an ability that throws out a line and brings it back, with or without the target, and
 * merges mods into it. Type selects between the two courses, and the timings, poses and effects
 * sit beside it as plain data. The catch area is not stored here but taken from the main power,
 * with the aimed target as the fallback. Modify changes the fields in place, and the getters
 * follow.
 */
using static DefMod;

/// <summary>A line thrown out, a chain or a tongue, that comes back with its target or alone.</summary>
public sealed class LineAttackAbilityDef : AbilityKindDef
{
    public enum AbilityType
    {
        /// <summary>
        /// Zero is kept free of meaning because it is what ModDef.Type holds when a mod makes no
        /// choice. A real course numbered 0 could not be told from silence.
        /// </summary>
        Invalid = 0,
        MoveOutPullTargetBack = 1,
        MoveOutMoveBack = 2,
    }

    public PowerDef? Power;
    public AimedPowerDef[]? AimedPowers;
    public VfxRefDef LineSegmentEffectName;

    // Seconds.
    public float ThrowTime;
    public float PullTime;

    public string StartAttachmentPoint = "";
    public AbilityType Type = AbilityType.MoveOutMoveBack;

    /// <summary>Nothing but walls stops the pulled target.</summary>
    public bool HighPriorityPull;

    public float DelayBeforeMoveBack;
    public float EndOffset;
    public float Time;
    public float Offset;

    // Names of poses.
    public string PoseLoopOut = "";
    public string PoseLoopBack = "";
    public string PoseSpecialEnd = "";

    public VfxRefDef TargetPullingEffect;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef.ModDef? PowerMod;
        public AimedPowerDef[]? AimedPowers;
        public VfxRefDef LineSegmentEffectName;
        public float ThrowTime = UnsetFloat;
        public float PullTime = UnsetFloat;
        public string StartAttachmentPoint = "";
        /// <summary>
        /// Needs no initializer, as the default of the enum is Invalid.
        /// </summary>
        public AbilityType Type;
        public SerializableBool3 HighPriorityPull = SerializableBool3.None;
        public float DelayBeforeMoveBack = UnsetFloat;
        public float EndOffset = UnsetFloat;
        public float Time = UnsetFloat;
        public float Offset = UnsetFloat;
        public string PoseLoopOut = "";
        public string PoseLoopBack = "";
        public string PoseSpecialEnd = "";
        public VfxRefDef TargetPullingEffect;
    }

    public override PowerDef? GetPowerDef() => Power;

    public override AimedPowerDef[]? GetAimedPowerDefs() => AimedPowers;

    /// <summary>
    /// Follows the power that is current at the time of the call, so replacing Power can alter the
    /// area too.
    /// </summary>
    public override CatchArea GetCatchArea() => OrAimTarget(AreaOf(Power));

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        // Null and the ModDef of another ability kind both end here, silently and with nothing
        // changed.
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        Change(ref Power, mod.PowerMod);
        Replace(ref AimedPowers, mod.AimedPowers);
        Replace(ref LineSegmentEffectName, mod.LineSegmentEffectName);
        Replace(ref ThrowTime, mod.ThrowTime);
        Replace(ref PullTime, mod.PullTime);
        Replace(ref StartAttachmentPoint, mod.StartAttachmentPoint);
        // Enums go through ReplaceChoice since they have no Unset constant. A definition at
        // MoveOutMoveBack becomes MoveOutPullTargetBack if the mod holds 1, and is meant to stay
        // as it is if the mod holds 0.
        ReplaceChoice(ref Type, mod.Type);
        Replace(ref HighPriorityPull, mod.HighPriorityPull);
        Replace(ref DelayBeforeMoveBack, mod.DelayBeforeMoveBack);
        Replace(ref EndOffset, mod.EndOffset);
        Replace(ref Time, mod.Time);
        Replace(ref Offset, mod.Offset);
        Replace(ref PoseLoopOut, mod.PoseLoopOut);
        Replace(ref PoseLoopBack, mod.PoseLoopBack);
        Replace(ref PoseSpecialEnd, mod.PoseSpecialEnd);
        Replace(ref TargetPullingEffect, mod.TargetPullingEffect);
    }
}
