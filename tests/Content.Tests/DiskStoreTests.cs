using Brightoak.Content;

public sealed class DiskStoreTests : EngineTest
{
    [Fact]
    public void Only_versions_that_nobody_uses_any_more_are_cleared_away()
    {
        var root = Directory.CreateTempSubdirectory("store").FullName;
        var older = new DiskStore(root, "older");
        Keep(older);
        _ = new DiskStore(root, "newer");
        Assert.True(older.Has("file"));

        Directory.SetLastWriteTimeUtc(Path.Combine(root, "older"), DateTime.UtcNow.AddDays(-10));
        _ = new DiskStore(root, "newer");
        Assert.False(older.Has("file"));
        Keep(older);
        Assert.True(older.Has("file"));
        Directory.Delete(root, true);

        static void Keep(DiskStore store) => store.Keep("file", () => 7, (stream, made) => stream.WriteByte((byte)made), stream => stream.ReadByte());
    }
}
