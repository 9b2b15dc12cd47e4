public static partial class CombatMaths
{
    /// <summary>The timed conditions of a character, one bit each, and the groups by which rules speak of them.</summary>
    [Flags]
    public enum SideEffectId : uint
    {
        /// <summary>
        /// Each condition needs a bit of its own; the next free one is 2097152. It must also be
        /// added by hand to Buffs or Debuffs, which together hold each single condition exactly
        /// once.
        /// </summary>
        None = 0,
        Vulnerable = 1,
        Dazed = 2,
        Frozen = 4,
        Enraged = 8,
        Protected = 16,
        Taunted = 32,
        Frightened = 64,
        Slowed = 128,
        Revenge = 256,
        Weakened = 512,
        Untargetable = 1024,
        Stunned = 2048,
        Chilled = 4096,
        HealingCurse = 8192,
        Vampirism = 16384,
        Fortitude = 32768,
        Trapped = 65536,
        HealDebuffs = 131072,
        SummonCurse = 262144,
        Speed = 524288,
        Frailty = 1048576,

        // Stunned stands apart: resistance does not shorten it.
        AffectedByMagicalResistance = Debuffs & ~Stunned,
        BlockingSideEffects = Frozen | Frightened | Stunned,
        /// <summary>
        /// This and CrowdControl are the same bits as BlockingSideEffects, so a change there
        /// changes all three.
        /// </summary>
        BlockSpecialAbility = BlockingSideEffects,
        CrowdControl = BlockingSideEffects,
        /// <summary>
        /// Narrower than BlockingSideEffects: Frightened is left out.
        /// </summary>
        BlockAttackRecovery = Frozen | Stunned,
        RemoveOnRecall = Taunted | Frightened,
        Buffs = Enraged | Protected | Revenge | Untargetable | Vampirism | Fortitude | HealDebuffs | Speed,
        /// <summary>
        /// AffectedByMagicalResistance is derived from this group, so a condition added here is
        /// also shortened by resistance unless it is excluded there.
        /// </summary>
        Debuffs =
            Vulnerable
            | Dazed
            | Frozen
            | Taunted
            | Frightened
            | Slowed
            | Weakened
            | Stunned
            | Chilled
            | HealingCurse
            | Trapped
            | SummonCurse
            | Frailty,
        AppliedBeforeDamage = SummonCurse,
    }
}
