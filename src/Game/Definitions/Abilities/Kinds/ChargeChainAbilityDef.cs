/*
 * Holds the settings of an ability that carries its user along a chain of targets, together with
 * the merge that lets a mod alter them. The getters read the fields directly, so they show
 * whatever Modify last left there. Modify takes the nested ModDef, whose fields mirror those of
 * the definition, and merges it field by field. Mods should therefore be applied before a caller
 * keeps a power or an area that it has read.
 */
using static DefMod;

/// <summary>The user darts from one target to the next.</summary>
public sealed class ChargeChainAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public AimedPowerDef[]? AimedPowers;
    public float PowerTimeEnd = -1;
    public VfxSetupDef? AbilityStartEffect;
    public VfxSetupDef? AbilityHitEffect;
    public VfxSetupDef? AbilityMovingEffect;
    public VfxSetupDef? AbilityEndEffect;

    /// <summary>World units a second, up to the first target. Later legs take the time between targets.</summary>
    public float InitialSpeed = 1000;

    public float TimeBetweenTargets = 0.5f;
    public float DelayAtTargets;
    public int TargetCount = 5;
    public CatchAreaDef? CatchArea;
    public SoundDef AttackSound;

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef.ModDef? PowerMod;
        public AimedPowerDef[]? AimedPowers;
        /// <summary>
        /// Numbers start at an unset marker because 0 is an ordinary value here, as DelayAtTargets
        /// shows.
        /// </summary>
        public float PowerTimeEnd = UnsetFloat;
        public VfxSetupDef? AbilityStartEffect;
        public VfxSetupDef? AbilityHitEffect;
        public VfxSetupDef? AbilityMovingEffect;
        public VfxSetupDef? AbilityEndEffect;
        public float InitialSpeed = UnsetFloat;
        public float TimeBetweenTargets = UnsetFloat;
        public float DelayAtTargets = UnsetFloat;
        public int TargetCount = UnsetInt;
        public CatchAreaDef? CatchArea;
        public SoundDef AttackSound;
    }

    public override PowerDef? GetPowerDef() => Power;

    public override AimedPowerDef[]? GetAimedPowerDefs() => AimedPowers;

    /// <summary>
    /// Without a CatchArea the result is None, not the aimed target as in CloseCombatAbilityDef.
    /// The global:: is needed because the field CatchArea hides the type of that name.
    /// </summary>
    public override CatchArea GetCatchArea() => CatchArea?.Convert() ?? global::CatchArea.None;

    public override AbilityDef.AbilityTags GetAbilityTags() => AbilityDef.AbilityTags.MovesUser;

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        // Has to follow the Replace of Power, so that a mod which gives both has its PowerMod
        // applied to the new power and not to the one just dropped.
        Change(ref Power, mod.PowerMod);
        Replace(ref AimedPowers, mod.AimedPowers);
        Replace(ref PowerTimeEnd, mod.PowerTimeEnd);
        Replace(ref AbilityStartEffect, mod.AbilityStartEffect);
        Replace(ref AbilityHitEffect, mod.AbilityHitEffect);
        Replace(ref AbilityMovingEffect, mod.AbilityMovingEffect);
        Replace(ref AbilityEndEffect, mod.AbilityEndEffect);
        Replace(ref InitialSpeed, mod.InitialSpeed);
        Replace(ref TimeBetweenTargets, mod.TimeBetweenTargets);
        Replace(ref DelayAtTargets, mod.DelayAtTargets);
        Replace(ref TargetCount, mod.TargetCount);
        Replace(ref CatchArea, mod.CatchArea);
        Replace(ref AttackSound, mod.AttackSound);
    }
}
