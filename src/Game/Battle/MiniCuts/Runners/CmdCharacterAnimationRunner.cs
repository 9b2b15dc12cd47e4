/*
 * Starts an emote act on the server for each available actor and doesn't wait for it to finish.
 * Actors come from GetActors, and those that can't be grabbed are passed over.
 */
namespace MiniCut;

/// <summary>Lets the actors play a pose, each after a slightly different delay.</summary>
public sealed class CmdCharacterAnimationRunner(Blackboard blackboard, MiniCutDef.PlayCharacterAnimationCmdDef cmd)
    : CommandRunnerBase(blackboard)
{
    public override void Run()
    {
        // The fallback replaces an empty id; it isn't a check whether the animation exists.
        var pose = string.IsNullOrEmpty(cmd.AnimationId) ? cmd.FallbackAnimationId : cmd.AnimationId;
        if (_levelGo.IsClient || string.IsNullOrEmpty(pose))
            return;
        var delay = cmd.InitialDelay;
        foreach (var actor in GetActors(cmd.Actors))
        {
            // TryGrab comes last because it takes the actor over, which mustn't happen to one that
            // is skipped for another reason.
            if (!IsAvailable(actor) || (cmd.IgnoreIfRunning && actor.LastRequestedPose == pose) || !TryGrab(actor))
                continue;
            var parameters = new EmoteActParameters
            {
                EmoteAnim = pose,
                InitialDelay = delay + Rng.Value() * cmd.InitialDelayMaxVariation,
                TurnToAngleDeg = cmd.TurnToAngleDeg,
                LeadInAnim = cmd.LeadInAnimationId,
            };
            actor.StartAct(CharacterGo.ActSlotId.Emote, parameters, "MiniCut CharacterAnimation Cmd");
            // Only started actors add to the delay, so skipped ones leave no gap.
            delay += cmd.InitialDelayStep;
        }
    }
}
