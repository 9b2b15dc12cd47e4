/*
 * Keeps a record for each player team, with its start, destination, direction and player. On the
 * server a mode calls ServerCreateTeams to work out fallback points and copy the map's records,
 * builds teams with CreateTeam, seats players through AddPlayer and later has SetupHeroes give
 * each squad its first order. Clients fill the same collection from the replicated state. The
 * order of creation matters: it decides which free team is taken first, the colours and the
 * default target for enemies.
 */
using LevelData;
using static CombatMaths;

/// <summary>The players' teams: where they start and where they are heading.</summary>
public abstract partial class GameModeBase
{
    public sealed class Team
    {
        public TeamId TeamId;
        public ClientId ClientId = ClientId.Nobody;
        /// <summary>
        /// The replicated link to the player. Clients use it to find Player, which may arrive
        /// later.
        /// </summary>
        public SyncedObjectId PlayerSid;
        public Vec2 SpawnCenter;
        public Rect DestinationArea;
        public Vec2 DirectionVector;
        public Rect VictoryArea;

        /// <summary>ARGB.</summary>
        public uint ColorOverlay;
        public bool MirrorWorld;
        public PlayerGo? Player;

        // Not replicated.
        public RectangleTrs SpawnArea = new();
        /// <summary>
        /// Filled only when the map gives more than one position; otherwise SpawnCenter and
        /// SpawnArea describe the start.
        /// </summary>
        public List<Vec2> IndividualSpawnPoints = [];
        public SquadBehaviour StartingBehaviour;
        /// <summary>
        /// Can be the map record's own list, so do not change it through the team.
        /// </summary>
        public List<RectangleTrs> RespawnAreas = [];
    }

    /// <summary>
    /// Handed out by the number of teams so far; a fifth team starts again with the first colour.
    /// </summary>
    private static readonly uint[] TeamColors = [0xFFFF00FF, 0xFF7F7FFF, 0xFFFFFF00, 0xFF00FF00];
    private static readonly Vec2 s_fallbackAreaSize = new(800, 600);

    /// <summary>In the order of their creation.</summary>
    public OrderedDictionary<TeamId, Team>.ValueCollection Teams => _teams.Values;
    public int TeamCount => _teams.Count;

    public bool DoesPlayerTeamExist(TeamId teamId) => _teams.ContainsKey(teamId);

    public PlayerGo? GetPlayer(TeamId teamId) => _teams.GetValueOrDefault(teamId)?.Player;

    public TeamId GetTeamIdForClientId(ClientId clientId) => Teams.FirstOrDefault(team => team.ClientId == clientId)?.TeamId ?? TeamId.None;

    /// <summary>
    /// Throws for a team that does not exist, unlike GetPlayer, which returns null.
    /// </summary>
    public Vec2 GetTeamSpawnPoint(TeamId teamA) => _teams[teamA].SpawnCenter;

    public Vec2 GetAnyTeamSpawnPoint() => _teams.GetAt(0).Value.SpawnCenter;

    public Vec2 GetTeamDestination(TeamId teamA) => _teams[teamA].DestinationArea.Center;

    /// <summary>Where enemies head that belong to no player: the first team's start.</summary>
    public Vec2 GetDefaultEnemyLevelTarget() => _defaultEnemyLevelTarget;

    /// <summary>
    /// Takes the first other team with a player, in creation order, or a zero rectangle if there is
    /// none.
    /// </summary>
    public virtual Rect GetEnemyHeroTeamDestinationArea(TeamId team)
    {
        foreach (var other in Teams)
        {
            if (other.TeamId != team && other.Player is not null)
                return other.DestinationArea;
        }
        return default;
    }

    public Vec2 GetTeamDirectionVector(TeamId teamA) => _teams.GetValueOrDefault(teamA)?.DirectionVector ?? Vec2.Up;

    /// <summary>The team's direction as its own player sees it.</summary>
    public Vec2 GetMirrorWorldTeamDirectionVector(TeamId teamA)
    {
        var direction = GetTeamDirectionVector(teamA);
        // A mirrored player sees the y axis turned over, so (0, 1) becomes (0, -1). The server
        // keeps the unmirrored direction.
        return _levelGo.IsClient && GetMirrorWorld(teamA) ? new Vec2(direction.x, -direction.y) : direction;
    }

    public bool GetMirrorWorld(TeamId teamA) => _teams.GetValueOrDefault(teamA)?.MirrorWorld ?? false;

