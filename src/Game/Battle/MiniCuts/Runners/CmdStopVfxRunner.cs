/*
 * Stops an effect on the chosen actors, on clients only, before the mini-cut ends.
 */
namespace MiniCut;

public sealed class CmdStopVfxRunner(Blackboard blackboard, MiniCutDef.StopVfxCmdDef cmd) : CommandRunnerBase(blackboard)
{
    public override void Run()
    {
        if (_levelGo.IsServer)
            return;
        foreach (var actor in GetActors(cmd.Actors))
        {
            // Forgets the effect so that MiniCutPlayer.Stop doesn't stop it again. Path and attach
            // point identify it; flips and DisplayUnder aren't compared.
            _blackboard.StartedAttachedVfx.RemoveAll(effect =>
                effect.Actor == actor && effect.Setup.Vfx.Path == cmd.Vfx.Path && effect.Setup.AttachPoint == cmd.AttachPoint
            );
            actor.Renderer?.StopEffect(new VfxSetupDef { Vfx = cmd.Vfx, AttachPoint = cmd.AttachPoint });
        }
    }
}
