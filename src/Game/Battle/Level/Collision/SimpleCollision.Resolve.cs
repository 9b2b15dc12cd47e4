/// <summary>One step of moving overlapping circles apart.</summary>
public sealed partial class SimpleCollision
{
    private const int MaxWallPasses = 10;
    private const float LeastWallDepth = 0.01f;

    // A little more than needed, so that the next pass finds the circle free.
    private const float WallPush = 1.001f;
    private const float CellsPerUnit = LevelData.Map.CollisionScale / LevelData.Map.RenderTileSize;

    public void ResolveCollisions(Mask mask, float dt)
    {
        foreach (var circle in _circles)
        {
            circle.CollisionResponse = Vec2.Zero;
            circle.SlowDownSuggested = false;
        }
        if ((mask & Mask.CharacterCharacter) != 0)
            SeparateCircles(dt);
        foreach (var circle in _circles)
        {
            if (circle.Disabler.IsOpen())
                continue;
            if ((mask & Mask.CharacterWorld) != 0)
                PushOffLines(circle);
            if ((mask & Mask.CharacterDistanceField) != 0 && _pathFinder is not null)
                PushOutOfWalls(circle, _pathFinder);
            if ((mask & Mask.CharacterBounds) != 0)
                KeepInWorld(circle);
        }
    }

    private void SeparateCircles(float dt)
    {
        for (var i = 0; i < _circles.Count; i++)
        {
            var a = _circles[i];
            if (a.Disabler.IsOpen())
                continue;
            // All pairs of the row see the circle where it was at first.
            var position = a.Position;
            for (var j = i + 1; j < _circles.Count; j++)
            {
                var b = _circles[j];
                if (!b.Disabler.IsOpen())
                    Separate(a, b, b.Position - position, dt);
            }
        }
    }

    private static void Separate(CollisionCircle a, CollisionCircle b, Vec2 offset, float dt)
    {
        if (offset.x == 0 && offset.y == 0)
            offset = GeomTools.RandomOnUnitCircle();
        var reach = a.Radius + b.Radius;
        if (reach <= 0 || offset.SqrLength >= reach * reach)
            return;

        var distance = offset.Length;
        if (distance <= 0)
            distance = 1;
        var direction = offset / distance;
        var response = direction * (distance - reach);
        var push = response;
        if (a.Team == b.Team && a.CollisionSort != CollisionCategory.Immovable && b.CollisionSort != CollisionCategory.Immovable)
        {
            var friendlyReach = a.FriendlyRadius + b.FriendlyRadius;
            if (distance < friendlyReach)
                push = direction * (distance - friendlyReach);
            else
                push = response = Nudge(a, b, direction, response, dt);
        }

        var share = ShareOf(a.CollisionSort, b.CollisionSort);
        if (share > 0)
        {
            a.Position += share * push;
            a.CollisionResponse += share * response;
        }
        if (share < 1)
        {
            b.Position -= (1 - share) * push;
            b.CollisionResponse -= (1 - share) * response;
        }
    }

    /// <summary>Team mates that merely stand close drift apart while both walk. The rear one of two with the same direction should slow down.</summary>
    private static Vec2 Nudge(CollisionCircle a, CollisionCircle b, Vec2 direction, Vec2 overlap, float dt)
    {
        if (a.Speed <= 0 || b.Speed <= 0)
            return Vec2.Zero;
        if (Vec2.Dot(a.Velocity, b.Velocity) > 0.707f)
        {
            var ahead = Vec2.Dot(direction, a.Velocity);
            if (ahead <= -0.35f)
                b.SlowDownSuggested = true;
            else if (ahead >= 0.35f)
                a.SlowDownSuggested = true;
        }
        return overlap * Math.Min(dt * 5, 1);
    }

    /// <summary>The fraction of the overlap by which the first circle is moved.</summary>
    private static float ShareOf(CollisionCategory own, CollisionCategory other)
    {
        if (own == other)
            return 0.5f;
        if (own == CollisionCategory.Immovable)
            return 0;
        if (other == CollisionCategory.Immovable)
            return 1;
        return other < own ? 0.8f : 0.2f;
    }

    private void PushOffLines(CollisionCircle circle)
    {
        var position = circle.Position;
        foreach (var line in _lines)
        {
            float x = position.x - line.X1,
                y = position.y - line.Y1;
            if (y * line.Dx - x * line.Dy < 0)
                continue;
            var t = Math.Clamp((y * line.Dy + x * line.Dx) / line.MagSq, 0, 1);
            var toLine = new Vec2(line.Dx * t - x, line.Dy * t - y);
            var sqDist = toLine.SqrLength;
            if (!(sqDist > float.Epsilon && sqDist < _environmentDist * _environmentDist))
                continue;
            var distance = MathF.Sqrt(sqDist);
            Move(circle, toLine / distance * (distance - _environmentDist));
        }
    }

    private void PushOutOfWalls(CollisionCircle circle, AStar pathFinder)
    {
        for (var pass = 0; pass < MaxWallPasses; pass++)
        {
            Vec2 contact = default,
                normal = default;
            var overlap = pathFinder.TestCircleIntersection(
                circle.Position * CellsPerUnit,
                _environmentDist * CellsPerUnit,
                ref contact,
                ref normal
            );
            if (overlap is AStar.Intersection.Outside or AStar.Intersection.Inside)
                return;

            var depth = _environmentDist - (circle.Position - contact / CellsPerUnit).Length;
            if (overlap == AStar.Intersection.InsideOverlap)
            {
                normal = -normal;
                depth = depth + _environmentDist;
            }
            if (depth <= LeastWallDepth)
                return;
            Move(circle, normal * (depth * WallPush));
        }
    }

    private void KeepInWorld(CollisionCircle circle)
    {
        var inside = Math.Clamp(circle.Position.x, _worldBoundMinX, _worldBoundMaxX);
        circle.CollisionResponse.x += inside - circle.Position.x;
        circle.Position.x = inside;
    }

    private static void Move(CollisionCircle circle, Vec2 by)
    {
        circle.Position += by;
        circle.CollisionResponse += by;
    }
}
