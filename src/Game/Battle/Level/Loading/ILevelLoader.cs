/// <summary>Turns a battle's description into a loaded map, which the level object then takes over.</summary>
public interface ILevelLoader
{
    /// <summary>The starter runs the loading routine.</summary>
    void KickOffMapLoading(Component starter);
    bool IsDoneLoading();
    LevelData.Map? GetMap();
    void Release(string debugWhere);
    LevelConfigDef GetLevelConfig();
    Proto.GameplayConfig GetGameplayConfig();

    /// <summary>Null on the server.</summary>
    GameModeClientFlow? GetClientFlow();
    bool HadErrors();
    void ReportLoadWarnings();
    void StartLoadingLevel(Component starter, bool loadLevel);
}
