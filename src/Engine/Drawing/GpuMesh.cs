namespace Brightoak.Engine;

/// <summary>A mesh whose sub-meshes have been uploaded to the GPU.</summary>
internal sealed class GpuMesh(IRenderDevice device, int[] parts)
{
    public IRenderDevice Device => device;

    public int Part(int index) => parts[index];

    /// <summary>Null in a headless run.</summary>
    public static GpuMesh? Make(Mesh mesh, IRenderDevice device)
    {
        if (!device.IsVisible)
            return null;
        var vertices = new Vertex[mesh.VertexCount];
        for (var i = 0; i < vertices.Length; i++)
        {
            var uv = i < mesh.Uv.Length ? mesh.Uv[i] : default;
            vertices[i] = new Vertex
            {
                X = mesh.Vertices[i].x,
                Y = mesh.Vertices[i].y,
                U = uv.x,
                V = uv.y,
                Tint = i < mesh.Colors.Length ? Painter.Premultiply(mesh.Colors[i]) : uint.MaxValue,
            };
        }
        var parts = new int[mesh.PartCount];
        for (var i = 0; i < parts.Length; i++)
            parts[i] = Send(device, vertices, [.. mesh.Indices(i)]);
        return new GpuMesh(device, parts);
    }

    public void Free()
    {
        foreach (var part in parts)
            device.FreeMesh(part);
    }

    /// <summary>Each sub-mesh uploads only the vertex range that it uses.</summary>
    private static int Send(IRenderDevice device, ReadOnlySpan<Vertex> vertices, int[] indices)
    {
        if (indices.Length == 0)
            return device.NewMesh([], []);
        int first = indices.Min(),
            last = indices.Max();
        for (var i = 0; i < indices.Length; i++)
            indices[i] -= first;
        return device.NewMesh(vertices[first..(last + 1)], indices);
    }
}
