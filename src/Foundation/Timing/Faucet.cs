/// <summary>On while any requester has opened it; <see cref="PriorityGate{T, TU}.Close"/> withdraws one request.</summary>
public class Faucet<T> : PriorityGate<T, bool>
    where T : notnull
{
    public override bool HighestValue => IsOpen();

    public StateChange TurnOn(T requestId) => Open(requestId, true);
}
