using Brightoak.Platform;

namespace Vantor;

/// <summary>The SDK's event log, kept in the data folder. Only one instance may be alive.</summary>
public sealed class Analytics : AsyncService
{
    private static Analytics? s_instance;

    static Analytics() => EngineHost.OnReset(static () => s_instance = null);

    /// <param name="deferredDeepLinkHandler">Never called: a desktop installation has no link that it came from.</param>
    public Analytics(Session session, Action<string>? deferredDeepLinkHandler)
    {
        ArgumentNullException.ThrowIfNull(session);
        if (s_instance is not null)
            throw new InvalidOperationException(
                "Running multiple Vantor.Analytics instances is not allowed. Dispose() the previous one first!"
            );
        s_instance = this;
    }

    public static void LogPostInstallEventStatic(string eventName)
    {
        if (s_instance is not null)
            LocalEventLog.Write("post_install", eventName);
    }

    public void Log(string eventName, Dictionary<string, object?> parameters)
    {
        ThrowIfDisposed();
        LocalEventLog.Write("game", eventName, parameters);
    }

    public override void Dispose()
    {
        if (s_instance == this)
            s_instance = null;
        base.Dispose();
    }

    internal static void LogStatic(string eventName, Dictionary<string, object?> parameters) => s_instance?.Log(eventName, parameters);
}
