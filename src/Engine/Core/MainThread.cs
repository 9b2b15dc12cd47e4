using System.Collections.Concurrent;

namespace Brightoak.Engine;

/// <summary>Posts work from other threads to the main thread.</summary>
public static class MainThread
{
    private static readonly ConcurrentQueue<Action> s_posted = new();
    private static int s_id = Environment.CurrentManagedThreadId;

    public static bool IsCurrent => Environment.CurrentManagedThreadId == s_id;

    /// <summary>Runs an action at the beginning of a later frame.</summary>
    public static void Post(Action action) => s_posted.Enqueue(action);

    internal static void Claim() => s_id = Environment.CurrentManagedThreadId;

    internal static void Reset() => s_posted.Clear();

    internal static void RunPosted()
    {
        for (var count = s_posted.Count; count > 0 && s_posted.TryDequeue(out var action); count--)
            Safe.Run(action);
    }
}
