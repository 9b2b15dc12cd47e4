/*
 * Shows or hides the actors that pass the filter and the team mask, and does so on clients only.
 */
namespace MiniCut;

public sealed class CmdSetCharacterVisibleRunner(Blackboard blackboard, MiniCutDef.SetCharacterVisibleCmdDef cmd)
    : CommandRunnerBase(blackboard)
{
    public override void Run()
    {
        if (_levelGo.IsServer)
            return;
        foreach (var actor in GetActors(cmd.Actors))
            actor.SetVisible(cmd.Show);
    }
}
