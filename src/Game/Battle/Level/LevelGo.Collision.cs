/// <summary>The collision world, the map's gates, and moving positions out of walls.</summary>
public sealed partial class LevelGo
{
    private const int MaxWalkOutCells = 150;

    public void CreateCollisionWorld()
    {
        Collision.SetWorldConstants(ENVIRONMENT_COLLISION_SIZE, 0, Map.renderSize.x);
        Collision.AddPathFinder(PathFinder);
    }

    public void ActivateAllSwitchableCollision()
    {
        foreach (var gate in Map.mapCollisionStamps.Values)
            Stamp(gate, true);
    }

    public void DeactivateSwitchableCollision(string collisionName)
    {
        if (!Map.mapCollisionStamps.TryGetValue(collisionName, out var gate))
        {
            Log.Level.Warning($"Could not find switchable collision '{collisionName}' to deactivate!");
            return;
        }
        Log.Level.Log($"Deactivating switchable collision '{collisionName}'");
        Stamp(gate, false);
    }

    /// <summary>Finds the centre of a free cell near the target. If there is none, the result is the target.</summary>
    public bool CorrectPositionPoor(Vec2 target, ref Vec2 result)
    {
        var cell = ToPathFinderTile(target);
        var found = PathFinder.IsValidCoordinate(cell) && PathFinder.WalkOut(cell.x, cell.y, MaxWalkOutCells, ref cell.x, ref cell.y);
        result = found ? FromPathFinderTile(cell) : target;
        return found;
    }

    /// <summary>Finds the centre of the first free cell on a line. Always true.</summary>
    public bool CorrectPositionBetter(Vec2 from, Vec2 target, ref Vec2 result)
    {
        Vec2i end = default;
        PathFinder.TraceLine(ToPathFinderTile(from), ToPathFinderTile(target), false, ref end, false);
        result = FromPathFinderTile(end);
        return true;
    }

    private void Stamp(LevelData.Map.MapCollisionStamp gate, bool blocked)
    {
        if (gate.Stamp is { } stamp)
            PathFinder.StampTiles(stamp, blocked, AStar.DfStampOwner.SwitchableMapCollision(gate.Name));
    }
}
