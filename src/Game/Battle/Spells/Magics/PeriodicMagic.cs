/// <summary>Strikes the spell's area again and again. Bookings are held for the next trigger only.</summary>
public sealed class PeriodicMagic(MagicInstanceGo magicInstance, PeriodicMagicDef def) : MagicBase(magicInstance, def.Power)
{
    private readonly PeriodicMagicDef _periodicMagicDef = def;
    /// <summary>
    /// Powers by trigger index. Triggers without an entry, or with a null one, use Power.
    /// </summary>
    private readonly Dictionary<int, PowerDef?> _alternatePowers = [];

    /// <summary>Only filled if each character may be hit once.</summary>
    private readonly HashSet<CharacterGo> _damagedCharacters = [];
    private readonly List<CharacterGo> _bookingCandidates = [];
    private CatchArea _catchArea;
    private TargetFilterDef _targetFilter = null!;
    private int _phaseCount;

    /// <summary>The index of the next trigger.</summary>
    private int _currentPhase;
    /// <summary>
    /// Time since the last trigger, or since the fade-out began.
    /// </summary>
    private float _timer;
    private bool _phasesSetToLoop;
    private bool _hasStarted;
    private bool _isFadingOut;

    /// <summary>
    /// The first trigger waits for Delay, later ones for Phase. With a Delay of 1 and a Phase of
    /// 0.5, triggers fall due at 1, 1.5 and 2. After a loop, index 0 waits for Phase as well.
    /// </summary>
    private float PhaseLength => _currentPhase == 0 && !_phasesSetToLoop ? _periodicMagicDef.Delay : _periodicMagicDef.Phase;

    private PowerDef? PhasePower => _alternatePowers.GetValueOrDefault(_currentPhase) ?? Power;

    public override bool IsDone() => _hasStarted && _currentPhase >= _phaseCount && !_isFadingOut;

    /// <summary>
    /// Halfway through the second of four phases this gives (0.5 + 1) / 4 = 0.375. During the
    /// fade-out the index equals the count, so the cap holds it at 1.
    /// </summary>
    public override float GetProgressNorm() =>
        _hasStarted ? MathF.Min((Progress(_timer, PhaseLength) + _currentPhase) / _phaseCount, 1) : 0;

    public override void Setup()
    {
        _targetFilter = Targeting.GetTargetFilterForSpell(Spell);
        _catchArea = Targeting.GetCatchAreaForSpell(Spell, null);
        // At least one trigger, which also keeps GetProgressNorm from dividing by zero.
        _phaseCount = Math.Max(_periodicMagicDef.GetTriggerCount(GetLevel()), 1);
        var powers = _periodicMagicDef.TriggerPowers ?? [];
        var indices = _periodicMagicDef.TriggerPowerIndices ?? [];
        // A power without an index of its own goes to its place in the list. Powers A and B with
        // the single index 2 put A at trigger 2 and B at trigger 1. If two share an index, the
        // later one wins.
        for (var i = 0; i < powers.Length; i++)
            _alternatePowers[i < indices.Length ? indices[i] : i] = powers[i];
    }

    /// <summary>
    /// Needs Setup first, which provides the filter and the area. This books the first trigger;
    /// AdvancePhase books the following ones.
    /// </summary>
    public override void BookDamage(float startDelay)
    {
        _bookingHelper = new SingleDamageBookingHelper(_magicInstance, GetLevel(), false);
        BookPhase();
    }

    public override void Begin()
    {
        _hasStarted = true;
        // The error is only logged; the spell runs on with the given shape.
        if (_magicInstance.CatchArea.AreaShape is not CatchArea.Shape.Circle and var shape)
            Log.Magic.Error($"Catch area shape {shape} not currently supported in PeriodicMagic");
        ClearTargetMarkers();
        StartPowerCluster();
    }

