using Brightoak.Platform;

/// <summary>Stands in for a crash-report service. A report, with the custom keys and the recent log, is appended to a file in the data folder.</summary>
public static class CrashReports
{
    public const string FileName = "crash-reports.log";
    private const int MaxLogLines = 64;

    private static readonly SortedDictionary<string, string> s_keys = new(StringComparer.Ordinal);
    private static readonly Queue<string> s_log = new();

    static CrashReports() =>
        EngineHost.OnReset(static () =>
        {
            s_keys.Clear();
            s_log.Clear();
        });

    public static IReadOnlyDictionary<string, string> CustomKeys => s_keys;

    public static void SetCustomKey(string key, string value) => s_keys[key] = value;

    public static void SetUserId(string userId) => SetCustomKey("user_id", userId);

    /// <summary>Adds a line to the log that goes with the next report.</summary>
    public static void Log(string line)
    {
        if (s_log.Count == MaxLogLines)
            s_log.Dequeue();
        s_log.Enqueue(line);
    }

    public static void LogException(Exception exception) => Report(exception.ToString());

    public static void Report(string text)
    {
        string[] lines =
        [
            $"=== {MathTools.TimeProvider.GetUtcNow():u}",
            text,
            .. s_keys.Select(key => $"{key.Key} = {key.Value}"),
            "--- recent log",
            .. s_log,
        ];
        DataFile.AppendToLog(FileName, string.Join('\n', lines));
    }
}
