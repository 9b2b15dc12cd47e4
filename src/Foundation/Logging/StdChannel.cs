/*
 * Forwards to the Report methods of Channel, starting at Log (3), so only Spam (4) is dropped at
 * first. The Format variants build their text with Compose and pass no context.
 */
namespace ZQChannelLogger;

/// <summary>The usual channel: writes everything but spam.</summary>
public sealed class StdChannel(string channelName, ILoggerHooks logWriter) : Channel(channelName, logWriter, Verbosity.Log)
{
    public void Spam(string? msg, ILogContextProvider? ctx = null) => ReportSpam(msg, ctx);

    public void Log(string? msg, ILogContextProvider? ctx = null) => ReportLog(msg, ctx);

    /// <summary>
    /// Compose runs before ReportLog checks the level, so the arguments are formatted even when the
    /// line is then dropped.
    /// </summary>
    public void LogFormat(string format, params ReadOnlySpan<object?> args) => ReportLog(Compose(format, args), null);

    public void Warning(string? msg, ILogContextProvider? ctx = null) => ReportWarning(msg, ctx);

    public void WarningFormat(string format, params ReadOnlySpan<object?> args) => ReportWarning(Compose(format, args), null);

    public void Error(string? msg, ILogContextProvider? ctx = null) => ReportError(msg, ctx);

    public void ErrorFormat(string format, params ReadOnlySpan<object?> args) => ReportError(Compose(format, args), null);
}
