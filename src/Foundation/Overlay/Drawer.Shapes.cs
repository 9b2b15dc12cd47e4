/*
 * Reduces line shapes to strips of points for _lines, and rectangles to pooled meshes. The
 * overloads with separate coordinates build vectors and pass them on. TakeQuad files each
 * rectangle under its material, where Render draws it, ages it and returns it to the pool once it
 * expires.
 */
namespace Morrowen.DebugDraw;

public sealed partial class Drawer
{
    /// <summary>
    /// The radius is half a stroke: at (10, 10) with radius 3, both strokes run from 7 to 13.
    /// </summary>
    public void AddPlus(float timeout, Color color, float x, float y, float radius)
    {
        AddLine(timeout, color, x, y - radius, x, y + radius);
        AddLine(timeout, color, x - radius, y, x + radius, y);
    }

    /// <summary>
    /// The strokes are diagonals of a square with side 2 * radius, so they are about 1.41 times as
    /// long as those of AddPlus.
    /// </summary>
    public void AddCross(float timeout, Color color, float x, float y, float radius)
    {
        AddLine(timeout, color, x - radius, y - radius, x + radius, y + radius);
        AddLine(timeout, color, x + radius, y - radius, x - radius, y + radius);
    }

    public void AddTriangle(float timeout, Color color, Vec3 p1, Vec3 p2, Vec3 p3) => AddPolygon(timeout, color, new[] { p1, p2, p3 });

    public void AddTriangle(float timeout, Color color, float x1, float y1, float x2, float y2, float x3, float y3) =>
        AddTriangle(timeout, color, new Vec3(x1, y1), new Vec3(x2, y2), new Vec3(x3, y3));

    public void AddLine(float timeout, Color color, Vec3 p1, Vec3 p2) => AddPolyLine(timeout, color, new[] { p1, p2 });

    public void AddLine(float timeout, Color color, float x1, float y1, float x2, float y2) =>
        AddLine(timeout, color, new Vec3(x1, y1), new Vec3(x2, y2));

    public void AddPolyLine(float timeout, Color color, Vec2[] points) => _lines.AddLineStrip(timeout, color, false, points);

    public void AddPolyLine(float timeout, Color color, Vec3[] points) => _lines.AddLineStrip(timeout, color, false, points);

    public void AddPolygon(float timeout, Color color, Vec2[] points) => _lines.AddLineStrip(timeout, color, true, points);

    public void AddPolygon(float timeout, Color color, Vec3[] points) => _lines.AddLineStrip(timeout, color, true, points);

    /// <summary>The material is only borrowed; null draws plain white.</summary>
    public void AddQuad(float timeout, float x1, float y1, float x2, float y2, Material? material) =>
        Quad.FillMesh(TakeQuad(timeout, material), x1, y1, x2, y2);

    /// <summary>
    /// The colour goes into the mesh fill and not into a material, so rectangles of different
    /// colours share one group.
    /// </summary>
    public void AddQuad(float timeout, Color color, float x1, float y1, float x2, float y2) =>
        Quad.FillMesh(TakeQuad(timeout, null), x1, y1, x2, y2, color);

    /// <summary>
    /// The mesh stays with its pooled quad, which is reused after it expires, so callers fill it at
    /// once and do not keep it.
    /// </summary>
    private Mesh TakeQuad(float timeout, Material? material)
    {
        // Must come before the lookup, because a dictionary key cannot be null.
        material ??= _standardColorMaterial;
        var quad = _quadMeshPool.Take();
        quad.Setup(timeout, material);
        if (!_quadMeshDrawers.TryGetValue(material, out var group))
            _quadMeshDrawers[material] = group = [];
        group.Add(quad);
        return quad.Mesh;
    }
}
