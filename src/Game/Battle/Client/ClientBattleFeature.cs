using Brightoak.UI;

namespace Brightoak;

/// <summary>Registers the client's battle scene, its banners and its modal.</summary>
[Feature]
public static class ClientBattleFeature
{
    public static void Register()
    {
        Scenes.Register(
            Globals.LEVEL_SCENE_PATH,
            static () => Build(nameof(ClientLevelScene), null, static root => root.Add<ClientLevelScene>().Build())
        );
        UiTemplates.AddModal<ContinueModal>();
        AppSamples.Add("battle-continue", static () => ContinueModal.Open().Setup(30));
    }
}
