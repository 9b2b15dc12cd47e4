namespace Brightoak;

[Feature]
public static class MainMenuFeature
{
    public static void Register()
    {
        ShellFeature.AddScene<MainMenuScene>(Globals.MAINMENU_SCENE_PATH);
        MenuPanels.AddRoot<GameModePanel>(MenuColumn.Home);
        AppSamples.Add("menu", static () => { });
        AppSamples.Add("menu-newcomer", static () => { }, "AfterIntro");
        AppSamples.Add("menu-veteran", static () => { }, "Veteran");
    }
}
