/// <summary>Strikes everybody in the spell's area once. The target nearest to the centre can get a power of its own.</summary>
public sealed class InstantMagic(MagicInstanceGo magicInstance, InstantMagicDef def) : MagicBase(magicInstance, def.Power)
{
    private const float MAX_DELAY_FOR_PREDICTIVE_DAMAGE_BOOKING = 1;

    private readonly InstantMagicDef _instantMagicDef = def;
    private readonly CatchArea _catchArea = Targeting.GetCatchAreaForSpell(magicInstance.SpellDef, null);
    private readonly TargetFilterDef _targetFilter = Targeting.GetTargetFilterForSpell(magicInstance.SpellDef);
    private float _timer;
    /// <summary>
    /// Set in the first server tick after Delay, so the hit effects are queued once, even though
    /// TickServer may run for many ticks before the power is due.
    /// </summary>
    private bool _effectsPlayed;
    private bool _powerResolved;
    private bool _clearedTargetVfx;
    private bool _done;

    public override bool IsDone() => _done;

    public override float GetProgressNorm() => Progress(_timer, _instantMagicDef.Delay);

    public override void BookDamage(float startDelay)
    {
        // Both delays run on the same timer, so the longer one counts and not their sum. A Delay
        // of 0.5, a PowerDelay of 0.2 and a startDelay of 0.3 give 0.8 seconds, near enough to
        // book moving targets.
        var delay = MathF.Max(MathF.Max(_instantMagicDef.Delay, _instantMagicDef.PowerDelay), 0) + startDelay;
        if (!_instantMagicDef.TargetCharacters || delay <= 0 || (delay > MAX_DELAY_FOR_PREDICTIVE_DAMAGE_BOOKING && !Spell.KeepTargets))
            return;
        _bookingHelper = new SingleDamageBookingHelper(_magicInstance, GetLevel(), false);
        var targets = Spell.KeepTargets ? _targets : [];
        if (!Spell.KeepTargets)
            FindCharacters(_targetFilter, InstanceAim, _catchArea, targets);
        foreach (var target in targets)
        {
            if (target.IsActiveAndNotDead())
                Book(target, Power);
        }
        if (FindCenterTarget(targets) is { } center)
            Book(center, _instantMagicDef.CenterPower);
    }

    public override void Begin() => StartPowerCluster();

    public override void Tick()
    {
        if (_done)
            return;
        _timer += Ticker.Dt.Fixed;
        if (_timer < _instantMagicDef.Delay)
            return;
        // Runs in each tick from Delay until the power is resolved. Afterwards the timer is past
        // PowerDelay, and the magic only waits for PackUpdate to empty the pending list.
        if (IsServer && !_powerResolved)
            TickServer();
        // The server waits until its hits have been sent.
        _done = _timer > _instantMagicDef.PowerDelay && _pendingCharacterVfx.Count == 0;
    }

    public override void FrameUpdate()
    {
        if (_clearedTargetVfx || _timer < _instantMagicDef.Delay)
            return;
        _clearedTargetVfx = true;
        ClearTargetMarkers();
    }

    private void TickServer()
    {
        // Repeated in each of these ticks, so the power meets those who stand in the area when
        // PowerDelay is over, not those who were there when the effects began.
        if (!Spell.KeepTargets)
            FindTargetsInArea(_targetFilter, _catchArea);
        if (!_effectsPlayed)
            _pendingCharacterVfx.AddRange(_targets);
        _effectsPlayed = true;
        if (_timer <= _instantMagicDef.PowerDelay)
            return;

        _powerResolved = true;
        // With nobody to strike, the power is still resolved once, at the instance's position.
        if (_targets.Count == 0 || !_instantMagicDef.TargetCharacters)
        {
            Resolve(null, InstanceAim, Power);
            return;
        }
        // Null without a CenterPower, and then the loop gives everybody the common power.
        // Otherwise the loop skips the centre, which is struck last with its own power.
        var center = FindCenterTarget(_targets);
        foreach (var target in _targets)
        {
            if (target != center && target.IsActiveAndNotDead())
                Strike(target, Power);
        }
        if (center is not null)
            Strike(center, _instantMagicDef.CenterPower);
    }

    private void Strike(CharacterGo target, PowerDef? power) =>
        Resolve(target, _instantMagicDef.PlaceAimOnTargets ? AimOn(target) : InstanceAim, power);

    private CharacterGo? FindCenterTarget(List<CharacterGo> targets) =>
        _instantMagicDef.CenterPower is null
            ? null
            : targets.Where(target => target.IsActiveAndNotDead()).MinBy(target => (target.Position - _magicInstance.Position).SqrLength);
}
