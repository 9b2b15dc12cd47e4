/*
 * Moves the character along a straight line to the aimed point while its sprite rises and falls,
 * and strikes around that point at the power time. Run fixes the start position and the catch
 * area, then TickAttack goes from Anticipation through Movement to Cooldown by comparing one timer
 * with the configured times. The power has its own time and doesn't wait for the landing. End also
 * winds up a leap that was cut short.
 */
using Effects;

/// <summary>The character leaps to the aimed point and hits everybody in the ability's area around it at the power time.</summary>
public sealed class JumpAttackAct : AttackActBase
{
    public enum State
    {
        Anticipation = 0,
        Movement = 1,
        Cooldown = 2,
    }

    private readonly JumpAttackAbilityDef _def;
    private State _state;
    private VfxHandle _startEffect;
    private VfxHandle _movingEffect;
    private VfxHandle _endEffect;

    /// <summary>Its position is the landing point.</summary>
    private AimResult _lastProcessedAimResult;
    private CatchArea _catchArea;
    private Vec2 _startPosition;

    public JumpAttackAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
        : base("JumpAttack", character, abilityDef, tagsToPassAlong)
    {
        _def = abilityDef.JumpAttack!;
        UseSingleBookings();
    }

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        StartTimeline();
        _character.EnableCollision(false);
        _state = State.Anticipation;
        if (!TryProcessAim(out _lastProcessedAimResult))
            return;
        _catchArea = CatchAreaOf(_lastProcessedAimResult);
        _startPosition = _character.Position;
        Trigger(TriggerType.ActStart);
        PostSound(_def.AttackSound, "_ability.JumpAttack.AttackSound");
        EnsurePlaying(ref _startEffect, _def.AbilityStartEffect, (_lastProcessedAimResult.Position - _startPosition).Normalized);
        if (_character.IsClient)
            return;
        _character.TargetFinder.LoseCurrentTarget("JumpAttack");
        // Books damage on those in the area now. ExecutePower collects afresh, so the people hit
        // can differ from the people booked.
        CollectTargets(_lastProcessedAimResult, _catchArea);
        BookCollectedTargets(_def.Power);
    }

    public override void Cancel()
    {
        base.Cancel();
        SetArcHeight(0);
    }

    public override void End()
    {
        base.End();
        // In Cooldown the leap has already been wound up. From an earlier state, EndLeap brings
        // the sprite down and shows the character again at the point it had reached.
        if (_state != State.Cooldown)
            EndLeap();
        SetDone();
        if (_def.ForceLookAtTarget)
            _character.EnableFacingAngleInterpolation(true);
    }

    protected override void TickAttack()
    {
        // This test includes MoveStartTime itself while the leap below needs a later time, so the
        // attack is started before the character moves. The call repeats in later ticks, and a
        // refusal skips the rest of the tick.
        if (_timer >= _def.MoveStartTime && !TryStartAttack(_lastProcessedAimResult, _catchArea))
            return;
        if (_state == State.Anticipation)
        {
            if (_timer > _def.MoveStartTime)
                StartLeap();
        }
        else
        {
            // A refreshed aim moves the landing point in mid-air. The catch area keeps the shape
            // it got in Run.
            if (_def.KeepAimTargetUpdated)
                RefreshAim(ref _lastProcessedAimResult);
            if (_state == State.Movement)
                Leap();
            SetLookAt();
        }
        if (_timer >= _animTime)
            SetDone();
        if (_character.IsServer && !_powerHasBeenExecuted && _timer >= _powerTime)
            ExecutePower();
    }

    private void StartLeap()
    {
        EnsurePlaying(ref _movingEffect, _def.AbilityMovingEffect, _character.Forward);
        SetHidden(_def.HideWhenMoving);
        if (_character.IsClient && _def.ForceLookAtTarget)
            _character.EnableFacingAngleInterpolation(false);
        Trigger(TriggerType.StartOfJump);
        _state = State.Movement;
    }

    private void Leap()
    {
        // Progress depends on time alone, so the character arrives on time even if the landing
        // point moves. With a move from 0.2 to 0.6, a timer of 0.3 gives t = 0.25 and a height of
        // sin(45°), about 0.71 of the full arc. A move time of zero or less gives 1, which avoids
        // a division by zero.
        var moveTime = _def.MoveEndTime - _def.MoveStartTime;
        var t = moveTime > 0 ? Math.Clamp((_timer - _def.MoveStartTime) / moveTime, 0, 1) : 1;
        _character.Position = Vec2.Lerp(_startPosition, _lastProcessedAimResult.Position, t);
        SetArcHeight(MathF.Sin(t * MathF.PI));
        if (_timer <= _def.MoveEndTime)
            return;
        EndLeap();
        // EndLeap leaves collision alone, so the landing has to turn on again what Run turned off.
        _character.EnableCollision(true);
        Trigger(TriggerType.EndOfJump);
    }

    private void EndLeap()
    {
        _state = State.Cooldown;
        SetArcHeight(0);
        RunOut(ref _movingEffect);
        SetHidden(false);
        EnsurePlaying(ref _endEffect, _def.AbilityEndEffect, _character.Forward);
    }

    // Only the sprite rises; the position stays on the straight line.
    private void SetArcHeight(float fraction)
    {
        if (_def.AnimMoveCurveHeight != 0)
            _character.Renderer?.SetLeapHeight(fraction * _def.AnimMoveCurveHeight);
    }

    private void SetLookAt()
    {
        // With a forced look the direction runs from the landing point to the aimed character. If
        // that one is gone or dead, the facing stays as it was.
        var aim = _lastProcessedAimResult;
        if (!_def.ForceLookAtTarget)
            FaceDirection(aim.Direction);
        else if (Exists(aim.Character) && aim.Character.IsActiveAndNotDead())
            FaceDirection(aim.Character.Position - aim.Position);
    }

    private void ExecutePower()
    {
        _powerHasBeenExecuted = true;
        CollectTargets(_lastProcessedAimResult, _catchArea);
        StartPowerCluster();
        ResolveOnCollectedTargets(_def.Power);
        if (!EndedDuringStep)
            ResolveAimedPowers(_def.AimedPowers, ReceivedAim.Character, _powerClusterTicket);
    }

    private void SetDone()
    {
        // Reached both from the last tick and from End, so these steps have to bear being
        // repeated.
        RejoinOtherCharacters();
        RunOut(ref _startEffect);
        RunOut(ref _movingEffect);
        RunOut(ref _endEffect);
        Complete();
    }
}
