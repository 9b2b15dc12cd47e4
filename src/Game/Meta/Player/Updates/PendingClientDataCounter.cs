/// <summary>An amount that adds up until a screen presents it.</summary>
public sealed class PendingClientDataCounter
{
    private int _counter;

    public void Add(int count) => _counter += count;

    public bool Has() => _counter > 0;

    public int Peek() => _counter;

    public int Consume()
    {
        var count = _counter;
        _counter = 0;
        return count;
    }
}
