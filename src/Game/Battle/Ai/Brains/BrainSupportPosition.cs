/*
 * Keeps a summon near the position held by the hero squad it belongs to or whose owner it serves.
 * OnEnterState looks up the squad and starts idling; Tick then alternates between idling, where it
 * measures the distance about once a second, and walking closer. A target ends this at once in
 * favour of the fighting brain. SetState makes the changes of state and starts the matching act.
 */
using static CharacterGo;

/// <summary>A summon that stays near the position that its player's squad holds.</summary>
public sealed class BrainSupportPosition(CharacterGo character) : BrainBase(BrainId.SupportPosition, character, true)
{
    public enum State
    {
        GoingToPosition = 0,
        Idling = 1,
    }

    private const float MaxAcceptableSquadTargetDistance = 350;
    /// <summary>
    /// Both limits stay below the 350 units that trigger a walk, so a summon that arrives does not
    /// set off again unless the squad's position has moved.
    /// </summary>
    private const float MinRandCharacterTargetDistance = 170;
    private const float MaxRandCharacterTargetDistance = 340;
    private const float IdleCheckTickTime = 1;

    private State _state;
    private HeroSquad? _supportingSquad;
    private Vec2 _squadTarget;
    private Vec2 _characterTarget;
    private float _timer;

    public override void OnEnterState()
    {
        _supportingSquad = GetHeroSquad();
        // Returning before SetState matters, as idling reads the squad's team and needs a squad.
        if (_supportingSquad?.CurrentStateData is null)
        {
            _character.ActivateDefaultBrain("No valid squad found");
            return;
        }
        _squadTarget = CalculateSquadTarget();
        // Already past the check interval, so the first Tick can measure the distance without
        // waiting a second.
        _timer = float.MaxValue;
        SetState(State.Idling);
    }

    public override void Tick()
    {
        SelectNewTarget();
        if (Finder.HasTarget())
        {
            _character.ActivateBrain(BrainId.Fighting, false, "Exiting support position, found target");
            return;
        }
        _timer += Ticker.Dt.Fixed;
        if (_state == State.GoingToPosition)
        {
            if (HasStoppedMoving())
                SetState(State.Idling);
        }
        else if (_timer > IdleCheckTickTime && _character.CanMove())
        {
            _squadTarget = CalculateSquadTarget();
            if (Vec2.Distance(_character.Position, _squadTarget) > MaxAcceptableSquadTargetDistance)
                SetState(State.GoingToPosition);
        }
        // The timer restarts even if the summon could not move, which puts the next distance check
        // off by another second.
        if (_timer > IdleCheckTickTime)
            _timer = 0;
    }

    public override void DebugDraw()
    {
        _character.DrawCircle(_squadTarget, 20, DebugTools.darkRed);
        _character.DrawCircle(_characterTarget, 20, DebugTools.brightRed);
        _character.DrawLine(_character.Position, _characterTarget, DebugTools.orange);
    }

    private HeroSquad? GetHeroSquad() => _character.GetSquad() as HeroSquad ?? _character.BrainChoice.FindOwnerSquad();

    /// <summary>
    /// Without squad data the character's own position is used; the distance is then zero and no
    /// walk starts.
    /// </summary>
    private Vec2 CalculateSquadTarget() => _supportingSquad?.CurrentStateData?.Position ?? _character.Position;

    /// <summary>
    /// Measured from the squad's position towards the summon, so it stops on its own side; the
    /// random cap keeps several summons from sharing one distance.
    /// </summary>
    private Vec2 CalculateCharacterTarget() =>
        MathTools.CapAtDistFromSource(
            _squadTarget,
            _character.Position,
            Rng.Range(MinRandCharacterTargetDistance, MaxRandCharacterTargetDistance)
        );

    private void SetState(State state)
    {
        _state = state;
        if (state == State.Idling)
        {
            StartIdle(
                _character.Position,
                _character.GameMode.GetTeamDirectionVector(_supportingSquad!.Team),
                "Entered hold position area, stop character"
            );
            return;
        }
        _characterTarget = CalculateCharacterTarget();
        StartMove(MovementActParameters.Position(_characterTarget), "Outside acceptable radius, moving to closer position");
    }
}
