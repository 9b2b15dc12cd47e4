namespace Brightoak;

[Feature]
public static class MainMenuFeature
{
    public static void Register()
    {
        ShellFeature.AddScene<MainMenuScene>(Globals.MAINMENU_SCENE_PATH);
        AppSamples.Add("menu", static () => { });
    }
}
