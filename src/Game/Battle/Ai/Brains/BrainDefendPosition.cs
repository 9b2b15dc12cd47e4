/// <summary>A hero whose squad defends a position.</summary>
public sealed class BrainDefendPosition(CharacterGo character) : BrainDefensiveStanceBase(CharacterGo.BrainId.DefendPosition, character)
{
    private const float Tolerance = 30;

    protected override void ReevaluateAi()
    {
        // A started attack has to end the decision here: away from the slot, GoToPosition would
        // otherwise replace it with a walk. The distance below is compared squared, so 30 becomes
        // 900.
        if (TryAttack() || TryRestWhenStuck())
            return;
        if (DistanceToPositionSq <= Tolerance * Tolerance)
            base.ReevaluateAi();
        else
            GoToPosition("No target, moving towards defensive position");
    }
}