    /// <summary>Teams have colours only in multiplayer modes; minions take that of their allies.</summary>
    public Color GetTeamColor(TeamId teamA, Color def)
    {
        if (!Descriptor.IsMultiplayerMode())
            return def;
        // A side without a record in _teams, such as minions, takes the first team in its ally
        // mask. It then needs an entry in _teamAllies, or the lookup throws.
        var team = _teams.GetValueOrDefault(teamA) ?? Teams.FirstOrDefault(ally => IsTeamInMask(ally.TeamId, _teamAllies[teamA]));
        return team is null ? def : ColorTools.FromHex(team.ColorOverlay);
    }

    public string GetTeamDisplayName(TeamId teamId)
    {
        // The id may be a mask of several teams. Players A and B give "Team A + B"; a team without
        // a player adds "Unknown".
        var names = Teams
            .Where(team => IsTeamInMask(team.TeamId, teamId))
            .Select(static team => team.Player?.DisplayName ?? "Unknown")
            .ToList();
        return names switch
        {
            [] => "Unknown",
            [var name] => name,
            _ => "Team " + string.Join(" + ", names),
        };
    }

    public virtual bool PickRandomRespawnPoint(TeamId teamA, Vec2 fallback, ref Vec2 spawnPos)
    {
        _levelGo.AssertIsServer();
        var areas = _teams[teamA].RespawnAreas;
        // With no respawn areas the fallback is used, and the returned false tells the caller so.
        spawnPos = areas.Count == 0 ? fallback : areas[Rng.Range(0, areas.Count)].CalcRandomPoint();
        return areas.Count > 0;
    }

    /// <summary>Modes call this first, then add their teams with <see cref="CreateTeam"/>.</summary>
    public virtual void ServerCreateTeams()
    {
        _levelGo.AssertIsServer();
        // The path finder counts collision cells, so its width is first brought to tiles. If that
        // makes 20 tiles of size 64, the middle is at 20 * 0.5 * 64 = 640.
        var centerX = _levelGo.PathFinder.Width / Map.CollisionScale * 0.5f * Map.RenderTileSize;
        var top = _levelGo.PathFinder.Height / Map.CollisionScale * Map.RenderTileSize;
        // Spawn points lie 200 inside the destination points at each end: with top at 3000, 2900
        // and 2700 above, 0 and 200 below.
        _centerTopDestFallback = new Vec2(centerX, top - 100);
        _centerBottomDestFallback = new Vec2(centerX, 0);
        _centerTopSpawnFallback = new Vec2(centerX, top - 300);
        _centerBottomSpawnFallback = new Vec2(centerX, 200);
        // A copy, because CreateTeam removes the records it uses and the map's own list must stay
        // whole.
        _unassignedTeams = [.. _levelGo.Map.teamSpawnInfo];
    }

    /// <summary>Gives the player the first free team; <c>None</c> if there is none.</summary>
    public TeamId AddPlayer(PlayerGo player)
    {
        _levelGo.AssertIsServer();
        if (Teams.FirstOrDefault(static team => team.Player is null) is not { } free)
        {
            Log.GameMode.Error($"Too many players connecting to game mode. {TeamCount} teams are available");
            return TeamId.None;
        }
        // Set before OnPlayerAdded, so that an override finds the team complete.
        free.Player = player;
        free.PlayerSid = player.SyncedObjectId;
        free.ClientId = player.ClientId;
        OnPlayerAdded(player, free.TeamId);
        return free.TeamId;
    }

    public virtual void OnPlayerAdded(PlayerGo player, TeamId team) => _levelGo.AssertIsServer();

    public virtual void SetupHeroes(TeamId teamId)
    {
        _levelGo.AssertIsServer();
        var team = _teams[teamId];
        // A team that nobody has taken has no squad to set up.
        if (team.Player?.Squad is not { } squad)
            return;
        squad.ConfigureSquad(
            team.SpawnArea,
            team.IndividualSpawnPoints,
            team.DestinationArea.Center,
            team.DirectionVector,
            team.DestinationArea.Size
        );
        const HeroSquad.OrderRequestSource requester = HeroSquad.OrderRequestSource.GameMode;
        switch (team.StartingBehaviour)
        {
            case SquadBehaviour.Travel:
                squad.FreeRoam(requester);
                break;
            case SquadBehaviour.Guard:
                squad.HoldSquadPosition(requester, team.SpawnArea, true);
                break;
            case SquadBehaviour.Defend:
                squad.DefendPosition(requester, team.SpawnArea, true);
                break;
            default:
                // A behaviour added to the enum needs a case above, or setting up its team fails
                // here.
                throw new ArgumentOutOfRangeException(nameof(teamId), team.StartingBehaviour, null);
        }
    }

