/*
 * Carries a character along a path during its pose and damages those near it. Run fits the path's
 * speed to the pose and hands PathPointStarted, PathPointEnded and PathDone to the flight data as
 * callbacks. In each step the server first starts the attack if it is due, then Fly advances the
 * flight and moves the character, and last the server hits whoever is in reach. The callbacks
 * switch effects and visibility and reset the set of characters already hit. Finish undoes the
 * changes to collision, targeting and visibility, and is reached from the end of the pose and from
 * End.
 */
using Effects;

/// <summary>The character rushes along an authored path and hits the characters in reach, each once per segment.</summary>
public sealed class ChargeAct : AttackActBase
{
    private readonly ChargeAbilityDef _def;

    /// <summary>A private copy: its speeds are fitted to each run.</summary>
    private readonly PathDef _path;
    private readonly HashSet<CharacterGo> _damagedEnemies = [];
    private FlightData _flightData = null!;
    /// <summary>
    /// Stops the flight only. The act itself lasts until the end of the pose.
    /// </summary>
    private bool _pathDone;
    /// <summary>
    /// Set only with OnlyDamageOnce, and ends the hitting for the rest of the run.
    /// </summary>
    private bool _powerDone;
    private float _powerTimeEnd;
    private VfxHandle _startEffect;
    private VfxHandle _movingEffect;
    private VfxHandle _endEffect;
    private CatchArea _catchArea;
    private AimResult _processedAim;

    public ChargeAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
        : base("Charge", character, abilityDef, tagsToPassAlong)
    {
        _def = abilityDef.Charge!;
        _path = (_def.Path ?? new PathDef()).Copy(mirrored: character.MirrorHeight != 0);
        if (_def.AbilityHitEffect is { IsSet: true } hitEffect)
            _autoImpact = new AutoImpactComponent(character, this, hitEffect);
    }

    /// <summary>
    /// Falls back to the facing when the flight has no direction, as a zero vector can't be
    /// normalised into one.
    /// </summary>
    private Vec2 MoveDirection => _flightData.MoveDirection == Vec2.Zero ? _character.Forward : _flightData.MoveDirection.Normalized;

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        StartTimeline();
        // A value of -1 lets the hits go on until the end of the pose.
        _powerTimeEnd = _def.PowerTimeEnd == -1 ? _animTime : _def.PowerTimeEnd;
        _damagedEnemies.Clear();
        _powerDone = false;
        _pathDone = false;
        // Collision and targeting change before the aim is checked. A run that returns early below
        // still gets them restored, because End calls Finish.
        _character.EnableCollision(false);
        if (!_def.CanBeTargetedWhenMoving)
            _character.SetTargetingPriority(CharacterGo.PriorityChanger.Acts, CharacterDef.PriorityType.None);
        if (!TryProcessAim(out _processedAim))
            return;

