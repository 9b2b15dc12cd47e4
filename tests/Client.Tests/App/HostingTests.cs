using Brightoak.Desktop;
using Microsoft.Data.Sqlite;

public sealed class HostingTests : EngineTest
{
    private static readonly Uri s_remote = new("http://localhost:7010");

    [Fact]
    public void ABattleMayLastUntilItEndsByItself() =>
        Assert.True(Brightoak.Server.ChildProcessLauncher.MaxLife.TotalSeconds > BattleServer.MostSeconds);

    [Fact]
    public async Task WhatKeepsTheGameFromStartingIsExplainedAndCanBeMended()
    {
        using var hosting = new Hosting(false);
        // A file stands where the folder should be.
        var folder = App.DataFolder = Path.Combine(App.DataFolder, "data");
        File.WriteAllText(folder, "");
        Assert.Contains($"can't write to its folder {folder}", hosting.Prepare(s_remote, null));
        File.Delete(folder);

        using (var other = new Hosting(false))
        {
            Assert.Null(other.Prepare(s_remote, null));
            Assert.Contains($"already running with the folder {folder}", hosting.Prepare(s_remote, null));
        }

        var database = Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "server")).FullName, "server.db");
        SetVersion(database, 99);
        Assert.Null(hosting.Prepare(null, null));
        var problem = hosting.WaitForServer();
        Assert.Contains(database, problem);
        Assert.Contains("another version of Brightoak", problem);
        string? shown = null;
        hosting.WatchServer(reason => shown = reason);
        bool IsShown()
        {
            Frames();
            return shown is not null;
        }
        Assert.True(SpinWait.SpinUntil(IsShown, TimeSpan.FromSeconds(30)));
        Assert.Equal(problem, shown);

        File.Delete(database);
        Assert.Null(hosting.Prepare(null, null));
        hosting.Attach();
        // The server is still starting.
        using var client = new HttpClient();
        Assert.NotEmpty(await client.GetStringAsync($"{Settings.DefaultServerUrl}/terms", TestContext.Current.CancellationToken));
        Assert.Null(hosting.WaitForServer());
    }

    private static void SetVersion(string database, int version)
    {
        using var connection = new SqliteConnection($"Data Source={database};Pooling=False");
        connection.Open();
        using var command = new SqliteCommand($"PRAGMA user_version = {version}", connection);
        command.ExecuteNonQuery();
    }
}
