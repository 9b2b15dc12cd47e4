/*
 * Describes a change of form that lasts a set time, with one power for the change and another for
 * the return, and merges mods into it. Both powers can be replaced and adjusted independently. The
 * variation is held only by its id, which is not checked against the character here.
 */
using static DefMod;

/// <summary>The user takes on another form for a while.</summary>
public sealed class TransformAbilityDef : AbilityKindDef
{
    public PowerDef? Power;
    public PowerDef? TransformBackPower;

    /// <summary>Seconds.</summary>
    public float TimeInState = 5;

    public VfxRefDef AbilityTransformStartEffect;
    public VfxRefDef AbilityTransformEndEffect;
    public VfxRefDef AbilityTransformBackEffect;

    /// <summary>One of the character's variations.</summary>
    public string TransformedVariationId = "";

    public sealed class ModDef : IModdableDef.IModDef
    {
        public PowerDef? Power;
        public PowerDef.ModDef? PowerMod;
        public PowerDef? TransformBackPower;
        public PowerDef.ModDef? TransformBackPowerMod;
        /// <summary>
        /// Unset, not 5, so that a mod which is silent about the time keeps the definition's own
        /// value.
        /// </summary>
        public float TimeInState = UnsetFloat;
        public VfxRefDef AbilityTransformStartEffect;
        public VfxRefDef AbilityTransformEndEffect;
        public VfxRefDef AbilityTransformBackEffect;
        public string TransformedVariationId = "";
    }

    public override PowerDef? GetPowerDef() => Power;

    /// <summary>
    /// The power for the return is found only here, as GetPowerDef gives the first one. Both may be
    /// null.
    /// </summary>
    public override IEnumerable<PowerDef?> GetAllPowerDefs() => [Power, TransformBackPower];

    public override CatchArea GetCatchArea() => CatchArea.AimTarget;

    public override AbilityDef.AbilityTags GetAbilityTags() => AbilityDef.AbilityTags.MovesUser;

    public override void Modify(IModdableDef.IModDef? modDef)
    {
        if (modDef is not ModDef mod)
            return;
        Replace(ref Power, mod.Power);
        Change(ref Power, mod.PowerMod);
        Replace(ref TransformBackPower, mod.TransformBackPower);
        // Adjusts the return power after its own replacement; the mod for the main power has no
        // part in it.
        Change(ref TransformBackPower, mod.TransformBackPowerMod);
        Replace(ref TimeInState, mod.TimeInState);
        Replace(ref AbilityTransformStartEffect, mod.AbilityTransformStartEffect);
        Replace(ref AbilityTransformEndEffect, mod.AbilityTransformEndEffect);
        Replace(ref AbilityTransformBackEffect, mod.AbilityTransformBackEffect);
        Replace(ref TransformedVariationId, mod.TransformedVariationId);
    }
}
