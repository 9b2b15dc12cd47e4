/*
 * Forwards each call to the matching Report method of Channel. The starting level Off (0) drops
 * even errors; raising it to Error (1) lets errors through and nothing else.
 */
namespace ZQChannelLogger;

/// <summary>A developer's own channel: silent until its level is raised.</summary>
public sealed class DebugChannel(string channelName, ILoggerHooks logWriter) : Channel(channelName, logWriter, Verbosity.Off)
{
    public void Spam(string? msg, ILogContextProvider? ctx = null) => ReportSpam(msg, ctx);

    public void Log(string? msg, ILogContextProvider? ctx = null) => ReportLog(msg, ctx);

    public void Warning(string? msg, ILogContextProvider? ctx = null) => ReportWarning(msg, ctx);

    public void Error(string? msg, ILogContextProvider? ctx = null) => ReportError(msg, ctx);
}
