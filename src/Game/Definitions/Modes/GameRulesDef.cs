/// <summary>Charge, mana and damage rules. Charges are fractions of a full charge.</summary>
public sealed class GameRulesDef : IModdableDef, IConfigHierarchyHelpable
{
    /// <summary>
    /// Overrides for single values. Null leaves a value as it is, while 0 is a real override: an
    /// InitialMana of 0 takes away the mana that the rules would give at the start.
    /// </summary>
    public sealed class ModDef : IModdableDef.IModDef, IConfigHierarchyHelpable
    {
        public float? HeroMaxHealthMultiplier;
        public float? InitialHeroCharge;
        public float? HeroChargePerAttack;
        public float? HeroChargePerHit;
        public float? HeroChargeRateMultiplier;
        public float? InitialMana;
        public float? ManaGenerationSpeed;
        public float? SpellDamageToBuildingsMultiplier;
        public float? SpellDamageMultiplier;
        public float? ArmorDrainRate;

        public void AutoAnalyze(
            ConfigHierarchyHelper helper,
            ConfigSourceSubsection parentSubsection,
            string name,
            bool deep,
            bool quiet,
            object? externality
        ) => helper.AutoAnalyzeSelf(parentSubsection, name, this, deep, quiet, externality);
    }

    public float HeroMaxHealthMultiplier = 1;
    public float InitialHeroCharge;
    /// <summary>
    /// At 0.2, five attacks add up to a full charge; at 0.06, it takes 17 hits.
    /// </summary>
    public float HeroChargePerAttack = 0.2f;
    public float HeroChargePerHit = 0.06f;
    public float HeroChargeRateMultiplier = 1;
    public float InitialMana;

    /// <summary>Mana per second.</summary>
    public float ManaGenerationSpeed = 0.25f;
    public float SpellDamageToBuildingsMultiplier = 1;
    public float SpellDamageMultiplier = 1;

    /// <summary>Armour lost per second.</summary>
    public float ArmorDrainRate = 10;

    /// <summary>
    /// A shallow copy is enough while the fields are plain numbers. A field of a reference type
    /// would be shared between the copy and its source.
    /// </summary>
    public IModdableDef Clone() => (GameRulesDef)MemberwiseClone();

    /// <summary>
    /// Changes this object in place, so rules that others share must be cloned first, as
    /// GenericModeDef does. Values are replaced and not multiplied: a HeroChargePerAttack of 0.2
    /// with a mod of 0.1 becomes 0.1, and applying the same mod twice changes nothing more.
    /// </summary>
    public void Modify(IModdableDef.IModDef? mod)
    {
        // Null and mods of another type are passed over without an error.
        if (mod is not ModDef mods)
            return;
        // A new rule that levels may override needs a nullable field in ModDef and a line here, or
        // its override is ignored.
        HeroMaxHealthMultiplier = mods.HeroMaxHealthMultiplier ?? HeroMaxHealthMultiplier;
        InitialHeroCharge = mods.InitialHeroCharge ?? InitialHeroCharge;
        HeroChargePerAttack = mods.HeroChargePerAttack ?? HeroChargePerAttack;
        HeroChargePerHit = mods.HeroChargePerHit ?? HeroChargePerHit;
        HeroChargeRateMultiplier = mods.HeroChargeRateMultiplier ?? HeroChargeRateMultiplier;
        InitialMana = mods.InitialMana ?? InitialMana;
        ManaGenerationSpeed = mods.ManaGenerationSpeed ?? ManaGenerationSpeed;
        SpellDamageToBuildingsMultiplier = mods.SpellDamageToBuildingsMultiplier ?? SpellDamageToBuildingsMultiplier;
        SpellDamageMultiplier = mods.SpellDamageMultiplier ?? SpellDamageMultiplier;
        ArmorDrainRate = mods.ArmorDrainRate ?? ArmorDrainRate;
    }

    public void AutoAnalyze(
        ConfigHierarchyHelper helper,
        ConfigSourceSubsection parentSubsection,
        string name,
        bool deep,
        bool quiet,
        object? externality
    ) => helper.AutoAnalyzeSelf(parentSubsection, name, this, deep, quiet, externality);
}
