using System.Collections;
using Proto;

namespace Brightoak.Desktop;

/// <summary>A battle with those HUD elements on show that an ordinary one rarely has.</summary>
[Feature]
public static class HudSampleFeature
{
    public static void Register() =>
        AppSamples.Add(
            "hud-extras",
            static () =>
            {
                new DevBattle(GameplayConfig.Types.GameModeType.RaceMode).Start();
                Init.Instance.Run(ShowExtras());
            }
        );

    private static IEnumerator ShowExtras()
    {
        yield return Wait.Until(static () =>
            ClientLevelScene.FindCurrentClientScene()?.GetBottomLayoutDef.LevelHeroPortraits[0].IsInUse() == true
        );
        var scene = ClientLevelScene.FindCurrentClientScene()!;
        var hud = scene.LevelUi!;
        var emotes = FindFirst<EmoteSelector>(true)!;
        hud.LevelInfoUi().Show("The Old Ford", 3);
        while (Exists(scene))
        {
            hud.DisplaySpeechBubble("Get behind me. No, further.", 0, scene.LocalPlayer!.Squad.AnyHero!);
            emotes.ShowTopEmote(EmoteId.EmoteGoodLuck);
            emotes.ShowBottomEmote(EmoteId.EmoteLaughing);
            yield return Wait.Seconds(2);
        }
    }
}
