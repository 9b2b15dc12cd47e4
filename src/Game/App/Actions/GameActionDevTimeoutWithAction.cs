/// <summary>For developers: runs a callback after some unscaled seconds.</summary>
public sealed class GameActionDevTimeoutWithAction : GameActionBase
{
    private float _timeout;
    private Action? _action;

    public GameActionDevTimeoutWithAction(float timeout, Action? afterTimeoutAction)
    {
        _timeout = timeout;
        _action = afterTimeoutAction;
        PrettyName = "TimeoutWithAction";
    }

    public override void OnStart() { }

    public override bool OnTick()
    {
        _timeout -= Clock.UnscaledDelta;
        // With 0.1 seconds left and a frame of 0.2, the timer drops to -0.1 and the callback runs
        // in this frame.
        if (_timeout > 0)
            return true;
        var action = _action;
        // Cleared before the call, so the callback cannot run twice.
        _action = null;
        action?.Invoke();
        return false;
    }
}
