namespace LevelData.Tiled;

// From the document's pixels, counted down from the top, to level units, counted up from the lower edge.
public sealed partial class TiledMapLoader
{
    // Tiles first: their whole and half numbers stay exact, whatever a tile measures.
    private Vec2 Scale(float x, float y) =>
        new(x / _tiledMap.TileWidth * Map.RenderTileSize, y / _tiledMap.TileHeight * Map.RenderTileSize);

    private Vec2 ToLevel(float x, float y) => Scale(x, _tiledMap.Height * _tiledMap.TileHeight - y);

    private Vec2 PlaceOf(Proto.Tiled.Object obj) => ToLevel(obj.X, obj.Y);

    private Vec2 SizeOf(Proto.Tiled.Object obj) => Scale(obj.Width, obj.Height);

    /// <summary>A tile stands on its lower left corner, a rectangle hangs from its upper left one. Both turn clockwise about it.</summary>
    private RectangleTrs TrsFromTiledObject(Proto.Tiled.Object obj, bool isTile)
    {
        var size = SizeOf(obj);
        var toCenter = Matrix4.Translate(new Vec3(size.x / 2, isTile ? size.y / 2 : -size.y / 2, 0));
        var matrix = Matrix4.Trs(PlaceOf(obj), Rotation.FromDegrees(-obj.Rotation), Vec3.One) * toCenter;
        return new RectangleTrs
        {
            matrix = matrix,
            inverse = matrix.Inverse,
            size = size,
            valid = true,
        };
    }

    /// <summary>The points of a line; null when the object is no line.</summary>
    private List<Vec2>? LineOf(Proto.Tiled.Object obj)
    {
        if (obj.Polyline is not { X.Count: > 1 } line)
            return null;
        return [.. line.X.Zip(line.Y, (x, y) => ToLevel(x + obj.X, y + obj.Y))];
    }
}
