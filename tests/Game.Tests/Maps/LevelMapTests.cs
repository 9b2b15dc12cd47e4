using LevelData;

public class LevelMapTests : EngineTest
{
    private sealed class Sounds : GlobalAudioHandler
    {
        public readonly List<string> Heard = [];

        public override void SetEnvironment(string env, Music musicState) => Heard.Add(env);
    }

    [Fact]
    public void SurroundingsSoundAsTheViewMovesUp()
    {
        Log.InitLogger();
        var sounds = New("sounds").Add<Sounds>();
        var map = New("map").Add<Map>();
        map.envAudio.Add(new Map.EnvAudio { AudioName = "st_env_ice", Y = 500 });
        map.envAudio.Add(new Map.EnvAudio { AudioName = "NoEnvAudio", Y = 1000 });

        foreach (var height in (float[])[500, 800, 800, 400, 1200, 1200]) map.UpdateEnvAudio(new Rect(0, height - 50, 100, 100));

        Assert.Equal(["st_env_ice", "None"], sounds.Heard);
    }

    [Fact]
    public void MarkupFindsPathsByTheirNameInTheMap()
    {
        var map = New("map").Add<Map>();
        map.enemyPaths.Add(new Map.Path { Name = "ford", Points = [Vec2.Zero, Vec2.One], PathAi = PathAi.Ignore });
        map.environmentMarkup["wide"] = new Map.EnvironmentMarkup { Name = "wide" };
        map.environmentMarkup["gorge"] = new Map.EnvironmentMarkup { Name = "gorge", Narrow = Bool3.False };

        var markup = new LevelMarkup();
        markup.BuildFromMap(map);

        Assert.Equal(200, markup.GetEnemyPathFromLevelSetup("ford")!.FirstPoint.Width);
        Assert.Equal(PathAi.Ignore, markup.GetEnemyPathOptionsFromLevelSetup("ford").PathAi);
        Assert.Null(markup.GetEnemyPathFromLevelSetup("bridge"));
        Assert.Same(LevelMarkup.PathOptions.Default, markup.GetEnemyPathOptionsFromLevelSetup("bridge"));
        Assert.Equal("gorge", Assert.Single(markup.NarrowMarkup).Name);
    }
}
