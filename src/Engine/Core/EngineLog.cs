using System.Collections.Concurrent;

namespace Brightoak.Engine;

/// <summary>The engine's log. Lines may come from any thread; listeners are called on the main thread.</summary>
public static class EngineLog
{
    private readonly record struct Line(string Text, string Stack, LogLevel Level);

    private static readonly ConcurrentQueue<Line> s_lines = new();
    private static readonly bool[] s_withStack = [false, false, true, true];
    private static bool s_delivering;

    /// <summary>Text, stack (empty where it is disabled) and level of each line. A listener may itself log.</summary>
    public static event Action<string, string, LogLevel>? Received;

    /// <summary>Where lines are printed at once; null in tests.</summary>
    public static TextWriter? Output { get; set; }

    /// <summary>Enables or disables stack traces for a level.</summary>
    public static void SetStackTrace(LogLevel level, bool on) => s_withStack[(int)level] = on;

    public static void Write(LogLevel level, string text, object? context = null)
    {
        var stack = s_withStack[(int)level] ? Environment.StackTrace : "";
        Add(new Line(context is null ? text : $"{text} ({Name(context)})", stack, level));
    }

    public static void Write(Exception exception, object? context = null)
    {
        var text = $"{exception.GetType().Name}: {exception.Message}";
        Add(new Line(context is null ? text : $"{text} ({Name(context)})", exception.ToString(), LogLevel.Exception));
    }

    /// <summary>Delivers queued lines to the listeners.</summary>
    internal static void Deliver()
    {
        if (s_delivering || !MainThread.IsCurrent)
            return;
        s_delivering = true;
        // Lines logged by a listener are delivered too, but cannot hold up the frame forever.
        for (var left = 1000; left > 0 && s_lines.TryDequeue(out var line); left--)
        {
            foreach (var listener in Received?.GetInvocationList() ?? [])
            {
                try
                {
                    ((Action<string, string, LogLevel>)listener)(line.Text, line.Stack, line.Level);
                }
                catch (Exception exception)
                {
                    Output?.WriteLine($"A log listener failed: {exception}");
                }
            }
        }
        s_delivering = false;
    }

    internal static void Reset()
    {
        s_lines.Clear();
        Received = null;
        s_withStack[0] = false;
        s_withStack[1] = false;
        s_withStack[2] = true;
        s_withStack[3] = true;
    }

    private static void Add(Line line)
    {
        Output?.WriteLine(line.Stack.Length > 0 ? $"{line.Level}: {line.Text}\n{line.Stack}" : $"{line.Level}: {line.Text}");
        s_lines.Enqueue(line);
        Deliver();
    }

    private static string Name(object context) =>
        context switch
        {
            SceneObject o => o.Name,
            Component c => $"{c.Object.Name}.{c.GetType().Name}",
            _ => context.ToString() ?? "",
        };
}
