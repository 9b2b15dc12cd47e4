// TODO: what the app shell needs of the client battle scene.
public partial class ClientLevelScene
{
    public static ClientLevelScene? Instance => null;

    public Proto.GameplayConfig? GameplayConfig => null;

    public static void LoadScene(
        Proto.Matchmaker.PlayerAssignment assignment,
        GameModeClientFlow flow,
        LoadingScreen.StartArgs? loadingScreenArgs
    ) => Init.Instance.LoadLevelScene(loadingScreenArgs, false);
}
