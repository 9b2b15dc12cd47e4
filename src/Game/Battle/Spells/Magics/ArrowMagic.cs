/*
 * Shoots a character's arrows on the server in timed volleys. BookDamage may reserve the damage
 * beforehand, one booking for each arrow, and Begin then settles the targets and opens a count for
 * each in _arrowTargets. From there Tick waits out the delays, PickVolley chooses who is next, and
 * Shoot sends the arrow with its booking. WantsArrow reads those counts for both PickVolley and
 * IsDone, so the magic is done wherever Begin has filled in nothing.
 */
using CharacterAssets;

/// <summary>The caster shoots volleys, one arrow at each target, until every target has had its arrows or is dead.</summary>
public sealed class ArrowMagic(MagicInstanceGo magicInstance, ArrowMagicDef def) : MagicBase(magicInstance, def.Power)
{
    private const float MAX_DELAY_FOR_PREDICTIVE_DAMAGE_BOOKING = 1;

    private readonly ArrowMagicDef _arrowMagicDef = def;

    /// <summary>The arrows shot at each target so far. Empty on clients, where the magic is done from the start.</summary>
    private readonly Dictionary<CharacterGo, int> _arrowTargets = [];
    private readonly List<CharacterGo> _volley = [];
    private float _timer;
    private float _nextArrowTime;
    private int _nextArrowTargetIdx;

    public override float GetProgressNorm() => Progress(_timer, _arrowMagicDef.Delay);

    public override bool IsDone()
    {
        // Another magic of the spell may have replaced the targets, and the caster may be gone.
        foreach (var target in _targets)
        {
            if (WantsArrow(target))
                return Caster is null;
        }
        return true;
    }

    public override void BookDamage(float startDelay)
    {
        // Without kept targets the search fills a list of its own, so _targets stays untouched
        // until Begin searches again. With a start more than one second away that list stays empty
        // and nothing is booked.
        var targets = Spell.KeepTargets ? _targets : [];
        if (!Spell.KeepTargets && startDelay <= MAX_DELAY_FOR_PREDICTIVE_DAMAGE_BOOKING)
            FindTargetsForSpell(targets);
        if (targets.Count == 0)
            return;
        _bookingHelper = new MultiDamageBookingHelper(_magicInstance, GetLevel(), false);
        foreach (var target in targets)
        {
            for (var i = 0; i < _arrowMagicDef.numArrowsCharacter; i++)
                Book(target, Power);
        }
    }

    public override void Begin()
    {
        if (!IsServer)
            return;
        // Returning here leaves _arrowTargets empty, which makes IsDone true at once.
        if (_magicInstance.Source is null)
        {
            Log.Magic.Error($"The spell '{Spell.Id}' shoots arrows and needs a character as its caster");
            return;
        }
        if (!Spell.KeepTargets)
            FindTargetsForSpell(_targets);
        foreach (var target in _targets)
            _arrowTargets[target] = 0;
        StartPowerCluster();
    }

    public override void Tick()
    {
        if (IsDone() || Caster is not { } caster)
            return;
        _timer += Ticker.Dt.Fixed;
        if (_timer < _arrowMagicDef.Delay || _timer < _nextArrowTime)
            return;
        PickVolley();
        foreach (var target in _volley)
            Shoot(caster, target);
        // Counted from the current time, so a late tick also pushes back the volleys after it. A
        // Delay of 0.5 and an arrowDelay of 0.2 give volleys at about 0.5, 0.7 and 0.9 seconds.
        _nextArrowTime = _timer + _arrowMagicDef.arrowDelay;
    }

    private bool WantsArrow(CharacterGo target) =>
        _arrowTargets.TryGetValue(target, out var shot) && shot < _arrowMagicDef.numArrowsCharacter && target.IsActiveAndNotDead();

    /// <summary>Goes round the targets, starting where the last volley stopped.</summary>
    private void PickVolley()
    {
        _volley.Clear();
        for (var visited = 0; visited < _targets.Count && _volley.Count < _arrowMagicDef.numArrows; visited++)
        {
            // Wraps the index, even if the list has become shorter since the last volley. With
            // targets A, B, C and numArrows 2 the volleys are A B, then C A, then B C.
            _nextArrowTargetIdx %= _targets.Count;
            var target = _targets[_nextArrowTargetIdx++];
            if (WantsArrow(target))
                _volley.Add(target);
        }
    }

    private void Shoot(CharacterGo caster, CharacterGo target)
    {
        _arrowTargets[target]++;
        var ticket = RetrieveBooking(target, Power);
        var tags = _magicInstance.PowerTags;
        // Within 0.01 units there is no usable flight direction, so the power is resolved on the
        // spot and aimed along the caster's facing.
        if ((target.Position - caster.Position).SqrLength <= 0.0001f)
        {
            Combat.ResolvePower(caster, caster.Level, target, AimAt(target.Position, caster.Forward), Power, ticket, tags);
            return;
        }
        var projectileId = NewCharacterAssets.GenerateProjectileId(caster.Def.CharTypeId, _arrowMagicDef.projectileIdx);
        caster.LevelGo.Projectiles.Spawn(
            new()
            {
                ProjectileId = projectileId,
                StartGo = caster,
                TargetGo = target,
                Attacker = caster,
                Power = Power,
                DamageBookingTicket = ticket,
                PowerTags = tags,
                PowerCluster = _powerClusterTicket,
            }
        );
    }
}
