/*
 * Scores a card as help for the player's own side and offers it with a target or a point.
 * WeighSupport turns the card's healing, armour, charge gain and side effect into weights, and
 * ScoreSupport applies them to one patient or to the characters in an area. Base serves twice, as
 * the start of the value and as the bar handed to Offer, so a cast is judged by what is added to
 * it. A card without a usable weight is marked as unknown and not offered.
 */
using static CombatMaths;

namespace Bots;

internal sealed partial class OldSpellPicker
{
    private const float HealthyFraction = 0.8f;
    private const float LowHealthFraction = 0.25f;

    private struct SupportWeights
    {
        /// <summary>Also the score that a cast has to beat.</summary>
        public float Base;
        public float PerHitpointHealed;
        public float LowHealthBonus;
        public float PerTarget;
        public float PerOpponent;
        public float PerMissingCharge;
        public float DebuffBonus;
        /// <summary>
        /// Lets targets at 0.8 health or more be a reason to cast, which suits effects such as
        /// Enraged that do not depend on wounds.
        /// </summary>
        public bool IncludesHealthy;

        /// <summary>
        /// With both bonuses at 100, a debuffed target at 0.2 health gets PerTarget plus 200, while
        /// one at exactly 0.25 gets no low-health bonus.
        /// </summary>
        public readonly float BonusesFor(CharacterGo target) =>
            PerTarget
            + (target.HealthNormalised < LowHealthFraction ? LowHealthBonus : 0)
            + (target.SideEffectComponent.HasSideEffect(SideEffectId.Debuffs) ? DebuffBonus : 0);
    }

    private void ScoreSupport(Card card)
    {
        var weights = WeighSupport(card);
        // Armour and charge gain pass this test through the 30 that each adds to Base.
        if (weights is { DebuffBonus: <= 0, LowHealthBonus: <= 0, PerHitpointHealed: <= 0, Base: <= 0 })
        {
            card.Info.loggedAsUnknown = true;
            return;
        }
        var value = weights.Base;
        if (weights.PerOpponent > 0)
            value +=
                weights.PerOpponent * CharactersAround(player.Squad.SquadCenterPosition, Everywhere, caster.GetOpponentTeamMask()).Count;
        var healing = card.Info.HealPerTarget;
        var candidates = validTargets.Clone().OnTeam(player.LevelScene.GameMode.GetTeamMaskFromFilter(player.Team, card.Def.TeamFilter));

        if (card.IsSingleTarget)
        {
            CharacterGo? patient = null;
            // The search can succeed with a patient at 0.8 health or more, who is then refused
            // unless the card includes the healthy.
            if (
                !TargetingMathTools.CalcBestHealingTarget(caster, ref patient, Everywhere, caster.Team, candidates, true, true)
                || (!weights.IncludesHealthy && patient!.HealthNormalised >= HealthyFraction)
            )
                return;
            // A card that heals nothing itself is scored on all the missing health: Protected, at
            // 20 a hitpoint, on a patient missing 30 gives 600.
            var healed = healing > 0 ? MathF.Min(patient!.HealthMissing, healing) : patient!.HealthMissing;
            Offer(card, value + weights.PerHitpointHealed * healed + weights.BonusesFor(patient), weights.Base, patient.Position, patient);
            return;
        }

        var radius = card.Area.GetMaxSize();
        var center = Vec2.Zero;
        var evaluation = new TargetingMathTools.TargetEvalResult();
        if (
            !TargetingMathTools.CalcBestAoeHealingTargetPos(
                caster,
                ref center,
                Everywhere,
                radius,
                caster.Team,
                true,
                !weights.IncludesHealthy,
                ref evaluation,
                candidates
            )
        )
            return;
        var targets = CharactersAround(center, radius, caster.Team);
        if (targets.Count == 0)
            return;
        foreach (var target in targets)
        {
            // Healing counts only below 0.8 health and up to what is missing, but the charge and
            // bonus terms below count for everyone in the list.
            if (target.HealthNormalised < HealthyFraction)
                value += weights.PerHitpointHealed * MathF.Min(target.HealthMissing, healing);
            // At 100 per missing charge, a target charged to 0.25 adds 75.
            value += weights.PerMissingCharge * (1 - target.ChargeNormalised) + weights.BonusesFor(target);
        }
        Offer(card, value, weights.Base, MeanFuturePosition(targets), null);
    }

    private SupportWeights WeighSupport(Card card)
    {
        var weights = new SupportWeights();
        if (card.Info.HealPerTarget > 0)
        {
            weights.PerHitpointHealed = 2 * card.Info.HealPerTarget;
            weights.Base = 50;
            weights.LowHealthBonus = 100;
        }
        if (card.Info.ArmorPerTarget > 0)
        {
            weights.PerTarget = card.Info.ArmorPerTarget;
            weights.PerOpponent = 20;
            // Adds to what healing has set, so a card with both healing and armour has a Base of
            // 80 at this point.
            weights.Base += 30;
            weights.LowHealthBonus += 50;
        }
        if (card.Info.ChargeGainPerTarget > 0)
        {
            weights.PerMissingCharge = 100;
            weights.Base += 30;
        }
        switch (card.SideEffect)
        {
            case SideEffectId.Enraged or SideEffectId.Revenge or SideEffectId.Fortitude:
                weights.Base += ManaTerm(card);
                // Worth more the bigger the fight: three opponents add 150, and an effect time of
                // 10 adds 30 per target.
                weights.PerOpponent += 50;
                weights.PerTarget += 3 * card.SideEffectTime;
                weights.IncludesHealthy = true;
                break;
            case SideEffectId.Protected:
                weights.PerOpponent += 20;
                weights.PerHitpointHealed = 20;
                weights.Base = 30;
                weights.LowHealthBonus = 50;
                break;
            case SideEffectId.HealDebuffs:
                weights.PerTarget += 3 * card.SideEffectTime;
                weights.IncludesHealthy = true;
                weights.DebuffBonus = 100;
                break;
            case SideEffectId.Speed:
                weights.Base += ManaTerm(card);
                weights.PerTarget += 2 * card.SideEffectTime;
                weights.PerOpponent -= 50;
                break;
        }
        return weights;
    }
}
