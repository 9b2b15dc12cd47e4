/// <summary>From level units to the cells of the path finder and back.</summary>
public sealed partial class LevelGo
{
    private const float CellsPerTile = LevelData.Map.CollisionScale;
    private const float TileSize = LevelData.Map.RenderTileSize;

    /// <summary>Null until the level has its map.</summary>
    public AStar PathFinder { get; internal set; } = null!;

    public static int ToPathFinderTileX(float x) => ToCell(x);

    public static int ToPathFinderTileY(float y) => ToCell(y);

    public static Vec2i ToPathFinderTile(Vec2 pos) => new(ToCell(pos.x), ToCell(pos.y));

    public static float ToPathFinderSubTileX(float x) => ToSubCell(x);

    public static float ToPathFinderSubTileY(float y) => ToSubCell(y);

    public static Vec2 ToPathFinderSubTile(Vec2 pos) => new(ToSubCell(pos.x), ToSubCell(pos.y));

    /// <summary>The middle of a cell, here and in the forms below.</summary>
    public static float FromPathFinderTileX(float x) => FromCell(x);

    public static float FromPathFinderTileY(float y) => FromCell(y);

    public static Vec2 FromPathFinderTile(Vec2 cell) => new(FromCell(cell.x), FromCell(cell.y));

    /// <summary>
    /// Traces a straight line towards a position. Stopped by a wall, the result lies in the last open cell, where the target lies in its
    /// own.
    /// </summary>
    public AStar.TraceLineResult TraceCollision(Vec2 sourcePos, Vec2 targetPos, bool ignoreStampedCollision, ref Vec2 result)
    {
        Vec2i source = ToPathFinderTile(sourcePos),
            target = ToPathFinderTile(targetPos);
        if (Math.Abs((long)target.x - source.x) + Math.Abs((long)target.y - source.y) >= 2)
        {
            Vec2i end = default;
            var reached = PathFinder.TraceLine(source, target, true, ref end, ignoreStampedCollision);
            result =
                reached == AStar.TraceLineResult.StoppedEarly
                    ? FromPathFinderTile(end) - (FromPathFinderTile(target) - targetPos)
                    : targetPos;
            return reached;
        }

        var free = PathFinder.IsValidCoordinate(target) && !PathFinder.IsBlocked(target);
        result = free ? targetPos : sourcePos;
        return free ? AStar.TraceLineResult.ReachedEndPos : AStar.TraceLineResult.StoppedEarly;
    }

    private static float ToSubCell(float place) => place * CellsPerTile / TileSize;

    private static int ToCell(float place) => float.IsPositiveInfinity(place) ? int.MinValue : (int)ToSubCell(place);

    private static float FromCell(float cell) => (cell + 0.5f) * TileSize / CellsPerTile;
}
