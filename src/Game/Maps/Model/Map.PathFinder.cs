namespace LevelData;

public sealed partial class Map
{
    /// <summary>Safe on a worker thread, as long as the map isn't changed meanwhile.</summary>
    public AStar CreatePathFinderFromCollisionMap()
    {
        var pathFinder = new AStar(tileSize.x * CollisionScale, tileSize.y * CollisionScale);
        for (var y = 0; y < pathFinder.Height; y++)
        {
            for (var x = 0; x < pathFinder.Width; x++)
                pathFinder.SetBlocked(x, y, collisionMap[x + y * pathFinder.Width]);
        }
        pathFinder.UpdateDistanceField();
        return pathFinder;
    }
}
