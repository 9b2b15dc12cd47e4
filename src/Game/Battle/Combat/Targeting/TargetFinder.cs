using Ticker;

/// <summary>
/// Decides on the server whom a character should attack. A sweep picks the best found target; it becomes the current target when the
/// brain selects it. On a client the finder only mirrors the current target.
/// </summary>
public sealed partial class TargetFinder(CharacterGo character) : CharacterComponentBase(character)
{
    private const float SweepInterval = 0.25f;
    private const float SweepNow = 1000000;

    /// <summary>The candidates of the last sweep, whichever finder made it.</summary>
    private static readonly List<CharacterGo> _matchesCache = [];

    /// <summary>Starts at a random phase, so that characters created together do not sweep in the same step.</summary>
    private float _nextTargetSweep = Rng.Value();
    private CharacterGo? _lastAttacker;
    private float _lastAttackerAtTime;
    private CharacterGo? _tauntTarget;
    private CharacterGo? _committedTarget;
    private string _bestFoundTargetReason = "";
    private Targeting.TargetValidityFn? _brainAccepts;

    static TargetFinder() => EngineHost.OnReset(_matchesCache.Clear);

    // All three are null once their character has been destroyed.
    public CharacterGo? CurrentTarget
    {
        get => Exists(field) ? field : null;
        private set;
    }
    public CharacterGo? BestFoundTarget
    {
        get => Exists(field) ? field : null;
        private set;
    }
    public CharacterGo? CommittedTarget => Exists(_committedTarget) ? _committedTarget : null;

    public string CurrentTargetReason { get; private set; } = "";

    private TargetSharingComponent? TargetSharing => _character.GetSquad()?.TargetSharing;
    private Combat Combat => ((ServerLevelScene)_character.LevelScene).Combat;

    /// <summary>The character's own clock: the engine's would make a seeded battle depend on when it started.</summary>
    private float Now => _character.Timers.GetTime(TimersComponent.TimerType.TimeAlive);

    public bool HasTarget() => BestFoundTarget is not null;

    public bool HasNewTarget() => HasTarget() && BestFoundTarget != CurrentTarget;

    public bool HasLastAttacker() => IsValid(_lastAttacker);

    public void Setup()
    {
        if (_character.IsServer)
            InstantTargetSweep();
    }

    public void Tick()
    {
        _character.AssertIsServer();
        _nextTargetSweep += Dt.Fixed;
        if (_nextTargetSweep > SweepInterval)
            InstantTargetSweep();
        else if (CurrentTarget is { PriorityType: CharacterDef.PriorityType.None })
            LoseCurrentTarget("Target has None priority");
    }

    public void InstantTargetSweep()
    {
        _nextTargetSweep = 0;
        LookForTargets();
    }

    public void QueueTargetSweep() => _nextTargetSweep = SweepNow;

    /// <summary>Makes the best found target the current one.</summary>
    public void SelectBestTarget(string debugReason)
    {
        _character.AssertIsServer();
        if (CurrentTarget == BestFoundTarget)
            return;
        CurrentTarget?.NotifyOfAttack(_character, false);
        BestFoundTarget?.NotifyOfAttack(_character, true);
        CurrentTarget = BestFoundTarget;
        CurrentTargetReason = _bestFoundTargetReason;
    }

    /// <summary>Sweeps keep a committed target for as long as it is valid and in range. Null ends the commitment.</summary>
    public void CommitToTarget(CharacterGo? target, string debugReason)
    {
        _character.AssertIsServer();
        _committedTarget = target;
    }

    public void SuggestTarget(CharacterGo? target, string debugReason)
    {
        CommitToTarget(target, debugReason);
        TargetSharing?.AddSeenTarget(target);
        QueueTargetSweep();
    }

    public bool SetTauntTarget(CharacterGo? target)
    {
        _character.AssertIsServer();
        if (!IsValid(target) || !_character.SideEffectComponent.HasSideEffect(CombatMaths.SideEffectId.Taunted))
            return false;
        if (!IsOpponent(target))
        {
            Log.Combat.Error(
                $"Character SID {target.SyncedObjectId} attempted to set itself as taunt target on SID {_character.SyncedObjectId}, but they are not on opponent teams"
            );
            return false;
        }
        _tauntTarget = target;
        TargetSharing?.AddSeenTarget(target);
        _committedTarget = null;
        QueueTargetSweep();
        return true;
    }

    /// <summary>Remembers an opponent's hit. Damage from anybody else makes the character forget its last attacker.</summary>
    public void OnDamageTaken(CharacterGo? attacker)
    {
        _character.AssertIsServer();
        _lastAttacker = null;
        if (!Exists(attacker) || !IsOpponent(attacker))
            return;
        _lastAttacker = attacker;
        _lastAttackerAtTime = Now;
        TargetSharing?.AddSeenTarget(attacker);
    }

    public void LoseTarget(CharacterGo target, string debugReason)
    {
        _character.AssertIsServer();
        if (_committedTarget == target)
            _committedTarget = null;
        if (BestFoundTarget == target)
        {
            SetBestTarget(null, "Lose Target - " + debugReason);
            QueueTargetSweep();
        }
        if (CurrentTarget != target)
            return;
        DropCurrentTarget();
        InstantTargetSweep();
    }

    public void LoseCurrentTarget(string debugReason)
    {
        _character.AssertIsServer();
        if (CurrentTarget is { } target)
            LoseTarget(target, debugReason);
    }

    public void Clear()
    {
        _character.AssertIsServer();
        DropCurrentTarget();
        SetBestTarget(null, "");
        _nextTargetSweep = Rng.Value();
        _lastAttacker = null;
        _lastAttackerAtTime = 0;
        _tauntTarget = null;
    }

    public void UpdateClientTargetFromServer(CharacterGo? target)
    {
        _character.AssertIsClient();
        CurrentTarget = target;
    }

    public override void DebugDraw()
    {
        var position = _character.Position;
        DebugTools.DrawCircle(position, _character.BodyShape.EnclosingCircleRadius(), DebugTools.grey70);
        foreach (var candidate in _matchesCache)
        {
            if (Exists(candidate) && candidate != CurrentTarget && candidate != BestFoundTarget)
                DebugTools.DrawLine(position, candidate.Position, DebugTools.grey70);
        }
        if (CurrentTarget is { } target)
        {
            DebugTools.DrawArrow(position, target.Position, 20, DebugTools.green);
            DebugTools.DrawCircle(target.Position, 10, DebugTools.green);
        }
        if (Exists(_lastAttacker))
            DebugTools.DrawLineOffset(position, _lastAttacker.Position, 4, DebugTools.purple);
    }

    private void DropCurrentTarget()
    {
        CurrentTarget?.NotifyOfAttack(_character, false);
        _committedTarget = null;
        CurrentTarget = null;
        CurrentTargetReason = "";
    }

    private void SetBestTarget(CharacterGo? target, string reason)
    {
        BestFoundTarget = target;
        _bestFoundTargetReason = reason;
    }

    private bool IsOpponent(CharacterGo other) => CombatMaths.IsTeamInMask(other.Team, _character.GetOpponentTeamMask());

    private static bool IsValid([System.Diagnostics.CodeAnalysis.NotNullWhen(true)] CharacterGo? target) =>
        Exists(target) && target.IsActiveAndNotDead();
}
