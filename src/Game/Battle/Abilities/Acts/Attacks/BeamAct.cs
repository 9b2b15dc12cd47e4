/// <summary>
/// A straight beam that grows, holds and shrinks. It hits the characters in it when it reaches full length, and periodically.
/// </summary>
public sealed class BeamAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
    : AttackActBase("Beam", character, abilityDef, tagsToPassAlong)
{
    /// <summary>
    /// The null-forgiving mark makes a set Beam definition a precondition of this act.
    /// </summary>
    private readonly BeamAbilityDef _def = abilityDef.Beam!;
    /// <summary>
    /// Filled only when the definition says OnlyDamageOnce; it then spans the whole run, so the hit
    /// at full length and the periodic ones share it.
    /// </summary>
    private readonly HashSet<CharacterGo> _damagedEnemies = [];
    /// <summary>
    /// Marks that the beam has started. Until then TickAttack calls TryStartBeam in each step from
    /// the power time on.
    /// </summary>
    private bool _startEffectPlayed;
    private bool _hasDealtDamageAtTopPoint;

    /// <summary>The beam's length.</summary>
    private float _curSize;

    /// <summary>Seconds after the power time.</summary>
    private float _nextDamageTime;
    private float _abilityAreaDiameter;
    private AimResult _processedAim;
    private CatchArea _catchArea;

    /// <summary>
    /// Needed because this act leaves _powerHasBeenExecuted false, so the base's rule would let the
    /// beam be interrupted at any moment.
    /// </summary>
    public override bool CanBeInterrupted() => _done;

    public override string GetDebugString() =>
        DescribeTimeline() + ", Target SIDs " + string.Concat(_targetsListCache.Select(target => $"{target} "));

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        if (!TryProcessAim(out _processedAim))
            return;
        _catchArea = CatchAreaOf(_processedAim);
        StartTimeline();
        _startEffectPlayed = false;
        _hasDealtDamageAtTopPoint = false;
        _curSize = 0;
        _nextDamageTime = 0;
        _abilityAreaDiameter = _character.GetAbilityAreaDiameter(Ability, IsSpecial);
        _damagedEnemies.Clear();
        Trigger(TriggerType.ActStart);
        StartVfx(Ability.AbilityEffect, _character.Transform, Vec2.Zero, _processedAim.Direction, _abilityAreaDiameter, false);
        TriggerAndTrackVfx(_def.StartEffects, _processedAim.Direction);
        if (_character.IsServer)
            StartPowerCluster();
    }

    protected override void TickAttack()
    {
        FaceDirection(_processedAim.Direction);
        if (_timer < _powerTime || (!_startEffectPlayed && !TryStartBeam()))
            return;
        var elapsed = _timer - _powerTime;
        // Checked before resizing and hitting, so the step that reaches the end delay does
        // neither.
        if (elapsed >= _def.EndDelay)
        {
            Complete();
            Trigger(TriggerType.EndOfBeam);
            return;
        }
        // Comes before the powers, because ExecutePower measures its area with the length set
        // here.
        Resize(elapsed);
        if (_character.IsClient)
            return;
        if (!_hasDealtDamageAtTopPoint && elapsed >= _def.SizeUpTime)
        {
            _hasDealtDamageAtTopPoint = true;
            ExecutePower();
        }
        // The next time starts at 0, so with a period of 0.5 hits fall due at 0, 0.5 and 1 second
        // after the power time, the first while the beam is still short. Adding the period to the
        // due time, not to the elapsed time, keeps late steps from shifting the rhythm.
        if (!EndedDuringStep && elapsed >= _nextDamageTime)
        {
            _nextDamageTime += _def.DamagePeriodTime;
            ExecutePower();
        }
    }

    private bool TryStartBeam()
    {
        if (!TryStartAttack(_processedAim, _catchArea))
            return false;
        if (_character.IsServer)
            ResolveAimedPowers(_def.AimedPowers, null);
        // An aimed power may have ended or restarted the run; marking the beam as started would
        // then leak into the new one.
        if (EndedDuringStep)
            return false;
        _startEffectPlayed = true;
        TriggerOnce(TriggerType.StartOfBeam);
        TriggerAndTrackVfx(_def.PowerTimeEffects, _processedAim.Direction);
        StartVfx(
            _def.AbilityPowerEffect,
            null,
            _character.Position + _character.SceneOffset,
            _processedAim.Direction,
            _abilityAreaDiameter,
            false
        );
        return true;
    }

    private void Resize(float elapsed)
    {
        if (elapsed <= _def.SizeUpTime)
            _curSize += SizeStep(_def.SizeUpTime);
        else if (elapsed >= _def.EndDelay - _def.SizeDownTime)
            _curSize -= SizeStep(_def.SizeDownTime);
    }

    /// <summary>
    /// With a maximum of 6, a duration of 0.5 and steps of 0.05 seconds, each step changes the
    /// length by 0.6. A duration of zero gives 0 instead of a division by zero.
    /// </summary>
    private float SizeStep(float duration) => duration > 0 ? _catchArea.GetMaxSize() / duration * Ticker.Dt.Fixed : 0;

    private void ExecutePower()
    {
        var beam = new CatchArea
        {
            AreaShape = CatchArea.Shape.Line,
            LineWidth = _catchArea.LineWidth,
            LineLength = _curSize,
        };
        CollectTargets(_processedAim, beam);
        if (DebugGlobals.ShowMagic)
            beam.DebugDraw(_processedAim.Position, _processedAim.Direction);
        // Checked before each target, since resolving the previous one can end the run that the
        // list was collected for.
        for (var i = 0; i < _targetsListCache.Count && !EndedDuringStep; i++)
        {
            // Add returns false for a character already in the set, which skips it; without
            // OnlyDamageOnce the set isn't consulted.
            if (!_def.OnlyDamageOnce || _damagedEnemies.Add(_targetsListCache[i]))
                Resolve(_targetsListCache[i], _processedAim, _def.Power);
        }
    }
}
