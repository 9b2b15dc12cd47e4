using static CombatMaths;

/// <summary>
/// What an ability, a spell or a passive does to one target. Values called scaled grow with the level of the source; the
/// direct ones are added as they stand.
/// </summary>
public sealed partial class PowerDef : IModdableDef
{
    public AttackType TypeOfAttack;
    public bool RespectDefense = true;
    public Combat.PowerTags[]? AdditionalPowerTags;

    /// <summary>Scaled.</summary>
    public float BaseDamage;

    /// <summary>Replaces the damage where the source hits itself. Scaled.</summary>
    public float BaseSelfDamage;

    public float CriticalRate;

    /// <summary>A share of the damage.</summary>
    public float CriticalDamage;

    /// <summary>Without it the power never rolls for a critical hit.</summary>
    public bool CanLandCriticalHit;

    /// <summary>No defence lowers it.</summary>
    public float DirectDamage;

    public float DamageConvPct;

    /// <summary>Scaled.</summary>
    public float Healing;

    public float DirectHealing;
    public float CriticalHealing;

    /// <summary>Scaled.</summary>
    public float Armor;

    /// <summary>Scaled.</summary>
    public float ChargeGain;

    public float DirectChargeGain;
    public float KnockBackDistance;
    public float KnockBackSpeed;
    public bool CanKnockBackElevated = true;
    public DirectionType KnockBackDirection;

    /// <summary>Pulls the target when nothing knocks it back.</summary>
    public PullPowerDef? PullPower;

    // The power's own side effect has the fields of a SideEffectDef.
    public SideEffectId SideEffectId;
    public float SideEffectTimer;
    public float SideEffectLevelTimeMultiplier = -1;
    public int SideEffectLevelAdd;
    public float SideEffectMinTime;
    public SideEffectParamsDef? SideEffectParams;
    public bool RespectResistance = true;
    public bool ForceRespectResistance;
    public bool RespectArchetype = true;

    public SideEffectDef[]? SideEffects;
    public SummonDef? Summon;
    public SpellConditions SpellConditions;

    /// <summary>A spell that the source casts when the power resolves.</summary>
    public Proto.SpellTypeId SpellId;

    public string[]? SpellModIds;
    public HarvesterDef? Harvest;
    public ScaleDef? Scaling;

    /// <summary>Hits all characters in a circle around the aim instead of one target.</summary>
    public bool IsAoe;

    /// <summary>The size of that circle.</summary>
    public AreaCategory RangeFilter;

    public PowerDef Clone() => (PowerDef)MemberwiseClone();

    IModdableDef IModdableDef.Clone() => Clone();

    /// <summary>The power's own side effect in the form of the further ones.</summary>
    public SideEffectDef ConvertBaseSideEffect() =>
        new()
        {
            SideEffectId = SideEffectId,
            SideEffectTimer = SideEffectTimer,
            SideEffectLevelTimeMultiplier = SideEffectLevelTimeMultiplier,
            SideEffectLevelAdd = SideEffectLevelAdd,
            SideEffectMinTime = SideEffectMinTime,
            SideEffectParams = SideEffectParams,
            RespectResistance = RespectResistance,
            ForceRespectResistance = ForceRespectResistance,
            RespectArchetype = RespectArchetype,
        };
}
