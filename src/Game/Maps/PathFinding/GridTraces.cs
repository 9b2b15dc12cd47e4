/// <summary>Lines of cells, circles against walls, and walking out of a wall.</summary>
public static class GridTraces
{
    private static readonly Vec2i[] s_wayOutProbes = [new(1, 0), new(0, 1), new(1, -1), new(-1, 1)];

    /// <summary>The smallest distance to a wall on the line between two cells.</summary>
    public static int NearestDistanceToLine(this AStar grid, Vec2i p0, Vec2i p1)
    {
        grid.RefreshIfDirty();
        if (!grid.IsInFrame(p0) || !grid.IsInFrame(p1))
            return AStar.HardBlocked;
        var nearest = int.MaxValue;
        var walk = new CellWalk(p0, p1);
        while (walk.MoveNext())
            nearest = Math.Min(nearest, grid.WallDist(walk.X, walk.Y));
        return nearest;
    }

    /// <summary>The same between two points within cells, for every cell that the line touches.</summary>
    public static int NearestDistanceToLine(this AStar grid, Vec2 p0, Vec2 p1)
    {
        grid.RefreshIfDirty();
        if (!grid.IsInFrame(p0) || !grid.IsInFrame(p1))
            return AStar.HardBlocked;
        var nearest = int.MaxValue;
        var walk = new SegmentWalk(p0, p1, true);
        while (walk.MoveNext())
            nearest = Math.Min(nearest, grid.WallDist(walk.X, walk.Y));
        return nearest;
    }

    /// <summary>
    /// Walks from cell to cell while they are open (or, on request, while they are blocked). The result is the last open cell
    /// before a wall, or the first open cell behind it. Cells under a stamp can be made to count as open.
    /// </summary>
    public static AStar.TraceLineResult TraceLine(
        this AStar grid,
        Vec2i p0,
        Vec2i p1,
        bool expectingUnblockedCells,
        ref Vec2i result,
        bool ignoreStampedCollision
    )
    {
        p0 = grid.ClampCoordinate(p0);
        p1 = grid.ClampCoordinate(p1);
        grid.RefreshIfDirty();
        result = p0;
        var walk = new CellWalk(p0, p1);
        while (walk.MoveNext())
        {
            var open = grid.WallDist(walk.X, walk.Y) >= 0 || ignoreStampedCollision && grid.IsCellStamped(walk.X, walk.Y);
            if (open || !expectingUnblockedCells)
                result = new Vec2i(walk.X, walk.Y);
            if (open != expectingUnblockedCells)
                return AStar.TraceLineResult.StoppedEarly;
        }
        result = p1;
        return AStar.TraceLineResult.ReachedEndPos;
    }

    /// <summary>
    /// Where a circle, in cells, meets the edge of the walls. The intersection and the normal, which points out of the cell that
    /// was met, are set only for an overlap.
    /// </summary>
    public static AStar.Intersection TestCircleIntersection(
        this AStar grid,
        Vec2 center,
        float radius,
        ref Vec2 intersection,
        ref Vec2 normal
    )
    {
        grid.RefreshIfDirty();
        // Counted from the corner of the frame around the grid.
        var inFrame = center + Vec2.One;
        int cellX = (int)MathF.Floor(inFrame.x) - 1,
            cellY = (int)MathF.Floor(inFrame.y) - 1;
        var inWall = true;
        if (cellX >= -1 && cellY >= -1 && cellX <= grid.Width && cellY <= grid.Height)
        {
            var wallDist = grid.WallDist(cellX, cellY);
            var reach = (int)MathF.Ceiling(radius);
            if (wallDist > reach)
                return AStar.Intersection.Outside;
            if (-wallDist > reach)
                return AStar.Intersection.Inside;
            inWall = wallDist < 0;
        }

        int left = Math.Max((int)MathF.Floor(inFrame.x - radius), 0) - 1,
            right = Math.Min((int)MathF.Ceiling(inFrame.x + radius) - 1, grid.Width + 1);
        int bottom = Math.Max((int)MathF.Floor(inFrame.y - radius), 0) - 1,
            top = Math.Min((int)MathF.Ceiling(inFrame.y + radius) - 1, grid.Height + 1);
        var nearestSq = float.MaxValue;
        Vec2 met = default,
            metCell = default;
        for (var y = bottom; y < top; y++)
        {
            for (var x = left; x < right; x++)
            {
                if (grid.IsBlocked(x, y) == inWall)
                    continue;
                var closest = new Vec2(Math.Clamp(inFrame.x, x + 1, x + 2), Math.Clamp(inFrame.y, y + 1, y + 2));
                var sqDist = (closest - inFrame).SqrLength;
                if (sqDist < nearestSq)
                {
                    nearestSq = sqDist;
                    met = closest;
                    metCell = new Vec2(x + 1, y + 1);
                }
            }
        }
        if (radius * radius <= nearestSq)
            return inWall ? AStar.Intersection.Inside : AStar.Intersection.Outside;

        intersection = met - Vec2.One;
        normal = ToMainAxis(met - metCell - MathTools.Half).Normalized;
        return inWall ? AStar.Intersection.InsideOverlap : AStar.Intersection.OutsideOverlap;
    }

    /// <summary>Climbs from a wall to open ground nearby; without success the result is where it began.</summary>
    public static bool WalkOut(this AStar grid, int fromX, int fromY, int maxDist, ref int toX, ref int toY)
    {
        grid.RefreshIfDirty();
        toX = fromX;
        toY = fromY;
        if (!grid.IsBlocked(fromX, fromY))
            return true;

        var current = new Vec2i(fromX, fromY);
        for (var left = maxDist; left > 0; left--)
        {
            var shallower = current;
            foreach (var probe in s_wayOutProbes)
            {
                var next = current + probe;
                if (!grid.IsValidCoordinate(next))
                    continue;
                if (!grid.IsBlocked(next))
                {
                    toX = next.x;
                    toY = next.y;
                    return true;
                }
                if (shallower == current && grid.WallDist(next.x, next.y) > grid.WallDist(current.x, current.y))
                    shallower = next;
            }
            if (shallower == current)
                break;
            current = shallower;
        }
        Log.Pathfinder.Log("WalkOut failed");
        return false;
    }

    /// <summary>The cells that a line between two points crosses.</summary>
    public static IEnumerable<Vec2i> RaycastEnumerator(this AStar grid, Vec2 p0, Vec2 p1)
    {
        grid.RefreshIfDirty();
        if (!grid.IsInFrame(p0) || !grid.IsInFrame(p1))
            yield break;
        var walk = new SegmentWalk(p0, p1, false);
        while (walk.MoveNext())
            yield return new Vec2i(walk.X, walk.Y);
    }

    private static bool IsInFrame(this AStar grid, Vec2 p) => p.x >= 0 && p.y >= 0 && p.x <= grid.Width && p.y <= grid.Height;

    /// <summary>Along the longer component; a corner keeps both.</summary>
    private static Vec2 ToMainAxis(Vec2 v) =>
        (MathF.Abs(v.x) - MathF.Abs(v.y)) switch
        {
            > 0.000001f => new Vec2(v.x, 0),
            < -0.000001f => new Vec2(0, v.y),
            _ => v,
        };
}
