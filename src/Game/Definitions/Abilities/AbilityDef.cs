using System.Text.Json.Serialization;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

/// <summary>
/// What a character does when it attacks. One of the kinds at the end decides how; should there be several, the first counts
/// and the others only add their powers.
/// </summary>
public sealed partial class AbilityDef : IModdableDef
{
    [Flags]
    public enum AbilityTags : uint
    {
        None = 0,

        /// <summary>A trapped character can't use such an ability.</summary>
        MovesUser = 1,
    }

    public string Id = "";

    /// <summary>The entry of the title among the texts.</summary>
    public string DisplayName = "";

    /// <summary>The name of a pose.</summary>
    public string Pose = "Attack";

    public bool DisplayChargeProgress;

    // Seconds from the start to the blow, and from the blow to the next attack.
    public float PowerTime = 0.5f;
    public float RecoveryTime;

    public bool AddsCharge = true;
    public AbilityTags[]? AdditionalTags;

    /// <summary>Grows to the size of the ability's area.</summary>
    public VfxRefDef AbilityEffect;

    /// <summary>Seconds in which a character without a player charges by itself; negative: never.</summary>
    public float TimeToFillUpCharge = -1;

    public float AnimMoveStartDelay;
    public float AnimMoveEndDelay;
    public bool DoSpecialCountdown;

    public CloseCombatAbilityDef? CloseCombat;
    public RangedAbilityDef? RangedCombat;
    public IncantationAbilityDef? Incantation;
    public SuicideAbilityDef? Suicide;
    public GoldenFistAbilityDef? GoldenFist;
    public ChargeAbilityDef? Charge;
    public ChargeChainAbilityDef? ChargeChain;
    public BeamAbilityDef? Beam;
    public TargetedBeamAbilityDef? TargetedBeam;
    public LineAttackAbilityDef? LineAttack;
    public CastMagicAbilityDef? CastMagic;
    public TransformAbilityDef? Transform;
    public JumpAttackAbilityDef? JumpAttack;
    public MoveAttackAbilityDef? MoveAttack;
    public TeleportAttackAbilityDef? TeleportAttack;

    public TriggeredActComponentDef[]? Triggers;
    public CombatMaths.AreaShape AreaShape;
    public CombatMaths.SpreadCategory AreaSpread = CombatMaths.SpreadCategory.Medium;
    public CombatMaths.RangeCategory RangeOverride;

    /// <summary>World units; replaces the character's range when above 0.</summary>
    public float AttackRangeOverride = -1;

    public AimAssistDef[]? AimAssist;
    public AimFilterDef? AimFilters;
    public CatchAreaDef? CatchAreaOverrideForAiming;
    public TargetFilterDef? TargetFilters;
    public TargetProcessingDef? TargetProcessing;
    public bool ShowTargetPreview;
    public float[]? FlatRecoveryTime;

    private LocalizedKey? _localizedName;

    [JsonIgnore]
    public LocalizedKey LocalizedName =>
        _localizedName ??=
            DisplayName.Length == 0
                ? LocalizationEntries.EMPTY
                : new LocalizedKey(LocalizationGlobals.LOC_METAGAME_TEXTS, DisplayName, null);

    public IEnumerable<IAbilityDefSpecialisation> GetAllSpecializations()
    {
        foreach (var kind in AbilityKind.All)
        {
            if (kind.Get(this) is { } found)
                yield return found;
        }
    }

    public void SetSpecialization(IAbilityDefSpecialisation? specialisation) =>
        AbilityKind.Find(specialisation)?.Set(this, (AbilityKindDef)specialisation!);

    public PowerDef? GetPowerDef() => First().GetPowerDef();

    public IEnumerable<PowerDef?> GetAllPowerDefs() => GetAllSpecializations().SelectMany(kind => kind.GetAllPowerDefs());

    public AimedPowerDef[]? GetAimedPowerDefs()
    {
        foreach (var kind in GetAllSpecializations())
        {
            if (kind.GetAimedPowerDefs() is { Length: > 0 } powers)
                return powers;
        }
        return null;
    }

    public CatchArea GetCatchArea() => First().GetCatchArea();

    public AbilityTags GetAbilityTags()
    {
        var tags = AbilityTags.None;
        foreach (var tag in AdditionalTags ?? [])
            tags |= tag;
        foreach (var kind in GetAllSpecializations())
            tags |= kind.GetAbilityTags();
        return tags;
    }

    public bool SnapToTarget() =>
        AimFilters is not null
        && (
            AimFilters.ManualAimSnap != AimFilterDef.ManualAimSnapType.Off
            || AimFilters.TargetRestrictions == AimFilterDef.AimTargetRestrictions.MustHaveTarget
        );

    public bool AllowManualAimPositionInInvalidAreas() =>
        AimFilters?.AimUsage is AimFilterDef.AimUsageModifier.AsAimDirection or AimFilterDef.AimUsageModifier.ScaleCatchArea;

    public AbilityDef Clone() => (AbilityDef)MemberwiseClone();

    IModdableDef IModdableDef.Clone() => Clone();

    // Acts read the power on every hit, so no enumerator is allocated here.
    private AbilityKindDef First()
    {
        foreach (var kind in AbilityKind.All)
        {
            if (kind.Get(this) is { } found)
                return found;
        }
        throw new NotImplementedException($"The ability '{Id}' is of no kind");
    }
}
