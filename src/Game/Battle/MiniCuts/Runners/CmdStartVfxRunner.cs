/*
 * Plays an effect on each chosen actor, on clients only, and records it on the blackboard so that
 * MiniCutPlayer.Stop or a CmdStopVfxRunner can end it.
 */
namespace MiniCut;

/// <summary>Attaches an effect to each actor until it is stopped or the mini-cut ends.</summary>
public sealed class CmdStartVfxRunner(Blackboard blackboard, MiniCutDef.StartVfxCmdDef cmd) : CommandRunnerBase(blackboard)
{
    public override void Run()
    {
        if (_levelGo.IsServer)
            return;
        foreach (var actor in GetActors(cmd.Actors))
        {
            var setup = new VfxSetupDef
            {
                Vfx = cmd.Vfx,
                AttachPoint = cmd.AttachPoint,
                DisplayUnder = cmd.DisplayUnder,
                FlipX = cmd.FlipX,
                FlipY = cmd.FlipY,
            };
            // Keeps the same setup instance that is played, because Stop later passes it to
            // StopEffect.
            _blackboard.StartedAttachedVfx.Add((actor, setup));
            actor.Renderer?.PlayEffect(setup, Vec2.Zero);
        }
    }
}
