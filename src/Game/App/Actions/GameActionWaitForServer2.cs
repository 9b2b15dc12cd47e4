using Session;

/// <summary>Waits for a session call whose reply is a <typeparamref name="T"/>, then runs one of the callbacks with this action.</summary>
public sealed class GameActionWaitForServer2<T>(
    ApiCallBase request,
    Action<GameActionWaitForServer2<T>>? onSuccess,
    Action<GameActionWaitForServer2<T>>? onFailure
) : GameActionWaitForCall(request, "waitforserver2")
    where T : class
{
    public ApiCallBase Request { get; } = request;
    public T? Response => Request.Response as T;

    protected override void OnCallEnded(bool success) => (success ? onSuccess : onFailure)?.Invoke(this);
}
