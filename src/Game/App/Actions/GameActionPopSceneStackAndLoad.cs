/// <summary>Starts going back to the previous scene, without waiting for it.</summary>
public sealed class GameActionPopSceneStackAndLoad : GameActionBase
{
    public override void OnStart() => Init.Instance.PopSceneStackAndLoad();

    public override bool OnTick() => false;
}
