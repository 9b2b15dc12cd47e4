/// <summary>Runs a callback, which gets the action so that it can queue further steps relative to it.</summary>
public sealed class GameActionCallback(Action<GameActionCallback> cb) : GameActionBase
{
    public override void OnStart() => cb(this);

    public override bool OnTick() => false;
}
