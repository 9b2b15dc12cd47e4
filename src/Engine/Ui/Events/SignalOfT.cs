/*
 * Keeps its listeners in an array that Add and Remove replace rather than change, so a Raise under
 * way finishes with the listeners it began with.
 */
namespace Brightoak.Engine;

/// <summary>A <see cref="Signal"/> with an argument.</summary>
public sealed class Signal<T>
{
    private Action<T>[] _listeners = [];

    public void Add(Action<T> listener) => _listeners = [.. _listeners, listener];

    public void Remove(Action<T> listener)
    {
        var at = Array.IndexOf(_listeners, listener);
        if (at >= 0)
            _listeners = [.. _listeners[..at], .. _listeners[(at + 1)..]];
    }

    public void Raise(T value)
    {
        foreach (var listener in _listeners)
            Safe.Run(listener, value);
    }
}
