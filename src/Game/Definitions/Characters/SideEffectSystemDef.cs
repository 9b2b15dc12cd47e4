/// <summary>How strong the side effects are under the rules of a battle.</summary>
public sealed partial class SideEffectSystemDef : IModdableDef, IConfigHierarchyHelpable
{
    /// <summary>
    /// These starting values hold until the definition's data or a mod replaces them. For a
    /// multiplier, 1 is the neutral value.
    /// </summary>
    public float EnragedDamageMultiplier = 2;
    public float EnragedAttackSpeedMultiplier = 2;
    public float SlowedMoveSpeedMultiplier = 0.3f;
    public float DazedMoveSpeedMultiplier = 0.5f;
    public float DazedAttackSpeedMultiplier = 0.5f;
    public float VulnerableDamageMultiplier = 1.5f;
    public float TauntedDamageMultiplier = 0.5f;
    public float WeakenedDamageSubtraction = 5;
    public float WeakenedDamageMultiplier = 0.8f;
    public float ChilledMoveSpeedMultiplier = 0.5f;
    public float ChilledAttackSpeedMultiplier = 1;
    public float ChilledAttackDamageMultiplier = 0.8f;
    /// <summary>
    /// Without an initial value this is 0, not the neutral 1.
    /// </summary>
    public float HealingCurseMultiplier;
    public float RevengeReflectedDamageMultiplier = 1;
    public float VampirismConversionPercent = 0.25f;
    public float FortitudeDamageMultiplier = 1.2f;
    public float FortitudeDefenseMultiplier = 1.2f;
    /// <summary>
    /// Also starts at 0, unlike the other move speed multipliers, which start above it.
    /// </summary>
    public float TrappedMoveSpeedMultiplier;
    public float TrappedDamageMultiplier = 1.1f;
    public float SpeedMoveSpeedMultiplier = 1;
    public float FrailtyDamageDealtMultiplier = 1;
    public float FrailtyDamageTakenMultiplier = 1;

    /// <summary>
    /// A shallow copy is enough while all fields are plain numbers: Modify on the copy leaves this
    /// object alone. A field that holds a reference would be shared between the two.
    /// </summary>
    public SideEffectSystemDef Clone() => (SideEffectSystemDef)MemberwiseClone();

    /// <summary>
    /// For callers that know only the interface; it returns the same copy as the typed Clone.
    /// </summary>
    IModdableDef IModdableDef.Clone() => Clone();

    public void AutoAnalyze(
        ConfigHierarchyHelper helper,
        ConfigSourceSubsection parentSubsection,
        string name,
        bool deep,
        bool quiet,
        object? externality
    ) => helper.AutoAnalyzeSelf(parentSubsection, name, this, deep, quiet, externality);
}
