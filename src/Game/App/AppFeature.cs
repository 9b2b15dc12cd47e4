/*
 * Registers the builders of the bootstrap, init and error scenes, one modal template and the init
 * scene part that adds the platform services. Register hands methods over instead of calling them,
 * so scenes and services come into being when those are invoked.
 */
using Brightoak.Notification;
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class AppFeature
{
    public static void Register()
    {
        Scenes.Register(Globals.BOOTSTRAP_SCENE_PATH, static () => Init.MakeMainCamera().Object.Add<Bootstrap>());
        Scenes.Register(Globals.INIT_SCENE_PATH, static () => InitScene.Build(true));
        Scenes.Register(Globals.SWW_SCENE_PATH, SomethingWentWrong.BuildScene);
        UiTemplates.AddModal<DownloadingMapPakModal>();
        InitScene.AddPart(AddPlatformServices);
    }

    private static void AddPlatformServices()
    {
        var services = New("Platform Services");
        services.Add<AnalyticsBackendInit>();
        services.Add<AudioAnalytics>();
        services.Add<GameNotificationsManager>();
        services.Add<ZelHeroNotificationManager>();
    }
}
