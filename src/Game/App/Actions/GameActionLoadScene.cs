/// <summary>
/// Starts loading the scene at the given path, then holds the queue until Init reports that no
/// scene is loading.
/// </summary>
public sealed class GameActionLoadScene : GameActionBase
{
    private readonly string _scenePath;

    public GameActionLoadScene(string scenePath)
    {
        _scenePath = scenePath;
        PrettyName = $"Load scene {scenePath}";
    }

    public override void OnStart() => Init.Instance.LoadScene(_scenePath, false);

    public override bool OnTick() => Init.Instance.IsLoadingScene();
}
