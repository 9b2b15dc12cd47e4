namespace Brightoak.Engine;

/// <summary>A reference-counted sound, held by banks and playing events.</summary>
internal sealed class SoundHold
{
    private static readonly Dictionary<string, SoundHold> s_held = [];

    private readonly string _address;
    private readonly Handle<SoundData> _handle;
    private int _holders;

    private SoundHold(string address)
    {
        _address = address;
        _handle = Assets.Load<SoundData>(address);
    }

    public bool IsDone => _handle.Done;

    /// <summary>Null while the sound is being synthesised, and if that failed.</summary>
    public SoundData? Data => _handle.Result;

    public static SoundHold Take(string address)
    {
        if (!s_held.TryGetValue(address, out var hold))
            s_held[address] = hold = new SoundHold(address);
        hold._holders++;
        return hold;
    }

    public void Let()
    {
        if (--_holders > 0)
            return;
        s_held.Remove(_address);
        _handle.Release();
    }

    public static void Reset() => s_held.Clear();
}
