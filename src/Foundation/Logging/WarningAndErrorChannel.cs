/*
 * Forwards to the Report methods of Channel, starting at Log, so plain Log lines are written and
 * only LogFormat is silent.
 */
namespace ZQChannelLogger;

/// <summary>A channel whose formatted ordinary lines are discarded.</summary>
public sealed class WarningAndErrorChannel(string channelName, ILoggerHooks logWriter) : Channel(channelName, logWriter, Verbosity.Log)
{
    public void Spam(string? msg, ILogContextProvider? ctx = null) => ReportSpam(msg, ctx);

    public void Log(string? msg, ILogContextProvider? ctx = null) => ReportLog(msg, ctx);

    /// <summary>
    /// Empty, so the arguments are never formatted and raising the level does not bring these lines
    /// back.
    /// </summary>
    public void LogFormat(string format, params ReadOnlySpan<object?> args) { }

    public void Warning(string? msg, ILogContextProvider? ctx = null) => ReportWarning(msg, ctx);

    public void WarningFormat(string format, params ReadOnlySpan<object?> args) => ReportWarning(Compose(format, args), null);

    public void Error(string? msg, ILogContextProvider? ctx = null) => ReportError(msg, ctx);
}
