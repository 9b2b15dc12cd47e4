/// <summary>The level's boss fights, each run by a director of its own.</summary>
public abstract partial class GameModeBase
{
    public bool IsInStagedFight => _stagedFights.Exists(static fight => fight.IsRunning);

    protected IReadOnlyList<StagedFightDirector> StagedFights => _stagedFights;

    /// <summary>
    /// Goes to idle fights too, not just to a running one.
    /// </summary>
    public void OnReplicaSpawned(CharacterGo character)
    {
        foreach (var fight in _stagedFights)
            fight.OnReplicaSpawned(character);
    }

    /// <summary>
    /// Null for an unknown name. If two fights share a name, the first in the level's list is
    /// found.
    /// </summary>
    public StagedFightDirector? FindStagedFight(string? name) => _stagedFights.Find(fight => fight.Name == name);

    public void TriggerStagedFight(string? name) => RequireStagedFight(name)?.StartFight();

    public void TriggerNextStageInStagedFight(string? name) => RequireStagedFight(name)?.NextStageInFight();

    public void CheatSkipStagedFightStage()
    {
        _levelGo.AssertIsServer();
        foreach (var fight in _stagedFights.Where(static fight => fight.IsRunning))
            fight.NextStageInFight();
    }

    /// <summary>
    /// False forces a rebuild, and the new list replaces the cache. With true, a list built earlier
    /// or handed to SetStagedFightResultsCache comes back as it is, even if the fights have moved
    /// on.
    /// </summary>
    public List<StagedFightDirector.StagedFightResult> GetStagedFightResults(bool useCacheIfAble)
    {
        if (!useCacheIfAble || _stagedFightResults is null)
            _stagedFightResults = _stagedFights.ConvertAll(static fight => new StagedFightDirector.StagedFightResult(fight));
        return _stagedFightResults;
    }

    public void SetStagedFightResultsCache(List<StagedFightDirector.StagedFightResult>? results, string reason)
    {
        // The results held so far stay in place.
        if (results is null)
        {
            Log.GameMode.Error($"Trying to set StagedFightResults, but its null. Reason provided: '{reason}'");
            return;
        }
        _stagedFightResults = results;
        Log.GameMode.Log($"Setting StagedFightResults. Reason: '{reason}'");
    }

    /// <summary>
    /// Called once, from the constructor. The list follows the level config's order, which
    /// replication relies on, as it matches fights by position.
    /// </summary>
    private void CreateStagedFights()
    {
        foreach (var def in LevelConfig.StagedFights ?? [])
        {
            _stagedFights.Add(new StagedFightDirector(_levelGo, def));
            // Only a client scene has the effect assets prepared ahead of the fight.
            if (_levelGo.LevelScene is not ClientLevelScene scene)
                continue;
            foreach (var path in def.GetEffectPaths())
                scene.PreparePooledAsset(path);
        }
    }

    /// <summary>
    /// For orders that only the server may give. An unknown name is logged, and the callers then do
    /// nothing.
    /// </summary>
    private StagedFightDirector? RequireStagedFight(string? name)
    {
        _levelGo.AssertIsServer();
        var fight = FindStagedFight(name);
        if (fight is null)
            Log.GameMode.Error($"Staged fight {name} not found!");
        return fight;
    }
}
