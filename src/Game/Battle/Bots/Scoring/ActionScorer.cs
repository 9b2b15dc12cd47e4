/*
 * Scores a spell cast by damage, healing, side effects and positioning. CalculateActionScore is
 * the entry: CalculateSpellScore adds up one score per predicted target, then ModifyScore weighs
 * the sum by personality and the result goes to the historical scoring. Each target's score is the
 * worth of one hit, from CalculateHitScore, times the average number of hits, from
 * CalculateTargetHitMultiplier. Custom rules may change it before the sum is divided by the mana
 * cost.
 */
using Proto.Config;
using static CombatMaths;

namespace Bots;

/// <summary>Puts a value on a spell cast: what it is expected to bring for each point of mana.</summary>
public sealed partial class ActionScorer(string id, BotGameplayPersonality personality, BotCalibration calibration)
    : ActionPickerModuleBase(id)
{
    private readonly BotGameplayPersonality.Types.BotActionScoreModification? _scoreModifiers = personality.ScoreModifiers;
    private readonly BotCalibration _calibration = calibration;

    public ActionScore CalculateActionScore(
        BotAction action,
        ActionSource source,
        PlayerGo player,
        ActionCustomRules customRules,
        ActionHistoricalScoring? historicalScoring,
        IReadOnlyCollection<CharacterGo>? predictedTargets,
        int hierarchyLevel
    )
    {
        // Null targets or no action end here, and the historical scoring isn't told. An empty
        // collection goes on, because a summon has a value without targets.
        if (predictedTargets is null || action.IsNone())
            return ActionScore.Zero;
        if (action.Action == BotAction.ActionType.HeroSpecialAbility)
            throw new NotImplementedException("Scoring of Hero special abilities is not implemented yet");
        var score = CalculateSpellScore(source, player, customRules, predictedTargets);
        ModifyScore(ref score);
        historicalScoring?.OnActionScoreCalculated(source, hierarchyLevel, score);
        return score;
    }

    /// <summary>A personality without any modifiers values everything as it is.</summary>
    public void ModifyScore(ref ActionScore score)
    {
        if (_scoreModifiers is null)
            return;
        score.DamageScore *= _scoreModifiers.DamageScoreMultiplier;
        score.HealingScore *= _scoreModifiers.HealingScoreMultiplier;
        score.OffensiveSideEffectScore *= _scoreModifiers.OffensiveSideEffectScoreMultiplier;
        score.DefensiveSideEffectScore *= _scoreModifiers.DefensiveSideEffectScoreMultiplier;
        score.PositioningScore *= _scoreModifiers.PositioningScoreMultiplier;
    }

    public ActionScore CalculateSpellScore(
        ActionSource source,
        PlayerGo player,
        ActionCustomRules customRules,
        IReadOnlyCollection<CharacterGo> predictedTargets
    )
    {
        var spell = source.Spell!.Def;
        var power = spell.GetPowerDef() ?? new PowerDef();
        var level = player.GetSpellLevelFromInventory(spell.Id);
        var hits = CalculateTargetHitMultiplier(spell, power, predictedTargets);
        var sum = ActionScore.Zero;
        foreach (var target in predictedTargets)
        {
            var score = CalculateHitScore(target, power, level, player);
            score.Multiply(hits);
            // The pull is priced by its duration, so repeated hits must not raise it: 2.5 hits
            // count as 1, while 0.5 halves the value.
            if (spell.Tornado is { } tornado && !IsSpared(target, power.RespectArchetype))
                score.PositioningScore +=
                    MathF.Min(hits, 1)
                    * tornado.Duration
                    * Positioning(target, _calibration.TornadoPositionScore, _calibration.TornadoPositionScoreMoving);
            // Rules run after the hit multiplier and before the mana division, so what they add
            // isn't scaled by hits but is still divided by the cost.
            foreach (var rule in customRules.GetRulesUsedThisCycle())
                rule.ModifyActionScoreForTarget(source, player, target, ref score);
            sum.Combine(score);
        }
        if (spell.Summon is { } summon)
            sum.Combine(CalculateSummonScore(summon, level));
        // A cost below 1 counts as 1, so a free spell doesn't divide by zero.
        sum.Multiply(1f / Math.Max(spell.ManaCost, 1));
        return sum;
    }

    /// <summary>How often each of the targets is hit, on average.</summary>
    public float CalculateTargetHitMultiplier(SpellDef spell, PowerDef power, IReadOnlyCollection<CharacterGo> predictedTargets)
    {
        var count = predictedTargets.Count;
        if (count == 0)
            return 0;
        var targetsCharacters = spell.GetTargetsCharacters();
        var hits = spell.Periodic is { } periodic
            ? MathF.Max(_calibration.PeriodicMinTriggerNum, _calibration.PeriodicTriggerNumMultiplier * periodic.Triggers)
            : 1;
        // Until the return, hits counts the strikes of the whole cast. A TargetCap of 0 means no
        // limit. With a cap of 2, 4 targets and neither period nor area, the result is 2 / 4 =
        // 0.5.
        if (targetsCharacters)
            hits *= spell.TargetCap > 0 ? Math.Min(spell.TargetCap, count) : count;
        if (spell.Periodic is { OnlyDamageOnce: true })
            hits = MathF.Min(hits, count);
        if (power.IsAoe)
        {
            // The share of the spell's area that one strike covers. A spell without an area has all its targets in the strike.
            var coverage = AREAS[spell.RangeFilter] > 0 ? MathF.Pow(AREAS[power.RangeFilter] / AREAS[spell.RangeFilter], 2) : 1;
            // A strike aimed at a character hits that one for certain and the others by coverage.
            // One strike at 5 targets with coverage 0.25 makes 0.25 * 4 + 1 = 2 hits, or 0.4 each;
            // otherwise it makes 1.25, or 0.25 each.
            hits *= targetsCharacters ? coverage * (count - 1) + 1 : coverage * count;
        }
        return hits / count;
    }

    private static bool IsSpared(CharacterGo target, bool respectArchetype) =>
        respectArchetype && target.Def.ArcheType == ArcheType.Building;

    private static float Positioning(CharacterGo target, float always, float whenMoving) => always + (target.IsMoving() ? whenMoving : 0);

    /// <summary>
    /// Values a single hit by what it can still change on the target: 500 damage on 200 hitpoints
    /// scores 200, and healing at full health scores 0.
    /// </summary>
    private ActionScore CalculateHitScore(CharacterGo target, PowerDef power, int level, PlayerGo player)
    {
        var score = ActionScore.Zero;
        var damage = CalculateScaledDamage(power, level);
        if (damage > 0)
            score.DamageScore += MathF.Min(damage, target.Hitpoints);
        if (CalculateScaledHealing(power, level) is > 0 and var healing)
            score.HealingScore += MathF.Min(healing, target.HealthMissing);
        if (CalculateScaledChargeGain(power, level) is > 0 and var charge)
            score.Combine(ChargeScore(MathF.Min(charge, 1 - target.ChargeNormalised)));
        // Armor is valued as healing, and just by what exceeds the present armor: 300 on a target
        // with 200 scores 100.
        if (CalculateScaledArmor(power, level) is > 0 and var armor)
            score.HealingScore += MathF.Max(armor - target.Armor, 0);
        score.Combine(CalculateSideEffectScore(target, power, level, player));
        if (
            power.KnockBackDistance > 0
            && !IsSpared(target, power.RespectArchetype)
            && !target.SideEffectComponent.HasSideEffect(SideEffectId.Trapped)
        )
            score.PositioningScore += power.KnockBackDistance * _calibration.PositionScorePerKnockbackDistance;
        // Even the fixed amount needs a hit that does damage. With FixedAmount 10, a fraction of
        // 0.5, damage 300 and a cap of 200, the yield is 10 + 100 = 110 before the multiplier.
        if (power.Harvest is { } harvest && damage > 0)
        {
            var yield =
                _calibration.DamageHarvestMultiplier
                * (harvest.FixedAmount + harvest.DamageConversionFraction * MathF.Min(damage, harvest.ConvertedDamageCap));
            if (harvest.Product == HarvestReceiverDef.HarvestResourceType.Charge)
                score.Combine(ChargeScore(yield));
            else if (harvest.Product == HarvestReceiverDef.HarvestResourceType.Hitpoints)
                score.HealingScore += yield;
        }
        return score;
    }

    /// <summary>
    /// A charge of 1 is a full bar, so 0.25 earns a quarter of both values.
    /// </summary>
    private ActionScore ChargeScore(float charge) =>
        new()
        {
            DamageScore = charge * _calibration.DamageScoreForTotalChargeGain,
            HealingScore = charge * _calibration.HealingScoreForTotalChargeGain,
        };
}
