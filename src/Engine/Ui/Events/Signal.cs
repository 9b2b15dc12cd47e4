namespace Brightoak.Engine;

/// <summary>An event with a list of listeners. One that throws doesn't stop the others.</summary>
public sealed class Signal
{
    private Action[] _listeners = [];

    public bool HasListeners => _listeners.Length > 0;

    public void Add(Action listener) => _listeners = [.. _listeners, listener];

    public void Remove(Action listener)
    {
        var at = Array.IndexOf(_listeners, listener);
        if (at >= 0)
            _listeners = [.. _listeners[..at], .. _listeners[(at + 1)..]];
    }

    public void Clear() => _listeners = [];

    /// <summary>Calls the current listeners; changes to the list made meanwhile apply from the next call on.</summary>
    public void Raise()
    {
        foreach (var listener in _listeners)
            Safe.Run(listener);
    }
}
