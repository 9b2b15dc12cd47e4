using Brightoak.Content;

public sealed class DiskStoreTests : GameTest
{
    [Fact]
    public void Only_versions_that_nobody_uses_any_more_are_cleared_away()
    {
        var root = Directory.CreateTempSubdirectory("store").FullName;
        var older = new DiskStore(root, "older");
        older.Mark("done");
        _ = new DiskStore(root, "newer");
        Assert.True(older.Has("done"));

        Directory.SetLastWriteTimeUtc(Path.Combine(root, "older"), DateTime.UtcNow.AddDays(-10));
        _ = new DiskStore(root, "newer");
        Assert.False(older.Has("done"));

        // It goes on with a new folder.
        for (var i = 0; i < 2; i++)
            Assert.Equal(
                7,
                older.GetOrCreate("file", () => 7 + i, (stream, made) => stream.WriteByte((byte)made), stream => stream.ReadByte())
            );
        Directory.Delete(root, true);
    }

    [Fact]
    public void Nothing_is_left_of_a_write_that_fails_or_meets_a_reader()
    {
        var root = Directory.CreateTempSubdirectory("store").FullName;
        var store = new DiskStore(root, "version");
        var warnings = new List<string>();
        EngineLog.Received += (text, _, _) => warnings.Add(text);
        store.Write("file", Seven);
        // Windows can't replace the file now.
        Assert.True(
            store.TryRead(
                "file",
                stream =>
                {
                    store.Write("file", Seven);
                    return stream.ReadByte() == 7;
                },
                out var isSeven
            ) && isSeven
        );
        Assert.Empty(warnings);

        store.Write("other", static _ => throw new IOException("No space left on device"));
        Assert.Single(warnings, static warning => warning.Contains("No space left"));
        Assert.Single(Directory.GetFiles(root, "*", SearchOption.AllDirectories));
        Directory.Delete(root, true);

        static void Seven(Stream stream) => stream.WriteByte(7);
    }
}
