using Restrictions = AimFilterDef.AimTargetRestrictions;

// Aims, targets and handing powers to combat.
public abstract partial class AttackActBase
{
    protected Combat Combat => ((ServerLevelScene)_character.LevelScene).Combat;

    public AimResult ReceivedAim => _actParameters?.AimResult ?? AimResult.NoneResults;

    protected TargetFilterDef TargetFilters => Ability.TargetFilters ?? TargetFilterDef.Default;

    protected Restrictions TargetRestrictions => Ability.AimFilters?.TargetRestrictions ?? Restrictions.None;

    /// <summary>An aim at the character's own position, along its facing.</summary>
    protected AimResult OwnAim => AimAt(_character.Position, _character.Forward);

    public bool ValidateAimResult(AimResult aim, CatchArea catchArea) =>
        TargetRestrictions == Restrictions.MustHaveTargetInCatchArea
            ? Targeting.HasCharactersInCatchArea(_character, TargetFilters, aim, catchArea, true)
            : ValidateSingleTarget(aim.Character);

    public bool ValidateSingleTarget(CharacterGo? target) =>
        TargetRestrictions switch
        {
            Restrictions.None => true,
            Restrictions.MustHaveTarget or Restrictions.MustHaveTargetInCatchArea => Exists(target) && !target.IsDead(),
            _ => throw new ArgumentOutOfRangeException(nameof(TargetRestrictions), TargetRestrictions, "Unknown target restriction"),
        };

    public void ClearAiStateBeforeBigMovement(bool clearMeAsTarget)
    {
        _character.AssertIsServer();
        Combat.RemoveAllBookingsBy(_character);
        _character.TargetFinder.LoseCurrentTarget("ClearAiStateBeforeBigMovement");
        if (!clearMeAsTarget)
            return;
        foreach (var other in _character.LevelScene.Registry.AllCharacters)
            other.TargetFinder.LoseTarget(_character, "Target character is about to move");
    }

    protected static AimResult AimAt(Vec2 position, Vec2 direction) => AimResult.Create(position, direction, CatchArea.None);

    /// <summary>Applies the ability's target processing to the received aim. An invalid result cancels the act.</summary>
    protected bool TryProcessAim(out AimResult processed)
    {
        processed = ProcessReceivedAim();
        if (processed.IsValid())
            return true;
        Cancel();
        return false;
    }

    /// <summary>Follows a moving target. If it has left the battle, the aim stays where it was.</summary>
    protected void RefreshAim(ref AimResult processed)
    {
        var current = ProcessReceivedAim();
        if (current.IsValid())
            processed = current;
    }

    protected CatchArea CatchAreaOf(AimResult aim) =>
        aim.CustomCatchArea.IsNone() ? _character.GetModifiedAbilityCatchArea(Ability, IsSpecial) : aim.CustomCatchArea;

    /// <summary>Starts the attack on the server unless it has started. Cancels the act and returns false if the aim no longer holds.</summary>
    protected bool TryStartAttack(AimResult aim, CatchArea catchArea)
    {
        if (_character.IsClient || _hasStartedResolvingPowers)
            return true;
        if (!ValidateAimResult(aim, catchArea))
        {
            Cancel();
            return false;
        }
        MarkStartOfAttack(_timer);
        return true;
    }

    /// <summary>Refills <see cref="_targetsListCache"/>.</summary>
    protected void CollectTargets(AimResult aim, CatchArea catchArea)
    {
        var matches = _targetsListCache;
        Targeting.GetCharactersInCatchArea(_character, TargetFilters, aim, catchArea, true, ref matches);
    }

    protected void UseSingleBookings()
    {
        if (_character.IsServer)
            _bookingHelper = new SingleDamageBookingHelper(_character, _character.Level, false);
    }

    protected void Book(CharacterGo? target, PowerDef? power)
    {
        if (Exists(target) && power is not null)
            _bookingHelper?.Book(target, power, _tagsToPassAlong);
    }

    protected void BookCollectedTargets(PowerDef? power)
    {
        foreach (var target in _targetsListCache)
            Book(target, power);
    }

    /// <summary>The powers resolved from now on count as one attack.</summary>
    protected void StartPowerCluster() => _powerClusterTicket = Combat.GetPowerClusterTicket();

    /// <summary>Resolves a power and hands in the booking that the act holds for it, if there is one.</summary>
    protected void Resolve(CharacterGo? target, AimResult aim, PowerDef? power)
    {
        var ticket = target is null || power is null ? 0 : _bookingHelper?.RetrieveBooking(target, power, _tagsToPassAlong) ?? 0;
        Resolve(target, aim, power, ticket, _tagsToPassAlong);
    }

    protected void Resolve(CharacterGo? target, AimResult aim, PowerDef? power, uint bookingTicket, Combat.PowerTags tags)
    {
        // An area power ignores the ticket, which would leave the booking open until it expires.
        if (power is { IsAoe: true })
            Combat.RemoveBooking(bookingTicket);
        Combat.ResolvePower(
            new Combat.ResolvePowerParcel
            {
                Target = target,
                Aim = aim,
                Power = power,
                DamageBookingTicket = bookingTicket,
                PowerTags = tags,
                PowerCluster = _powerClusterTicket,
                Attacker = _character,
                AttackerLevel = _character.Level,
                AttackerTeam = _character.Team,
            }
        );
    }

    /// <summary>Hits each collected target, aiming from the character at it.</summary>
    protected void ResolveOnCollectedTargets(PowerDef? power)
    {
        for (var i = 0; i < _targetsListCache.Count && !EndedDuringStep; i++)
        {
            var target = _targetsListCache[i];
            Resolve(target, AimAt(target.Position, (target.Position - _character.Position).Normalized), power);
        }
    }

    protected void ResolveAimedPowers(AimedPowerDef[]? aimedPowers, CharacterGo? focusTarget, uint powerClusterTicket = 0)
    {
        if (aimedPowers is { Length: > 0 })
            Combat.ResolveAimedPowers(_character, focusTarget, aimedPowers, _tagsToPassAlong, powerClusterTicket);
    }

    protected void AddChargeIfEarned()
    {
        if (Ability.AddsCharge)
            _character.AddChargeFromAttack();
    }

    private AimResult ProcessReceivedAim()
    {
        var processed = AimResult.NoneResults;
        if (ReceivedAim.IsValid())
            Targeting.ProcessAimResult(_character, Ability.TargetProcessing, ReceivedAim, ref processed);
        return processed;
    }
}
