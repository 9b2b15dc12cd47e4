/*
 * Writes lines to the engine's log and lends out the buffers in which channels build them.
 * Returned buffers are kept for reuse, under a lock on their list.
 */
using System.Text;
using ZQChannelLogger;

/// <summary>Passes the channels' lines to the engine's log.</summary>
public sealed class EngineLoggerWrapper : ILoggerHooks
{
    private readonly List<StringBuilder> _cachedStringBuilders = new(5);

    /// <summary>
    /// Shares the engine level of Log, so only a channel's own level separates the two.
    /// </summary>
    public void Spam(string msg) => EngineLog.Write(LogLevel.Log, msg);

    public void Log(string msg) => EngineLog.Write(LogLevel.Log, msg);

    public void Warning(string msg) => EngineLog.Write(LogLevel.Warning, msg);

    public void Error(string msg) => EngineLog.Write(LogLevel.Error, msg);

    public int GetFrameNum() => Clock.Frame;

    public StringBuilder GetStringBuilder()
    {
        lock (_cachedStringBuilders)
        {
            if (_cachedStringBuilders.Count == 0)
                return new StringBuilder(128);
            var last = _cachedStringBuilders[^1];
            _cachedStringBuilders.RemoveAt(_cachedStringBuilders.Count - 1);
            return last;
        }
    }

    public void ReturnStringBuilder(StringBuilder sb)
    {
        lock (_cachedStringBuilders)
        {
            // Cleared here so that the next borrower starts empty; the caller must not use it
            // afterwards.
            _cachedStringBuilders.Add(sb.Clear());
        }
    }
}
