/// <summary>A value or an error that comes later; a routine can wait for it.</summary>
public sealed class MyFirstFuture<T, TU> : WaitObject
{
    private enum State
    {
        Pending = 0,
        Rejected = 1,
        Completed = 2,
    }

    private T? _value;
    private State _state;
    private TU? _error;

    public bool Pending => _state == State.Pending;
    public bool Rejected => _state == State.Rejected;
    public bool Completed => _state == State.Completed;
    public override bool KeepWaiting => Pending;

    /// <summary>The value, if any, whatever the state: a failure may carry one too.</summary>
    public T? Value => _value;
    public TU? Error => _error;

    public void SetValue(T? value)
    {
        _value = value;
        _state = State.Completed;
    }

    public void SetError(TU e, T? value)
    {
        _value = value;
        _error = e;
        _state = State.Rejected;
    }

    /// <summary>Returns the value; throws if it is not set.</summary>
    public T? Get()
    {
        if (_error is Exception exception)
            throw exception;
        return _state switch
        {
            State.Rejected => throw new InvalidOperationException($"Future was rejected: {_error}"),
            State.Pending => throw new InvalidOperationException("Future not ready"),
            _ => _value,
        };
    }
}
