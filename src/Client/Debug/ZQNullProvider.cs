namespace Brightoak.ResourceManagement.ResourceProviders;

/// <summary>Answers every request for an asset with nothing, a moment later, to try out code that loads assets.</summary>
public sealed class ZQNullProvider
{
    private static readonly TimeSpan s_delay = TimeSpan.FromMilliseconds(10);

    static ZQNullProvider() => Note("[null provider] static ctor");

    public ZQNullProvider() => Note("[null provider] ctor");

    /// <summary>Completes in the caller's synchronization context.</summary>
    public async Task<Asset?> Provide(string location, IProgress<float>? progress = null)
    {
        Note($"[null provider:{Environment.CurrentManagedThreadId}:{location}] starting request");
        await Task.Delay(s_delay);
        Note($"[null provider:{Environment.CurrentManagedThreadId}:{location}] completing");
        progress?.Report(1);
        return null;
    }

    private static void Note(string text) => EngineLog.Write(LogLevel.Log, text);
}
