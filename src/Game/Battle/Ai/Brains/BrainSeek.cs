/*
 * Adds up tick time and sweeps for targets only when more than 0.5 seconds have passed, then
 * starts over. If the sweep leaves the finder with a target, the fighting brain takes over.
 */
using static CharacterGo;

/// <summary>Stands until a target comes into detection range.</summary>
public sealed class BrainSeek(CharacterGo character) : BrainBase(BrainId.Seek, character, false)
{
    private const float SweepInterval = 0.5f;

    private float _timer;

    public override void OnEnterState() => StartIdle("Enter seek state");

    public override void Tick()
    {
        _timer += Ticker.Dt.Fixed;
        if (_timer <= SweepInterval)
            return;
        _timer = 0;
        Finder.InstantTargetSweep();
        if (Finder.HasTarget())
            _character.ActivateBrain(BrainId.Fighting, false, "Encountered target");
    }
}
