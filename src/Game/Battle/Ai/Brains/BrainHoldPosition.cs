/*
 * Looks for a target on every tick and switches to the fighting brain as soon as there is one.
 * Otherwise it compares the distance to the slot with the tolerance about once a second, walks
 * back when too far out, and idles when the walk stops.
 */
using static CharacterGo;

/// <summary>Stays at the formation slot until a target turns up.</summary>
public sealed class BrainHoldPosition(CharacterGo character) : BrainBase(BrainId.HoldPosition, character, true)
{
    public enum State
    {
        GoingToHoldPosition = 0,
        Idling = 1,
    }

    private const float CheckInterval = 1;
    private const float Tolerance = 40;

    private State _state;
    private float _timer;

    private Vec2 Slot => _character.Blackboard.FormationTarget;

    public override void OnEnterState()
    {
        // Makes the first tick check the distance without waiting a second. Adding a tick to the
        // largest float leaves it unchanged, so it cannot overflow.
        _timer = float.MaxValue;
        SetState(State.Idling);
    }

    public override void Tick()
    {
        SelectNewTarget();
        if (Finder.HasTarget())
        {
            _character.ActivateBrain(BrainId.Fighting, false, "Exiting hold position, found target");
            return;
        }
        _timer += Ticker.Dt.Fixed;
        if (_state == State.GoingToHoldPosition)
        {
            // Stopping short of the slot also ends the walk; the next check then starts a new one
            // if the distance is still above 40.
            if (HasStoppedMoving())
                SetState(State.Idling);
        }
        else if (_timer > CheckInterval && MathTools.DistanceSq(_character.Position, Slot) > Tolerance * Tolerance)
            SetState(State.GoingToHoldPosition);
        if (_timer > CheckInterval)
            _timer = 0;
    }

    public override void DebugDraw()
    {
        _character.DrawCircle(Slot, 20, DebugTools.brightBlue);
        _character.DrawLine(_character.Position, Slot, DebugTools.brightBlue);
    }

    private void SetState(State state)
    {
        _state = state;
        if (state == State.GoingToHoldPosition)
            StartMove(MovementActParameters.Position(Slot), "Out of formation, Moving towards hold position");
        else
            StartIdle(
                _character.Position,
                _character.GameMode.GetTeamDirectionVector(_character.Team),
                "Entered hold position area, stop character"
            );
    }
}
