/*
 * Picks one reaction on entry, and again whenever the set of active side effects changes: a run to
 * a random nearby point if fright is the only blocking effect and the character can walk,
 * otherwise the reaction act. Tick starts another run when the last one has come to a halt, and
 * returns control to the default brain once there is nothing left to handle.
 */
using static CharacterGo;
using static CombatMaths;

/// <summary>Flees while frightened; stands while frozen, stunned, knocked back or dragged.</summary>
public sealed class BrainExternalInfluence(CharacterGo character) : BrainBase(BrainId.ExternalInfluence, character, false)
{
    private const float FleeDistance = 100;

    private SideEffectId _lastHandledSideEffects;

    private SideEffectId Active => _character.SideEffectComponent.ActiveSideEffects;
    /// <summary>
    /// Effects outside the blocking mask are ignored, but fright together with a second blocking
    /// effect gives false, and the character stands instead of running.
    /// </summary>
    private bool IsOnlyFrightened => (Active & SideEffectId.BlockingSideEffects) == SideEffectId.Frightened;

    public override void OnEnterState()
    {
        if (!HasExternalInfluence())
            _character.ActivateDefaultBrain("No external influence to respond to");
    }

    public override void Tick()
    {
        if (IsOnlyFrightened && _character.CurrentActSlotId == ActSlotId.Movement && !_character.IsMoving())
            Flee();
        if (!_character.ShouldHandleExternalInfluences())
            _character.ActivateDefaultBrain("External influences gone");
        else if (Active != _lastHandledSideEffects)
            HasExternalInfluence();
    }

    /// <summary>Starts the reaction to what acts on the character, and returns false when nothing does.</summary>
    private bool HasExternalInfluence()
    {
        // Remembered before the choice, so that Tick does not restart the same reaction while the
        // effects stay the same.
        _lastHandledSideEffects = Active;
        if (IsOnlyFrightened && _character.HasLocomotion())
            Flee();
        else if (IsOnlyFrightened)
            React("Frightened, but no locomotion");
        else if ((Active & SideEffectId.BlockingSideEffects) != 0)
            React("Blocking side effects are active");
        else if (_character.RemoteControl.IsRemoteControlled || _character.Impacts.HasImpacts)
            React("Character is under remote control");
        else
            return false;
        return true;
    }

    private void Flee()
    {
        var offset = new Vec2(Rng.PointOnSphere().x, Rng.PointOnSphere().y) * FleeDistance;
        StartMove(MovementActParameters.Position(_character.Position + offset), "Character is running away, because she's frightened");
    }

    private void React(string reason) => _character.StartAct(ActSlotId.Reaction, ActParameters.Default, reason);
}
