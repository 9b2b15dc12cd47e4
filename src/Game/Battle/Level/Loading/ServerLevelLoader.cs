/// <summary>Loads the server's map: no meshes and no client flow.</summary>
public sealed class ServerLevelLoader(Proto.Api.GameServerStartArgs startArgs) : LevelLoaderBase(startArgs.GameConfig, false)
{
    public override GameModeClientFlow? GetClientFlow() => null;
}
