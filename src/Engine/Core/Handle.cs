namespace Brightoak.Engine;

/// <summary>An asynchronous operation. Its completion callback always runs at the start of a later frame, never synchronously.</summary>
public class Handle
{
    private static readonly List<Handle> s_running = [];
    private static List<(Handle Handle, Action<Handle>? Listener)> s_callbacks = [],
        s_completed = [];

    /// <summary>The handles that were pending when the frame began; newer ones wait for a later frame.</summary>
    private static int s_oldRunning,
        s_notifying;

    private Action<Handle>? _completed;
    private Action? _release;

    /// <summary>False once the handle was released.</summary>
    public bool Valid { get; private set; } = true;
    public bool Done => Status != Status.Running;
    public Status Status { get; private set; }
    public virtual float Progress => Done ? 1 : 0;
    public Exception? Error { get; private set; }

    /// <summary>Raised at the beginning of a later frame, also for a handle that is already done.</summary>
    public event Action<Handle> Completed
    {
        add
        {
            if (Done)
                s_callbacks.Add((this, value));
            else
                _completed += value;
        }
        remove
        {
            _completed -= value;
            Forget(s_callbacks, value);
            Forget(s_completed, value);
        }
    }

    /// <summary>Returns an already completed handle.</summary>
    public static Handle Finished()
    {
        var handle = new Handle();
        handle.Finish();
        return handle;
    }

    /// <summary>Releases the handle's asset; never unloads synchronously.</summary>
    public void Release()
    {
        if (!Valid)
            return;
        Valid = false;
        _release?.Invoke();
    }

    /// <summary>Completes the operation synchronously, however long it takes.</summary>
    public void FinishNow()
    {
        while (!Done)
        {
            if (!Advance(true))
                throw new InvalidOperationException($"{this} cannot be finished ahead of time");
        }
    }

    /// <summary>
    /// Does the next step of the work, or with <paramref name="wait"/> all the rest. Returns false if nothing can be done now.
    /// </summary>
    protected virtual bool Advance(bool wait) => false;

    protected internal void OnRelease(Action release) => _release = release;

    /// <summary>Lets the driver call <see cref="Advance"/> once a frame.</summary>
    protected internal void Start() => s_running.Add(this);

    protected internal void Finish(Exception? error = null)
    {
        if (Done)
            return;
        Error = error;
        Status = error is null ? Status.Succeeded : Status.Failed;
        if (_completed is null)
            return;
        foreach (var listener in _completed.GetInvocationList())
            s_callbacks.Add((this, (Action<Handle>)listener));
        _completed = null;
    }

    internal static void BeginFrame()
    {
        s_oldRunning = s_running.Count;
        s_notifying = s_callbacks.Count;
    }

    internal static void AdvanceAll()
    {
        // The other list is empty here and collects the completions for the next frame.
        for (var i = s_notifying; i < s_callbacks.Count; i++)
            s_completed.Add(s_callbacks[i]);
        s_callbacks.RemoveRange(s_notifying, s_callbacks.Count - s_notifying);

        for (var i = 0; i < s_oldRunning; i++)
        {
            var handle = s_running[i];
            if (handle.Done)
                continue;
            try
            {
                handle.Advance(false);
            }
            catch (Exception exception)
            {
                handle.Finish(exception);
            }
        }
        for (var i = s_running.Count - 1; i >= 0; i--)
        {
            if (s_running[i].Done)
                s_running.RemoveAt(i);
        }

        (s_callbacks, s_completed) = (s_completed, s_callbacks);
        for (var i = 0; i < s_completed.Count; i++)
            Safe.Run(s_completed[i].Listener, s_completed[i].Handle);
        s_completed.Clear();
    }

    internal static void Reset()
    {
        s_running.Clear();
        s_callbacks.Clear();
        s_completed.Clear();
        BeginFrame();
    }

    /// <summary>Drops a removed listener's pending callback.</summary>
    private void Forget(List<(Handle Handle, Action<Handle>? Listener)> list, Action<Handle> listener)
    {
        var at = list.IndexOf((this, listener));
        if (at >= 0)
            list[at] = (this, null);
    }
}
