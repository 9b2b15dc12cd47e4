namespace Brightoak.Engine;

/// <summary>A mesh whose parts live on the device.</summary>
internal sealed class GpuMesh(IRenderDevice device, int[] parts)
{
    public int Part(int index) => parts[index];

    /// <summary>None when nothing is ever drawn, or for lines, whose width depends on the camera.</summary>
    public static GpuMesh? Make(Mesh mesh, IRenderDevice device)
    {
        if (!device.IsVisible) return null;
        var vertices = new Vertex[mesh.VertexCount];
        for (var i = 0; i < vertices.Length; i++)
        {
            var uv = i < mesh.Uv.Length ? mesh.Uv[i] : default;
            vertices[i] = new Vertex
            {
                X = mesh.Vertices[i].x, Y = mesh.Vertices[i].y, U = uv.x, V = uv.y,
                Tint = i < mesh.Colors.Length ? Painter.Premultiply(mesh.Colors[i]) : uint.MaxValue,
            };
        }
        var parts = new int[mesh.PartCount];
        for (var i = 0; i < parts.Length; i++) parts[i] = device.NewMesh(vertices, mesh.Indices(i));
        return new GpuMesh(device, parts);
    }

    public void Free()
    {
        foreach (var part in parts) device.FreeMesh(part);
    }
}
