using Google.Protobuf;

namespace Session;

/// <summary>A call with typed messages and callbacks. A callback that is set after the call has ended runs at once.</summary>
public sealed class ApiCall<TReq, TResp>(string shortHandCode, Uri url, TReq req) : ApiCallBase(shortHandCode, url, req)
    where TReq : IMessage
    where TResp : class, IMessage, new()
{
    private Func<Error, OnFailureResult>? _onFailure;
    private Action<TResp>? _onSuccess;

    /// <summary>Null until a reply has been parsed.</summary>
    public new TResp Response => (TResp)base.Response!;

    public Action<TResp>? OnSuccess
    {
        get => _onSuccess;
        set
        {
            _onSuccess = value;
            if (State == State.Success)
                CallOnSuccess();
        }
    }

    public Func<Error, OnFailureResult>? OnFailure
    {
        get => _onFailure;
        set
        {
            _onFailure = value;
            if (State == State.Failed)
                CallOnFailure(Error);
        }
    }

    public override bool HasOnSuccess => _onSuccess is not null;
    public override bool HasOnFailure => _onFailure is not null;

    protected override OnFailureResult CallOnFailure(Error error) => _onFailure?.Invoke(error) ?? OnFailureResult.RestartGame;

    protected override void CallOnSuccess() => _onSuccess?.Invoke(Response);

    protected override IMessage NewResponse() => new TResp();
}
