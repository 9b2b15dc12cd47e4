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

    /// <summary>Raised before the callback if the call was aborted, failed or answered with an error.</summary>
    public event Action? Failed;

    public override void OnStart() => Init.Instance.BusySpinner.Show(_spinnerId, false, true);

    public override bool OnTick()
    {
        var aborted = _call.Error == Error.Aborted;
        if (!aborted && _call.State is State.Pending or State.Running)
            return true;
        Init.Instance.BusySpinner.Hide(_spinnerId);
        if (_calledHandler)
            return false;

        _calledHandler = true;
        if (
            Failed is not null
            && (
                _call.State != State.Success
                || _call.Response is Google.Protobuf.IMessage reply && Brightoak.UI.ServerCall.ErrorOf(reply) is not null
            )
        )
            Failed();
        if (!aborted)
            OnCallEnded(_call.State == State.Success);
        return false;
    }

    protected abstract void OnCallEnded(bool success);
}
