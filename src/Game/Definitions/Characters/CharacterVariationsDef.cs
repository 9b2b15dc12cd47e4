/// <summary>Another form of a character, such as the beast that it turns into.</summary>
public sealed class CharacterVariationsDef
{
    /// <summary>"default" is the form in which the character comes.</summary>
    public string Id = "";

    // Names of poses that replace the usual ones.
    public string StandAnim = "";
    public string WalkAnim = "";
    public string AttackAnim = "";
    public string SpecialAnim = "";
    public string DeathAnim = "";
    public string CombatStandAnim = "";
    public string CombatRunAnim = "";

    /// <summary>The pose of the change into this form.</summary>
    public string TransformIn = "";

    public string TransformOut = "";
    public int Health;
    public float Defense;
    public float MagicalResistance;
    public float CriticalResistance;
    public float WalkSpeed = 100;
    public float RunSpeed;
    public float ChargeSpeed;
    public CharacterDef.HealthBarKind HealthBarType = CharacterDef.HealthBarKind.Normal;
    public float HealthBarOffsetY = 3;
    public Proto.AttackRangeType AttackRangeType;
    public float MaxAttackRange = -1;
    public float IdealAttackRange = -1;

    /// <summary>One of the character's actions.</summary>
    public string RegularAttackId = "RegularAttack";

    public SoundDef AwakeSound;
    public SoundDef TakeDamageSound;
    public SoundDef DeathSound;
    public CharacterDef.TargetableType TargetableSpecialAbilityType = CharacterDef.TargetableType.Position;

    public bool IsDefault() => Id == "default";
}
