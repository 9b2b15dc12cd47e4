/*
 * Receives each engine log line from waking until Unhook, passes it to the crash reports and then
 * takes one of two routes. In friendly mode an exception goes to SomethingWentWrong, which tears
 * the game down. Otherwise the line joins a short tail, and an error or worse updates the banner
 * and may open the dialog, which pauses game time. The dialog's active flag and the hash of its
 * stack decide what later errors and the ignore buttons do.
 */
using System.Text.RegularExpressions;

/// <summary>Listens to the engine's log. An exception there shows the fatal-error scene or, for developers, a window over the running game.</summary>
public sealed partial class ExceptionHandlerWindow : Component
{
    /// <summary>
    /// The key under which ShowDialog stops time and OnIgnoreOnce releases it; both must use the
    /// same one, or the game stays paused.
    /// </summary>
    private const string TimeScaleId = nameof(ExceptionHandlerWindow);
    private const int LogTailLength = 64;
    private const float LargeBackdropAlpha = 140 / 255f;

    /// <summary>
    /// Hashes of the stack text, not of the message, so one failing place is ignored even when its
    /// message varies.
    /// </summary>
    private readonly HashSet<int> _ignoredExceptions = [];
    private readonly Queue<string> _logTail = new(LogTailLength);
    private int _counter;
    private bool _ignoreAll;
    /// <summary>
    /// The stack hash of the exception in the dialog; 0 while none is shown.
    /// </summary>
    private int _currentExceptionHash;
    private bool _hookedUp;

    static ExceptionHandlerWindow() => EngineHost.OnReset(static () => UseFriendlyExceptionHandling = true);

    /// <summary>Disable it to get the developer window in place of the fatal-error scene.</summary>
    public static bool UseFriendlyExceptionHandling { get; set; } = true;

    /// <summary>
    /// May be called repeatedly: SomethingWentWrong calls it before its teardown, and OnDestroyed
    /// calls it again when the window goes. The flag makes the second call do nothing.
    /// </summary>
    public void Unhook()
    {
        if (_hookedUp)
            EngineLog.Received -= OnLogLine;
        _hookedUp = false;
    }

    /// <summary>
    /// Closes the dialog and lets time run again. The canvas stays active, so the banner with the
    /// count remains, and the same exception can open the dialog again.
    /// </summary>
    public void OnIgnoreOnce()
    {
        ModalGroup.Object.SetActive(false);
        GameTimeManager.Instance.CancelTimeScale(TimeScaleId);
        _currentExceptionHash = 0;
    }

    public void OnIgnoreThis()
    {
        // The hash has to be stored first, as OnIgnoreOnce resets it to 0.
        if (_currentExceptionHash != 0)
            _ignoredExceptions.Add(_currentExceptionHash);
        OnIgnoreOnce();
    }

    public void OnDisableAll()
    {
        _ignoreAll = true;
        OnIgnoreOnce();
    }

    public void OnShowLarge() => ShowLayout(true);

    protected override void OnWake()
    {
        EngineLog.Received += OnLogLine;
        _hookedUp = true;
    }

    protected override void OnDestroyed() => Unhook();

    private void OnLogLine(string logString, string stackTrace, LogLevel type)
    {
        // Plain log lines go in as they are; others get their level in front, as in
        // "Warning:text".
        var line = type == LogLevel.Log ? logString : $"{type}:{logString}";
        CrashReports.Log(line);
        if (UseFriendlyExceptionHandling)
            HandleExceptionInAFriendlyWay(logString, stackTrace, type);
        else
            HandleException(line, logString, stackTrace, type);
    }

    private static void HandleExceptionInAFriendlyWay(string logString, string stackTrace, LogLevel type)
    {
        // Only exceptions end the game here; a line logged as a mere error does not.
        if (type != LogLevel.Exception)
            return;
        var report = $"HandleException => {type}, {logString}\n----------\n{stackTrace}";
        // The listener is unhooked before it would receive this line itself.
        CrashReports.Log(report);
        Log.Init.Log(report);
        SomethingWentWrong.Show("{0}", logString);
    }

