/*
 * Picks between a character's own values and those of the form it is in. Each getter asks Other
 * for a form that really differs and falls back to the definition's field when there is none. The
 * choice hangs on the form, not on whether the form set that number or enum.
 */
using Proto;

// What differs between the forms of a character. Without a form, or in the default one, the definition's own values hold.
public partial class CharacterDef
{
    public float GetWalkSpeed(CharacterVariationsDef? variation) => Other(variation)?.WalkSpeed ?? WalkSpeed;

    /// <summary>
    /// A form that leaves RunSpeed out has 0, and that 0 wins: with 200 on the character, the form
    /// still gets 0.
    /// </summary>
    public float GetRunSpeed(CharacterVariationsDef? variation) => Other(variation)?.RunSpeed ?? RunSpeed;

    public HealthBarKind GetHealthBarType(CharacterVariationsDef? variation) => Other(variation)?.HealthBarType ?? HealthBarType;

    public float GetHealthBarOffsetY(CharacterVariationsDef? variation) => Other(variation)?.HealthBarOffsetY ?? HealthBarOffsetY;

    public AttackRangeType GetAttackRangeType(CharacterVariationsDef? variation) => Other(variation)?.AttackRangeType ?? AttackRangeType;

    /// <summary>
    /// The -1 that a form starts with also replaces the character's range.
    /// </summary>
    public float GetMaxAttackRange(CharacterVariationsDef? variation) => Other(variation)?.MaxAttackRange ?? MaxAttackRange;

    public float GetIdealAttackRange(CharacterVariationsDef? variation) => Other(variation)?.IdealAttackRange ?? IdealAttackRange;

    public float GetChargeSpeed(CharacterVariationsDef? variation) => Other(variation)?.ChargeSpeed ?? ChargeSpeed;

    public SoundDef GetAwakeSound(CharacterVariationsDef? variation) => Other(variation)?.AwakeSound ?? AwakeSound;

    public SoundDef GetTakeDamageSound(CharacterVariationsDef? variation) => Other(variation)?.TakeDamageSound ?? TakeDamageSound;

    public SoundDef GetDeathSound(CharacterVariationsDef? variation) => Other(variation)?.DeathSound ?? DeathSound;

    public TargetableType GetTargetableSpecialAbilityType(CharacterVariationsDef? variation) =>
        Other(variation)?.TargetableSpecialAbilityType ?? TargetableSpecialAbilityType;

    /// <summary>
    /// For null the comparison yields null == false, which is false, so the result is null. An Id
    /// of "default" gives null too; any other Id, even an empty one, counts as a different form.
    /// </summary>
    private static CharacterVariationsDef? Other(CharacterVariationsDef? variation) => variation?.IsDefault() == false ? variation : null;
}
