public sealed partial class PassiveDef
{
    /// <summary>What the squad must look like for the passive to work.</summary>
    [Flags]
    public enum EnableType
    {
        /// <summary>
        /// Matches no bit, so it must be compared by equality; HasFlag(Never) would be true for
        /// every value.
        /// </summary>
        Never = 0,
        Always = 1,
        Leader = 2,
        HeroAttackTypeMatch = 4,
        HeroRoleMatch = 8,
        HeroElementMatch = 16,
        IsOnlyTank = 32,
        IsOnlyDamage = 64,
        IsOnlySupport = 128,
        IsOnlyHealer = 256,
        /// <summary>
        /// A mask for testing groups: 4 + 8 + 16 = 28. It is no condition by itself:
        /// GetSquadStatBonuses accepts single flags only and throws for combinations.
        /// </summary>
        CountingMatchesType = HeroAttackTypeMatch | HeroRoleMatch | HeroElementMatch,
        /// <summary>
        /// Also a mask: 32 + 64 + 128 + 256 = 480.
        /// </summary>
        CompositionType = IsOnlyTank | IsOnlyDamage | IsOnlySupport | IsOnlyHealer,
        OwnerRequirementType = Leader,
    }

    public enum TriggerType
    {
        /// <summary>
        /// The value of a passive whose definition names no trigger, since the Trigger field has no
        /// other default.
        /// </summary>
        Never = 0,
        Creation = 1,
        AnyHeroKilledSomeone = 2,
        AnyOnHeroTeamKilledSomeone = 3,
        AnyHeroPerformedCriticalHit = 4,
        TakeDamageWhenCrossedThreshold = 5,
        TakeDamageWhenCrossedAndStayBelowThreshold = 6,
        TakeDamageWhenBelowThreshold = 7,
        TakeDamagePercentage = 8,
        TakeDamageSpecialAbility = 9,
        TakeDamageDebuffed = 10,
        TakeDamageRegularAttackSameTarget = 11,
        EnemyDebuffed = 12,
        DebuffReceived = 13,
        BuffReceived = 14,
        AnotherHeroBuffed = 15,
        HealedByAtLeast = 16,
        HeroHealedFromSpecialAbility = 17,
        HeroKilledSomeoneBySpecialAbility = 18,
        HeroPerformedCriticalHit = 19,
        SquadCreation = 20,
        ContinuousWhileTeamHeroHPBelow = 21,
        HeroKilledSomeoneByRegularAttack = 22,
        TakeDamagePercentageFromSummon = 23,
    }

    public enum EffectType
    {
        /// <summary>
        /// Likewise the default of the Effect field.
        /// </summary>
        None = 0,
        ResolvePower = 1,
        FreePassiveAbility = 2,
        FreeRegular = 3,
        FreeSpecial = 4,
        GainStats = 5,
        GainSpecialAbilityStats = 6,
        OverrideSpecialAbility = 7,
        ForceSpecial = 8,
        ForceSpecialAndResolvePower = 9,
        ForcePassiveAbility = 10,
        ForceGenericAction = 11,
    }

    public enum AppliesTo
    {
        /// <summary>
        /// Zero means the owner here, unlike in the enums above, where it means nothing happens. A
        /// field that should start without a character must therefore be set to None explicitly, as
        /// EffectPosition and VfxAppliesTo are.
        /// </summary>
        Owner = 0,
        TriggerSource = 1,
        TriggerTarget = 2,
        CurrentTarget = 3,
        Squad = 4,
        None = 5,
    }
}
