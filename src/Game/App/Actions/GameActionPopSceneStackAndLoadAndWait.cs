/// <summary>Goes back to the previous scene and waits until that is ready.</summary>
public sealed class GameActionPopSceneStackAndLoadAndWait : GameActionBase
{
    public override void OnStart() => Init.Instance.PopSceneStackAndLoad();

    public override bool OnTick() =>
        Init.Instance.IsLoadingScene() || SceneRoot.Of(Scenes.Active)?.IsAsyncInitComplete() != SceneRoot.InitCompleteResult.Ready;
}
