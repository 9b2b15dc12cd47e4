using System.Buffers;

/// <summary>Leaves out the points of a path that a mover can do without.</summary>
public static class PathShortening
{
    // A turn whose cosine is higher is as good as straight.
    private const float StraightEnough = 0.95f;

    /// <summary>
    /// Keeps the points between which the straight line would come nearer to a wall than the radius, or than 2 cells. The path's end is
    /// cut where it lies nearer to a wall than its own least radius.
    /// </summary>
    public static AStar.Point[] OptimizePath(this AStar grid, AStar.Point[] points, int radius, int minEndRadius)
    {
        grid.RefreshIfDirty();
        var count = grid.CountWithoutNarrowEnd(points, minEndRadius);
        if (count < 3)
            return points;

        var kept = ArrayPool<AStar.Point>.Shared.Rent(count);
        var keptCount = 0;
        kept[keptCount++] = points[0];
        var skipped = false;
        for (var i = 1; i < count - 1; i++)
        {
            var last = kept[keptCount - 1];
            var point = points[i];
            if (
                point.minDist >= last.minDist && (point.pos.x == last.pos.x || point.pos.y == last.pos.y)
                || grid.NearestDistanceToLine(last.pos, point.pos) >= Math.Max(radius, 2)
            )
            {
                skipped = true;
            }
            else if (i > 1)
            {
                kept[keptCount++] = points[i - 1];
                skipped = false;
            }
        }
        if (skipped)
            kept[keptCount++] = points[count - 2];
        kept[keptCount++] = points[count - 1];
        var result = kept.AsSpan(0, keptCount).ToArray();
        ArrayPool<AStar.Point>.Shared.Return(kept);
        return result;
    }

    /// <summary>
    /// Straightens the sharpest turns first, as long as the neighbours of a turn see each other with the radius to spare. Without a
    /// limit of at least 1 it goes on until nothing is left to gain.
    /// </summary>
    public static Vec2[] OptimizePathExperimental(this AStar grid, AStar.Point[] points, int radius, int minEndRadius, int maxIterations)
    {
        grid.RefreshIfDirty();
        var count = grid.CountWithoutNarrowEnd(points, minEndRadius);
        var places = new Vec2[count];
        for (var i = 0; i < count; i++)
            places[i] = points[i].pos + MathTools.Half;

        for (var round = 0; maxIterations < 1 || round < maxIterations; round++)
        {
            var sharpest = grid.FindSharpestTurn(places, radius, out var cosine);
            if (sharpest < 0 || cosine >= StraightEnough)
                break;
            places[sharpest] = (places[sharpest - 1] + places[sharpest + 1]) / 2;
            if (CosineOfTurn(places, sharpest) > cosine)
                continue;
            Log.Pathfinder.LogFormat("Straightening a path stopped after {0} rounds", round + 1);
            break;
        }
        return places;
    }

    private static int CountWithoutNarrowEnd(this AStar grid, AStar.Point[] points, int minEndRadius)
    {
        var count = points.Length;
        if (minEndRadius > 0)
        {
            while (count > 0 && grid.WallDist(points[count - 1].pos.x, points[count - 1].pos.y) < minEndRadius)
                count--;
        }
        return count;
    }

    private static int FindSharpestTurn(this AStar grid, Vec2[] places, int radius, out float cosine)
    {
        var sharpest = -1;
        cosine = float.MaxValue;
        for (var i = 1; i < places.Length - 1; i++)
        {
            var own = CosineOfTurn(places, i);
            if (own >= cosine || grid.NearestDistanceToLine(places[i - 1], places[i + 1]) <= radius)
                continue;
            sharpest = i;
            cosine = own;
        }
        return sharpest;
    }

    private static float CosineOfTurn(Vec2[] places, int i) =>
        Vec2.Dot((places[i] - places[i - 1]).Normalized, (places[i + 1] - places[i]).Normalized);
}