    public virtual void DebugDraw()
    {
        // A client lacks the spawn and respawn areas, which are not replicated.
        if (!DebugGlobals.ShowSpawnAndVictory || _levelGo.IsClient)
            return;
        var offset = _levelGo.SceneOffset;
        foreach (var (index, team) in Teams.Index())
        {
            Color color = index % 2 == 0 ? DebugTools.brightBlue : DebugTools.brightRed;
            var goal = team.VictoryArea.Center + offset;
            DebugTools.Draw2DRect(goal, team.VictoryArea.Size, color);
            DebugTools.Draw2DCross(goal, 60, color);
            foreach (var start in team.IndividualSpawnPoints.DefaultIfEmpty(team.SpawnCenter))
            {
                DebugTools.Draw2DCross(start + offset, 30, color);
                DebugTools.DrawLine(start + offset, goal, color);
            }
            foreach (var area in team.RespawnAreas.Prepend(team.SpawnArea))
                DebugTools.DrawRect(area.CalcCenter() + offset, area.size, area.CalcUp(), color);
            foreach (var hero in team.Player?.Squad.Members ?? [])
                DebugTools.DrawCircle(hero.GetLevelTarget() + offset, 30, color);
        }
    }

    protected void AddTeamAtBottom(TeamId id) =>
        _teams[id] = CreateTeam(id, Vec2.Up, true, _centerBottomSpawnFallback, _centerTopDestFallback);

    /// <summary>Builds a team from the map's record for its crew, or around the fallback points. The caller adds it to the teams.</summary>
    protected Team CreateTeam(TeamId teamId, Vec2 dirV, bool autoCalcTeamDir, Vec2 spawnFallback, Vec2 destFallback)
    {
        // Centres the area on the point: for (500, 900) the corner is (100, 600) and the size 800
        // by 600.
        var destination = new Rect(destFallback - s_fallbackAreaSize * 0.5f, s_fallbackAreaSize);
        // The colour depends on TeamCount, which does not yet include this team. Add each team
        // before creating the next, or both get the same colour.
        var team = new Team
        {
            TeamId = teamId,
            DirectionVector = dirV,
            ColorOverlay = TeamColors[TeamCount % TeamColors.Length],
            DestinationArea = destination,
            VictoryArea = destination,
            SpawnArea = RectangleTrs.FromRaw(spawnFallback, dirV, s_fallbackAreaSize),
            SpawnCenter = spawnFallback,
        };
        var crew = ConvertPlayerTeamToCrew(teamId);
        if (_unassignedTeams.Find(record => record.Crew == crew) is { } record)
        {
            ApplySpawnRecord(team, record, autoCalcTeamDir);
            _unassignedTeams.Remove(record);
        }
        else if (_unassignedTeams.Count > 0)
        {
            // Logged only while records are left over; a map that has none uses the fallbacks
            // silently.
            Log.GameMode.Error($"Unable to find suitable team spawn info for team {teamId}");
        }
        // Zero stands for not set yet, so once a team's start has been stored, later teams leave
        // it alone.
        if (_defaultEnemyLevelTarget is { x: <= 0, y: <= 0 })
            _defaultEnemyLevelTarget = team.SpawnCenter;
        return team;
    }

    private static void ApplySpawnRecord(Team team, Map.TeamSpawnInfo record, bool autoCalcTeamDir)
    {
        // Each area stands in for the other. A record with just one of them uses it for both, and
        // a record with neither keeps the fallback for both.
        if (record.VictoryArea != default)
            team.VictoryArea = record.VictoryArea;
        else if (record.DestinationArea != default)
            team.VictoryArea = record.DestinationArea;
        team.DestinationArea = record.DestinationArea != default ? record.DestinationArea : team.VictoryArea;
        if (record.SpawnArea is { } spawnArea)
        {
            team.SpawnArea = spawnArea;
            team.SpawnCenter = spawnArea.CalcCenter();
        }
        if (record.SpawnPositions.Count > 1)
            team.IndividualSpawnPoints.AddRange(record.SpawnPositions);
        team.RespawnAreas = record.RespawnAreas;
        // Only the vertical part is kept: a destination 300 across and 400 up normalises to (0.6,
        // 0.8) and gives (0, 0.8). If start and destination coincide there is nothing to
        // normalise, and the given direction stays.
        var toDestination = team.DestinationArea.Center - team.SpawnCenter;
        if (autoCalcTeamDir && toDestination.SqrLength > 0)
            team.DirectionVector = new Vec2(0, toDestination.Normalized.y);
        team.MirrorWorld = record.MirrorWorld;
        team.StartingBehaviour = record.StartingBehaviour;
    }
}
