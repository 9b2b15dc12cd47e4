/*
 * Rasterises shapes into a grid of blocked cells, stored row by row, and into stamps kept apart
 * from it. BuildCollisionMap goes through the layers in document order and hands tiles to
 * AddTileCollision and drawn shapes to AddShapeCollision; both use Trace to find the covered
 * cells, then Write for the grid or ToStamp for a stamp. FindSpawns must have run before, since
 * _entityById and _hasMirrorWorld are read here, and _map must exist.
 */
namespace LevelData.Tiled;

// Collision comes from shapes drawn into the map and from the shapes of its buildings' images.
public sealed partial class TiledMapLoader
{
    private const string Blocking = "";
    private const string Walkable = "walkable";
    private const string Switchable = "switchable";

    private int CollisionWidth => (int)_tiledMap.Width * Map.CollisionScale;
    private int CollisionHeight => (int)_tiledMap.Height * Map.CollisionScale;

    private void BuildCollisionMap()
    {
        // All cells start open. Shapes are written in drawing order, so a walkable shape opens
        // only what was blocked before it, and a later blocking shape closes it again.
        var grid = new bool[CollisionWidth * CollisionHeight];
        foreach (var layer in _tiledMap.Layers)
        {
            if (layer.ObjectGroup is not { } group || IsParallax(layer))
                continue;
            // Buildings count only in layers that ask for it, and not at all once some team has a
            // mirror world.
            var withBuildings = _tiledMap.GetBool(layer.Properties, "includecollision", false) && !_hasMirrorWorld;
            foreach (var obj in group.Objects)
            {
                if (obj.Invisible)
                    continue;
                if (obj.Gid != 0)
                    AddTileCollision(grid, obj, withBuildings);
                else
                    AddShapeCollision(grid, obj);
            }
        }
        _map!.collisionMap = grid;
    }

    private bool IsParallax(Proto.Tiled.LayerOrObjectGroup layer) =>
        _tiledMap.GetFloat(layer.Properties, "scaley", 1) != 1 || _tiledMap.GetFloat(layer.Properties, "scrolly", 1) != 1;

    /// <summary>A character's shapes become its own obstacle, which blocks while it lives.</summary>
    private void AddTileCollision(bool[] grid, Proto.Tiled.Object obj, bool withBuildings)
    {
        if (FindTile(obj.Gid) is not { } tile)
            return;
        var isCharacter = HoldsSpawns(tile);
        if (!isCharacter && !withBuildings)
            return;

        foreach (var polygon in GetObjectPolygons(obj))
        {
            // The type "collision" is accepted for characters only; the same shape on a building
            // is passed over.
            if (polygon.Type is not (Blocking or Walkable) && !(isCharacter && polygon.Type == "collision"))
                continue;
            if (!isCharacter)
                Write(grid, Trace(polygon), polygon.Type, false);
            else if (_entityById.TryGetValue(obj.Id, out var entity))
                entity.collisionStamp = ToStamp(Trace(polygon));
        }
    }

    private void AddShapeCollision(bool[] grid, Proto.Tiled.Object obj)
    {
        // The list pattern demands exactly one polygon; an object that yields none or several is
        // skipped.
        if (obj.Type is not (Blocking or Walkable or Switchable) || GetObjectPolygons(obj) is not [var polygon])
            return;
        var covered = Trace(polygon);
        if (obj.Type != Switchable)
            Write(grid, covered, obj.Type, _hasMirrorWorld);
        else
            _map!.mapCollisionStamps[obj.Name] = new Map.MapCollisionStamp { Name = obj.Name, Stamp = ToStamp(covered) };
    }

    private Collision.TraceResult Trace(TiledPoly polygon)
    {
        // The cell size is in pixels: tiles 32 wide at 2 cells per tile would give 16. The cast
        // keeps the division from dropping a fraction.
        var covered = Collision.TracePoly(polygon.Poly, (float)_tiledMap.TileWidth / Map.CollisionScale, CollisionWidth, CollisionHeight);
        var cells = (long)covered.Width * covered.Height;
        // The sums are done in long so that large shapes cannot overflow int. A 10 by 6 area with
        // 4 corners costs 60 + 16 * 4 = 124 work.
        _budget.Spend("shapes", cells + (long)(covered.Width + covered.Height) * polygon.Poly.Length, cells);
        return covered;
    }

    /// <summary>
    /// Cells that the outline merely touches block as well, whatever the polygon's type. The trace
    /// is indexed by row first, the stamp by column first.
    /// </summary>
    private static DistanceFieldStamp ToStamp(Collision.TraceResult covered)
    {
        var stamp = new DistanceFieldStamp(covered.Offset.x, covered.Offset.y, covered.Width, covered.Height);
        for (var row = 0; row < covered.Height; row++)
        {
            for (var column = 0; column < covered.Width; column++)
            {
                if (covered.Map[row, column] != Collision.Mode.Outside)
                    stamp.Block(column, row);
            }
        }
        return stamp;
    }

    /// <summary>A blocking shape blocks all cells that it touches, a walkable one opens those that it covers whole.</summary>
    private void Write(bool[] grid, Collision.TraceResult covered, string type, bool mirrored)
    {
        // Other types must be sorted out by the callers, as AddTileCollision and AddShapeCollision
        // do; here they throw.
        var blocks = type switch
        {
            Blocking => true,
            Walkable => false,
            _ => throw new ArgumentException($"unknown collision type: \"{type}\""),
        };
        for (var row = 0; row < covered.Height; row++)
        {
            for (var column = 0; column < covered.Width; column++)
            {
                var mode = covered.Map[row, column];
                if (mode == Collision.Mode.Outside || !blocks && mode == Collision.Mode.Edge)
                    continue;
                int x = covered.Offset.x + column,
                    y = covered.Offset.y + row;
                grid[x + y * CollisionWidth] = blocks;
                // The mirror image is turned over top to bottom: in a grid 100 high, row 10 is
                // also written to row 99 - 10 = 89.
                if (mirrored)
                    grid[x + (CollisionHeight - 1 - y) * CollisionWidth] = blocks;
            }
        }
    }
}
