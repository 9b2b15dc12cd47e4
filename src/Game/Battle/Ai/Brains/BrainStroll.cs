/*
 * Sends a character to the level target and hands over to the fighting brain as soon as the finder
 * has a target. Entering starts the walk, and Tick restarts it when the character has come to rest
 * too far away. Within 300 units it stops for good, until the brain is entered again.
 */
using static CharacterGo;

/// <summary>Walks towards the level target and fights the opponents that it meets.</summary>
public sealed class BrainStroll(CharacterGo character) : BrainBase(BrainId.Strolling, character, true)
{
    private const float CheckInterval = 0.5f;
    private const float ArrivalDistance = 300;

    private bool _stopped;
    private float _timer;

    public override void OnEnterState()
    {
        _timer = 0;
        _stopped = false;
        StartMove(MovementActParameters.Position(_character.GetLevelTarget()), "Resume strolling");
    }

    public override void Tick()
    {
        if (Finder.HasTarget())
        {
            _character.ActivateBrain(BrainId.Fighting, false, "Encountered target while strolling");
            return;
        }
        if (_stopped)
            return;
        _timer += Ticker.Dt.Fixed;
        if (_timer <= CheckInterval)
            return;
        _timer = 0;
        if (_character.IsMoving() || !_character.CanMove())
            return;
        if (Vec2.Distance(_character.Position, _character.GetLevelTarget()) < ArrivalDistance)
            Stop();
        else
            StartMove(MovementActParameters.Position(_character.GetLevelTarget()), "Restart strolling");
    }

    private void Stop()
    {
        const string Reason = "Strolling reached destination";
        _stopped = true;
        StartIdle(Reason);
        // The default must change before it is activated: otherwise this brain would be entered
        // again, clear _stopped and set off once more.
        if (_character.DefaultBrain == BrainId.Strolling)
            _character.SetDefaultBrain(BrainId.Seek, Reason);
        _character.ActivateDefaultBrain(Reason);
    }
}
