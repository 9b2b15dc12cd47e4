using Brightoak;
using Brightoak.UI;

// TODO: the main menu. This one only shows that the player got there.
[Feature]
public partial class MainMenuScene : SceneRoot, ITemplate
{
    public static MainMenuScene? Instance => FindFirst<MainMenuScene>();

    public static void Register() => ShellFeature.AddScene<MainMenuScene>(Globals.MAINMENU_SCENE_PATH);

    public void Build(UiRect root)
    {
        root.MakeCanvas();
        root.Background("bg_valley");
    }

    public override InitCompleteResult IsAsyncInitComplete() =>
        Init.Instance.IsModalsPreloadingDone ? InitCompleteResult.Ready : InitCompleteResult.NotReady;

    public override void OnBackPressed() => ShowExitGameModal();
}
