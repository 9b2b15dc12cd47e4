/*
 * Names the stats, area sizes, attack types and side effects of combat, with entries from the
 * meta-game table. Each map is read by the GetLocalizedKey overload for its enum, through Find, so
 * a value without a row gives the EMPTY key and no error. Nothing is built from enum names here: a
 * new enum member has no text until it gets a row. The keys carry no numbers; a caller that needs
 * placeholders filled makes its own key with CopyWithArguments, because the stored ones are
 * shared.
 */
using static CombatMaths;
using static StatsOutputTools.StatsOutputData;

public static partial class LocalizationGlobals
{
    /// <summary>
    /// Several stats share one entry on purpose of display: Damage and DamageAbs both read
    /// "sts:damage", and CriticalDamage, CriticalDamagePct and CriticalDamageAbs all read
    /// "sts:critical_damage". The map therefore cannot be turned round to find a stat from its
    /// entry, and rewording one text changes each stat that uses it. Entries may also differ from
    /// the enum name, as Dps reads "sts:damage_per_second" and KnockBackDist reads
    /// "sts:knock_back". None has a row, so it gives "sts:no_stat" and not the EMPTY key. Writing a
    /// stat twice would not throw: with this initialiser syntax the later row replaces the earlier
    /// one.
    /// </summary>
    private static readonly Dictionary<StatType, LocalizedKey> StatsTypeToLocalizedKeysMap = new()
    {
        [StatType.None] = MetaGame("sts:no_stat"),
        [StatType.Level] = MetaGame("sts:level"),
        [StatType.Dps] = MetaGame("sts:damage_per_second"),
        [StatType.Health] = MetaGame("sts:health"),
        [StatType.Damage] = MetaGame("sts:damage"),
        [StatType.Healing] = MetaGame("sts:healing"),
        [StatType.MaxHealing] = MetaGame("sts:max_healing"),
        [StatType.DamageType] = MetaGame("sts:damage_type"),
        [StatType.Radius] = MetaGame("sts:radius"),
        [StatType.Protection] = MetaGame("sts:protection"),
        [StatType.Defense] = MetaGame("sts:defense"),
        [StatType.Angle] = MetaGame("sts:angle"),
        [StatType.Targets] = MetaGame("sts:targets"),
        [StatType.Target] = MetaGame("sts:target"),
        [StatType.Shots] = MetaGame("sts:shots"),
        [StatType.Jumps] = MetaGame("sts:jumps"),
        [StatType.SummonCount] = MetaGame("sts:summon_count"),
        [StatType.SummonDuration] = MetaGame("sts:summon_duration"),
        [StatType.Hps] = MetaGame("sts:health_per_second"),
        [StatType.Duration] = MetaGame("sts:duration"),
        [StatType.DamagePerHit] = MetaGame("sts:damage_per_hit"),
        [StatType.AttackSpeed] = MetaGame("sts:attack_speed"),
        [StatType.ChargeGain] = MetaGame("sts:charge_gain"),
        [StatType.ChargeGainPerSecond] = MetaGame("sts:charge_gain_per_second"),
        [StatType.SideEffect] = MetaGame("sts:side_effect"),
        [StatType.SideEffectMinTime] = MetaGame("sts:side_effect_min_time"),
        [StatType.Title] = MetaGame("sts:title"),
        [StatType.DamageAbs] = MetaGame("sts:damage"),
        [StatType.HealingAbs] = MetaGame("sts:healing"),
        [StatType.DefenseAbs] = MetaGame("sts:defense"),
        [StatType.ProtectionAbs] = MetaGame("sts:protection"),
        [StatType.HealthAbs] = MetaGame("sts:health"),
        [StatType.CriticalDamage] = MetaGame("sts:critical_damage"),
        [StatType.CriticalHealing] = MetaGame("sts:critical_healing"),
        [StatType.CriticalDamagePct] = MetaGame("sts:critical_damage"),
        [StatType.CriticalHealingPct] = MetaGame("sts:critical_healing"),
        [StatType.CriticalChance] = MetaGame("sts:critical_chance"),
        [StatType.CriticalDamageAbs] = MetaGame("sts:critical_damage"),
        [StatType.CriticalHealingAbs] = MetaGame("sts:critical_healing"),
        [StatType.CriticalChanceAbs] = MetaGame("sts:critical_chance"),
        [StatType.CriticalResistance] = MetaGame("sts:critical_hit_resist"),
        [StatType.AreaIncrease] = MetaGame("sts:area_increase"),
        [StatType.ChargeRate] = MetaGame("sts:charge_rate"),
        [StatType.ChargeTime] = MetaGame("sts:charge_time"),
        [StatType.OnCriticalHit] = MetaGame("sts:on_critical_hit"),
        [StatType.RandomPowerTrigger] = MetaGame("sts:random_power_trigger"),
        [StatType.KnockBackDist] = MetaGame("sts:knock_back"),
        [StatType.SummonLevel] = MetaGame("sts:level"),
        [StatType.Armor] = MetaGame("sts:armor"),
    };

