/*
 * Charges the load budget for placed objects in advance, per placement and not per stored tile: a
 * tile placed 1000 times is paid for 1000 times. BuildGidTiles calls PayForObjects last, because
 * FindTile needs the finished gid table.
 */
namespace LevelData.Tiled;

public sealed partial class TiledMapLoader
{
    private const int WorkPerPoint = 4;

    private readonly LoadBudget _budget = new();

    /// <summary>Pays for what the later stages read again for every placed object, although the document stores it only once.</summary>
    private void PayForObjects()
    {
        foreach (var layer in _tiledMap.Layers)
        {
            foreach (var obj in layer.ObjectGroup?.Objects ?? [])
            {
                _budget.SpendOnProperties(_tiledMap, obj.Properties);
                _budget.SpendOnText(layer.Name.Length);
                if (FindTile(obj.Gid)?.ProtoTile is { } tile)
                    PayForTile(tile);
            }
        }
    }

    private void PayForTile(Proto.Tiled.Tile tile)
    {
        _budget.SpendOnProperties(_tiledMap, tile.Properties);
        _budget.SpendOnText(tile.Type.Length + (tile.Source?.CalculateSize() ?? 0));
        foreach (var shape in tile.Objects)
        {
            // A shape with neither polyline nor polygon is charged as an ellipse. Ten points cost
            // 4 * 10 = 40 work and 10 * 2 * 4 = 80 bytes of floats.
            var points = (shape.Polyline ?? shape.Polygon)?.X.Count ?? EllipsePoints;
            _budget.Spend("shapes", WorkPerPoint * points, points * 2 * sizeof(float));
        }
    }
}
