using Brightoak.Content;
using LevelData;
using LevelData.Tiled;

/// <summary>Gives each test a data folder of its own and helps to load maps.</summary>
public abstract class MapsTest : EngineTest, IDisposable
{
    private sealed class Host : Component;

    private readonly string _usualFolder = App.DataFolder;

    protected MapsTest()
    {
        Log.InitLogger();
        // Drawings are kept from test to test, in the folder in which they are first asked for.
        App.DataFolder = Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), "brightoak-tests")).FullName;
        _ = ArtCatalogue.Store;
        GameContent.Register();
        TiledAssetBundle.Reset();
        App.DataFolder = Directory.CreateTempSubdirectory("maps").FullName;
        MapPak.Reset();
    }

    protected string PackPath => Path.Combine(App.DataFolder, "all.mpak");

    public void Dispose()
    {
        Directory.Delete(App.DataFolder, true);
        App.DataFolder = _usualFolder;
        MapPak.Reset();
        GC.SuppressFinalize(this);
    }

    protected static Routine Run(System.Collections.IEnumerator body) => New("host").Add<Host>().Run(body);

    protected static Map Load(TiledMapLoader loader)
    {
        Run(loader.CreateMap(null, 0.01f));
        Frames(10);
        Assert.Null(loader.Error);
        Assert.Empty(loader.Warnings);
        return loader.Map!;
    }
}
