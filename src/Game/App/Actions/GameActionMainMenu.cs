/// <summary>Loads the main menu. If that was preloaded, the action ends at once.</summary>
public sealed class GameActionMainMenu : GameActionBase
{
    public GameActionMainMenu() => PrettyName = "Load main menu scene";

    public override void OnStart() => Init.Instance.LoadMainMenuScene();

    public override bool OnTick() => Init.Instance.IsLoadingScene();
}