        _catchArea = CatchAreaOf(_processedAim);
        if (_catchArea.AreaShape != CatchArea.Shape.Path)
            Log.Combat.Error($"Invalid catch area shape {_catchArea.AreaShape} in Charge ability");
        if (_path.Delay > 0)
            Log.Combat.Error("Path delay not supported in charge Charge ability");
        Trigger(TriggerType.ActStart);
        StartVfx(_path.RunningVfx, null, _character.Position, Vec2.Zero, -1, false);
        LayOutFlight();
        if (_character.IsServer)
        {
            _character.TargetFinder.LoseCurrentTarget("Charge");
            StartPowerCluster();
        }
        PostSound(_def.AttackSound, "_ability.Charge.AttackSound");
        EnsurePlaying(ref _startEffect, _def.AbilityStartEffect, _flightData.InitialMoveDirection.Normalized);
    }

    public override void End()
    {
        // Must come before Finish: on the server the base cancels a run that isn't done, and
        // Finish would already have marked it as done.
        base.End();
        Finish();
    }

    protected override void TickAttack()
    {
        if (_character.IsServer && !_hasStartedResolvingPowers && _timer >= _powerTime)
        {
            if (!TryStartAttack(_processedAim, _catchArea))
                return;
            ResolveAimedPowers(_def.AimedPowers, null);
        }
        if (!EndedDuringStep && _timer > Ability.AnimMoveStartDelay && !_pathDone)
            Fly();
        if (EndedDuringStep)
            return;
        // Finishing doesn't skip the hits below. With a pose of 1.2 seconds and a PowerTimeEnd of
        // 1.5, the finishing step still hits; with -1 the window closes at 1.2 and it doesn't.
        if (_timer >= _animTime)
            Finish();
        if (_character.IsServer && !_powerDone && _timer >= _powerTime && _timer < _powerTimeEnd)
            HitEnemiesInReach();
    }

    private void LayOutFlight()
    {
        _flightData = new FlightData(_path, _processedAim.Position, _catchArea.GetMaxSize(), _processedAim.Direction, null)
        {
            Position = _processedAim.Position,
            PathPointStarted = PathPointStarted,
            PathPointEnded = PathPointEnded,
            PathDone = PathDone,
        };
        if (_flightData.InitialMoveDirection != Vec2.Zero)
            FaceDirection(_flightData.InitialMoveDirection);

        // An end delay of zero means that the movement lasts until the end of the pose.
        var moveEndTime = Ability.AnimMoveEndDelay > 0 ? Ability.AnimMoveEndDelay : _animTime;
        var moveTime = moveEndTime - Ability.AnimMoveStartDelay - _flightData.PathWaitTime;
        // A movement from 0.2 to 1 second with 0.1 seconds of waiting leaves 0.7 seconds, so a
        // path of length 7 gets speed 10. The speed doesn't go below 1, which also covers a time
        // that isn't positive.
        var speed = moveTime > 0 ? MathF.Max(1, _flightData.PathLength / moveTime) : 1;
        foreach (var point in _path.PathPoints)
            point.Speed = speed;
    }

    private void Fly()
    {
        _flightData.Advance(Ticker.Dt.Fixed);
        if (_character.IsServer && _flightData.ShouldTriggerPowerDef)
            Resolve(null, AimAt(_flightData.Position, MoveDirection), _flightData.PathPowerDef);
        // If the path's power restarted the act, the flight data already belongs to the new run
        // and must not move the character in this step.
        if (EndedDuringStep)
            return;
        TriggerOnce(TriggerType.StartOfChargePath);
        FaceDirection(MoveDirection);
        _character.Position = _flightData.Position;
    }

    private void PathPointStarted()
    {
        // Lets the next segment hit the same characters again: two segments can hit one character
        // twice, unless OnlyDamageOnce has closed the hitting.
        _damagedEnemies.Clear();
        EnsurePlaying(ref _movingEffect, _def.AbilityMovingEffect, MoveDirection);
        SetHidden(_def.HideWhenMoving);
        Trigger(TriggerType.StartOfChargePathPoint);
    }

    private void PathPointEnded()
    {
        RunOut(ref _movingEffect);
        SetHidden(false);
        Trigger(TriggerType.EndOfChargePathPoint);
    }

    private void PathDone()
    {
        _pathDone = true;
        EnsurePlaying(ref _endEffect, _def.AbilityEndEffect, MoveDirection);
        Trigger(TriggerType.EndOfChargePath);
    }

    private void HitEnemiesInReach()
    {
        // Set before anyone is collected, so with OnlyDamageOnce the first step in the window is
        // the only one that hits, even if nobody is in reach.
        _powerDone = _def.OnlyDamageOnce;
        // The path's width serves as the radius: a width of 1.5 reaches 1.5 to either side.
        CollectTargets(OwnAim, new CatchArea { AreaShape = CatchArea.Shape.Circle, CircleRadius = _catchArea.PathWidth });
        for (var i = 0; i < _targetsListCache.Count && !EndedDuringStep; i++)
        {
            var target = _targetsListCache[i];
            if (!_damagedEnemies.Add(target))
                continue;
            Resolve(target, AimAt(_flightData.Position, MoveDirection), _def.Power);
            // End has already cleared the auto impacts, so adding this target now would carry it
            // past the run it belongs to.
            if (EndedDuringStep)
                return;
            _autoImpact?.Add(target);
            // Resolved without a target, once for each character newly hit.
            Resolve(null, OwnAim, _def.SecondPower);
        }
    }

    /// <summary>
    /// A full run passes here twice, at the end of the pose and in End, so each step must bear
    /// repetition: RunOut empties its handle, and SetHidden returns when nothing changes.
    /// </summary>
    private void Finish()
    {
        RejoinOtherCharacters();
        if (!_def.CanBeTargetedWhenMoving)
            _character.ClearTargetingPriority(CharacterGo.PriorityChanger.Acts);
        SetHidden(false);
        RunOut(ref _startEffect);
        RunOut(ref _movingEffect);
        RunOut(ref _endEffect);
        Complete();
    }
}
