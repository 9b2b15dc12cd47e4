using Brightoak;
using Brightoak.Content;
using Brightoak.Content.Maps;

public sealed class PreparedArtTests : AppTest
{
    private sealed class Art : Handle
    {
        public void End() => Finish();
    }

    [Fact]
    public void TheFileBesideTheProgramBelongsToThisBuildAndHoldsWhatIsSeenFirst()
    {
        var file = Path.Combine(AppContext.BaseDirectory, PreparedFile.Name);
        var cache = App.CacheFolder;
        try
        {
            App.CacheFolder = App.DataFolder;
            Assert.True(PreparedFile.Unpack(file, PreparedFile.Caches));

            var art = new DiskStore(Path.Combine(App.CacheFolder, "art"), ArtCatalogue.Version);
            Assert.DoesNotContain(PreparedFile.Sprites, name => !art.Has($"bitmap-{name}"));
            Assert.True(new DiskStore(Path.Combine(App.CacheFolder, "maps"), LevelMaps.Version).Has("pack"));
            Assert.False(PreparedFile.Unpack(file, PreparedFile.Caches));

            Assert.True(PreparedFile.Unpack(file, PreparedFile.CharacterCache));
            var characters = new DiskStore(Path.Combine(App.CacheFolder, "characters"), ArtCatalogue.CharacterVersion);
            Assert.DoesNotContain(Preparation.FirstCharacters(), who => !characters.Has($"character-{who.typeId}-High"));
        }
        finally
        {
            App.CacheFolder = cache;
        }
    }

    [Fact]
    public void TheMenuAppearsOnlyWhenItsArtIsDrawn()
    {
        var art = new Art();
        InitScene.FinishMenuArt = () => art;
        StartServer();
        Launch();
        Until(static () => Root.IsLoadingScene());

        Frames(200);
        Assert.True(Root.LoadingScreen.IsVisible);
        Assert.Null(FindFirst<MainMenuScene>());

        art.End();
        WaitForMenu();
    }
}
