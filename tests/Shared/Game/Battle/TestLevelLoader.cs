/*
 * Supplies a battle's map, either through the base class or as an open map built from the
 * BattleSetup. KickOffMapLoading chooses, and GetMap returns the open map if one was built and the
 * base's map otherwise.
 */
using LevelData;

/// <summary>Loads the map that the configuration names, without meshes; if it names none, builds the setup's open map.</summary>
public sealed class TestLevelLoader(BattleSetup setup, Proto.GameplayConfig config) : LevelLoaderBase(config, false)
{
    private Map? _openMap;

    public override void KickOffMapLoading(Component starter)
    {
        // The open map is built only if the configuration has neither a path nor level data; one
        // of them is enough for the base class.
        if (_gameplayConfig.LevelPath != "" || !_gameplayConfig.LevelData.IsEmpty)
            base.KickOffMapLoading(starter);
        else
            _openMap = BuildOpenMap(starter.Transform);
    }

    public override Map? GetMap() => _openMap ?? base.GetMap();

    public override GameModeClientFlow? GetClientFlow() => null;

    private Map BuildOpenMap(Transform parent)
    {
        var map = Objects.New("Map", parent).Add<Map>();
        map.tileSize = setup.MapTiles;
        map.renderSize = (Vec2)setup.MapTiles * Map.RenderTileSize;
        map.collisionMap = new bool[map.tileSize.x * map.tileSize.y * Map.CollisionScale * Map.CollisionScale];
        map.levelConfig = Json.Read<LevelConfigDef>(setup.LevelConfig, "the test's level config");
        // On a map 2000 high the goal spans 1400 to 1800, which leaves 200 beyond it. All players
        // share it.
        var goal = new Rect(0, map.renderSize.y - 600, map.renderSize.x, 400);
        for (var player = 0; player < setup.Players; player++)
        {
            map.teamSpawnInfo.Add(
                new Map.TeamSpawnInfo
                {
                    Crew = AiCrew.PlayerCrew1,
                    SpawnArea = RectangleTrs.FromRaw(setup.Spawn, Vec2.Up, new Vec2(400, 300)),
                    VictoryArea = goal,
                    StartingBehaviour = setup.Behaviour,
                }
            );
        }
        // Comes last, so the test's edit sees the finished map and can override anything set
        // above.
        setup.EditMap?.Invoke(map);
        return map;
    }
}
