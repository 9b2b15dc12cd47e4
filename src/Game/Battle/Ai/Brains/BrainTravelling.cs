using static CharacterGo;

/// <summary>A hero's default brain: walks with the formation until a target turns up.</summary>
public sealed class BrainTravelling(CharacterGo character) : BrainBase(BrainId.Travelling, character, true)
{
    private const float ArrivalDistance = 30;

    /// <summary>Never cleared: after the first arrival only the squad decides where the hero stops.</summary>
    private bool _stopped;

    public override void OnEnterState() =>
        StartMove(MovementActParameters.FormationTarget(_character.Blackboard.FormationTarget), "Resuming traveling");

    public override void Tick()
    {
        if (Finder.HasTarget())
            _character.ActivateBrain(BrainId.Fighting, false, "Encountered target while travelling");
        else if (!_stopped && MathTools.DistanceSq(_character.Position, _character.GetLevelTarget()) < ArrivalDistance * ArrivalDistance)
        {
            _stopped = true;
            StartIdle("Travelling reached destination");
        }
    }
}
