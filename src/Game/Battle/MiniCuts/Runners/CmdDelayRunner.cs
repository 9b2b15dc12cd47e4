/*
 * Counts its duration down with each update; a duration of zero or less is passed without waiting
 * for a tick.
 */
namespace MiniCut;

public sealed class CmdDelayRunner(Blackboard blackboard, MiniCutDef.DelayCmdDef cmd) : CommandRunnerBase(blackboard)
{
    private float _delayTimer = cmd.Duration;

    public override bool IsDone() => _delayTimer <= 0;

    public override void RunToEnd() => _delayTimer = 0;

    public override void Update(float dt) => _delayTimer -= dt;
}
