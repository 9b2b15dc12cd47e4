using Google.Protobuf;

namespace Session;

/// <summary>One call to the session server. A routine can yield it to wait until it has ended.</summary>
public abstract partial class ApiCallBase(string shortHandCode, Uri url, IMessage request) : WaitObject
{
    public Uri Url { get; } = url;

    /// <summary>Holds the session cookie; never log it.</summary>
    public Dictionary<string, string> RequestHeaders { get; } = [];

    /// <summary>The call's place in the queue, counted from 1, which is the order in which the server sees calls. 0 for a long poll.</summary>
    public long Number { get; internal init; }

    public State State { get; private set; }
    public Error Error { get; private set; }

    /// <summary>The three letters that name the endpoint in error codes.</summary>
    public string EndpointShorthand { get; } = shortHandCode;

    /// <summary>The server's id for this call; null until a reply has arrived.</summary>
    public string? CallId { get; internal set; }

    public IMessage Request { get; } = request;
    public IMessage? Response { get; private set; }

    /// <summary>Whether the reply comes without its leading format byte.</summary>
    public bool ResponseIsRaw { get; init; }

    /// <summary>False for long polls, for which a time-out is normal and must not bother the player.</summary>
    public bool FailOnTimeout { get; init; } = true;

    public abstract bool HasOnSuccess { get; }
    public abstract bool HasOnFailure { get; }
    public override bool KeepWaiting => State is State.Pending or State.Running;

    /// <summary>Runs when a reply has been parsed, before the caller can see it.</summary>
    internal Action<ApiCallBase>? OnParsed { get; init; }

    /// <summary>Makes the call fail with <see cref="Error.Aborted"/> at its next step. Does nothing once it has ended.</summary>
    public void Abort()
    {
        if (KeepWaiting)
            Error = Error.Aborted;
    }

    /// <summary>Ends the call if it has been aborted, and returns whether it was.</summary>
    internal bool EndIfAborted()
    {
        if (Error != Error.Aborted)
            return false;
        State = State.Failed;
        CallOnFailure(Error);
        return true;
    }

    /// <summary>Without a callback the answer is <see cref="OnFailureResult.RestartGame"/>.</summary>
    protected abstract OnFailureResult CallOnFailure(Error error);

    protected abstract void CallOnSuccess();

    protected abstract IMessage NewResponse();
}
