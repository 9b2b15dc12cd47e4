using System.Runtime.InteropServices;

namespace LevelData;

/// <summary>Collects the vertices and triangles of many images for one mesh.</summary>
public sealed class MeshBuilder(int vertexCount, int triCount)
{
    public List<Vec3> Vertices { get; } = new(vertexCount);
    public List<Vec2> UV { get; } = new(vertexCount);
    public List<Color32> Colors { get; } = new(vertexCount);

    /// <summary>Three vertex indices each.</summary>
    public List<int> Triangles { get; } = new(triCount * 3);

    /// <summary>How long the list of triangles was each time a mesh was built.</summary>
    public List<int> SubMeshTriangleCount { get; } = new(8);

    /// <summary>An uploaded mesh is drawn fastest, but can no longer be read or joined with others.</summary>
    public Mesh Build(bool upload)
    {
        SubMeshTriangleCount.Add(Triangles.Count);
        var mesh = new Mesh();
        mesh.SetVertices(CollectionsMarshal.AsSpan(Vertices));
        mesh.SetUv(CollectionsMarshal.AsSpan(UV));
        mesh.SetColors(CollectionsMarshal.AsSpan(Colors));
        mesh.SetTriangles(CollectionsMarshal.AsSpan(Triangles));
        if (upload)
            mesh.Upload();
        return mesh;
    }
}
