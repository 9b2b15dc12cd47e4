namespace LevelData.Tiled;

/// <summary>Where each crew enters the level and where it wants to go.</summary>
internal sealed class TeamTable
{
    private readonly ParsedMap _parsed;
    private readonly Dictionary<AiCrew, Map.TeamSpawnInfo> _teams = [];

    public TeamTable(ParsedMap parsed)
    {
        _parsed = parsed;
        for (var crew = AiCrew.DefaultEnemyCrew; crew <= AiCrew.PlayerCrew4; crew++)
            _teams[crew] = new Map.TeamSpawnInfo();
    }

    /// <summary>The teams that the map mentions.</summary>
    public IEnumerable<Map.TeamSpawnInfo> TakingPart => _teams.Values.Where(static team => team.Crew != AiCrew.None);

    /// <summary>The team of the crew that the object names, which thereby takes part. Null for an object of no crew.</summary>
    public Map.TeamSpawnInfo? FindTeam(Proto.Tiled.Object obj)
    {
        var crew = _parsed.GetEnum(obj, "crew", AiCrew.PlayerCrew1);
        if (!_teams.TryGetValue(crew, out var team))
        {
            _parsed.AddWarning($"Object {obj.Id} belongs to no crew");
            return null;
        }
        team.Crew = crew;
        return team;
    }
}
