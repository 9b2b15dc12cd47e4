/*
 * Registers named shortcuts that open shell screens in a state that is otherwise hard to reach.
 * ShellFeature.Register calls this once the scenes are registered. The lambdas run only when a
 * sample is opened, so the player, the campaign and Init.Instance need not exist yet at
 * registration.
 */
using Proto;

namespace Brightoak;

/// <summary>The sample states of the shell's own screens.</summary>
internal static class ShellSamples
{
    public static void Register()
    {
        AppSamples.Add("loading", static () => Init.Instance.Run(Init.Instance.LoadingScreen.ShowScreenAsync(new() { ShowHint = true })));
        AppSamples.Add(
            "level-completed",
            static () =>
            {
                // Added to the player's pending chests before the scene opens, so that a reward is
                // already waiting there.
                Init.Instance.Player.Pending.Chests.Add(new ChestReward { Gold = 250, Gems = 5 });
                LevelCompletedScene.Open(null, null);
            }
        );
        AppSamples.Add(
            "level-failed",
            static () =>
            {
                // Takes the first level of the campaign's last point. An empty campaign, or a last
                // point without levels, would throw here.
                var level = World.GetMainCampaign().Pois[^1].Levels[0];
                LevelFailedScene.Open(
                    false,
                    new GameModeClientFlow { GameplayConfig = GameplayConfig.CreateIntroPoi(level.FullLevelRef, level.LevelPath) }
                );
            }
        );
        // Disabled, or it would find the maps ready and close at once.
        AppSamples.Add("map-download", static () => DownloadingMapPakModal.Open().Enabled = false);
        AppSamples.Add("support-request", static () => SupportDeskWrapper.Instance!.OpenCreateRequest("sample"));
        // The callback does nothing, so the player's choice has no effect in the sample.
        AppSamples.Add("connection-retry", static () => Session.ApiCallBase.ShowRetryModal("sample", static _ => { }));
        DevScenes.Add("fatal-error", static () => Scenes.Load(Globals.SWW_SCENE_PATH, true));
        DevScenes.Add("lineup", static () => Scenes.Load(CharacterLineupScene.Address, true));
    }
}
