/// <summary>Where a straight move would end, without moving anything.</summary>
public sealed partial class SimpleCollision
{
    /// <summary>Which circles stop a trace, by their weight compared with the one that moves.</summary>
    public enum CharacterCharacterCollisionTraceType
    {
        AllCollisions = 0,
        CollisionsWithHeaver = 1,
        CollisionsWithEqualOrHeavier = 2,
        CollisionsWithImmovable = 3,
    }

    // Squared; shorter moves meet nothing.
    private const float LeastTrace = 9.9999994e-11f;

    public CollisionTraceResult TraceCollision(
        CollisionCircle circle,
        Vec2 end,
        ref Vec2 result,
        Mask mask,
        CharacterCharacterCollisionTraceType characterCharacterType
    ) => TraceCollision(circle, circle.Position, end, ref result, mask, characterCharacterType);

    public CollisionTraceResult TraceCollision(
        CollisionCircle circle,
        Vec2 start,
        Vec2 end,
        ref Vec2 result,
        Mask mask,
        CharacterCharacterCollisionTraceType characterCharacterType
    )
    {
        result = end;
        if ((end - start).SqrLength < LeastTrace)
            return CollisionTraceResult.ReachedEnd;

        var stopped = false;
        if ((mask & Mask.CharacterCharacter) != 0)
            stopped |= TraceCircles(circle, start, end, ref result, characterCharacterType);
        if ((mask & Mask.CharacterDistanceField) != 0 && _pathFinder is not null && _pathFinder == _levelGo.PathFinder)
        {
            Vec2 stop = default;
            if (_levelGo.TraceCollision(start, end, false, ref stop) == AStar.TraceLineResult.StoppedEarly)
                stopped |= StopAt(stop, start, ref result);
        }
        if ((mask & Mask.CharacterBounds) != 0 && LeavesWorld(start, end, out var bound))
            stopped |= StopAt(bound, start, ref result);
        return stopped ? CollisionTraceResult.StoppedEarly : CollisionTraceResult.ReachedEnd;
    }

    private bool TraceCircles(CollisionCircle circle, Vec2 start, Vec2 end, ref Vec2 result, CharacterCharacterCollisionTraceType type)
    {
        var stopped = false;
        var length = (end - start).Length;
        var direction = (end - start) / length;
        foreach (var other in _circles)
        {
            if (other == circle || other.Disabler.IsOpen())
                continue;
            if (!ShouldTestCharacterCharacterCollision(circle.CollisionSort, other.CollisionSort, type))
                continue;

            var radius = circle.Team == other.Team ? circle.FriendlyRadius + other.FriendlyRadius : circle.Radius + other.Radius;
            Vec2 near = default,
                far = default;
            float toNear = 0,
                toFar = 0;
            var meets = GeomTools.CircleLineIntersection(
                other.Position,
                radius,
                start,
                direction,
                ref near,
                ref toNear,
                ref far,
                ref toFar
            );
            if (meets && toNear >= 0 && toNear < length)
                stopped |= StopAt(near, start, ref result);
        }
        return stopped;
    }

    private static bool ShouldTestCharacterCharacterCollision(
        CollisionCategory own,
        CollisionCategory other,
        CharacterCharacterCollisionTraceType type
    ) =>
        type switch
        {
            CharacterCharacterCollisionTraceType.AllCollisions => true,
            CharacterCharacterCollisionTraceType.CollisionsWithHeaver => other < own,
            CharacterCharacterCollisionTraceType.CollisionsWithEqualOrHeavier => other <= own,
            CharacterCharacterCollisionTraceType.CollisionsWithImmovable => other == CollisionCategory.Immovable,
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };

    private bool LeavesWorld(Vec2 start, Vec2 end, out Vec2 stop)
    {
        stop = start;
        if (IsPointInWorld(end))
            return false;
        var endsLeft = end.x < _worldBoundMinX;
        // From outside only a move through the whole world gets anywhere.
        var passesBound = IsPointInWorld(start) || endsLeft != start.x < _worldBoundMinX;
        if (passesBound)
        {
            var bound = endsLeft ? _worldBoundMinX : _worldBoundMaxX;
            stop = Vec2.Lerp(start, end, (bound - start.x) / (end.x - start.x));
        }
        return true;
    }

    private static bool StopAt(Vec2 stop, Vec2 start, ref Vec2 result)
    {
        if ((stop - start).SqrLength < (result - start).SqrLength)
            result = stop;
        return true;
    }
}
