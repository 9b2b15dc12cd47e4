using System.Text.Json.Serialization;

/// <summary>A kind of hero, enemy, summoned helper or building.</summary>
public partial class CharacterDef
{
    public string? deprecated_Id;
    public ArcheType ArcheType = ArcheType.Character;
    public float BaseSpecialPower;

    // World units a second. Who cannot run walks; who cannot walk stays.
    public float WalkSpeed = 100;
    public float RunSpeed;

    public AnimationDef? StandAnim;
    public AnimationDef? WalkAnim;
    public AnimationDef? AttackAnim;
    public AnimationDef? SpecialAnim;
    public AnimationDef? DeathAnim;
    public AnimationDef? CombatStandAnim;
    public AnimationDef? CombatRunAnim;

    /// <summary>Further poses, by their own names.</summary>
    public AnimationDef?[]? Animations;

    public float Scale = 1;
    public DynamicScaleDef? DynamicScaling;
    public float CenterOffsetX;
    public float CenterOffsetY;
    public float MirrorOffsetY;
    public float ShadowOffsetY;

    /// <summary>Everybody walks over it.</summary>
    public bool RenderOnGround;

    public bool RenderOnGroundAfterDeath = true;
    public CharacterSize Size = CharacterSize.Medium;

    /// <summary>The ground that something immovable blocks.</summary>
    public ShapeDef? DistanceFieldStamp;

    /// <summary>The body; a circle that fits the size where nothing is said.</summary>
    public ShapeDef? Shape;

    /// <summary>Where a player's finger finds the character; the body where nothing is said.</summary>
    public ShapeDef? UiArea;

    /// <summary>How much of the body friends bump into; negative: as is usual for the archetype.</summary>
    public float FriendlyCollisionSizeFraction = -1;

    public CollisionCategory CollisionCategory = CollisionCategory.Normal;
    public string Color = "#ffffff";
    public VfxRefDef AppearEffect;
    public VfxRefDef DeathEffect;

    /// <summary>Seconds.</summary>
    public float DeathEffectDelay;

    public VfxRefDef SpawnEffect;
    public HealthBarKind HealthBarType = HealthBarKind.Normal;
    public float HealthBarOffsetY = 3;
    public bool DisableHealthBar;
    public HeroFormationEntryDef? HeroFormation;
    public CharacterVariationsDef[] CharacterVariations = [];

    /// <summary>What everybody of this kind has, at level 1.</summary>
    public PassiveDef[] CustomPassiveBonuses = [];

    /// <summary>How hard the image shakes under a blow.</summary>
    public float HitImpactStrength = 10;

    /// <summary>Of pushes and pulls; 0 stands firm.</summary>
    public float KnockBackScale = 1;

    public CombatMaths.SideEffectId[]? SideEffectImmunities;

    public string Name = "";
    public string NameUppercase = "";
    public string NameUiId = "";
    public string Description = "";
    public string UltimatePowerName = "";
    public string UltimatePowerDescription = "";
    public HeroPortraitAdjustments HeroPortraitAdjustment;

    public AbilityDef? RegularAttack;
    public AbilityDef? SpecialAbility;
    public AbilityDef? OnDeathAbility;

    /// <summary>What staged fights, passives and other forms of the character call by name.</summary>
    public AbilityDef[]? Actions;

    /// <summary>One for each level of the special ability, from the first on.</summary>
    public SpecialAbilityLevelDef[]? SpecialAbilityUpgrades;

    public Proto.CharacterTrait[] Traits = [];
    public float ChargeIndicatorSize = 0.5f;
    public PowerDef? DeathPower;
    public PowerDef? ActivatePower;

    public Proto.AttackRangeType AttackRangeType;

    // World units. A negative ideal range means no preference.
    public float MaxAttackRange = -1;
    public float IdealAttackRange = -1;
    public float AggroRange;

    public AlertOthersOnType AlertOthersOn = AlertOthersOnType.Threat;

    // At level 1.
    public int Health;
    public float HealthDrainPercent;
    public float Defense;
    public float MagicalResistance;
    public float CriticalResistance;

    public float RangedDamageMultiplier = 1;
    public ProjectileDef[]? Projectiles;

    /// <summary>Fights from where it stands.</summary>
    public bool OnlyPerformAttacks;

    public PriorityType PriorityTargetingType;
    public bool RemoveStampedTilesWhenDead;
    public bool RemoveCharacterOnDeath = true;
    public float ReflectedSelfDmgPct;
    public CombatMaths.RangeCategory AttackRangeCategory = CombatMaths.RangeCategory.Medium;
    public CombatMaths.RangeCategory AttackRangeIdealCategory;

    /// <summary>A second. What the special ability takes is the capacity.</summary>
    public float ChargeSpeed;

    public float InitialChargeFraction;
    public float ChargeCapacity = 1;
    public HarvestReceiverDef[]? HarvestReceivers;
    public RandomPowerTriggerDef[]? RandomPowerTriggerDefs;
    public string[]? AdditionalRegularAttacks;
    public VisualTweaksDef[]? VisualTweaks;
    public SpawnCharacterOffsetDef? SpawnCharacterOffsetDef;
    public EvolveDef? EvolveOnDeath;

    /// <summary>Hovers around its target and teleports in place of walking.</summary>
    public bool CanTeleport;

    // Seconds.
    public float TeleportRecoveryTime;
    public float TeleportAttackingTime;

    public AbilityDef? TeleportAbility;
    public float TeleportHealthRecoveryPercent;
    public VfxRefDef GhostEffect;
    public SoundDef AwakeSound;
    public SoundDef TakeDamageSound;
    public SoundDef DeathSound;
    public TargetableType TargetableSpecialAbilityType = TargetableType.Position;

    /// <summary>The name of the type; the names of its effects and projectiles begin with it.</summary>
    public string CharTypeId = "not set";

    /// <summary>All poses. Built once, when the definition has been read.</summary>
    [JsonIgnore]
    public Dictionary<CharacterGo.AnimationId, AnimationDef>? AnimationTable;

    public bool HasTraits(Proto.CharacterTrait[] traits)
    {
        foreach (var trait in traits)
        {
            if (!Traits.Contains(trait))
                return false;
        }
        return true;
    }

    public AbilityDef? GetAction(string actionId)
    {
        foreach (var action in Actions ?? [])
        {
            if (action.Id == actionId)
                return action;
        }
        return null;
    }
}
