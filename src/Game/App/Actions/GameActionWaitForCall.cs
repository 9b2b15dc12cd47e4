using Session;

/// <summary>Waits under the busy spinner until a session call has ended. An aborted call ends the wait without a callback.</summary>
public abstract class GameActionWaitForCall : GameActionBase
{
    private readonly ApiCallBase _call;
    private readonly string _spinnerId;
    private bool _calledHandler;

    protected GameActionWaitForCall(ApiCallBase call, string spinnerId)
    {
        _call = call;
        _spinnerId = spinnerId;
        PrettyName = call.Url.PathAndQuery;
    }

    public override void OnStart() => Init.Instance.BusySpinner.Show(_spinnerId, false, true);

    public override bool OnTick()
    {
        var aborted = _call.Error == Error.Aborted;
        if (!aborted && _call.State is State.Pending or State.Running)
            return true;
        Init.Instance.BusySpinner.Hide(_spinnerId);
        if (aborted || _calledHandler)
            return false;
        _calledHandler = true;
        OnCallEnded(_call.State == State.Success);
        return false;
    }

    protected abstract void OnCallEnded(bool success);
}
