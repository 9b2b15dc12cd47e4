/// <summary>The battle scene that an object runs in, on either side of the connection.</summary>
public interface ILevelScene
{
    Proto.GameplayConfig GameplayConfig { get; }
    Proto.Config.GameConfigurationForGameServer GameConfiguration { get; }

    /// <summary>The root under which the battle's objects are placed.</summary>
    Transform RootTransform { get; }
    Camera Camera { get; }
    GameRegistry Registry { get; }

    /// <summary>Like the path finder, only there once the level object is.</summary>
    GameModeBase GameMode { get; }
    GameplayEvents GameplayEvents { get; }
    LevelGo? LevelGo { get; }
    AStar Pathfinder { get; }
    SyncedObjectPool SyncedObjectPool { get; }

    /// <summary>Whether the battle's server is reached over the network.</summary>
    bool IsRemoteServer { get; }

    /// <summary>Whether the battle's server runs in this process.</summary>
    bool IsEmbeddedServer { get; }
}
