using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.RegularExpressions;
using Brightoak.Desktop;

/// <summary>One run of the real program in a real window, with a <see cref="ScriptedPlayer"/> at the mouse.</summary>
internal sealed partial class GameProcess : IDisposable
{
    public const string ReportPrefix = "@ ";

    // Only a hung game is silent for so long; a slow one keeps reporting its game time.
    private static readonly TimeSpan s_maxSilence = TimeSpan.FromMinutes(5);

    private readonly Process _process;
    private readonly BlockingCollection<string> _lines = [];
    private readonly List<string> _log = [];
    private int? _firstError;

    /// <param name="cacheHome">Holds the art and sound caches. Null for those that all tests share.</param>
    public GameProcess(VirtualDisplay display, string script, string? cacheHome, params string[] arguments)
    {
        var start = new ProcessStartInfo(Hosting.ProgramPath, arguments)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
            Environment =
            {
                ["DISPLAY"] = display.Name,
                ["SDL_VIDEO_DRIVER"] = "x11",
                ["SDL_AUDIO_DRIVER"] = "dummy",
                ["LP_NUM_THREADS"] = "0",
                [StartupHook.HooksVariable] = typeof(StartupHook).Assembly.Location,
                [StartupHook.ScriptVariable] = script,
                [StartupHook.CacheVariable] = cacheHome ?? Path.GetDirectoryName(App.CacheFolder),
            },
        };
        _process = Process.Start(start)!;
        Task.WhenAll(Collect(_process.StandardOutput), Collect(_process.StandardError)).ContinueWith(_ => _lines.CompleteAdding());
    }

    /// <summary>
    /// What the player reports, word by word, until the output closes. The game's child processes share the output, so one that
    /// outlives the game fails the test.
    /// </summary>
    public IEnumerable<string[]> Reports()
    {
        while (_lines.TryTake(out var line, s_maxSilence))
        {
            if (line.StartsWith(ReportPrefix))
                yield return line[ReportPrefix.Length..].Split(' ');
            else
                Note(line);
        }
        Assert.True(_lines.IsCompleted, $"The game or a child of it hangs after:\n{string.Join('\n', _log.TakeLast(30))}");
    }

    /// <summary>Sends SIGKILL, to the game alone.</summary>
    public void Kill() => _process.Kill();

    public void AssertNoErrors()
    {
        if (_firstError is { } first)
            Assert.Fail($"The game logged an error:\n{string.Join('\n', _log.Skip(first - 25).Take(45))}");
    }

    public void AssertEndedWell()
    {
        AssertNoErrors();
        _process.WaitForExit();
        Assert.True(
            _process.ExitCode == 0,
            $"The game ended with status {_process.ExitCode} after:\n{string.Join('\n', _log.TakeLast(30))}"
        );
    }

    public void Dispose()
    {
        _process.Kill(entireProcessTree: true);
        _process.WaitForExit();
    }

    [GeneratedRegex(@"^(\[battle server\] )?(Error|Exception|Assert|Unhandled)|^\[server\]|^Warning: .*(cannot be read|damaged)")]
    private static partial Regex ErrorLine();

    private void Note(string line)
    {
        if (ErrorLine().IsMatch(line))
            _firstError ??= _log.Count;
        _log.Add(line);
    }

    private Task Collect(StreamReader output) =>
        Task.Factory.StartNew(
            () =>
            {
                while (output.ReadLine() is { } line)
                    _lines.Add(line);
            },
            TaskCreationOptions.LongRunning
        );
}
