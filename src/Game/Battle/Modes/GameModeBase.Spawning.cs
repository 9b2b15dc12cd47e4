/*
 * Puts characters into the running level on the server. SpawnEnemyForHeroTeam turns a team's start
 * and destination into calls of SpawnEnemy, which builds a level entity and points the new
 * character at its target. ResurrectTeam asks FindRevivalPoint for a place on the squad's path,
 * arranges the formation around it and passes each hero to Revive. Without a player, squad or
 * path, a team is not revived.
 */
using static CombatMaths;
using Trolley = PathSequence.Trolley;

/// <summary>Sending in enemies and bringing a beaten team back.</summary>
public abstract partial class GameModeBase
{
    private const float SpawnScatter = 15;
    private const float PathSearchRadius = 1000;
    private const float ReviveSetBack = 400;
    private const float ReviveSetBackWhenHolding = 200;
    private const float ReviveSpread = 200;
    private const float MinReviveY = 200;

    public virtual int ModifyNonHeroLevel(TeamId team, int characterLevel, string tags) => characterLevel;

    public StatBonusDef GetGameModeStatBonusDef(LevelData.Entity entity) =>
        _enemyStatsModificationHandler?.CreateStats(entity) ?? StatBonusDef.Empty;

    /// <summary>Spawns minions at a team's start and sends them to its destination.</summary>
    public virtual void SpawnEnemyForHeroTeam(string charId, int level, int count, TeamId heroTeamId)
    {
        for (var i = 0; i < count; i++)
        {
            // A lone minion stands exactly on the start; several are scattered so that they do not
            // share one point.
            var offset = count == 1 ? Vec2.Zero : Rng.PointInCircle() * SpawnScatter;
            SpawnEnemy(
                charId,
                level,
                GetTeamSpawnPoint(heroTeamId) + offset,
                GetTeamDestination(heroTeamId),
                GetAlliedEnemyTeam(heroTeamId)
            );
        }
    }

    public CharacterGo SpawnEnemy(string charId, int level, Vec2 spawnPos, Vec2 targetPos, TeamId teamId) =>
        SpawnEnemy(charId, new CharacterLevel { BaseLevel = level }, spawnPos, targetPos, teamId);

    public CharacterGo SpawnEnemy(string charId, CharacterLevel characterLevel, Vec2 spawnPos, Vec2 targetPos, TeamId teamId)
    {
        _levelGo.AssertIsServer();
        var entity = new LevelData.Entity
        {
            type = charId,
            x = spawnPos.x,
            y = spawnPos.y,
            mode = LevelData.AiMode.Stroll,
            crew = ConvertEnemyTeamToCrew(teamId),
        };
        var character = _levelGo.SpawnEnemy(entity, true, characterLevel, true);
        character.SetLevelTarget(targetPos);
        // Otherwise those of one side would have to turn around first, and arrive later.
        character.SetAngle(MathTools.AngleTowards(spawnPos, targetPos) * MathTools.RadToDeg);
        return character;
    }

    /// <summary>Revives every hero of the team in formation, some distance back along the squad's path.</summary>
    public void ResurrectTeam(TeamId team)
    {
        _levelGo.AssertIsServer();
        if (GetPlayer(team)?.Squad is not { Path: { } path } squad)
            return;
        // In a stand-off the formation targets already give each hero a place, so the path is not
        // consulted.
        if (squad.CurrentState == HeroSquad.StateType.StandOff)
        {
            foreach (var hero in squad.Members)
                Revive(hero, hero.Blackboard.FormationTarget);
            return;
        }
        Vec2 center = default,
            direction = default;
        path.CalcWorldPosFromTrolley(FindRevivalPoint(squad, path), ref center, ref direction);
        center.y = MathF.Max(center.y, MinReviveY);
        if (DebugGlobals.ShowSpawnAndVictory)
        {
            DebugTools.AddCircle(2, center, 40, Color.White);
            DebugTools.AddLine(2, center, center + direction * 100, Color.White);
        }
        // Formation offsets assume a squad facing up the y axis. A direction of (0, 1) gives 90 -
        // 90 = 0 degrees and no turn; (1, 0) gives -90.
        var angle = MathF.Atan2(direction.y, direction.x) - MathF.PI / 2;
        foreach (var hero in squad.Members)
        {
            var offset = MathTools.Rotate2D(hero.Blackboard.DesiredFormationOffsetNormalized, angle);
            var target = center;
            // The trace keeps a hero from being placed behind an obstacle. If it stops 120 from
            // the centre on an offset of (1, 0), a radius of 20 puts the hero at 100.
            if (_levelGo.TraceCollision(center, center + offset * ReviveSpread, false, ref target) == AStar.TraceLineResult.StoppedEarly)
                target -= offset * hero.CollisionObject.Radius;
            Revive(hero, target);
        }
    }

    private Trolley FindRevivalPoint(HeroSquad squad, PathSequence path)
    {
        // Heroes who hold a position come back no farther along the path than that position.
        if (squad.CurrentState is HeroSquad.StateType.HoldPosition or HeroSquad.StateType.DefendPosition)
            return Trolley.Min(Back(squad.SquadTrolley, ReviveSetBackWhenHolding), Closest(squad.CurrentStateData.Position));
        // Taken as distances along the path: a squad trolley at 1000 goes back to 600, which beats
        // a squad centre at 900 but loses to one lagging at 500.
        var point = Trolley.Min(Closest(squad.SquadCenterPosition), Back(squad.SquadTrolley, ReviveSetBack));
        // The pattern also fails for a null or empty list and for a first encounter without a
        // position.
        if (squad.CurrentState != HeroSquad.StateType.FreeRoam || _levelGo.Map.encounters is not [{ position: { } area }, ..])
            return point;
        // Middle of the area's lower edge: a centre at (500, 1000), up (0, 1) and height 400 give
        // (500, 800). The set-back then counts from there, so the team does not revive inside the
        // encounter.
        var entrance = area.CalcCenter() - area.CalcUp() * (area.size.y * 0.5f);
        return Trolley.Min(Back(Closest(entrance), ReviveSetBack), point);

        Trolley Back(Trolley trolley, float distance)
        {
            // An invalid trolley passes through unchanged, as it marks no place to step back from.
            if (trolley.Valid)
                path.AdvanceTrolleyOnSegment(trolley, -distance, true, ref trolley);
            return trolley;
        }

        Trolley Closest(Vec2 position)
        {
            var closest = Trolley.None;
            path.FindClosestPoint(position, PathSearchRadius, PathSearchRadius, ref closest);
            return closest;
        }
    }

    private void Revive(CharacterGo hero, Vec2 position)
    {
        // Cancelled first so that no pending resurrection is left for a hero who is already back;
        // the charge is set last, on the revived hero.
        Resurrections?.Cancel(hero);
        hero.Revive(position, true);
        Resurrections?.SetHeroChargeAfterResurrection(hero);
    }
}
