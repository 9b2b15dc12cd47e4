public static partial class TargetingMathTools
{
    /// <summary>One path-finder cell, squared.</summary>
    private const float AlwaysReachableSqrDistance = 1111.1111f;

    /// <summary>Where the character would stand when touching the target. Fails if they overlap already.</summary>
    public static bool GetPositionInFrontOfTarget(CharacterGo character, CharacterGo target, bool trace, ref Vec2 resultPos) =>
        CloseGap(character, character.BodyShape.GetDirectionFromRimToRim(target.BodyShape), target.Position, trace, ref resultPos);

    public static bool GetPositionInFrontOfTarget(CharacterGo character, Vec2 targetPos, bool trace, ref Vec2 resultPos) =>
        CloseGap(character, character.BodyShape.GetDirectionFromRimToPoint(targetPos), targetPos, trace, ref resultPos);

    /// <summary>Moves a position out of a wall, towards the character. If that one cannot walk there, the result is its own position.</summary>
    public static bool MakePositionReachable(CharacterGo character, Vec2 targetPos, ref Vec2 resultPos)
    {
        var cell = LevelGo.ToPathFinderTile(targetPos);
        character.LevelScene.Pathfinder.TraceLine(cell, LevelGo.ToPathFinderTile(character.Position), false, ref cell, false);
        var position = LevelGo.FromPathFinderTile(cell);
        var reachable = IsPositionReachable(position, character);
        resultPos = reachable ? position : character.Position;
        return reachable;
    }

    public static bool IsPositionReachable(Vec2 worldPos, CharacterGo hero)
    {
        if (MathTools.DistanceSq(worldPos, hero.Position) <= AlwaysReachableSqrDistance)
            return true;
        if (!IsPositionValid(worldPos, hero))
            return false;
        var cell = LevelGo.ToPathFinderTile(worldPos);
        var path = hero.LevelScene.Pathfinder.FindPath(
            LevelGo.ToPathFinderTile(hero.Position),
            cell,
            1,
            true,
            $"SID {hero.SyncedObjectId} is pathfinding"
        );
        return path.points is [_, .., var last] && last.pos == cell;
    }

    /// <summary>Specials may also aim at the ground that a building stands on.</summary>
    public static bool IsPositionReachableForSpecials(Vec2 worldPos, CharacterGo hero)
    {
        var grid = hero.LevelScene.Pathfinder;
        var cell = LevelGo.ToPathFinderTile(worldPos);
        return IsPositionReachable(worldPos, hero) || (grid.IsValidCoordinate(cell) && grid.IsCellStamped(cell));
    }

    public static bool IsPositionValid(Vec2 worldPos, CharacterGo hero) => Targeting.IsPositionValid(hero.LevelGo, worldPos, false);

    private static bool CloseGap(CharacterGo character, Vec2 gap, Vec2 targetPos, bool trace, ref Vec2 resultPos)
    {
        resultPos = character.Position;
        if (Vec2.Dot(gap, targetPos - character.Position) < 0)
            return false;
        resultPos += gap;
        return !trace || MakePositionReachable(character, resultPos, ref resultPos);
    }
}
