/*
 * Hands its event to the callback on the server only, as GameMiniCuts.HandleMiniCutEvent asserts
 * that it runs there.
 */
namespace MiniCut;

public sealed class CmdCustomEventRunner(Blackboard blackboard, MiniCutDef.EventCmdDef cmd, Action<MiniCutDef.EventCmdDef>? callback)
    : CommandRunnerBase(blackboard)
{
    public override void Run()
    {
        if (_levelGo.IsServer)
            callback?.Invoke(cmd);
    }
}
