/*
 * Calculates damage and healing from a power, its source, its target and the game modifiers, and
 * derives a few figures for targeting, effect durations and debugging. Each damage stage takes a
 * DamageStruct by value and returns the changed one, so a caller can keep an earlier stage, as
 * Combat does for reflection. The order matters, because each scale reaches only the parts filled
 * in before it. The overload that takes a power runs all stages in one call. Nothing here holds
 * state.
 */
using System.Globalization;
using DamageStruct = Combat.DamageStruct;
using ModifierType = Proto.CombatModifier.Types.CombatModifierType;
using PowerTags = Combat.PowerTags;

// The damage chain: base damage (the attacker's side), damage dealt (defence and global scales), damage received (last stand).
public static partial class CombatMaths
{
    public static DamageStruct CalculateBaseDamage(
        GameModifiers mods,
        CharacterGo? source,
        int sourceLevel,
        CharacterGo target,
        PowerDef power,
        PowerTags powerTags
    )
    {
        var damage = new DamageStruct { DamageType = power.TypeOfAttack };
        // Returns zero attack and critical damage but keeps the type, which the defence lookup of
        // the next stage needs.
        if (target.SideEffectComponent.HasSideEffect(SideEffectId.Protected))
            return damage;

        var attack = AttackValue(source, sourceLevel, target, power, powerTags);
        if ((powerTags & PowerTags.PlayerSpell) != 0)
        {
            // Both spell multipliers stack on a building: 100 at 0.5 and 0.4 becomes 20.
            attack *= mods.GameRules.SpellDamageMultiplier;
            if (target.ArcheType == ArcheType.Building)
                attack *= mods.GameRules.SpellDamageToBuildingsMultiplier;
        }
        damage.AttackDamage = attack;
        if (!Exists(source))
            return damage;

        if (source.SideEffectComponent.HasSideEffect(SideEffectId.Taunted))
            damage.AttackDamage *= mods.SideEffects.TauntedDamageMultiplier;
        // Runs before the critical part is worked out, so the percentage bonus grows with this
        // scale while the absolute bonus does not.
        if (IsTeamInMask(source.Team, TeamId.AllEnemies))
            damage.Multiply(mods.CombatModifiers.GetValue(ModifierType.EnemyAndSummonsDamageOutputScale));
        // Needs CriticalAttack without StatBonus: 32 passes, 48 does not, so powers set off by a
        // critical hit add no critical damage. An attack of 100 with 0.5 and an absolute 20 gives
        // 70.
        if ((powerTags & (PowerTags.CriticalAttack | PowerTags.StatBonus)) == PowerTags.CriticalAttack)
            damage.CriticalDamage =
                damage.AttackDamage * source.CalculateCriticalDamagePercent(power, sourceLevel, powerTags)
                + source.GetCriticalDamageAbs(powerTags);
        return damage;
    }

    public static DamageStruct CalculateDamageDealt(
        DamageStruct baseDamage,
        GameModifiers mods,
        CharacterGo? source,
        CharacterGo target,
        PowerDef? power
    )
    {
        var damage = baseDamage;
        ApplyDamageDefenseScaling(ref damage, source, target);
        damage.Multiply(mods.CombatModifiers.GetValue(ModifierType.GlobalAttackScale));
        if (IsTeamInMask(target.Team, TeamId.AllHeroes))
            damage.Multiply(mods.CombatModifiers.GetValue(ModifierType.HeroDamageInputScale));
        // Set only after defence, the modifier scales and the hero scale, so none of them touches
        // flat damage; the last multiplier does. A direct damage of 40 at a GlobalAttackScale of
        // 1.5 ends as 60.
        if (power is not null)
            damage.DirectDamage = power.DirectDamage;
        damage.Multiply(mods.GlobalAttackScale);
        return damage;
    }

    /// <summary>Applies last stand, which only softens the part of a hit that gets through the armour.</summary>
    public static DamageStruct CalculateDamageReceived(DamageStruct damageDealt, CharacterGo target, GameModifiers mods)
    {
        // Only player-controlled characters below the health threshold get last stand.
        if (!target.IsPlayerControlled || target.HealthNormalised >= mods.LastStand.Threshold)
            return damageDealt;
        var total = damageDealt.TotalDamage;
        var excess = total - target.Armor;
        // The reduction grows with the share that passes the armour. A total of 100 against 40
        // armour has an excess of 60, so a multiplier of 0.5 becomes 0.7 and 70 remains. With
        // armour of zero or more, a zero total never reaches the division.
        if (excess > 0)
            damageDealt.Multiply(Lerp(1, mods.LastStand.DamageMultiplier, excess / total));
        return damageDealt;
    }

    /// <summary>Runs the whole chain. It does not roll for a critical hit: only the given tags count.</summary>
    public static DamageStruct CalculateDamageReceived(
        GameModifiers mods,
        CharacterGo? source,
        int sourceLevel,
        CharacterGo target,
        PowerDef power,
        PowerTags powerTags
    )
    {
        var baseDamage = CalculateBaseDamage(mods, source, sourceLevel, target, power, powerTags);
        return CalculateDamageReceived(CalculateDamageDealt(baseDamage, mods, source, target, power), target, mods);
    }

