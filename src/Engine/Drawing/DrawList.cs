namespace Brightoak.Engine;

/// <summary>All that one camera shows, in the order in which it is drawn. The arrays are reused from frame to frame.</summary>
public sealed class DrawList
{
    /// <summary>One draw call: indices that share texture and blend mode, or one GPU mesh.</summary>
    public record struct Run(int Texture, Blend Blend, int FirstIndex, int IndexCount, int Mesh);

    /// <summary>The transform and material parameters of a GPU mesh.</summary>
    public struct MeshPlace
    {
        /// <summary>The device's id of the mesh.</summary>
        public int Id;

        /// <summary>From the mesh's units to pixels: x = XX * x + XY * y + X0.</summary>
        public float XX,
            XY,
            X0,
            YX,
            YY,
            Y0;

        /// <summary>From fractions of the texture to fractions of its page: u = U0 + U * u.</summary>
        public float U0,
            V0,
            U,
            V;
        public Color Tint;
        public byte Page,
            Kind;
    }

    private Vertex[] _vertices = new Vertex[4096];
    private uint[] _indices = new uint[6144];
    private Run[] _runs = new Run[16];
    private MeshPlace[] _meshes = new MeshPlace[16];

    /// <summary>The device's id of the target texture, 0 for the screen.</summary>
    public int Target { get; internal set; }

    /// <summary>The camera's area in pixels from the lower left.</summary>
    public int Left { get; internal set; }
    public int Bottom { get; internal set; }
    public int Width { get; internal set; }
    public int Height { get; internal set; }
    public Color? Clear { get; internal set; }

    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }
    public int RunCount { get; private set; }
    public int MeshCount { get; private set; }

    public ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, VertexCount);
    public ReadOnlySpan<uint> Indices => _indices.AsSpan(0, IndexCount);
    public ReadOnlySpan<Run> Runs => _runs.AsSpan(0, RunCount);

    /// <summary>The meshes that runs refer to by <see cref="Run.Mesh"/>, counted from 1.</summary>
    public ReadOnlySpan<MeshPlace> Meshes => _meshes.AsSpan(0, MeshCount);

    internal void Restart()
    {
        VertexCount = 0;
        IndexCount = 0;
        RunCount = 0;
        MeshCount = 0;
    }

    /// <summary>Makes sure that what follows is drawn with this texture and blending.</summary>
    internal void Use(int texture, Blend blend)
    {
        if (RunCount > 0 && _runs[RunCount - 1] is var last && last.Texture == texture && last.Blend == blend && last.Mesh == 0)
            return;
        AddRun(new Run(texture, blend, IndexCount, 0, 0));
    }

    /// <summary>Reserves a quad's four vertices; the caller must write them all.</summary>
    internal Span<Vertex> AddQuad()
    {
        var corners = Add(4, 6, out var index, out var first);
        index[5] = first + 3;
        index[0] = first;
        index[1] = first + 1;
        index[2] = first + 2;
        index[3] = first;
        index[4] = first + 2;
        return corners;
    }

    /// <summary>Reserves vertices and indices; the indices count from <paramref name="first"/>.</summary>
    internal Span<Vertex> Add(int vertices, int indices, out Span<uint> index, out uint first)
    {
        if (VertexCount + vertices > _vertices.Length)
            Array.Resize(ref _vertices, Math.Max(_vertices.Length * 2, VertexCount + vertices));
        if (IndexCount + indices > _indices.Length)
            Array.Resize(ref _indices, Math.Max(_indices.Length * 2, IndexCount + indices));
        first = (uint)VertexCount;
        index = _indices.AsSpan(IndexCount, indices);
        var corners = _vertices.AsSpan(VertexCount, vertices);
        VertexCount += vertices;
        IndexCount += indices;
        _runs[RunCount - 1].IndexCount += indices;
        return corners;
    }

    internal void AddMesh(int texture, Blend blend, in MeshPlace place)
    {
        if (MeshCount == _meshes.Length)
            Array.Resize(ref _meshes, MeshCount * 2);
        _meshes[MeshCount++] = place;
        AddRun(new Run(texture, blend, 0, 0, MeshCount));
    }

    private void AddRun(Run run)
    {
        if (RunCount == _runs.Length)
            Array.Resize(ref _runs, RunCount * 2);
        _runs[RunCount++] = run;
    }
}
