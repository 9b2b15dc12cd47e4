/*
 * Picks random points on a mesh, with triangles weighted by area. Measure stores running sums of
 * the areas, and PickOnMesh searches them for a random amount, then picks a point inside the
 * triangle found. The sums are kept until the mesh or its version changes.
 */
namespace Brightoak.Engine;

/// <summary>Spawning on the triangles of a mesh.</summary>
public sealed partial class ParticleEmitter
{
    private (Mesh? Mesh, int Version) _measured;
    private float[] _areas = [];

    public Mesh? ShapeMesh { get; set; }

    /// <summary>Larger triangles get more particles.</summary>
    private Vec2 PickOnMesh(Mesh mesh)
    {
        if (mesh.PartCount == 0 || !mesh.IsReadable)
            return Vec2.Zero;
        ReadOnlySpan<Vec3> points = mesh.Vertices;
        var corners = mesh.Indices();
        if (corners.Length < 3)
            return Vec2.Zero;
        if (_measured != (mesh, mesh.Version))
            Measure(mesh);

        // A miss returns the complement of the next larger sum's index. With sums 2 and 6, a draw
        // of 3 gives ~1 and so the second triangle.
        var found = Array.BinarySearch(_areas, Rng.Value() * _areas[^1]);
        var at = Math.Min(found < 0 ? ~found : found, _areas.Length - 1) * 3;
        Vec2 a = points[corners[at]],
            b = points[corners[at + 1]],
            c = points[corners[at + 2]];
        float u = Rng.Value(),
            v = Rng.Value();
        // Folds the far half of the parallelogram back into the triangle, keeping the spread even:
        // (0.8, 0.6) becomes (0.2, 0.4).
        if (u + v > 1)
        {
            u = 1 - u;
            v = 1 - v;
        }
        return a + (b - a) * u + (c - a) * v;
    }

    private void Measure(Mesh mesh)
    {
        ReadOnlySpan<Vec3> points = mesh.Vertices;
        var corners = mesh.Indices();
        _areas = new float[corners.Length / 3];
        var sum = 0f;
        for (var i = 0; i < _areas.Length; i++)
        {
            Vec2 a = points[corners[i * 3]],
                ab = (Vec2)points[corners[i * 3 + 1]] - a,
                ac = (Vec2)points[corners[i * 3 + 2]] - a;
            // This is twice the area, which does no harm as only proportions count.
            _areas[i] = sum += MathF.Abs(ab.x * ac.y - ab.y * ac.x);
        }
        _measured = (mesh, mesh.Version);
    }
}
