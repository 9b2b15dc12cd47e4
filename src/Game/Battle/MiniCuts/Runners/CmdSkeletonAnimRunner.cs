/*
 * Turns a banner command into display parameters and hands them to the client scene's skeleton
 * animations, together with an audio stinger. It never holds up the mini-cut, so a pause for the
 * banner has to be a delay command after it. GameMiniCuts.ShowBannerOf also uses it without a
 * running mini-cut.
 */
using static LevelSkeletonAnimations;

namespace MiniCut;

/// <summary>Shows a banner to the players in the mini-cut's team mask.</summary>
public sealed class CmdSkeletonAnimRunner(Blackboard blackboard, MiniCutDef.SkeletonAnimCmdDef cmd) : CommandRunnerBase(blackboard)
{
    public override void Run()
    {
        // Leaves on the server, on a client without a local player, and for players outside the
        // mask.
        if (
            _levelGo.LevelScene is not ClientLevelScene { LocalPlayer: { } player } scene
            || !CombatMaths.IsTeamInMask(player.Team, _blackboard.TeamMask)
        )
            return;
        // Effects and texts that are null in the definition stay null here and don't become empty
        // lists.
        var parameters = new AnimationParams
        {
            DisplayDuration = cmd.Duration,
            AttachedEffects = cmd
                .AttachedEffects?.Select(static effect => new AttachedEffectParams
                {
                    BoneId = effect.AttachBoneId,
                    EffectId = effect.VfxId,
                })
                .ToList(),
            AttachedTexts = cmd.AttachedTexts?.Select(ToParams).ToList(),
            UpdateFunc = cmd.UpdateFunc,
            OnAnimationEndFn = cmd.OnAnimationEndFn,
        };
        GlobalAudioHandler.Instance?.HandleTitleAudio(cmd.AudioStinger);
        scene.SkeletonAnimations.DisplayLevelTriggerSkeletonAnim(cmd.SkeletonName, "", cmd.AnimPrefix, parameters);
    }

    private static AttachedTextParams ToParams(MiniCutDef.AttachedTextParamsDef text) =>
        new()
        {
            BoneId = text.BoneId,
            SlotId = text.SlotId,
            LocalizedKey = text.LocalizedKey,
            FontSizeMin = text.FontSizeMin,
            FontSizeMax = text.FontSizeMax,
            FontColor = text.FontColor,
            RectSize = text.RectSize,
        };
}
