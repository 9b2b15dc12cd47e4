/// <summary>Collects the errors and exceptions that the engine logs until its next reset.</summary>
public sealed class ErrorWatch
{
    private const int MaxReported = 5,
        MaxLines = 14;

    /// <summary>How a line of a stack begins.</summary>
    private const string Frame = "   at ";

    private readonly List<(string Text, string Stack)> _logged = [];
    private readonly List<string> _expected = [];
    private int _claimed;

    public ErrorWatch() =>
        EngineLog.Received += (text, stack, level) =>
        {
            if (level >= LogLevel.Error)
                _logged.Add((text, stack));
        };

    public void Expect(string text) => _expected.Add(text);

    public List<string> ClaimAll()
    {
        _claimed = _logged.Count;
        return [.. _logged.Select(error => error.Text)];
    }

    public void AssertAllClaimed()
    {
        var unclaimed = _logged.Skip(_claimed).Where(error => !_expected.Any(error.Text.Contains)).ToList();
        if (unclaimed.Count > 0)
        {
            var shown = unclaimed.DistinctBy(error => error.Text).Take(MaxReported).Select(Describe);
            Assert.Fail($"{unclaimed.Count} unexpected errors were logged:\n{string.Join('\n', shown)}");
        }
        foreach (var text in _expected)
            Assert.True(_logged.Any(error => error.Text.Contains(text)), $"No error was logged that contains: {text}");
    }

    /// <summary>The text once, and of the stack only what belongs to the game or its tests.</summary>
    private static string Describe((string Text, string Stack) error)
    {
        // The stack of an exception begins with its text, and some texts bring a stack of their own.
        var report = error.Stack.Contains(error.Text) ? error.Stack : error.Text;
        if (!report.Contains(Frame))
            report += $"\n{error.Stack}";
        return string.Join('\n', report.Split('\n').Where(IsOfInterest).Take(MaxLines));
    }

    private static bool IsOfInterest(string line) =>
        !line.StartsWith(Frame) || line.Contains(":line ") && !line.Contains(" Xunit.") && !line.Contains($"{nameof(EngineLog)}.");
}
