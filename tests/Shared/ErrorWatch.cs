/// <summary>Collects the errors and exceptions that the engine logs until its next reset.</summary>
public sealed class ErrorWatch
{
    private const int MaxReported = 5;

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
            var shown = unclaimed.DistinctBy(error => error.Text).Take(MaxReported).Select(error => $"{error.Text}\n{Top(error.Stack)}");
            Assert.Fail($"{unclaimed.Count} unexpected errors were logged:\n{string.Join('\n', shown)}");
        }
        foreach (var text in _expected)
            Assert.True(_logged.Any(error => error.Text.Contains(text)), $"No error was logged that contains: {text}");
    }

    private static string Top(string stack) => string.Join('\n', stack.Split('\n').Take(14));
}
