/*
 * Starts the arrival act, then watches it until it ends or something breaks in. Tick hands over to
 * the default brain once the act is over; until then it sweeps for targets at intervals and may
 * switch to fighting. The path options read on entry decide what may interrupt. Each way out sets
 * the done flag before activating another brain, which is entered within that call.
 */
using LevelData;
using static CharacterGo;

/// <summary>Plays an enemy's entrance and decides whether a target or a hit interrupts it.</summary>
public sealed class BrainArrival(CharacterGo character) : BrainBase(BrainId.Arrival, character, false)
{
    private const float FirstCheckDelay = 0.8f;
    private const float CheckInterval = 0.5f;

    private LevelMarkup.PathOptions _options = LevelMarkup.PathOptions.Default;
    private float _timer;
    private bool _done;

    public override bool IsDone() => _done;

    public override string GetDebugString() => FormattableString.Invariant($"{Id} ({_timer}s)");

    public override void OnEnterState()
    {
        _character.StartAct(ActSlotId.Arrival, _character.GetArrivalActParams(), "Enter arrival");
        _timer = FirstCheckDelay;
        _done = false;
        _options = _character.GetArrivalPathOptions();
        _character.Blackboard.HasArrived = true;
    }

    public override void Tick()
    {
        // A missing act counts as finished too.
        if (_character.CurrentActSlotId != ActSlotId.Arrival || _character.CurrentAct?.IsDone() != false)
        {
            _done = true;
            _character.ActivateDefaultBrain("Finished Arrival");
            return;
        }
        // Outside the world the timer stays below zero, so the check comes on the first step
        // inside.
        _timer -= Ticker.Dt.Fixed;
        if (_timer >= 0 || !_character.IsInWorld())
            return;
        _timer = CheckInterval;
        if (FindsInterruptingTarget())
            Engage();
    }

    public override void OnDamageTaken(Combat.DamageParcel damage)
    {
        if (_options.PathAi == PathAi.Ignore || !_character.IsInWorld())
            return;
        // Before the switch: the priority strategy holds on to an unfinished arrival.
        _done = true;
        FightBack("Arrival brain took damage");
    }

    private bool FindsInterruptingTarget()
    {
        var mode = _options.PathAi switch
        {
            PathAi.Engage => AiMode.Seek,
            PathAi.AiMode => _character.Blackboard.AiModeFromLevelSetup,
            _ => AiMode.Coma,
        };
        // In these modes no target interrupts, though a hit still does unless the path says
        // Ignore.
        if (mode is AiMode.Sleep or AiMode.Coma)
            return false;
        Finder.InstantTargetSweep();
        // A guard waits until its best target is in attack range; the other modes accept any
        // target found.
        return mode == AiMode.Guard ? IsInAttackRange(Finder.BestFoundTarget) : Finder.HasTarget();
    }

    private void Engage()
    {
        _done = true;
        _character.ActivateBrain(BrainId.Fighting, false, "Encountered target");
    }
}
