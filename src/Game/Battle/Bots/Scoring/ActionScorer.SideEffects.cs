/*
 * Estimates what the side effects of a power are worth on one target. The overload for a power
 * adds up its base effect and its extra ones; the overload for a single effect works out the
 * duration and multiplies it by a rate per second from the calibration. SummonCurse takes its own
 * path, where the duration raises a probability instead of the score. HealDebuffs gets an extra
 * healing part that doesn't depend on time.
 */
using static CombatMaths;

namespace Bots;

public sealed partial class ActionScorer
{
    /// <summary>
    /// The base effect is converted to the same form as the listed ones, so both follow the same
    /// rules. A missing list counts as empty.
    /// </summary>
    public ActionScore CalculateSideEffectScore(CharacterGo target, PowerDef power, int level, PlayerGo player)
    {
        var score = CalculateSideEffectScore(target, power.ConvertBaseSideEffect(), level, player);
        foreach (var sideEffect in power.SideEffects ?? [])
            score.Combine(CalculateSideEffectScore(target, sideEffect, level, player));
        return score;
    }

    public ActionScore CalculateSideEffectScore(CharacterGo target, SideEffectDef sideEffect, int level, PlayerGo player)
    {
        var id = sideEffect.SideEffectId;
        // No effect, an immune target or a spared one is worth nothing, and the check comes before
        // any timing work.
        if (id == SideEffectId.None || target.SideEffectComponent.IsImmuneToSideEffect(id) || IsSpared(target, sideEffect.RespectArchetype))
            return ActionScore.Zero;
        // The duration depends on the spell's level and on the side effect modifiers of the game
        // mode.
        var seconds = CalculateSideEffectTimer(
            level,
            player.LevelScene.GameMode.Modifiers.SideEffects,
            sideEffect.SideEffectTimer,
            sideEffect.SideEffectLevelTimeMultiplier,
            sideEffect.SideEffectLevelAdd
        );
        // Must return before the multiplication below, because the seconds are already part of the
        // chance of death.
        if (id == SideEffectId.SummonCurse)
            return SummonCurseScore(target, sideEffect.SideEffectParams?.Summon, level, seconds);
        // A rate of 20 over 3 seconds gives 60.
        var score = ScorePerSecond(id, target);
        score.Multiply(seconds);
        // Set after the multiplication, so that removing debuffs counts once and not per second:
        // at 50 for each debuff, a target with 2 adds 100. With no debuffs only the timed part is
        // left.
        if (id == SideEffectId.HealDebuffs)
            score.HealingScore =
                _calibration.HealDebuffsHealingScorePerDebuff * target.SideEffectComponent.CountSideEffects(SideEffectId.Debuffs);
        return score;
    }

    /// <summary>
    /// A missing ability counts as one that doesn't move its user.
    /// </summary>
    private static bool MovesUser(AbilityDef? ability) => ability?.GetAbilityTags().HasFlag(AbilityDef.AbilityTags.MovesUser) == true;

    /// <summary>
    /// Parts that aren't named stay 0, damage and healing included.
    /// </summary>
    private static ActionScore Worth(float offensive = 0, float defensive = 0, float positioning = 0) =>
        new()
        {
            OffensiveSideEffectScore = offensive,
            DefensiveSideEffectScore = defensive,
            PositioningScore = positioning,
        };

