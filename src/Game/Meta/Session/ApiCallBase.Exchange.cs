using System.Collections;
using System.Globalization;
using Google.Protobuf;
using Proto.Api;
using Proto.Api.Session;

namespace Session;

public abstract partial class ApiCallBase
{
    /// <summary>The same on every attempt of a call, so that the server carries it out once even if a reply gets lost.</summary>
    public const string IdempotencyHeader = "Idempotency-Key";

    private const float AutomaticRetrySeconds = 10;
    private const float RetryPauseSeconds = 1;
    private const int StatusOk = 200;
    private const int StatusUnauthorized = 401;
    private const int StatusConflict = 409;
    private const int StatusGatewayTimeout = 504;

    /// <summary>Returns the whole exchange as a routine that only ever waits for the next frame.</summary>
    internal IEnumerator RunAsync(IHttpTransport transport)
    {
        var body = Request.ToByteArray();
        var startedAt = Clock.RealTime;
        RequestHeaders[IdempotencyHeader] = Guid.NewGuid().ToString("N");
        State = State.Running;

        for (var retries = 0; !EndIfAborted(); retries++)
        {
            Log.SessionClient.Log($"{Url}: sending web request{(retries > 0 ? $" {retries}" : "")}");
            using var abort = new CancellationTokenSource();
            var sentAt = ServerClock.SteadyTime;
            var attempt = transport.PostAsync(Url, RequestHeaders, body, abort.Token);
            do yield return null;
            while (!attempt.IsCompleted && Error != Error.Aborted);
            if (Error == Error.Aborted)
            {
                abort.Cancel();
                continue;
            }

            var reply = attempt.Result;
            if (reply.Status is not (0 or StatusGatewayTimeout))
            {
                if (DateTimeOffset.TryParse(reply.Headers.GetValueOrDefault("Date"), CultureInfo.InvariantCulture, out var serverTime))
                    Init.Instance?.Player.FollowServerTime(serverTime.ToUnixTimeSeconds(), sentAt);
                HandleReply(reply);
                yield break;
            }
            Log.SessionClient.Log(Describe(reply));

            if (Clock.RealTime - startedAt < AutomaticRetrySeconds)
            {
                for (var pause = Wait.RealSeconds(RetryPauseSeconds); pause.KeepWaiting && Error != Error.Aborted; )
                    yield return null;
                continue;
            }
            if (reply.TimedOut && !FailOnTimeout)
            {
                Fail(Error.Timeout);
                yield break;
            }

            bool? retry = null;
            for (var tries = 0; !ShowRetryModal($"Url: {Url}\nError: {Error}", answer => retry = answer); tries++)
            {
                if (tries % 60 == 0)
                    Log.SessionClient.Log("Waiting for ShowRetryModal to succeed...");
                yield return null;
            }
            Log.SessionClient.Log("Showing ShowRetryModal");
            while (retry is null)
                yield return null;
            if (retry == false)
            {
                GiveUp(reply);
                yield break;
            }
            Log.SessionClient.Log($"{Url}: Api call failed, user selected retrying {reply.NetworkError}");
        }
    }

    private void HandleReply(HttpReply reply)
    {
        CallId = reply.Headers.GetValueOrDefault("cid");
        Log.SessionClient.Log($"{Describe(reply)}, error={reply.NetworkError} callId={CallId}");
        if (reply.Headers.GetValueOrDefault("session_id") is { Length: > 0 } sessionId)
        {
            Log.SessionClient.Log($"server returned new session_id {sessionId}");
            Init.Analytics.SetSessionId(sessionId);
        }

        switch (reply.Status)
        {
            case StatusOk:
                Unpack(reply);
                break;
            case StatusUnauthorized:
                ReportFailure(Error.NotAuthenticated, "Api call failed: not authenticated");
                break;
            case StatusConflict:
                ReportFailure(Error.LoginConflict, "Api call failed: login from other device was detected");
                break;
            default:
                ReportFailure(Error.Unknown, $"Api call failed: unknown http status code {reply.Status}");
                break;
        }
    }

    private void Unpack(HttpReply reply)
    {
        try
        {
            var response = NewResponse();
            response.MergeFrom(PayloadOf(reply));
            Response = response;
        }
        catch (Exception exception)
        {
            ReportFailure(Error.Unknown, "Failed to unpack reply: " + exception.Message);
            return;
        }
        OnParsed?.Invoke(this);
        State = State.Success;
        if (!HasOnSuccess)
            return;
        Log.SessionClient.Log($"{Url}: CallOnSuccess()");
        CallOnSuccess();
    }

    private ReadOnlySpan<byte> PayloadOf(HttpReply reply)
    {
        var body = reply.Body;
        if (ResponseIsRaw || body.Length == 0 || reply.Headers.GetValueOrDefault("format") == "raw")
            return body;
        return (RpcFormat)body[0] switch
        {
            RpcFormat.Uncompressed => body.AsSpan(1),
            RpcFormat.Snappy => Snappy.Decompress(body, 1, body.Length - 1),
            _ => throw new InvalidDataException($"got unknown rpc format from server: {body[0]}"),
        };
    }

    private void ReportFailure(Error error, string devMessage)
    {
        Fail(error);
        if (CallOnFailure(error) == OnFailureResult.IgnoreError)
            return;
        switch (error)
        {
            case Error.LoginConflict:
                ErrorBroker.FatalSessionRequestError(error, this, devMessage);
                break;
            // A restart logs in again, so restarting after a refused login would never end.
            case Error.NotAuthenticated when Request is LoginRequest:
                ErrorBroker.FatalSessionRequestError(error, this, "");
                break;
            case Error.NotAuthenticated:
                Init.RestartGame(false);
                break;
            default:
                throw ErrorBroker.FatalSessionRequestError(error, this, devMessage);
        }
    }

    private void GiveUp(HttpReply reply)
    {
        if (CallOnFailure(Error.IoError) == OnFailureResult.IgnoreError)
        {
            Log.SessionClient.Log($"{Url}: Api call failed, the caller ignores the error {reply.NetworkError}");
            Fail(reply.TimedOut ? Error.Timeout : Error.IoError);
            return;
        }
        Log.SessionClient.Log($"{Url}: Api call failed, user selected restarting {reply.NetworkError}");
        Init.RestartGame(true);
    }

    private void Fail(Error error)
    {
        State = State.Failed;
        Error = error;
    }

    private string Describe(HttpReply reply) =>
        $"{Url}: done. aborted={Error == Error.Aborted} neterror={reply.NetworkError is not null}, responseCode={reply.Status}";
}
