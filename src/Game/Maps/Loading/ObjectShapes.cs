namespace LevelData.Tiled;

/// <summary>The shapes of placed objects, in pixels counted up from the map's lower edge.</summary>
internal static class ObjectShapes
{
    private const int EllipsePoints = 16;
    private const int WorkPerPoint = 4;

    /// <summary>The shape of a free object, or the shapes drawn on the image of a placed tile.</summary>
    public static List<TiledPoly> GetObjectPolygons(this ParsedMap parsed, Proto.Tiled.Object obj)
    {
        var polygons = new List<TiledPoly>();
        // One pixel lower than everything else: maps are drawn to fit that.
        var place = new Vec3(obj.X, (float)parsed.Document.Height * parsed.Document.TileHeight - 1 - obj.Y, 0);
        var turned = Matrix4.Trs(place, Rotation.FromDegrees(-obj.Rotation), Vec3.One);
        if (obj.Gid == 0)
        {
            Add(polygons, GetObjectPolygon(obj, turned * Matrix4.Scale(new Vec3(1, -1, 1))));
            return polygons;
        }

        if (parsed.FindTile(obj.Gid)?.ProtoTile is not { Width: > 0, Height: > 0 } tile)
            return polygons;
        var fromImage = turned * ImageToObject(obj, tile);
        foreach (var shape in tile.Objects)
            Add(polygons, GetObjectPolygon(shape, fromImage * Matrix4.Translate(new Vec3(shape.X, shape.Y, 0))));
        return polygons;
    }

    /// <summary>Counts one use of a shape against the budget.</summary>
    public static void Pay(LoadBudget budget, Proto.Tiled.Object shape)
    {
        var points = (shape.Polyline ?? shape.Polygon)?.X.Count ?? EllipsePoints;
        budget.Spend("shapes", WorkPerPoint * points, points * 2 * sizeof(float));
    }

    private static void Add(List<TiledPoly> polygons, TiledPoly polygon)
    {
        if (polygon.Poly.Length > 0)
            polygons.Add(polygon);
    }

    /// <summary>From an image, counted down from its top, to the placed object, counted up from its foot.</summary>
    private static Matrix4 ImageToObject(Proto.Tiled.Object obj, Proto.Tiled.Tile tile)
    {
        float width = obj.Width,
            height = obj.Height;
        bool flippedX = (obj.Gid & ParsedMap.MirroredHorizontally) != 0,
            flippedY = (obj.Gid & ParsedMap.MirroredVertically) != 0;
        var corner = new Vec3(flippedX ? width : 0, flippedY ? 0 : height, 0);
        var scale = new Vec3(width / tile.Width * (flippedX ? -1 : 1), height / tile.Height * (flippedY ? 1 : -1), 1);
        return Matrix4.Translate(corner) * Matrix4.Scale(scale);
    }

    /// <summary>The points count from the object's upper left corner, downwards.</summary>
    private static TiledPoly GetObjectPolygon(Proto.Tiled.Object obj, in Matrix4 matrix)
    {
        var points =
            obj.Polyline is { } line ? PointsOf(line)
            : obj.Ellipse ? Ellipse(obj.Width, obj.Height)
            : obj.Polygon is { } polygon ? PointsOf(polygon)
            : [new(0, 0), new(obj.Width, 0), new(obj.Width, obj.Height), new(0, obj.Height)];
        for (var i = 0; i < points.Length; i++)
            points[i] = matrix.MultiplyPoint(points[i]);
        return new TiledPoly(obj.Name, obj.Type, obj.Polyline is null, points);
    }

    private static Vec2[] PointsOf(Proto.Tiled.Points points) => [.. points.X.Zip(points.Y, static (x, y) => new Vec2(x, y))];

    private static Vec2[] Ellipse(float width, float height)
    {
        var points = new Vec2[EllipsePoints];
        for (var i = 0; i < EllipsePoints; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / EllipsePoints);
            points[i] = new Vec2((1 + cos) * width / 2, (1 + sin) * height / 2);
        }
        return points;
    }
}
