/// <summary>A fact that stays set until a screen presents it.</summary>
public sealed class PendingClientDataFlag
{
    private bool _flag;

    public void Set(bool v = true) => _flag = v;

    public bool Peek() => _flag;

    public bool Consume()
    {
        var wasSet = _flag;
        _flag = false;
        return wasSet;
    }
}
