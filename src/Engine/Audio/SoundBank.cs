namespace Brightoak.Engine;

/// <summary>Sounds that are loaded together.</summary>
public sealed class SoundBank : Asset
{
    private readonly string[] _addresses;
    private readonly List<SoundHold> _sounds = [];

    internal SoundBank(string name, string[] sounds)
    {
        Name = name;
        _addresses = sounds;
    }

    public BankState State { get; private set; }

    internal void Load()
    {
        if (State != BankState.Unloaded)
            return;
        State = BankState.Loading;
        foreach (var address in _addresses)
            _sounds.Add(SoundHold.Take(address));
    }

    internal void Free()
    {
        State = BankState.Unloaded;
        foreach (var sound in _sounds)
            sound.Let();
        _sounds.Clear();
    }

    /// <summary>A sound that cannot be loaded stays silent; the bank counts as loaded all the same, since callers wait for it.</summary>
    internal void Step()
    {
        if (State != BankState.Loading)
            return;
        foreach (var sound in _sounds)
        {
            if (!sound.IsDone)
                return;
        }
        State = BankState.Loaded;
    }
}
