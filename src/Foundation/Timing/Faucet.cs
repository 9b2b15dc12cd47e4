/// <summary>On while anybody has turned it on; <see cref="PriorityGate{T, TU}.Close"/> turns it off for one requester.</summary>
public class Faucet<T> : PriorityGate<T, bool>
    where T : notnull
{
    public override bool HighestValue => IsOpen();

    public StateChange TurnOn(T requestId) => Open(requestId, true);
}
