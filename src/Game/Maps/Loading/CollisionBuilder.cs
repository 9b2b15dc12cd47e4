/*
 * Fills a grid of collision cells, true where walking is blocked, and hands it to the map.
 * BuildCollisionMap goes through the visible objects of the layers without parallax:
 * AddTileCollision handles those with a tile, AddShapeCollision the drawn shapes. Both use Trace
 * to turn a polygon into a box of cells, then either write it into the grid or make a stamp of it,
 * for a character or a switchable shape. Objects are written in document order, so where shapes
 * overlap in the grid the later one decides.
 */
namespace LevelData.Tiled;

/// <summary>Finds out where nobody can walk, from shapes drawn into the map and the shapes of its buildings' images.</summary>
internal sealed class CollisionBuilder(ParsedMap parsed, SpawnFinder spawns, Map map)
{
    private const string Blocking = "";
    private const string Walkable = "walkable";
    private const string Switchable = "switchable";

    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;

    private int CollisionWidth => (int)_tiledMap.Width * Map.CollisionScale;
    private int CollisionHeight => (int)_tiledMap.Height * Map.CollisionScale;

    public void BuildCollisionMap()
    {
        var grid = new bool[CollisionWidth * CollisionHeight];
        foreach (var layer in _tiledMap.Layers)
        {
            if (layer.ObjectGroup is not { } group || parsed.IsParallax(layer))
                continue;
            // The shapes of buildings are left out in a map with a mirror world, which is why
            // AddTileCollision can pass false for mirrored.
            var withBuildings = _tiledMap.GetBool(layer.Properties, "includecollision", false) && !spawns.HasMirrorWorld;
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
        map.collisionMap = grid;
    }

    /// <summary>A character's shapes become its own obstacle, which blocks while it lives.</summary>
    private void AddTileCollision(bool[] grid, Proto.Tiled.Object obj, bool withBuildings)
    {
        if (parsed.FindTile(obj.Gid) is not { } tile)
            return;
        var isCharacter = parsed.HoldsSpawns(tile);
        if (!isCharacter && !withBuildings)
            return;

        foreach (var polygon in parsed.GetObjectPolygons(obj))
        {
            // A shape of type "collision" counts for characters only; Write would throw on it.
            if (polygon.Type is not (Blocking or Walkable) && !(isCharacter && polygon.Type == "collision"))
                continue;
            if (!isCharacter)
                Write(grid, Trace(polygon), polygon.Type, false);
            else if (spawns.FindEntity(obj.Id) is { } entity)
                entity.collisionStamp = ToStamp(Trace(polygon));
        }
    }

    private void AddShapeCollision(bool[] grid, Proto.Tiled.Object obj)
    {
        // An object that does not give exactly one polygon is passed over.
        if (obj.Type is not (Blocking or Walkable or Switchable) || parsed.GetObjectPolygons(obj) is not [var polygon])
            return;
        var covered = Trace(polygon);
        if (obj.Type != Switchable)
            Write(grid, covered, obj.Type, spawns.HasMirrorWorld);
        else
            map.mapCollisionStamps[obj.Name] = new Map.MapCollisionStamp { Name = obj.Name, Stamp = ToStamp(covered) };
    }

    private Collision.TraceResult Trace(TiledPoly polygon)
    {
        // The quotient is the size of a cell in pixels: with tiles 32 pixels wide and a scale of
        // 4, a cell measures 8.
        var covered = Collision.TracePoly(polygon.Poly, (float)_tiledMap.TileWidth / Map.CollisionScale, CollisionWidth, CollisionHeight);
        var cells = (long)covered.Width * covered.Height;
        // The cost grows with the box and the number of points: 10 by 6 cells around 4 points cost
        // 60 + 16 * 4 = 124.
        parsed.Budget.Spend("shapes", cells + (long)(covered.Width + covered.Height) * polygon.Poly.Length, cells);
        return covered;
    }

    private static DistanceFieldStamp ToStamp(Collision.TraceResult covered)
    {
        var stamp = new DistanceFieldStamp(covered.Offset.x, covered.Offset.y, covered.Width, covered.Height);
        for (var row = 0; row < covered.Height; row++)
        {
            for (var column = 0; column < covered.Width; column++)
            {
                // Cells on the edge block too. Column and row count from the stamp's offset, not
                // from the map's corner.
                if (covered.Map[row, column] != Collision.Mode.Outside)
                    stamp.Block(column, row);
            }
        }
        return stamp;
    }

    /// <summary>A blocking shape blocks all cells that it touches, a walkable one opens those that it covers whole.</summary>
    private void Write(bool[] grid, Collision.TraceResult covered, string type, bool mirrored)
    {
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
                // Relies on the traced box lying within the grid, whose width and height Trace
                // passes on.
                grid[x + y * CollisionWidth] = blocks;
                // The same cell is written again upside down: with 80 rows, row 5 also goes to row
                // 74.
                if (mirrored)
                    grid[x + (CollisionHeight - 1 - y) * CollisionWidth] = blocks;
            }
        }
    }
}
