using Network;

/// <summary>The base of the acts that perform an ability: run state, timeline, recovery and refund.</summary>
public abstract partial class AttackActBase : ActBase
{
    protected readonly List<CharacterGo> _targetsListCache = [];
    protected Combat.PowerTags _tagsToPassAlong;
    protected bool _hasStartedResolvingPowers;
    protected bool _cancelled;
    protected bool _done;
    protected bool _powerHasBeenExecuted;
    protected AttackActParameters? _actParameters;
    protected uint _powerClusterTicket;

    // Only on the server, and only in the acts that book damage.
    protected MultiTargetList? _targetList;
    protected IDamageBookingHelper? _bookingHelper;

    protected AutoImpactComponent? _autoImpact;
    protected readonly ActTriggersComponent? _triggers;

    // Seconds since the run began, the length of the pose, and the moment of the main power.
    protected float _timer;
    protected float _animTime;
    protected float _powerTime;

    /// <summary>Counts the runs that have ended.</summary>
    private int _endedRuns;
    private int _endedRunsAtStepStart;

    protected AttackActBase(string name, CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
        : base(name, character, abilityDef)
    {
        _tagsToPassAlong = tagsToPassAlong;
        if (abilityDef.Triggers is { Length: > 0 } triggers)
            _triggers = new ActTriggersComponent(triggers, character, this);
    }

    public override bool Cancelled => _cancelled;

    public bool HasStartedAttack => _hasStartedResolvingPowers;

    /// <summary>
    /// Whether the run that is being stepped has ended meanwhile. Any power can cause that: reflected damage kills the attacker, a
    /// passive forces another ability or restarts this one. Code that follows a power must check this before it touches the run's state.
    /// </summary>
    public bool EndedDuringStep => _endedRuns != _endedRunsAtStepStart;

    /// <summary>Seconds until the main power is due. Negative afterwards.</summary>
    public float TimeToPower => MathF.Min(_powerTime, _animTime) - _timer;

    /// <summary>Whom a regular attack or an aimed power is meant for.</summary>
    public CharacterGo? AimedCharacter => _actParameters?.GetFirstCharacter() ?? (IsSpecial ? null : _character.CurrentTarget);

    protected AbilityDef Ability => _ability!;

    protected bool IsSpecial => (_tagsToPassAlong & Combat.PowerTags.SpecialAbility) != 0;

    public void OverrideTagsToPassAlong(Combat.PowerTags tags) => _tagsToPassAlong = tags;

    public override bool IsDone() => _done;

    public override bool CanBeInterrupted() => !_powerHasBeenExecuted || _done;

    public override void Cancel()
    {
        if (_done)
            return;
        _cancelled = true;
        _done = true;
    }

    public override void Complete() => _done = true;

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        _actParameters = runParams as AttackActParameters;
        _hasStartedResolvingPowers = false;
        _cancelled = false;
        _done = false;
        _powerHasBeenExecuted = false;
        _timer = 0;
        _autoImpact?.Clear();
        _triggers?.Run();
    }

    public sealed override void Tick()
    {
        BeginStep();
        if (_character.IsServer)
            _autoImpact?.Tick();
        _triggers?.Tick();
        UpdateAttackProgressBar();
        if (_done)
            return;
        TickAttack();
        if (!EndedDuringStep)
            _timer += Ticker.Dt.Fixed;
    }

    public override void End()
    {
        _endedRuns++;
        _autoImpact?.Clear();
        _triggers?.End();
        if (_character.IsClient)
        {
            if (_cancelled)
                EndStartedVfx(false);
            return;
        }
        if (!_hasStartedResolvingPowers)
            Refund();
        if (!_done)
            Cancel();
        _bookingHelper?.Release();
        _targetList?.ReleaseBookings();
        _targetList?.Reset();
    }

    public override void PackUpdate(TypedBinaryWriter w)
    {
        w.WriteBool(_autoImpact is not null);
        _autoImpact?.PackUpdate(w);
        w.WriteBool(_triggers is not null);
        _triggers?.PackUpdate(w);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        if (r.ReadBool())
            (_autoImpact ?? throw MissingComponent("Auto impact")).UnpackUpdate(r);
        if (r.ReadBool())
            (_triggers ?? throw MissingComponent("Act Triggers")).UnpackUpdate(r);
    }

    /// <summary>The attack begins to resolve: recovery starts, and the charge is no longer refunded.</summary>
    public void MarkStartOfAttack(float timer)
    {
        _character.AssertIsServer();
        if (!_character.IsDead())
            TriggerRecovery(timer);
        _hasStartedResolvingPowers = true;
    }

    public void TriggerRecovery(float recoveryTimeAlreadySpent)
    {
        var recovery = Ability.RecoveryTime / _character.CalculateAttackSpeedMultiplier(false);
        if (recovery > 0)
            _character.TriggerRecoverFromAttack(recovery - recoveryTimeAlreadySpent);
    }

    public void Refund()
    {
        _character.AssertIsServer();
        if (_actParameters is { ChargePaid: true })
            _character.SetChargeNormalised(1);
    }

    /// <summary>One step of a run that isn't done. The timer advances afterwards.</summary>
    protected abstract void TickAttack();

    /// <summary>Sets the moment from which <see cref="EndedDuringStep"/> counts.</summary>
    protected void BeginStep() => _endedRunsAtStepStart = _endedRuns;

    protected virtual void UpdateAttackProgressBar()
    {
        if (_character.IsServer || !Ability.DisplayChargeProgress || IsSpecial || _character.IsDead())
            return;
        var length = MathF.Min(_powerTime, _animTime);
        _character.HealthBar?.SetAttackProgressBar(_powerHasBeenExecuted || length <= 0 ? 0 : _timer / length);
    }

    /// <summary>Plays the ability's pose and sets the two times that most acts go by.</summary>
    protected void StartTimeline()
    {
        _animTime = PlayPose(Ability.Pose);
        _powerTime = Ability.PowerTime;
    }

    /// <summary>Returns the length of the pose in seconds.</summary>
    protected float PlayPose(string pose, bool loop = false) => _character.SetAnimation(pose, 1, loop, true);

    /// <summary>True at the power time, or at the end of a pose that is shorter, until the power has been executed.</summary>
    protected bool IsPowerDue() => !_powerHasBeenExecuted && (_timer >= _powerTime || _timer >= _animTime);

    protected void CompleteAtEndOfPose()
    {
        if (_timer >= _animTime)
            Complete();
    }

    protected string DescribeTimeline() => $"{Name}, Tm {_timer}/{_animTime}, Dmg {_powerHasBeenExecuted}";

    protected string DescribeTargetList() =>
        _targetList is null ? "" : ", Target SIDs " + string.Concat(_targetList.GetTargetSids().Select(sid => $"{sid} "));

    private UnexpectedNetworkStreamStateException MissingComponent(string component) =>
        new($"{component} component not ready for act '{Name}' in character {_character.SyncedObjectId} '{_character.TypeId}'");
}
