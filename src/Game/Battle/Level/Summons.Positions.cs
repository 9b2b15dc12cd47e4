/*
 * Works out where each summon of a group appears. ChoosePosition takes the spot from the
 * formation, applies the offset and the correction that the parameters ask for, and then tests the
 * result against the position restriction. If it fails, TryGetFallbackSummonPosition looks for a
 * replacement near the summon's origin or the summoner. The tests work on path finder tiles, not
 * on exact positions.
 */
using static SpawnFormationDef;
using static SummonDef;

// Where summons appear.
public sealed partial class Summons
{
    /// <summary>
    /// Even spreading goes by fraction. On a perimeter four summons stand at 0.125, 0.375, 0.625
    /// and 0.875; on a centre line three stand at 0, 0.5 and 1. A single summon is handled apart,
    /// which on the centre line also avoids dividing zero by zero. Distributions not listed put
    /// everyone on pos.
    /// </summary>
    public static Vec2 GetSummonPosition(SpawnFormationDef def, Vec2 pos, Vec2 dir, int idx, int numToSpawn)
    {
        var area = def.Shape?.Convert() ?? CatchArea.None;
        return def.Distribution switch
        {
            ShapeDistribution.EvenlyOnPerimeter => area.GetFractionalPositionOnPerimeter(
                numToSpawn == 1 ? 0 : (idx + 0.5f) / numToSpawn,
                pos,
                dir
            ),
            ShapeDistribution.RandomlyOnPerimeter => area.GetRandomPositionOnPerimeter(pos, dir),
            ShapeDistribution.EvenlyOnCenterLine => area.GetFractionalPositionOnCenterLine(
                numToSpawn == 1 ? 0.5f : idx / (numToSpawn - 1f),
                pos,
                dir
            ),
            ShapeDistribution.RandomlyOnCenterLine => area.GetRandomPositionOnCenterLine(pos, dir),
            ShapeDistribution.RandomlyInArea => area.GetRandomPositionInArea(pos, dir),
            _ => pos,
        };
    }

    private Vec2 ChoosePosition(CharacterGo? summoner, SummonParams sp, SpawnFormationDef? formation, int index)
    {
        var position = formation is null ? sp.pos : GetSummonPosition(formation, sp.pos, sp.dir, index, sp.count);
        if (summoner is not null && sp.applySpawnCharacterOffsetDef)
            position = summoner.SummonComponent.GetSummonCharacterOffsetPosition(position);
        // Comes after formation and offset, so that the final spot is corrected and not an
        // intermediate one.
        if (sp.correctPosition)
            _scene.LevelGo!.CorrectPositionPoor(position, ref position);
        return SummonPositionIsValid(position, summoner, sp.positionRestriction)
            ? position
            : TryGetFallbackSummonPosition(position, summoner, sp);
    }

    /// <summary>
    /// None accepts everything, so the fallback is never reached with it. The island rule can't be
    /// met without a summoner. An unknown value throws instead of passing unnoticed.
    /// </summary>
    private bool SummonPositionIsValid(Vec2 pos, CharacterGo? summoner, PositionRestriction restriction) =>
        restriction switch
        {
            PositionRestriction.None => true,
            PositionRestriction.OnlyOnValidPathFinder => SummonPositionIsValidPathfinder(pos),
            PositionRestriction.OnSamePathFinderIsland => summoner is not null && SummonPositionIsOnSamePathFinderIsland(pos, summoner),
            _ => throw new ArgumentOutOfRangeException(nameof(restriction), restriction, "Unknown restriction of a summon's position"),
        };

    private bool SummonPositionIsValidPathfinder(Vec2 pos)
    {
        var tile = LevelGo.ToPathFinderTile(pos);
        // The coordinate is checked first, so IsBlocked is asked only about tiles on the grid.
        return _scene.Pathfinder.IsValidCoordinate(tile) && !_scene.Pathfinder.IsBlocked(tile);
    }

    private bool SummonPositionIsOnSamePathFinderIsland(Vec2 pos, CharacterGo summoner)
    {
        var island = _scene.Pathfinder.IslandId_Safe(LevelGo.ToPathFinderTile(pos));
        // -1 stands for no island. Without the first test, two places that both lack an island
        // would count as connected.
        return island != -1 && island == _scene.Pathfinder.IslandId_Safe(LevelGo.ToPathFinderTile(summoner.Position));
    }

    /// <summary>
    /// Returns a position in every case. When no candidate passes, that is the origin, even though
    /// it fails the restriction too.
    /// </summary>
    private Vec2 TryGetFallbackSummonPosition(Vec2 desired, CharacterGo? summoner, SummonParams sp)
    {
        var origin = sp.pos;
        if (sp.positionFallback == PositionFallbackType.SummonOriginThenSummoner)
            return summoner is not null && !IsValid(origin) ? summoner.Position : origin;
        // Any other fallback type simply uses the origin.
        if (sp.positionFallback != PositionFallbackType.TraceCollisionToSummonOriginThenSummoner)
            return origin;

        // Tries in turn the point reached from the origin towards the desired spot, the origin
        // itself, the point reached from the summoner, and the summoner's own position. A dead or
        // missing summoner ends the search at the origin.
        var traced = TraceFrom(origin);
        if (IsValid(traced))
            return traced;
        if (IsValid(origin) || summoner is null || summoner.IsDead())
            return origin;
        traced = TraceFrom(summoner.Position);
        return IsValid(traced) ? traced
            : IsValid(summoner.Position) ? summoner.Position
            : origin;

        bool IsValid(Vec2 position) => SummonPositionIsValid(position, summoner, sp.positionRestriction);

        Vec2 TraceFrom(Vec2 start)
        {
            // Starts at the goal, so a trace that leaves stop untouched yields the desired
            // position itself.
            var stop = desired;
            _scene.LevelGo!.TraceCollision(start, desired, false, ref stop);
            return stop;
        }
    }
}
