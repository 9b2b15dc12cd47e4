/// <summary>A hero whose squad faces one opponent: takes only that target, or others that it can hit from where it stands.</summary>
public sealed class BrainStandOff(CharacterGo character) : BrainDefensiveStanceBase(CharacterGo.BrainId.StandOff, character)
{
    /// <summary>
    /// In world units; it is squared below because the distance it is compared with is squared as
    /// well, so 20 becomes 400.
    /// </summary>
    private const float Tolerance = 20;

    public override bool TargetIsValid(CharacterGo target) => IsPrimaryTarget(target) || IsInAttackRange(target);

    protected override void ReevaluateAi()
    {
        // An attack that starts ends the evaluation, so walking back to the position cannot
        // interrupt it.
        if (TryAttack())
            return;
        // A target out of reach leads to a new sweep, not to a chase.
        if (Target is not null && !IsInAttackRange(Target))
            Finder.InstantTargetSweep();
        if (TryRestWhenStuck() || _character.GetSquad() is not HeroSquad)
            return;
        if (DistanceToPositionSq <= Tolerance * Tolerance)
            base.ReevaluateAi();
        else
            GoToPosition(
                IsPrimaryTarget(Target)
                    ? "Primary target, moving towards defensive position"
                    : "No target, moving towards defensive position"
            );
    }

    /// <summary>
    /// Holds only while the squad is in its StandOff state; in another state no target is primary
    /// and range alone decides.
    /// </summary>
    private bool IsPrimaryTarget(CharacterGo? target) =>
        target is not null
        && _character.GetSquad() is HeroSquad { CurrentState: HeroSquad.StateType.StandOff } squad
        && squad.CurrentStateData?.Character == target;
}
