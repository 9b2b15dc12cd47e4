/*
 * Builds and refills the rectangle meshes of the drawers; a new one has no area until FillMesh
 * gives it corners.
 */
namespace Morrowen.DebugDraw;

/// <summary>Four-vertex rectangle meshes.</summary>
public static class Quad
{
    public static Mesh CreateQuadMesh()
    {
        var mesh = new Mesh { Name = "Morrowen Debug Quad" };
        FillMesh(mesh, 0, 0, 0, 0);
        return mesh;
    }

    public static void FillMesh(Mesh mesh, float x1, float y1, float x2, float y2) => FillMesh(mesh, x1, y1, x2, y2, Colors.White);

    /// <summary>(x1, y1) is the upper left corner.</summary>
    public static void FillMesh(Mesh mesh, float x1, float y1, float x2, float y2, Color32 color)
    {
        // From the lower left corner round to the upper left, with y pointing up; the triangles
        // and texture coordinates below rely on this order.
        mesh.SetVertices([new(x1, y2), new(x2, y2), new(x2, y1), new(x1, y1)]);
        mesh.SetTriangles([0, 2, 1, 0, 3, 2]);
        mesh.SetUv([new(0, 0), new(1, 0), new(1, 1), new(0, 1)]);
        mesh.SetColors([color, color, color, color]);
    }
}
