/*
 * Chooses whom a character's regular attack goes for, on the server. LookForTargets first settles
 * the cases that need no search, which are blindness, a taunt, a squad order and a committed
 * target still in range. Otherwise one of two collectors fills _matchesCache, by aim assist or by
 * sight, and ChooseCandidate sorts the finds into tiers and takes the best. The outcome goes
 * through SetBestTarget together with a reason in words.
 */
using static CombatMaths;

public sealed partial class TargetFinder
{
    /// <summary>The candidate with the lowest score so far. The earlier one wins a tie.</summary>
    private struct Choice()
    {
        /// <summary>
        /// Starts at the maximum, so the first candidate with any lower score is taken.
        /// </summary>
        private float _score = float.MaxValue;

        public CharacterGo? Target { get; private set; }

        public void Offer(CharacterGo candidate, float score)
        {
            if (score >= _score)
                return;
            _score = score;
            Target = candidate;
        }
    }

    /// <summary>
    /// How long an attacker stays worth answering, in the unit of Now. After a hit at 10 it still
    /// counts at 11.9, but no longer at 12.
    /// </summary>
    private const float LastAttackerMemory = 2;

    /// <summary>Picks the best found target. A sweep that finds nobody leaves the previous opponent in place.</summary>
    public void LookForTargets()
    {
        _character.AssertIsServer();
        // Must precede the collectors, which add to this list, or finds of the last sweep would
        // compete again.
        _matchesCache.Clear();
        if (_character.RegularAttack is not { } attack || TakeForcedTarget(attack))
            return;

        // Allies do not die of being healed, so a healer who held on to one would never turn to another or march on.
        var helpsAllies = attack.AimFilters?.TeamFilter is not (null or TargetTeam.OpponentTeam or TargetTeam.Everyone);
        if (helpsAllies)
            SetBestTarget(null, "Nobody needs help");

        // Kept in a local because the field is cleared below. If the target is merely out of
        // range, it still serves as the last resort in ChooseCandidate.
        var committed = !helpsAllies && IsWorthKeeping(_committedTarget) ? _committedTarget : null;
        if (committed is not null && IsWithinMaxAttackRange(_character, committed, SlackType.Leaving))
        {
            SetBestTarget(committed, "Keep Committed Target");
            return;
        }
        _committedTarget = null;

        // Only the first aim-assist entry decides. With no entries, or with CurrentTarget in the
        // first, the character searches by sight.
        var aimAssisted = attack.AimAssist is [{ Selection: not AimAssistDef.TargetSelectionType.CurrentTarget }, ..];
        if (aimAssisted)
            CollectByAimAssist(attack);
        else
            CollectInSight(attack);
        ChooseCandidate(attack, aimAssisted, committed);
        // The target was already cleared above, so having none here means that the sweep found no
        // one to help.
        if (helpsAllies && !HasTarget())
            DropCurrentTarget();
    }

    /// <summary>
    /// Returns true when the matter is settled, which for a blind character means having no target.
    /// The order is the precedence: blindness beats a taunt, and a taunt beats a squad order.
    /// </summary>
    private bool TakeForcedTarget(AbilityDef attack)
    {
        if (_character.Blackboard.Blind)
            SetBestTarget(null, "Blind");
        else if (IsValid(_tauntTarget) && _character.SideEffectComponent.HasSideEffect(SideEffectId.Taunted))
            SetBestTarget(_tauntTarget, "Taunted");
        else if (_character.GetSquad()?.AttackOrderTarget is { } ordered && CanObey(attack, ordered))
            SetBestTarget(ordered, "High Priority");
        else
            return false;
        return true;
    }

    /// <summary>
    /// A character bound to its radius ignores orders against targets at or beyond its detection
    /// range; others obey at any distance. The target must be one the attack may aim at.
    /// </summary>
    private bool CanObey(AbilityDef attack, CharacterGo ordered) =>
        IsValid(ordered)
        && (
            !_character.StayInsideRadius
            || Vec2.Distance(_character.TargetDetectionPosition, ordered.Position) < _character.TargetDetectionRange
        )
        && CanAimAt(attack, ordered);

    private bool CanAimAt(AbilityDef attack, CharacterGo target) =>
        Targeting.DoesTargetFulfilBinaryAimFilter(_character, target, attack.AimFilters ?? AimFilterDef.Default);

    /// <summary>
    /// A committed target that fails this is given up even within range, and the sweep looks for
    /// another.
    /// </summary>
    private bool IsWorthKeeping(CharacterGo? target) =>
        IsValid(target) && !target.IsLowPriorityTarget && !Combat.IsBookedToDie(target) && !IsUntargetable(target);