    private void HandleException(string line, string logString, string stackTrace, LogLevel type)
    {
        // Drops the oldest line before adding one, so the queue never holds more than 64.
        if (_logTail.Count == LogTailLength)
            _logTail.Dequeue();
        _logTail.Enqueue(line);
        // Lines below Error only feed the tail, to give context to a later error.
        if (type < LogLevel.Error)
            return;
        try
        {
            _counter++;
            // Without a stack trace the current call stack stands in, so there is still something
            // to show and to hash.
            var stack = stackTrace.Length > 0 ? stackTrace : Environment.StackTrace;
            // An open dialog keeps its first exception, since later ones are often only
            // consequences. The counter and the banner below still follow every error, ignored or
            // not.
            if (!_ignoreAll && !ModalGroup.Object.ActiveSelf && !_ignoredExceptions.Contains(stack.GetHashCode()))
                ShowDialog(logString, stack, type);
            TopText.Text = $"({_counter}) Newest: {type}: {logString}";
            Canvas.Camera = Init.Instance?.UIModalCamera;
            Canvas.Object.SetActive(true);
            Init.ClientInterface.StopTutorial();
        }
        catch (Exception exception)
        {
            // If the window itself fails, the fatal-error scene takes over. Show unhooks this
            // listener first, so the failure does not come back here.
            throw SomethingWentWrong.Show("{0}", exception.ToString());
        }
    }

    private void ShowDialog(string logString, string stack, LogLevel type)
    {
        _currentExceptionHash = stack.GetHashCode();
        // A battle on a remote server does not wait for this client.
        if (FindFirst<IClientLevelScene>() is not { IsRemoteServer: true })
            GameTimeManager.Instance.SetTimeScale(TimeScaleId, 0);
        ModalGroup.Object.SetActive(true);
        ShowLayout(false);
        Text.Text = SmallVersionText.Text = logString;
        var frames = StackFrame().Replace(stack, "$1\n<pos=12><color=#cfcfcf>$2:$3</color>");
        // The tail is stored oldest first and reversed here, so the newest line comes right below
        // the stack.
        LogText.Text = $"<size=80%>{frames}</size>\n<size=80%>{string.Join('\n', _logTail.Reverse())}</size>";
        VersionText.Text = DescribeContext(type);
    }

    private void ShowLayout(bool large)
    {
        // Only the alpha changes. At 0 the small layout leaves the game visible; the large one
        // dims it to about 55 percent.
        Backdrop.Color = Backdrop.Color with { a = large ? LargeBackdropAlpha : 0 };
        SmallVersion.Object.SetActive(!large);
        LargeVersion.Object.SetActive(large);
    }

    private static string DescribeContext(LogLevel type)
    {
        // Errors can come before Init or the player exists, and the details below need both.
        if (Init.Instance is not { Player: { } player } init)
            return $"{type}\n(Init not defined)";
        var text =
            $"{type}\nClient: <b>{Init.GetLongVersion()}</b>, Server: <b>{Init.GetCurrentServerName()}</b>, <b>{init.GetServerVersion()}</b>"
            + $"\nPlayer: {player.DisplayName ?? "Unknown"}";
        // A pod id takes precedence; the simulated latency is listed only without one, and only
        // for an embedded server.
        if (CrashReports.CustomKeys.GetValueOrDefault("pod_id") is { Length: > 0 } pod)
            text += $"\nServer Pod Id {pod}";
        else if (
            FindFirst<IClientLevelScene>() is { IsEmbeddedServer: true }
            && DebugGlobals.NetworkLagSimulation != DebugGlobals.NetworkLagLevel.None
        )
            text += $"\nLatency simulation: {DebugGlobals.NetworkLagSimulation}";
        if (FindFirst<IClientLevelScene>()?.GameplayConfig?.LevelPath is { Length: > 0 } level)
            text += $"\nLevel: {level}";
        return text;
    }

    [GeneratedRegex(@"at (.*)\(.*\) in (?:.*[/\\]src[/\\])?(.*):line (\d+)")]
    private static partial Regex StackFrame();
}
