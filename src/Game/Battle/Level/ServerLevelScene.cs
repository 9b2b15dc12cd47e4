using Network;
using Proto.Api;

/// <summary>The battle as the server plays it.</summary>
public abstract partial class ServerLevelScene : Component, ILevelScene
{
    public const string ScenePath = "Assets/Scenes/ServerLevel.scene";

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

    public abstract ServerEndpoint Endpoint { get; }

    // Called in this order by whoever starts the battle; the last one each frame until it is true.
    public abstract void SetStartArgs(GameServerStartArgs args);
    public abstract void StartLevel();
    public abstract bool IsAsyncInitComplete();
}
