/// <summary>Waits for some seconds, whatever the time scale.</summary>
public sealed class GameActionTimeout(float timeout) : GameActionBase
{
    private float _timeout = timeout;

    public override void OnStart() { }

    public override bool OnTick() => (_timeout -= Clock.UnscaledDelta) > 0;
}
