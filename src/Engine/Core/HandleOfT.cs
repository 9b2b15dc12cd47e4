namespace Brightoak.Engine;

/// <summary>A handle whose work has a result.</summary>
public class Handle<T> : Handle
{
    private readonly Dictionary<Action<Handle<T>>, Action<Handle>> _listeners = [];

    /// <summary>What the work produced; the default value while it runs and after a failure.</summary>
    public T? Result { get; private set; }

    /// <inheritdoc cref="Handle.Completed"/>
    public new event Action<Handle<T>> Completed
    {
        add
        {
            Action<Handle> listener = handle => value((Handle<T>)handle);
            _listeners[value] = listener;
            base.Completed += listener;
        }
        remove
        {
            if (_listeners.Remove(value, out var listener))
                base.Completed -= listener;
        }
    }

    /// <summary>Returns an already completed handle.</summary>
    public static Handle<T> Finished(T result)
    {
        var handle = new Handle<T>();
        handle.Finish(result);
        return handle;
    }

    protected internal void Finish(T result)
    {
        Result = result;
        Finish((Exception?)null);
    }
}
