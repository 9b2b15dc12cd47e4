/// <summary>The battle as the server plays it.</summary>
public abstract partial class ServerLevelScene : Component, ILevelScene
{
    public abstract Proto.GameplayConfig GameplayConfig { get; }
    public abstract Proto.Config.GameConfigurationForGameServer GameConfiguration { get; }
    public Transform RootTransform => Transform;
    public abstract Camera Camera { get; }
    public abstract GameRegistry Registry { get; }
    public abstract GameModeBase GameMode { get; }
    public abstract GameplayEvents GameplayEvents { get; }
    public abstract LevelGo? LevelGo { get; }
    public abstract AStar Pathfinder { get; }
    public abstract SyncedObjectPool SyncedObjectPool { get; }
    public bool IsRemoteServer => false;
    public bool IsEmbeddedServer => true;
}