    /// <summary>
    /// The rates are for one second and the caller multiplies them by the duration. An effect that
    /// isn't listed scores zero, so a new one has no influence on the choice until it gets an entry
    /// here.
    /// </summary>
    private ActionScore ScorePerSecond(SideEffectId id, CharacterGo target)
    {
        var c = _calibration;
        // HealingCurse grows with the target's missing health: a base of 10 and 40 per missing
        // fraction give 30 at half health. Trapped adds its extra for movement abilities once,
        // even if both the attack and the special move the user.
        return id switch
        {
            SideEffectId.Vulnerable => Worth(offensive: c.VulnerableOffensiveSideEffectScore),
            SideEffectId.Enraged => Worth(offensive: c.EnragedOffensiveSideEffectScore),
            SideEffectId.Revenge => Worth(offensive: c.RevengeOffensiveSideEffectScore),
            SideEffectId.HealingCurse => Worth(
                offensive: c.HealingCurseOffensiveSideEffectScore
                    + c.HealingCurseOffensiveSideEffectScorePerMissingHealthFraction * target.HealthMissingNormalized
            ),
            SideEffectId.Fortitude => Worth(offensive: c.FortitudeOffensiveSideEffectScore, defensive: c.FortitudeDefensiveSideEffectScore),
            SideEffectId.Protected => Worth(defensive: c.ProtectedDefensiveSideEffectScore),
            SideEffectId.Taunted => Worth(defensive: c.TauntedDefensiveSideEffectScore),
            SideEffectId.Weakened => Worth(defensive: c.WeakenedDefensiveSideEffectScore),
            SideEffectId.Untargetable => Worth(defensive: c.UntargetableDefensiveSideEffectScore),
            SideEffectId.Vampirism => Worth(defensive: c.VampirismDefensiveSideEffectScore),
            SideEffectId.HealDebuffs => Worth(defensive: c.HealDebuffsDefensiveSideEffectScore),
            SideEffectId.Frailty => Worth(defensive: c.FrailtyDefensiveSideEffectScore),
            SideEffectId.Frightened => Worth(defensive: c.FrightenedDefensiveSideEffectScore, positioning: c.FrightenedPositionScore),
            SideEffectId.Dazed => Worth(
                defensive: c.DazedDefensiveSideEffectScore,
                positioning: Positioning(target, c.DazedPositionScore, c.DazedPositionScoreMoving)
            ),
            SideEffectId.Frozen => Worth(
                defensive: c.FrozenDefensiveSideEffectScore,
                positioning: Positioning(target, c.FrozenPositionScore, c.FrozenPositionScoreMoving)
            ),
            SideEffectId.Stunned => Worth(
                defensive: c.StunnedDefensiveSideEffectScore,
                positioning: Positioning(target, c.StunnedPositionScore, c.StunnedPositionScoreMoving)
            ),
            SideEffectId.Chilled => Worth(
                defensive: c.ChilledDefensiveSideEffectScore,
                positioning: Positioning(target, c.ChilledPositionScore, c.ChilledPositionScoreMoving)
            ),
            SideEffectId.Slowed => Worth(positioning: Positioning(target, c.SlowedPositionScore, c.SlowedPositionScoreMoving)),
            SideEffectId.Speed => Worth(
                positioning: Positioning(target, c.SpeedPositionSideEffectScore, c.SpeedPositionSideEffectScoreMoving)
            ),
            SideEffectId.Trapped => Worth(
                offensive: c.TrappedOffensiveSideEffectScore,
                positioning: Positioning(target, c.TrappedPositionScore, c.TrappedPositionScoreMoving)
                    + (MovesUser(target.RegularAttack) || MovesUser(target.SpecialAbility) ? c.TrappedPositionScoreMoveAbility : 0)
            ),
            _ => ActionScore.Zero,
        };
    }

    /// <summary>The summon's score, times the chance that the target dies while it is cursed.</summary>
    private ActionScore SummonCurseScore(CharacterGo target, SummonDef? summon, int level, float seconds)
    {
        if (summon is null)
            return ActionScore.Zero;
        var score = CalculateSummonScore(summon, level);
        // With a base of 0.1, a scaled chance of 0.1, 5 seconds and 0.6 of the health missing, the
        // chance is 0.1 + 5 * 0.1 * 0.6 = 0.4, so a summon worth 200 counts as 80. At full health
        // only the base is left. The clamp keeps long curses from exceeding the summon's full
        // worth.
        score.Multiply(
            Math.Clamp(
                _calibration.SummonCurseScoreBaseProb + seconds * _calibration.SummonCurseScoreScaledProb * target.HealthMissingNormalized,
                0,
                1
            )
        );
        return score;
    }
}
