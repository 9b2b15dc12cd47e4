using Session;

/// <summary>Waits for a session call, then runs one of the callbacks with the call and this action.</summary>
public sealed class GameActionWaitForServer<T>(T request, Action<T, GameActionBase>? onSuccess, Action<T, GameActionBase>? onFailure)
    : GameActionWaitForCall(request, "waitforserver")
    where T : ApiCallBase
{
    protected override void OnCallEnded(bool success) => (success ? onSuccess : onFailure)?.Invoke(request, this);
}
