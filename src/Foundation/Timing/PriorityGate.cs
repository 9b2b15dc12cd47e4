/// <summary>Open while there is any request. Its value is the highest requested, and never below the type's default.</summary>
public class PriorityGate<T, TU>
    where T : notnull
{
    public enum StateChange
    {
        NoChange = 0,
        TurnedOnFirstTime = 1,
        TurnedOn = 2,
        TurnedOff = 3,
    }

    private readonly Dictionary<T, TU> _requesters = [];
    private TU? _currentValue;

    public virtual TU? HighestValue => _currentValue;

    public bool IsOpen() => _requesters.Count > 0;

    /// <summary>A second request of the same requester changes nothing, not even its value.</summary>
    public StateChange Open(T requestId, TU value)
    {
        if (!_requesters.TryAdd(requestId, value))
            return StateChange.NoChange;
        Raise(value);
        return _requesters.Count == 1 ? StateChange.TurnedOnFirstTime : StateChange.TurnedOn;
    }

    public StateChange Close(T requestId)
    {
        if (!_requesters.Remove(requestId))
            return StateChange.NoChange;
        _currentValue = default;
        foreach (var value in _requesters.Values)
            Raise(value);
        return _requesters.Count == 0 ? StateChange.TurnedOff : StateChange.NoChange;
    }

    private void Raise(TU value)
    {
        if (Comparer<TU>.Default.Compare(value, _currentValue!) > 0)
            _currentValue = value;
    }
}
