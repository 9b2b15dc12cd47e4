/*
 * Moves a front along the spell's direction and lets the server strike whoever it touches. Setup
 * takes the range and width from the catch area and must run before BookDamage, which predicts the
 * hits from them. Tick moves _offsetPos on server and clients alike and adds each step to _dist,
 * which alone decides when the front turns and when the magic is done. On the server Sweep then
 * searches a strip at the front, with _damagedTargets keeping the overlapping strips from hitting
 * the same character in each tick.
 */
using Network;

/// <summary>
/// A front that travels the length of the spell's line or cone, perhaps back again, and hits the characters that it passes.
/// </summary>
public sealed class MovingMagic(MagicInstanceGo magicInstance, MovingMagicDef def) : MagicBase(magicInstance, def.Power)
{
    private const float MIN_TIME_BETWEEN_HITS = 1;
    private const float MAX_TIME_FOR_PREDICTIVE_DAMAGE_BOOKING = 2;
    private const float MinSweepLength = 80;

    private readonly MovingMagicDef _movingMagicDef = def;
    private readonly TargetFilterDef _targetFilter = new() { TeamFilter = magicInstance.SpellDef.TeamFilter };
    private readonly HitCooldowns _damagedTargets = new();
    private CatchArea _catchArea;

    /// <summary>The outward distance.</summary>
    private float _range;

    /// <summary>The distance covered, out and back together.</summary>
    private float _dist;
    private float _width;
    private Vec2 _offsetPos;
    private Vec2 _direction;
    private float _timer;
    private bool _returnPhase;
    private bool _startedEndPower;

    private float HalfConeAngle => _catchArea.ConeAngle / 2 / MathTools.RadToDeg;

    public override bool IsDone() => _dist > (_movingMagicDef.ReturnToCaster ? 2 * _range : _range);

    public override void Setup()
    {
        _catchArea = _magicInstance.CatchArea;
        _offsetPos = _magicInstance.Position;
        _direction = _magicInstance.Direction;
        switch (_catchArea.AreaShape)
        {
            case CatchArea.Shape.Line:
                _range = _catchArea.LineLength;
                _width = _catchArea.LineWidth;
                break;
            case CatchArea.Shape.Cone:
                // The front is a straight line, so it travels to the chord between the cone's
                // corners and not to the tip of its arc. A cone of length 100 and 60 degrees gives
                // a range of 86.6 and a width of 100.
                _range = _catchArea.ConeLength * MathF.Cos(HalfConeAngle);
                _width = ConeWidthAt(_range);
                break;
            default:
                Log.Magic.Error($"Catch area shape {_catchArea.AreaShape} not supported in Moving magic yet");
                break;
        }
    }

    public override void BookDamage(float startDelay)
    {
        // The range is still 0 if Setup met a shape that it doesn't support.
        if (_range <= 0)
            return;
        _bookingHelper = new MultiDamageBookingHelper(_magicInstance, GetLevel(), false);
        var candidates = new List<CharacterGo>();
        FindCharacters(_targetFilter, AimAt(_magicInstance.Position, _direction), _catchArea, candidates);
        var travelTime = _range / _movingMagicDef.Speed;
        foreach (var candidate in candidates)
        {
            var fraction = _catchArea.GetArealFractionForPosition(candidate.Position, _magicInstance.Position, _direction);
            var firstHit = fraction * travelTime + startDelay;
            if (firstHit > MAX_TIME_FOR_PREDICTIVE_DAMAGE_BOOKING)
                continue;
            Book(candidate, Power);
            // The way from the character to the far end and back again. With a travel time of 1
            // second and no start delay, a character at fraction 0.25 is passed at 0.25 and again
            // 1.5 seconds later, at 1.75, so two hits are booked. At fraction 0.75 only 0.5
            // seconds lie between, and one is booked.
            var untilReturn = (1 - fraction) * 2 * travelTime;
            if (
                _movingMagicDef.ReturnToCaster
                && untilReturn >= MIN_TIME_BETWEEN_HITS
                && firstHit + untilReturn <= MAX_TIME_FOR_PREDICTIVE_DAMAGE_BOOKING
            )
                Book(candidate, Power);
        }
    }

    public override void Begin() => StartPowerCluster();

    public override void Tick()
    {
        if (IsDone())
        {
            // The end power belongs to the tick that finds the distance covered, not to the one
            // that covers it. _startedEndPower keeps further ticks from repeating it.
            ResolveEndPower();
            return;
        }
        if (_movingMagicDef.ReturnToCaster && _dist >= _range && !_returnPhase)
            TurnBack();
        // Worked out anew in each step, because the wobble shifts the front sideways off the
        // straight way back.
        if (_returnPhase)
            _direction = (_magicInstance.Position - _offsetPos).Normalized;
        _timer += Ticker.Dt.Fixed;

        // The wobble is a distance for each step, not a speed. On a mirrored client left and right are swapped.
        var wobble = MathF.Sin(_timer * _movingMagicDef.OffsetFrequency) * _movingMagicDef.OffsetMagnitude;
        var side = MathTools.PerpCw(_magicInstance.Direction) * (_magicInstance.MirrorHeight == 0 ? 1 : -1);
        var step = _movingMagicDef.Speed * Ticker.Dt.Fixed;
        _offsetPos += _direction * step + side * wobble;
        // Counts only the forward step, so the wobble doesn't shorten the journey.
        _dist += step;
        if (IsServer)
            Sweep(step);
    }

    public override void FrameUpdate()
    {
        if (!IsServer && !IsDone() && !_movingMagicDef.KeepEffectInPlace)
            _magicInstance.GetRunningVfx()?.SetPos(_offsetPos);
    }

    public override void End() => _damagedTargets.Clear();

    public override void DebugDraw()
    {
        if (!_catchArea.IsNone())
            _catchArea.DebugDraw(_magicInstance.Position, _magicInstance.Direction);
    }

    public override void PackUpdate(TypedBinaryWriter w)
    {
        base.PackUpdate(w);
        // Follows the base data, and UnpackUpdate must read in the same order.
        w.WriteFloat(_width);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        base.UnpackUpdate(r);
        _width = r.ReadFloat();
    }

    private float ConeWidthAt(float distance) => 2 * distance * MathF.Tan(HalfConeAngle);

    private void ResolveEndPower()
    {
        if (!IsServer || _startedEndPower)
            return;
        _startedEndPower = true;
        Resolve(null, AimAt(_offsetPos, _direction), _movingMagicDef.PowerWhenDone);
    }

    private void TurnBack()
    {
        _returnPhase = true;
        // Lets characters struck on the way out be hit again on the way back without waiting for
        // their cooldown.
        _damagedTargets.Clear();
        if (!IsServer)
            _magicInstance.GetRunningVfx()?.SetDirection(-_magicInstance.Direction);
    }

    private void Sweep(float step)
    {
        _damagedTargets.Tick();
        // On the way out a cone's front grows with the distance: at 90 degrees it is 20 wide after
        // 10 units.
        if (_catchArea.AreaShape == CatchArea.Shape.Cone)
            _width = ConeWidthAt(_dist);
        var aim = AimAt(_offsetPos, _direction);
        var front = new CatchArea
        {
            AreaShape = CatchArea.Shape.Line,
            LineWidth = _width,
            LineLength = MathF.Max(step, MinSweepLength),
        };
        FindCharacters(_targetFilter, aim, front, _targets);
        if (DebugGlobals.ShowMagic)
            front.DebugDraw(_offsetPos, _direction);
        HitPassedTargets(aim, _damagedTargets, MIN_TIME_BETWEEN_HITS);
    }
}
