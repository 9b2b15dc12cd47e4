using Microsoft.Data.Sqlite;

namespace Brightoak.Server.Tests;

public sealed class DatabaseTests : IDisposable
{
    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("brightoak-database-");

    private ServerOptions Options => new(GameWorld.Authored, Path.Combine(_folder.FullName, "server"));

    public void Dispose() => _folder.Delete(recursive: true);

    [Fact]
    public void AnEmptyFileIsNoNewWorld()
    {
        LocalServer.Start(Options).Dispose();
        Assert.Equal([Options.DatabaseFile], Directory.GetFiles(Options.DataFolder));

        File.WriteAllBytes(Options.DatabaseFile, []);
        Assert.Throws<InvalidDataException>(() => LocalServer.Start(Options));
        Assert.Equal(0, new FileInfo(Options.DatabaseFile).Length);
    }

    [Fact]
    public void ANewWorldTakesNothingFromAnEarlierOnesLog()
    {
        byte[] log;
        using (var server = LocalServer.Start(Options))
        {
            SampleAccounts.Create(server, SampleAccount.Fresh);
            using var open = File.Open(Options.DatabaseFile + "-wal", FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            log = new byte[open.Length];
            open.ReadExactly(log);
        }
        File.Delete(Options.DatabaseFile);
        File.WriteAllBytes(Options.DatabaseFile + "-wal", log);

        using var fresh = LocalServer.Start(Options);
        Assert.Equal(0, fresh.Realm.Transact(() => fresh.Realm.Db.Number($"SELECT count(*) FROM accounts WHERE guest_id IS NOT NULL")));
    }

    [Fact]
    public void ADamagedFileIsNamedAtTheStart()
    {
        LocalServer.Start(Options).Dispose();
        var noise = new byte[60 * 1024];
        new Random(1).NextBytes(noise);
        using (var file = File.OpenWrite(Options.DatabaseFile))
        {
            file.Position = 40 * 1024;
            file.Write(noise);
        }
        var failure = Assert.Throws<InvalidDataException>(() => LocalServer.Start(Options));
        Assert.StartsWith(Options.DatabaseFile, failure.Message);
        // By this one, the game tells a damaged file from one of another version.
        Assert.IsType<SqliteException>(failure.InnerException);
    }

    [Fact]
    public void AGiftCreatesNoServer()
    {
        Assert.Throws<FileNotFoundException>(() => ProductGifts.Give(Options, "ABCDEF01", "anything", ""));
        Assert.Empty(_folder.GetFileSystemInfos());
    }
}
