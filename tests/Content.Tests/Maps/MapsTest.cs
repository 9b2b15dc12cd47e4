using Brightoak.Content;
using LevelData;
using LevelData.Tiled;

/// <summary>Helps to load maps.</summary>
public abstract class MapsTest : GameTest
{
    private sealed class Host : Component;

    protected MapsTest() => GameContent.Register();

    protected string PackPath => Path.Combine(App.DataFolder, "all.mpak");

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
