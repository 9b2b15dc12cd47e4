/// <summary>Drops the top of the scene stack without loading anything.</summary>
public sealed class GameActionPopScene : GameActionBase
{
    public override void OnStart() => Init.Instance.PopSceneStack();

    public override bool OnTick() => false;
}