    private void CollectByAimAssist(AbilityDef attack)
    {
        var aim = AimResult.NoneResults;
        // The brain's test is kept as a delegate in _brainAccepts, so that not every sweep creates
        // a new one.
        Targeting.DoAimAssist(
            _character,
            attack,
            _character.TargetDetectionRange,
            ref aim,
            false,
            _brainAccepts ??= BrainAccepts,
            null,
            false
        );
        if (!aim.IsValid())
            return;
        var candidates = _matchesCache;
        // An aim that settles on one character makes it the sole candidate. Otherwise everyone
        // caught in the area competes.
        if (aim.Character is not null)
        {
            candidates.Add(aim.Character);
            return;
        }
        // An area set by the aim result takes precedence over the ability's own.
        var area = aim.CustomCatchArea.IsNone() ? _character.GetModifiedAbilityCatchAreaForAiming(attack, false) : aim.CustomCatchArea;
        Targeting.GetCharactersInCatchArea(_character, attack.TargetFilters ?? TargetFilterDef.Default, aim, area, true, ref candidates);
    }

    private void CollectInSight(AbilityDef attack)
    {
        var aimFilter = attack.AimFilters ?? AimFilterDef.Default;
        var scene = _character.LevelScene;
        // A borrowed list, given back at the end of the method, so nothing may hold on to inSight.
        using var scratch = Targeting.CharacterLists.Take();
        var inSight = scratch.V!;
        // With sharing, the list comes from what the sharing group has seen; otherwise from a
        // circle around the character's detection position.
        if (TargetSharing is { } sharing)
        {
            sharing.UpdateTargetsFor(_character);
            sharing.GetSeenTargets(inSight);
        }
        else
        {
            var teams = scene.GameMode.GetTeamMaskFromFilter(_character, aimFilter.TeamFilter);
            Targeting.GetCharactersInCircle(
                scene.Registry,
                _character.TargetDetectionPosition,
                _character.TargetDetectionRange,
                false,
                SizeComponent.HitTest.Shape,
                teams,
                inSight
            );
        }
        // Runs backwards because RemoveAt shifts the later items down, and those have been checked
        // already.
        for (var i = inSight.Count - 1; i >= 0; i--)
        {
            if (!BrainAccepts(inSight[i]))
                inSight.RemoveAt(i);
        }
        var candidates = _matchesCache;
        Targeting.GetTargetsSortedByDistance(
            _character,
            aimFilter,
            attack.TargetFilters ?? TargetFilterDef.Default,
            inSight,
            ref candidates
        );
    }

    /// <summary>
    /// Comparing with false lets a character without a brain accept everyone, as the call then
    /// yields null.
    /// </summary>
    private bool BrainAccepts(CharacterGo target) => _character.CurrentBrain?.TargetIsValid(target) != false;

    private void ChooseCandidate(AbilityDef attack, bool aimAssisted, CharacterGo? committedOutOfRange)
    {
        // One best candidate for each tier, so a near but low-priority target cannot push out a
        // normal one that is further away.
        Choice normal = new(),
            low = new(),
            doomed = new();
        foreach (var candidate in _matchesCache)
        {
            if (!candidate.IsInWorld())
                continue;
            var score = Targeting.CalcSortingStat(_character.Position, candidate, AimAssistDef.SortingType.Closest);
            // Tested first, so that a target already due to die never takes the place of one that
            // still needs attacking.
            if (Combat.IsBookedToDie(candidate))
                doomed.Offer(candidate, score);
            else if (candidate.PriorityType >= CharacterDef.PriorityType.OnTarget || IsUntargetable(candidate))
                continue;
            else if (candidate.IsLowPriorityTarget)
                low.Offer(candidate, score);
            else
                normal.Offer(candidate, score);
        }

        // The tiers in falling order. Low priority moves ahead of normal only in a search by
        // sight, when it can be hit from here and the normal target cannot. If nothing applies,
        // SetBestTarget is not called and the present target stays.
        if (!aimAssisted && IsInTheWay(low.Target, normal.Target))
            SetBestTarget(low.Target, "Best target, Low Priority (high priority not in attack range)");
        else if (normal.Target is not null)
            SetBestTarget(normal.Target, "Best target");
        else if (low.Target is not null)
            SetBestTarget(low.Target, "Best target, Low Priority");
        else if (ShouldRetaliate(attack))
            SetBestTarget(_lastAttacker, "Last Attacker");
        else if (doomed.Target is not null)
            SetBestTarget(doomed.Target, "Selected booked-to-die, fallback");
        else if (committedOutOfRange is not null)
            SetBestTarget(committedOutOfRange, "Keep Committed Target (even though it was out of range)");
    }

    /// <summary>Whether a low-priority target stands right here while the better one is still far away.</summary>
    private bool IsInTheWay(CharacterGo? low, CharacterGo? normal) =>
        low is not null
        && normal is not null
        && IsWithinMaxAttackRange(_character, low, SlackType.LowPriority)
        && !IsWithinMaxAttackRange(_character, normal, SlackType.HighPriority);

    /// <summary>
    /// The attacker need not be among the candidates, so this can answer one that the search did
    /// not find. It must still be a target the attack may aim at.
    /// </summary>
    private bool ShouldRetaliate(AbilityDef attack) =>
        IsValid(_lastAttacker)
        && Now - _lastAttackerAtTime < LastAttackerMemory
        && !Combat.IsBookedToDie(_lastAttacker)
        && CanAimAt(attack, _lastAttacker);

    private static bool IsUntargetable(CharacterGo target) => target.SideEffectComponent.HasSideEffect(SideEffectId.Untargetable);
}
