/*
 * Launches the game as a separate process and times it until an awaited line appears in its
 * output. Measure first starts it with an empty data home, then creates an account on disk and
 * times starts that use it. Everything is kept below App.DataFolder, which the caller must have
 * set.
 */
using System.Diagnostics;
using Brightoak.Content.Configuration;
using Brightoak.Server;

namespace Brightoak.Bench;

/// <summary>Starts the published program as a player does, and reads its log.</summary>
internal static class StartRows
{
    private const string Program = "bin/game/Brightoak";
    private const string FirstActions = "Starting Game Action Sequencer";
    private const string InMenu = "First visit to main menu";
    private const int LaterStarts = 3;

    public static void Measure()
    {
        var empty = Directory.CreateDirectory(Path.Combine(App.DataFolder, "empty")).FullName;
        Table.Row(
            "first start, with empty caches, to the story",
            Start(new ProcessStartInfo(Program) { Environment = { ["XDG_DATA_HOME"] = empty } }, FirstActions)
        );

        // Has to come before the later starts, which find the saved login in the data folder.
        CreateAccount();
        var later = new ProcessStartInfo(Program, ["--data", App.DataFolder]);
        // The account's first login is not what every day's start costs.
        Start(later, InMenu);
        for (var i = 0; i < LaterStarts; i++)
            Table.Row("later start, to the menu", Start(later, InMenu));
    }

    private static void CreateAccount()
    {
        EngineHost.StartHeadless();
        Log.InitLogger();
        using var server = SampleServer.Start(
            GameWorld.Authored,
            SampleAccount.MidGame,
            static options => options with { DataFolder = Path.Combine(App.DataFolder, "server"), Clock = TimeProvider.System }
        );
        var save = Proto.SaveGame.Load();
        // Stores the guest login that the sample server made, so the launched game can log in to
        // the same account. The server's own data stays in its folder after it is disposed.
        save.GuestId = server.GuestId;
        save.GuestAuthCode = server.GuestAuthCode;
        save.Save();
        EngineHost.Reset();
    }

    private static string Start(ProcessStartInfo start, string awaitedLine)
    {
        start.RedirectStandardOutput = true;
        var watch = Stopwatch.StartNew();
        using var game = Process.Start(start)!;
        // Blocks line by line until the text appears. A null line means that the output was
        // closed, and it throws rather than waiting forever.
        while (!(game.StandardOutput.ReadLine() ?? throw new InvalidOperationException("The game ended early")).Contains(awaitedLine)) { }
        var (passed, cpu) = (watch.Elapsed, game.TotalProcessorTime);
        // On Linux the main thread has the same id as its process.
        var mainThread = game.Threads.Cast<ProcessThread>().First(thread => thread.Id == game.Id).TotalProcessorTime;

        // Keeps emptying the pipe, since a full one would block the game at its next write.
        game.StandardOutput.ReadToEndAsync();
        Thread.Sleep(TimeSpan.FromSeconds(2));
        // Process caches its figures, so without this the memory would not be that of two seconds
        // later.
        game.Refresh();
        var memory = $"{game.WorkingSet64 >> 20} MB, peak {game.PeakWorkingSet64 >> 20} MB";
        game.Kill(entireProcessTree: true);
        game.WaitForExit();
        return $"{passed.TotalSeconds:0.0} s; {cpu.TotalSeconds:0.0} CPU seconds, {mainThread.TotalSeconds:0.0} on the main thread; {memory}";
    }
}
