/*
 * Scores a card as an attack and offers it with an aim. ScoreAttack first turns damage, summon and
 * side effect into weights, which ValueOf then applies to a target. A single-target card goes to
 * the opponent with the highest maximum hitpoints, while an area card is aimed at a group and may
 * be held back. Returning without an Offer means that this call does not propose the card.
 */
using static CombatMaths;

namespace Bots;

internal sealed partial class OldSpellPicker
{
    // An area spell waits this long for a crowd before it is spent on fewer targets.
    private const int Crowd = 4;
    private const float WaitForCrowd = 3;

    private const float OverkillPenalty = 0.667f;

    private void ScoreAttack(Card card)
    {
        var damage = MathF.Max(card.Info.DamagePerTarget, 0);
        float flatBonus = 0,
            missingHealthWeight = 0,
            bossBonus = 0;
        if (card.Def.Summon is not null)
        {
            // A summon has worth even without damage of its own: a TimeSummoned of 30 gives the
            // flat 20 plus 15 damage per target.
            flatBonus = 20;
            damage += 0.5f * card.Info.TimeSummoned;
        }
        var time = card.SideEffectTime;
        switch (card.SideEffect)
        {
            case SideEffectId.SummonCurse:
                flatBonus += ManaTerm(card);
                damage += 0.375f * time;
                // Hurt targets are preferred: with a time of 10, a HealthMissingNormalized of 0.5
                // adds 20.
                missingHealthWeight = 4 * time;
                break;
            case SideEffectId.Dazed or SideEffectId.Weakened or SideEffectId.Chilled or SideEffectId.HealingCurse or SideEffectId.Frailty:
                flatBonus += ManaTerm(card);
                damage += time;
                bossBonus = 3 * time;
                break;
            case SideEffectId.Frozen or SideEffectId.Slowed or SideEffectId.Stunned or SideEffectId.Trapped:
                flatBonus += ManaTerm(card);
                damage += 0.5f * time;
                bossBonus = 2 * time;
                break;
        }
        if (damage <= 0 && flatBonus <= 0)
        {
            card.Info.loggedAsUnknown = true;
            return;
        }

        // Damage beyond the target's hitpoints counts for nothing, and effect time entered as
        // damage falls under the same cap.
        float ValueOf(CharacterGo target) =>
            MathF.Min(damage, target.Hitpoints) + missingHealthWeight * target.HealthMissingNormalized + (target.IsBoss ? bossBonus : 0);

        var opponents = caster.GetOpponentTeamMask();
        var candidates = validTargets.Clone().OnTeam(opponents).NotUntargetable();
        if (card.IsSingleTarget)
        {
            if (candidates.Iterate().MaxBy(static candidate => candidate.MaxHitpoints) is not { } target)
                return;
            // A hit of 300 on 200 hitpoints is worth 200 less 66.7. Only the card's own damage
            // counts as overkill, not the share added for effects.
            var overkill = MathF.Max(card.Info.DamagePerTarget - target.Hitpoints, 0);
            Offer(card, flatBonus + ValueOf(target) - OverkillPenalty * overkill, 0, target.Position, target);
            return;
        }

        var area = card.Area;
        var radius = area.GetMaxSize() / 2;
        var center = Vec2.Zero;
        var evaluation = new TargetingMathTools.TargetEvalResult();
        if (
            !TargetingMathTools.CalcBestAoeDamageTargetPos(
                caster,
                ref center,
                Everywhere,
                radius,
                0.01f,
                LookAheadTime,
                opponents,
                false,
                ref evaluation,
                candidates
            )
        )
            return;
        var targets = CharactersAround(center, radius, opponents);
        // Two targets are refused 2 seconds after charging and accepted at 3.1, while four need no
        // wait.
        if (targets.Count == 0 || (targets.Count < Crowd && Clock.Time - card.Info.FullyChargedAt <= WaitForCrowd))
            return;
        // A line is aimed at the centre of the player's own squad, other shapes at the mean future
        // position of the targets.
        var aim = area.AreaShape == CatchArea.Shape.Line ? player.Squad.SquadCenterPosition : MeanFuturePosition(targets);
        Offer(card, flatBonus + targets.Sum(ValueOf), 0, aim, null);
    }
}
