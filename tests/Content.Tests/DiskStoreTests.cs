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
}