    public static void ApplyDamageDefenseScaling(ref DamageStruct damage, CharacterGo? source, CharacterGo target)
    {
        // Defence has diminishing returns: 0 leaves the factor at 1, 500 gives 1000 / 2500 = 0.4.
        // Damage to oneself ignores defence, but not the target's received-damage multiplier.
        var defenseFactor = source == target ? 1 : 1000 / (3 * CalculateDamageDefenseValue(damage.DamageType, source, target) + 1000);
        var scale = defenseFactor * target.CalculateDamageReceivedMultiplier(false);
        var criticalScale = 1 - target.CalculateCriticalResistance();
        // The flag needs a critical part and a resistance of about 1% or more, so a negligible
        // reduction is not reported.
        damage.CriticalDamageReduced = damage.CriticalDamage > 0 && criticalScale <= 0.99f;
        damage.AttackDamage *= scale;
        // The critical part is lowered twice: 50 at a scale of 0.4 and a resistance of 0.25 leaves
        // 15.
        damage.CriticalDamage = damage.CriticalDamage * scale * criticalScale;
    }

    /// <summary>
    /// Psychic damage meets the weaker of the two defences. A new attack type needs a case here, or
    /// its first hit throws.
    /// </summary>
    public static float CalculateDamageDefenseValue(AttackType attackType, CharacterGo? source, CharacterGo target) =>
        attackType switch
        {
            AttackType.Normal => target.CalculateDefense(false),
            AttackType.Magical => target.CalculateMagicalDefense(false, false),
            AttackType.Psychic => MathF.Min(target.CalculateDefense(false), target.CalculateMagicalDefense(false, false)),
            _ => throw new ArgumentOutOfRangeException(nameof(attackType), $"Unrecognized attack type '{attackType}'"),
        };

    public static float CalculateFinalHealing(CharacterGo? source, PowerDef power, int level, PowerTags powerTags)
    {
        if (!Exists(source))
            return CalculateScaledHealing(power, level) + power.DirectHealing;
        var healing = source.CalculateHealing(power, level, powerTags);
        // The critical bonus applies to the scaled healing only, and direct healing is added
        // afterwards: 100 with 50%, an absolute 10 and a direct 20 gives 180.
        if ((powerTags & PowerTags.CriticalHeal) != 0)
            healing =
                healing * (1 + source.CalculateCriticalHealingPercent(power, level, powerTags)) + source.GetCriticalHealingAbs(powerTags);
        return healing + power.DirectHealing;
    }

    /// <summary>A spreadsheet formula of a hit, for developers.</summary>
    public static string CalculateAndGetDamageString(
        CharacterGo? source,
        int sourceLevel,
        CharacterGo target,
        PowerDef power,
        bool isCriticalAttack,
        float globalAttackScale
    )
    {
        var attack = Exists(source)
            ? source.CalculateAttack(power, sourceLevel, PowerTags.None)
            : CalculateScaledDamage(power, sourceLevel);
        if (isCriticalAttack)
            attack *= 1 + CalculateScaledCritDamageMultiplier(power, sourceLevel);
        // Defence stays written out as a formula, and the invariant culture keeps the decimal
        // point. An attack of 120 against 500 defence at scale 1 gives "=120*1000 / (1000 + 3 *
        // 500)*1".
        var defense = power.RespectDefense
            ? string.Create(CultureInfo.InvariantCulture, $"1000 / (1000 + 3 * {target.CalculateDefense(false)})")
            : "1.0";
        return string.Create(CultureInfo.InvariantCulture, $"={attack}*{defense}*{globalAttackScale}");
    }

    /// <summary>
    /// Damage per unit of recovery time, so 90 damage with 1.5 recovery gives 60. Without a
    /// recovery time it is the damage of one hit, and without a regular attack it is 0.
    /// </summary>
    public static float CalcDamageOutputStatForTargeting(CharacterGo character)
    {
        if (character.RegularAttack is not { } attack || attack.GetPowerDef() is not { } power)
            return 0;
        var damage = CalculateScaledDamage(power, character.Level);
        return attack.RecoveryTime > 0 ? damage / attack.RecoveryTime : damage;
    }

    /// <summary>The share of a magical side effect's duration that the character's resistance leaves.</summary>
    public static float CalculateMagicalEffectScale(CharacterGo c, int casterLevel, int casterLevelAdd)
    {
        var full = c.CalculateMagicalDefense(false, false);
        var bare = c.CalculateMagicalDefense(false, true);
        var bonusShare =
            c.LevelScene?.GameConfiguration?.DynamicMetaGameSetup?.Gameplay?.SideEffectDurationStatBonusProtectionMultiplier ?? 0;
        // Without a configured share the blend is just the bare defence. The divisor is at least
        // 1, so a level of zero cannot divide by zero. With bare 100, full 200, share 0.5 and
        // caster level 10, the resistance is 15 and about 0.57 of the duration remains; a
        // resistance of 20 halves it.
        var resistance = Lerp(bare, full, bonusShare) / Math.Max(casterLevel + casterLevelAdd, 1);
        return 1 - resistance / (resistance + 20);
    }

    /// <summary>
    /// A missing source falls back to the power's scaled damage alone. Damage to oneself has its
    /// own scaling, yet still takes the source's damage multiplier.
    /// </summary>
    private static float AttackValue(CharacterGo? source, int sourceLevel, CharacterGo target, PowerDef power, PowerTags powerTags)
    {
        if (!Exists(source))
            return CalculateScaledDamage(power, sourceLevel);
        var attack =
            source == target ? CalculateScaledSelfDamage(power, sourceLevel) : source.CalculateAttack(power, sourceLevel, powerTags);
        return attack * source.CalculateDamageMultiplier();
    }

    /// <summary>
    /// Clamping keeps the result between the two ends even when the ratio passed in leaves 0 to 1.
    /// </summary>
    private static float Lerp(float from, float to, float t) => from + (to - from) * MathTools.Clamp(t, 0, 1);
}
