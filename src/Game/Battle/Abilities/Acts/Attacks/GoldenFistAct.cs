/*
 * Lands a power on a point fixed when the act starts, then sends a projectile from that point back
 * to the character. Run stores the point and direction and resets two flags, and TickAttack works
 * through the steps by time: aimed powers, start effect, power, return projectile, completion. The
 * powers and the projectile come from the server, while clients take the same steps for effects
 * and triggers.
 */
using CharacterAssets;

/// <summary>A strike that comes down on the aimed point. Afterwards a harmless projectile flies from there back to the character.</summary>
public sealed class GoldenFistAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
    : AttackActBase("Golden Fist", character, abilityDef, tagsToPassAlong)
{
    private readonly GoldenFistAbilityDef _def = abilityDef.GoldenFist!;
    private bool _returnProjectileStarted;
    private bool _startEffectPlayed;
    private Vec2 _customPosition;
    private Vec2 _customDirection = Vec2.Up;

    public override bool CanBeInterrupted() => _done;

    public override string GetDebugString() => DescribeTimeline();

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        if (!TryProcessAim(out var aim))
            return;
        Trigger(TriggerType.ActStart);
        _customPosition = aim.Position;
        _customDirection = aim.Direction;
        StartTimeline();
        _returnProjectileStarted = false;
        _startEffectPlayed = false;
        StartAbilityEffect(Vec2.Zero, Vec2.Zero);
    }

    public override void End()
    {
        base.End();
        RejoinOtherCharacters();
    }

    protected override void TickAttack()
    {
        // The aimed powers come before the other steps of the tick because they can end the act,
        // and then nothing more may follow.
        if (_character.IsServer && !_hasStartedResolvingPowers && _timer >= _def.StartDelay)
        {
            MarkStartOfAttack(_timer);
            ResolveAimedPowers(_def.AimedPowers, null);
            if (EndedDuringStep)
                return;
        }
        FaceDirection(_customDirection);
        // Tested before the projectile step, so the act completes at the earliest one tick after
        // that step. A ReturnDelay beyond the animation time keeps the act alive until then.
        if (_returnProjectileStarted && _timer >= _animTime)
        {
            Complete();
            return;
        }
        if (!_startEffectPlayed && _timer >= _def.StartDelay)
        {
            _startEffectPlayed = true;
            StartEffect(_def.EffectStart);
            PostSound(_def.AttackSound, "_ability.GoldenFist.AttackSound");
        }
        // The else keeps the order even when the times are swapped: with a power time of 0.5 and a
        // ReturnDelay of 0.4, the power runs in the first tick from 0.5 on and the projectile
        // follows one tick later.
        if (!_powerHasBeenExecuted && _timer >= _powerTime)
            ExecutePower();
        else if (_powerHasBeenExecuted && !_returnProjectileStarted && _timer >= _def.ReturnDelay)
            StartReturnProjectile();
    }

    private void StartEffect(VfxRefDef effect) => StartVfx(effect, null, _customPosition, _customDirection, -1, false);

    private void ExecutePower()
    {
        _powerHasBeenExecuted = true;
        StartEffect(_def.EffectHit);
        Trigger(TriggerType.ExecuteGoldenFist);
        if (_character.IsServer)
            Combat.ResolvePower(
                _character,
                _character.Level,
                null,
                AimAt(_customPosition, _customDirection),
                _def.Power,
                0,
                _tagsToPassAlong
            );
    }

    private void StartReturnProjectile()
    {
        // Set on clients too, because TickAttack needs it on either side to complete the act.
        _returnProjectileStarted = true;
        if (_character.IsClient)
            return;
        var projectileId = NewCharacterAssets.GenerateProjectileId(_character.Def.CharTypeId, 0);
        _character.LevelGo.Projectiles.Spawn(
            new()
            {
                ProjectileId = projectileId,
                Start = _customPosition,
                TargetGo = _character,
                Attacker = _character,
            }
        );
    }
}
