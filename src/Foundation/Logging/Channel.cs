/*
 * Decides by a level whether a line is written, and builds its text for the sink. The Report
 * methods compare the level first and only then call FormatLine, so a dropped line borrows no
 * buffer and asks no context for its text. Derived classes choose the starting level and expose
 * the Report methods under public names. The level, the sink and the stopwatch can change during a
 * channel's life; the name and the default level cannot.
 */
using System.Diagnostics;
using System.Globalization;

namespace ZQChannelLogger;

/// <summary>A named log channel that drops lines above its verbosity.</summary>
public abstract class Channel
{
    /// <summary>
    /// The numbers matter: a line passes when the channel's level is at least the line's own. At
    /// Warning (2), errors (1) and warnings (2) pass, while Log (3) and Spam (4) are dropped.
    /// </summary>
    public enum Verbosity
    {
        Off = 0,
        Error = 1,
        Warning = 2,
        Log = 3,
        Spam = 4,
    }

    private readonly string _channelName;
    private readonly Verbosity _defaultLevel;
    private ILoggerHooks _logWriter;
    private Verbosity _verbosity;
    private Stopwatch? _stopwatch;

    protected Channel(string channelName, ILoggerHooks logWriter, Verbosity defaultLevel)
    {
        _channelName = channelName;
        _logWriter = logWriter;
        _verbosity = _defaultLevel = defaultLevel;
    }

    public string Name => _channelName;
    public Verbosity DefaultVerbosity => _defaultLevel;

    public Verbosity VerbosityLevel
    {
        get => _verbosity;
        set => SetVerbosityLevel(value, true);
    }

    /// <summary>Changes the level. The line about the change is written whatever the new level is.</summary>
    public void SetVerbosityLevel(Verbosity level, bool logChange)
    {
        if (level == _verbosity)
            return;
        _verbosity = level;
        // Goes straight to the sink instead of through ReportLog, which would drop it at a new
        // level below Log.
        if (logChange)
            _logWriter.Log(FormatLine($"Verbosity level changed: {level}", null));
    }

    /// <summary>Lowers the level to the given one; never raises it.</summary>
    public void SetMaxVerbosityLevel(Verbosity max, bool logChange)
    {
        if (max < _verbosity)
            SetVerbosityLevel(max, logChange);
    }

    public void SetWriter(ILoggerHooks logWriter) => _logWriter = logWriter;

    /// <summary>From now on each line includes the time since the channel's previous line.</summary>
    public void IncludeDeltatime() => _stopwatch ??= new Stopwatch();

    public string FormatLine(string? msg, ILogContextProvider? ctx)
    {
        var frame = _logWriter.GetFrameNum();
        var line = _logWriter.GetStringBuilder();
        line.Append(CultureInfo.InvariantCulture, $"{frame} // ");
        if (_stopwatch is not null)
        {
            // The stopwatch is created stopped, so the first line shows 00:00:00; Restart then
            // runs it for the next. Lines dropped by level do not reset it.
            line.Append(CultureInfo.InvariantCulture, $"{_stopwatch.Elapsed:c} // ");
            _stopwatch.Restart();
        }
        line.Append(_channelName);
        if (ctx?.ProvideLogContext() is { Length: > 0 } context)
            line.Append(" // ").Append(context);
        line.Append(" // ").Append(msg);

        var text = line.ToString();
        // The text must be taken before this, because the sink may clear the buffer and lend it to
        // another caller.
        _logWriter.ReturnStringBuilder(line);
        return text;
    }

    public void ReportSpam(string? msg, ILogContextProvider? ctx)
    {
        if (_verbosity >= Verbosity.Spam)
            _logWriter.Spam(FormatLine(msg, ctx));
    }

    public void ReportLog(string? msg, ILogContextProvider? ctx)
    {
        if (_verbosity >= Verbosity.Log)
            _logWriter.Log(FormatLine(msg, ctx));
    }

    public void ReportWarning(string? msg, ILogContextProvider? ctx)
    {
        if (_verbosity >= Verbosity.Warning)
            _logWriter.Warning(FormatLine(msg, ctx));
    }

    public void ReportError(string? msg, ILogContextProvider? ctx)
    {
        if (_verbosity >= Verbosity.Error)
            _logWriter.Error(FormatLine(msg, ctx));
    }

    /// <summary>A format that does not match its arguments is logged as it is: logging never throws.</summary>
    protected static string Compose(string format, ReadOnlySpan<object?> args)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, format, args);
        }
        catch (FormatException)
        {
            return format;
        }
    }
}
