/*
 * Holds a sparse set of changes, in which a field left at its initial value changes nothing.
 * AbilityBuilder collects such mods and AbilityDef.Modify applies them in turn, so for replaced
 * fields the last mod that sets one wins.
 */
using static DefMod;

/// <summary>What a level or an upgrade changes about an ability.</summary>
public sealed class AbilityModDef : IModdableDef.IModDef
{
    public string Pose = "";
    public float PowerTime = UnsetFloat;
    /// <summary>
    /// Unset is the largest float rather than 0 or -1, so a mod can also set -1 and give the
    /// character its own range back.
    /// </summary>
    public float AttackRangeOverride = UnsetFloat;
    public CloseCombatAbilityDef.ModDef? CloseCombat;
    public RangedAbilityDef.ModDef? RangedCombat;
    public IncantationAbilityDef.ModDef? Incantation;
    public SuicideAbilityDef.ModDef? Suicide;
    public GoldenFistAbilityDef.ModDef? GoldenFist;
    public ChargeAbilityDef.ModDef? Charge;
    public ChargeChainAbilityDef.ModDef? ChargeChain;
    public BeamAbilityDef.ModDef? Beam;
    public TargetedBeamAbilityDef.ModDef? TargetedBeam;
    public LineAttackAbilityDef.ModDef? LineAttack;
    public CastMagicAbilityDef.ModDef? CastMagic;
    public TransformAbilityDef.ModDef? Transform;
    public JumpAttackAbilityDef.ModDef? JumpAttack;
    public MoveAttackAbilityDef.ModDef? MoveAttack;
    public TeleportAttackAbilityDef.ModDef? TeleportAttack;
    /// <summary>
    /// Appended to the ability's triggers, unlike the arrays below, which replace theirs.
    /// </summary>
    public TriggeredActComponentDef[]? AdditionalTriggers;
    public AimAssistDef[]? AimAssist;
    public AimFilterDef? AimFilters;
    public CatchAreaDef? CatchAreaOverrideForAiming;
    public TargetFilterDef? TargetFilters;
    public TargetProcessingDef? TargetProcessing;

    /// <summary>
    /// Null either when the argument matches no kind or when this mod has nothing for that kind;
    /// ModifyKinds treats both alike.
    /// </summary>
    public IModdableDef.IModDef? GetModForSpecialization(IAbilityDefSpecialisation? specialisation) =>
        AbilityKind.Find(specialisation)?.GetMod(this);
}
