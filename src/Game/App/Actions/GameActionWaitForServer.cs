/*
 * Lets callers create a GameActionWaitForServer<T> with T inferred from the request, which a
 * constructor call cannot do.
 */
using Session;

public static class GameActionWaitForServer
{
    public static GameActionWaitForServer<T> New<T>(
        T request,
        Action<T, GameActionBase>? onSuccess = null,
        Action<T, GameActionBase>? onFailure = null
    )
        where T : ApiCallBase => new(request, onSuccess, onFailure);
}
