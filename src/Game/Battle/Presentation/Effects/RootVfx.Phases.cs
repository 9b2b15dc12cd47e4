/*
 * Moves an effect through its delay, start, normal and end phases with a timer that OnUpdate
 * advances. Enter records the new state, and Propagate then starts the parts that belong to the
 * phase and runs out those that don't. FollowPlayback decides whether the effect ends with its
 * parts, wraps its timer or ends after its duration.
 */
namespace Effects;

/// <summary>The transitions between phases.</summary>
public partial class RootVfx
{
    protected override void OnUpdate()
    {
        if (_state == State.Stopped)
            return;
        _timer += Clock.Delta;
        // Nothing moves on while the timer is below zero. The two checks below run in sequence, so
        // one update can pass through the start phase when its duration is zero or the frame is
        // long.
        if (_timer >= 0)
        {
            if (_state == State.InitialDelay)
                Enter(State.Start);
            if (_state == State.Start && _timer >= StartStateDuration)
                Enter(State.Normal);
            FollowPlayback();
        }
        // FollowPlayback checks the parts only for Once, so the end of a timed or endless effect
        // is completed here.
        if (_state == State.End)
            StopAllIfDone();
    }

    private void FollowPlayback()
    {
        switch (Playback)
        {
            case PlaybackType.Once:
                StopAllIfDone();
                break;
            case PlaybackType.Endless:
                // Subtracting keeps the overshoot: with a duration of 2, a timer of 2.1 goes on
                // from 0.1.
                if (_timer > Duration)
                    _timer -= Duration;
                break;
            case PlaybackType.Timed:
                // The end begins once: beginning it again would replay its parts forever.
                if (_timer > Duration && _state != State.End)
                    RunToEnd();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(Playback), Playback, "The effect ends in an unknown way");
        }
    }

    private void Enter(State toState)
    {
        _state = toState;
        switch (toState)
        {
            case State.Stopped:
                foreach (var part in _vfxChildren)
                {
                    if (Exists(part))
                        part.Stop();
                }
                break;
            case State.Start:
                Propagate(ScriptedVfx.ValidRootStates.Start);
                break;
            case State.Normal:
                Propagate(ScriptedVfx.ValidRootStates.Loop);
                break;
            case State.End:
                Propagate(ScriptedVfx.ValidRootStates.End);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(toState), toState, "No phase of an effect");
        }
    }

    private void Propagate(ScriptedVfx.ValidRootStates phase)
    {
        foreach (var part in _vfxChildren)
        {
            if (!Exists(part))
                continue;
            // ValidState is a set of flags, so a running part valid in both Start and Loop plays
            // on untouched between them.
            var isValid = (part.ValidState & phase) != 0;
            if (!part.IsRunning())
            {
                if (isValid)
                    part.Play();
            }
            else if (!isValid && !part.IsRunningToEnd())
            {
                part.RunToEnd(RunToEndMode, WaitTime);
            }
        }
    }

    private void StopAllIfDone()
    {
        foreach (var part in _vfxChildren)
        {
            // A single playing part keeps the whole effect alive; destroyed parts don't count.
            if (Exists(part) && part.IsPlaying())
                return;
        }
        Stop(true);
    }
}
