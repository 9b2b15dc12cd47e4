namespace Vantor;

/// <summary>
/// The life cycle of the publisher SDK. This namespace is a local stand-in for that SDK: it takes no money, shows no advertisement
/// and sends nothing off the machine. It never calls back synchronously, only from <see cref="Update"/>.
/// </summary>
public static class Application
{
    private static readonly Queue<(AsyncService? Owner, Action Callback)> s_callbacks = new();

    static Application() =>
        EngineHost.OnReset(static () =>
        {
            s_callbacks.Clear();
            IsInitialized = IsActive = IsLoggerEnabled = false;
        });

    public static bool IsInitialized { get; private set; }

    /// <summary>Callbacks are delivered also while this is false: a desktop window keeps running without the focus.</summary>
    public static bool IsActive { get; private set; }

    private static bool IsLoggerEnabled { get; set; }

    public static void Initialize()
    {
        if (!IsInitialized)
            IsInitialized = IsActive = true;
    }

    /// <summary>Delivers the callbacks queued so far, except those of disposed services.</summary>
    public static void Update()
    {
        for (var count = s_callbacks.Count; count > 0 && s_callbacks.TryDequeue(out var next); count--)
        {
            if (next.Owner is not { IsDisposed: true })
                next.Callback();
        }
    }

    public static void Activate() => IsActive = true;

    public static void Suspend() => IsActive = false;

    /// <param name="logHttpRequests">Without effect: the stand-in makes no requests.</param>
    public static void EnableInternalLogger(bool logHttpRequests) => IsLoggerEnabled = true;

    internal static void Post(AsyncService? owner, Action callback) => s_callbacks.Enqueue((owner, callback));

    internal static void Trace(string line)
    {
        if (IsLoggerEnabled)
            Log.Vantor.Log(line);
    }
}