    public override void Tick()
    {
        if (!_hasStarted || IsDone())
            return;
        if (!IsServer)
            _magicInstance.GetRunningVfx()?.SetPos(_magicInstance.Position);
        _timer += Ticker.Dt.Fixed;
        if (_isFadingOut)
        {
            _isFadingOut = _timer <= _periodicMagicDef.FadeOutTime;
            return;
        }
        // At most one trigger per step. Time left over stays in _timer and counts towards the next
        // phase.
        if (_timer <= PhaseLength)
            return;
        if (IsServer && _periodicMagicDef.TargetCharacters)
            StrikeCharacters();
        else if (IsServer)
            StrikeGround();
        // Clients advance too, so their progress and end follow from their own timer.
        AdvancePhase();
    }

    public override void DebugDraw()
    {
        // Starts at 1, so there is no spoke at 90 degrees. Four phases give spokes at 0, -90 and
        // -180 degrees.
        for (var i = 1; _hasStarted && i < _phaseCount; i++)
        {
            var spoke = MathTools.FromAngle(90 - 360f * i / _phaseCount, 30);
            DebugTools.DrawLine(_magicInstance.Position, _magicInstance.Position + spoke, IsServer ? Color.Red : Color.Green);
        }
    }

    /// <summary>
    /// Leaves out characters that were already struck, as _damagedCharacters is filled only for
    /// spells that hit once.
    /// </summary>
    private void BookPhase()
    {
        if (!_periodicMagicDef.TargetCharacters)
            return;
        FindCharacters(_targetFilter, InstanceAim, _catchArea, _bookingCandidates);
        foreach (var damaged in _damagedCharacters)
            _bookingCandidates.Remove(damaged);
        // With more candidates than the cap it isn't known yet who will be hit.
        if (_bookingCandidates.Count > Spell.TargetCap)
            return;
        foreach (var candidate in _bookingCandidates)
            Book(candidate, PhasePower);
    }

    private void StrikeCharacters()
    {
        FindTargetsInArea(_targetFilter, _catchArea, _periodicMagicDef.OnlyDamageOnce ? _damagedCharacters : null);
        foreach (var target in _targets)
        {
            if (_periodicMagicDef.OnlyDamageOnce)
                _damagedCharacters.Add(target);
            _pendingCharacterVfx.Add(target);
            Resolve(target, _periodicMagicDef.PlaceAimOnTargets ? AimOn(target) : InstanceAim, PhasePower);
        }
        // A miss is shown only if nobody was struck and the spell defines an area for it.
        if (_targets.Count == 0 && Spell.MissedCharacterArea is { } missedArea)
            _pendingMissedCharacterVfx.Add(missedArea.Convert().GetRandomPositionInArea(_magicInstance.Position, _magicInstance.Direction));
    }

    /// <summary>
    /// Resolves without a target at the spell's position, or at the authored placement within the
    /// area.
    /// </summary>
    private void StrikeGround()
    {
        var point = _magicInstance.Position;
        if (_periodicMagicDef.TargetlessPosition is { } placement)
            point = _catchArea.ResolveToPosition(placement, point, _magicInstance.Direction);
        Resolve(null, AimAt(point, _magicInstance.Direction), PhasePower);
        _pendingMissedCharacterVfx.Add(point);
    }

    private void AdvancePhase()
    {
        // Must come before the index changes, since PhaseLength depends on it.
        _timer -= PhaseLength;
        _currentPhase++;
        // Going back to 0 keeps the index below the count, so a spell that runs forever reaches
        // neither IsDone nor the fade-out.
        if (_currentPhase >= _phaseCount && _periodicMagicDef.RunForever)
        {
            _currentPhase = 0;
            _phasesSetToLoop = true;
        }
        // The old bookings go before BookPhase makes new ones; the other way round, the new ones
        // would be released at once.
        ReleaseBookings();
        if (_currentPhase < _phaseCount)
        {
            if (IsServer)
                BookPhase();
        }
        else if (_periodicMagicDef.FadeOutTime > 0)
        {
            // Holds IsDone back until Tick has counted past FadeOutTime.
            _isFadingOut = true;
            _timer = 0;
        }
    }
}