    /// <summary>
    /// Turns a size category into words, so the text shows a name and not a measured radius.
    /// VeryLarge and ExtraLarge, like Tiny and ExtraTiny, are separate categories with separate
    /// entries. SingleTarget shares the "sts:radius_" prefix although its text names no size. The
    /// rows follow no order of size, so do not compare categories by their position here.
    /// </summary>
    private static readonly Dictionary<AreaCategory, LocalizedKey> AreaCategoryToLocalizedKeyMap = new()
    {
        [AreaCategory.Medium] = MetaGame("sts:radius_medium"),
        [AreaCategory.Huge] = MetaGame("sts:radius_huge"),
        [AreaCategory.Tiny] = MetaGame("sts:radius_tiny"),
        [AreaCategory.Large] = MetaGame("sts:radius_large"),
        [AreaCategory.Small] = MetaGame("sts:radius_small"),
        [AreaCategory.Extreme] = MetaGame("sts:radius_extreme"),
        [AreaCategory.Gigantic] = MetaGame("sts:radius_gigantic"),
        [AreaCategory.VeryLarge] = MetaGame("sts:radius_very_large"),
        [AreaCategory.ExtraLarge] = MetaGame("sts:radius_extra_large"),
        [AreaCategory.ExtraSmall] = MetaGame("sts:radius_extra_small"),
        [AreaCategory.ExtraTiny] = MetaGame("sts:radius_extra_tiny"),
        [AreaCategory.MediumSmall] = MetaGame("sts:radius_medium_small"),
        [AreaCategory.SingleTarget] = MetaGame("sts:radius_single_target"),
    };

    /// <summary>
    /// These entries start with "misc:", not "sts:" as in the other maps of this group. The prefix
    /// belongs to the entry name; the table is still the meta-game one.
    /// </summary>
    private static readonly Dictionary<AttackType, LocalizedKey> AttackTypeToLocalizedKeyMap = new()
    {
        [AttackType.Normal] = MetaGame("misc:attack_normal"),
        [AttackType.Magical] = MetaGame("misc:attack_magical"),
        [AttackType.Psychic] = MetaGame("misc:attack_psychic"),
    };

    /// <summary>
    /// The "se_" after the prefix keeps effects apart from stats in the same table. The row's
    /// string, not the enum name, decides which entry is read, so renaming an enum member leaves
    /// its text unchanged, while changing the string needs the same change in the table.
    /// </summary>
    private static readonly Dictionary<SideEffectId, LocalizedKey> SideEffectToLocalizedKeyMap = new()
    {
        [SideEffectId.Vulnerable] = MetaGame("sts:se_vulnerable"),
        [SideEffectId.Dazed] = MetaGame("sts:se_dazed"),
        [SideEffectId.Frozen] = MetaGame("sts:se_frozen"),
        [SideEffectId.Enraged] = MetaGame("sts:se_enraged"),
        [SideEffectId.Protected] = MetaGame("sts:se_protected"),
        [SideEffectId.Taunted] = MetaGame("sts:se_taunted"),
        [SideEffectId.Frightened] = MetaGame("sts:se_frightened"),
        [SideEffectId.Slowed] = MetaGame("sts:se_slowed"),
        [SideEffectId.Revenge] = MetaGame("sts:se_revenge"),
        [SideEffectId.Weakened] = MetaGame("sts:se_ueakened"),
        [SideEffectId.Untargetable] = MetaGame("sts:se_untargetable"),
        [SideEffectId.Stunned] = MetaGame("sts:se_stunned"),
        [SideEffectId.Chilled] = MetaGame("sts:se_chilled"),
        [SideEffectId.HealingCurse] = MetaGame("sts:se_healing_curse"),
        [SideEffectId.Vampirism] = MetaGame("sts:se_ampirism"),
        [SideEffectId.Fortitude] = MetaGame("sts:se_fortitude"),
        [SideEffectId.Trapped] = MetaGame("sts:se_trapped"),
        [SideEffectId.HealDebuffs] = MetaGame("sts:se_heal_debuffs"),
        [SideEffectId.SummonCurse] = MetaGame("sts:se_summon_curse"),
        [SideEffectId.Speed] = MetaGame("sts:se_speed"),
        [SideEffectId.Frailty] = MetaGame("sts:se_frailty"),
    };
}
