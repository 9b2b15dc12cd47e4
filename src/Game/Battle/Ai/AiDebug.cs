/// <summary>A character's log of AI events for developers, newest first. It stays empty until a tool switches capturing on.</summary>
public sealed class AiDebug(SyncedObjectId sid)
{
    private const int LogSize = 20000;

    public bool CaptureDebugLog { get; set; }
    public string Text { get; private set; } = "";

    public void LogMessageFormatInternal(string value)
    {
        if (!CaptureDebugLog)
            return;
        Text = $"{Clock.Frame}: {value}\n{Text}";
        if (Text.Length > LogSize)
            Text = Text[..(LogSize / 5)];
    }

    /// <summary>Reaches the engine's log whether or not this one is capturing.</summary>
    public void LogError(string value)
    {
        if (CaptureDebugLog)
            Text = $"{Clock.Frame}: ERROR: {value}\n{Text}";
        EngineLog.Write(LogLevel.Error, $"AI Error ({sid}): {value}");
    }
}
