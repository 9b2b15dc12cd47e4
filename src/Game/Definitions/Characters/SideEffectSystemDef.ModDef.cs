public sealed partial class SideEffectSystemDef
{
    /// <summary>
    /// Changes to the strengths for one set of rules. Null means that the mod has no say in a
    /// value, which leaves 0 free as a real setting. The fields bear the names of those in the
    /// outer class, and Modify pairs them one by one.
    /// </summary>
    public sealed class ModDef : IModdableDef.IModDef, IConfigHierarchyHelpable
    {
        public float? EnragedDamageMultiplier;
        public float? EnragedAttackSpeedMultiplier;
        public float? SlowedMoveSpeedMultiplier;
        public float? DazedMoveSpeedMultiplier;
        public float? DazedAttackSpeedMultiplier;
        public float? VulnerableDamageMultiplier;
        public float? TauntedDamageMultiplier;
        /// <summary>
        /// Independent of the multiplier below: a mod may set either one and leave the other as it
        /// is.
        /// </summary>
        public float? WeakenedDamageSubtraction;
        public float? WeakenedDamageMultiplier;
        public float? ChilledMoveSpeedMultiplier;
        public float? ChilledAttackSpeedMultiplier;
        public float? ChilledAttackDamageMultiplier;
        /// <summary>
        /// Here the difference between null and 0 matters, since the definition itself starts at 0:
        /// null keeps what is there, 0 sets it back.
        /// </summary>
        public float? HealingCurseMultiplier;
        public float? RevengeReflectedDamageMultiplier;
        /// <summary>
        /// On the scale of the definition's own value, which starts at 0.25.
        /// </summary>
        public float? VampirismConversionPercent;
        public float? FortitudeDamageMultiplier;
        public float? FortitudeDefenseMultiplier;
        public float? TrappedMoveSpeedMultiplier;
        public float? TrappedDamageMultiplier;
        public float? SpeedMoveSpeedMultiplier;
        public float? FrailtyDamageDealtMultiplier;
        public float? FrailtyDamageTakenMultiplier;

        /// <summary>
        /// Hands this mod to the helper, with the other arguments passed on unchanged.
        /// </summary>
        public void AutoAnalyze(
            ConfigHierarchyHelper helper,
            ConfigSourceSubsection parentSubsection,
            string name,
            bool deep,
            bool quiet,
            object? externality
        ) => helper.AutoAnalyzeSelf(parentSubsection, name, this, deep, quiet, externality);
    }

    /// <summary>
    /// Writes into this object, so whoever shares the definition sees the change; call Clone first
    /// where the unmodified values are still needed.
    /// </summary>
    public void Modify(IModdableDef.IModDef? modDef)
    {
        // Null, or a mod meant for another kind of definition, changes nothing and raises no
        // error.
        if (modDef is not ModDef mod)
            return;
        // A mod's value takes the place of the old one and is not multiplied with it: 2 with a mod
        // of 1.5 becomes 1.5, and with null stays 2. When several mods are applied in turn, the
        // last one that sets a value wins.
        EnragedDamageMultiplier = mod.EnragedDamageMultiplier ?? EnragedDamageMultiplier;
        EnragedAttackSpeedMultiplier = mod.EnragedAttackSpeedMultiplier ?? EnragedAttackSpeedMultiplier;
        SlowedMoveSpeedMultiplier = mod.SlowedMoveSpeedMultiplier ?? SlowedMoveSpeedMultiplier;
        DazedMoveSpeedMultiplier = mod.DazedMoveSpeedMultiplier ?? DazedMoveSpeedMultiplier;
        DazedAttackSpeedMultiplier = mod.DazedAttackSpeedMultiplier ?? DazedAttackSpeedMultiplier;
        VulnerableDamageMultiplier = mod.VulnerableDamageMultiplier ?? VulnerableDamageMultiplier;
        TauntedDamageMultiplier = mod.TauntedDamageMultiplier ?? TauntedDamageMultiplier;
        WeakenedDamageSubtraction = mod.WeakenedDamageSubtraction ?? WeakenedDamageSubtraction;
        WeakenedDamageMultiplier = mod.WeakenedDamageMultiplier ?? WeakenedDamageMultiplier;
        ChilledMoveSpeedMultiplier = mod.ChilledMoveSpeedMultiplier ?? ChilledMoveSpeedMultiplier;
        ChilledAttackSpeedMultiplier = mod.ChilledAttackSpeedMultiplier ?? ChilledAttackSpeedMultiplier;
        ChilledAttackDamageMultiplier = mod.ChilledAttackDamageMultiplier ?? ChilledAttackDamageMultiplier;
        HealingCurseMultiplier = mod.HealingCurseMultiplier ?? HealingCurseMultiplier;
        RevengeReflectedDamageMultiplier = mod.RevengeReflectedDamageMultiplier ?? RevengeReflectedDamageMultiplier;
        VampirismConversionPercent = mod.VampirismConversionPercent ?? VampirismConversionPercent;
        FortitudeDamageMultiplier = mod.FortitudeDamageMultiplier ?? FortitudeDamageMultiplier;
        FortitudeDefenseMultiplier = mod.FortitudeDefenseMultiplier ?? FortitudeDefenseMultiplier;
        // Starts at 0 in the definition, so a mod of 0.5 gives 0.5; scaling the old value would
        // have left it at 0.
        TrappedMoveSpeedMultiplier = mod.TrappedMoveSpeedMultiplier ?? TrappedMoveSpeedMultiplier;
        TrappedDamageMultiplier = mod.TrappedDamageMultiplier ?? TrappedDamageMultiplier;
        SpeedMoveSpeedMultiplier = mod.SpeedMoveSpeedMultiplier ?? SpeedMoveSpeedMultiplier;
        FrailtyDamageDealtMultiplier = mod.FrailtyDamageDealtMultiplier ?? FrailtyDamageDealtMultiplier;
        // A new strength needs a field in the definition, a nullable one in ModDef and a line
        // here. Without this line the mod's value is accepted but has no effect.
        FrailtyDamageTakenMultiplier = mod.FrailtyDamageTakenMultiplier ?? FrailtyDamageTakenMultiplier;
    }
}
