/*
 * Checks two things that are read from a finished Map: the surrounding sound chosen as the view
 * climbs, and the paths and markup that LevelMarkup looks up by name. Each test fills a bare Map
 * component by hand, so no map document has to be loaded. LevelMarkup answers only after
 * BuildFromMap has run.
 */
using LevelData;

public class LevelMapTests : GameTest
{
    [Fact]
    public void SurroundingsSoundAsTheViewMovesUp()
    {
        New("sounds").Add<MiddlewareAudioWrapper>().Object.Add<GlobalAudioHandler>().InitAudio();
        var heard = new List<string>();
        var map = New("map").Add<Map>();
        map.envAudio.Add(new Map.EnvAudio { AudioName = "st_env_ice", Y = 500 });
        map.envAudio.Add(new Map.EnvAudio { AudioName = "NoEnvAudio", Y = 1000 });

        foreach (var height in (float[])[500, 800, 400, 1200, 1200])
        {
            // The view is centred on the height. At 500 the first entry is not yet heard, and
            // going back down to 400 keeps the ice.
            map.UpdateEnvAudio(new Rect(0, height - 50, 100, 100));
            heard.Add(Audio.GetState("ST_Environment"));
        }

        Assert.Equal(["None", "st_env_ice", "st_env_ice", "st_env_default", "st_env_default"], heard);
    }

    [Fact]
    public void MarkupFindsPathsByTheirNameInTheMap()
    {
        var map = New("map").Add<Map>();
        map.enemyPaths.Add(
            new Map.Path
            {
                Name = "ford",
                Points = [Vec2.Zero, Vec2.One],
                PathAi = PathAi.Ignore,
            }
        );
        map.environmentMarkup["wide"] = new Map.EnvironmentMarkup { Name = "wide" };
        map.environmentMarkup["gorge"] = new Map.EnvironmentMarkup { Name = "gorge", Narrow = Bool3.False };

        var markup = new LevelMarkup();
        markup.BuildFromMap(map);

        // The path sets no width, so 200 is what a point gets by default.
        Assert.Equal(200, markup.GetEnemyPathFromLevelSetup("ford")!.FirstPoint.Width);
        Assert.Equal(PathAi.Ignore, markup.GetEnemyPathOptionsFromLevelSetup("ford").PathAi);
        Assert.Null(markup.GetEnemyPathFromLevelSetup("bridge"));
        // Unknown names differ: the path is null, but the options are the shared default object.
        Assert.Same(LevelMarkup.PathOptions.Default, markup.GetEnemyPathOptionsFromLevelSetup("bridge"));
        Assert.Equal("gorge", Assert.Single(markup.NarrowMarkup).Name);
    }
}
