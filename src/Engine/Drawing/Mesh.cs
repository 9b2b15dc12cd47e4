/*
 * Holds geometry in arrays that callers fill through the setters, until Upload passes it to the
 * graphics device. The setters go through Write, which refuses a closed mesh, copies the data and
 * raises Version. Indices are kept by part, and a part is either triangles or lines. After Upload
 * the arrays are emptied and the counts, the bounds and OnGpu remain, but a mesh with lines keeps
 * its arrays and gets no GpuMesh.
 */
namespace Brightoak.Engine;

/// <summary>Triangles or lines with texture coordinates and colours, in sub-meshes that may differ in material.</summary>
public sealed class Mesh : Asset
{
    private readonly List<Part> _parts = [];
    private Vec3[] _vertices = [];
    private Vec2[] _uv = [];
    private Color32[] _colors = [];

    /// <summary>
    /// The count is taken when a part is constructed. A with expression copies it, so replacing
    /// Indices that way leaves it as it was.
    /// </summary>
    internal readonly record struct Part(int[] Indices, bool IsLines)
    {
        /// <summary>Outlasts the upload, which drops the indices.</summary>
        public int IndexCount { get; } = Indices.Length;
    }

    /// <summary>False once the data has gone to the graphics device.</summary>
    public bool IsReadable { get; private set; } = true;
    public int VertexCount { get; private set; }
    public int PartCount => _parts.Count;
    public int IndexCount => _parts.Sum(static part => part.IndexCount);

    /// <summary>The bounding box.</summary>
    public (Vec3 Min, Vec3 Max) Bounds { get; private set; }

    public ReadOnlySpan<Vec3> Vertices => _vertices;

    /// <summary>Fractions of the texture from its lower left.</summary>
    public ReadOnlySpan<Vec2> Uv => _uv;
    public ReadOnlySpan<Color32> Colors => _colors;

    /// <summary>
    /// Raised by Write and Clear, but not by Upload, which leaves the geometry the same.
    /// </summary>
    internal int Version { get; private set; }
    internal GpuMesh? OnGpu { get; private set; }

    public ReadOnlySpan<int> Indices(int part = 0) => _parts[part].Indices;

    internal Part PartAt(int index) => _parts[index];

    /// <summary>Sets the vertices and recomputes the bounds.</summary>
    public void SetVertices(ReadOnlySpan<Vec3> vertices)
    {
        Write(vertices, ref _vertices);
        VertexCount = vertices.Length;
        RecalculateBounds();
    }

    public void SetUv(ReadOnlySpan<Vec2> uv) => Write(uv, ref _uv);

    public void SetColors(ReadOnlySpan<Color32> colors) => Write(colors, ref _colors);

    public void SetTriangles(ReadOnlySpan<int> indices, int part = 0) => SetPart(indices, part, false);

    /// <summary>Pairs of vertices, each drawn as a line one pixel wide.</summary>
    public void SetLines(ReadOnlySpan<int> indices, int part = 0) => SetPart(indices, part, true);

    public void Clear()
    {
        RequireReadable();
        _vertices = [];
        _uv = [];
        _colors = [];
        VertexCount = 0;
        Bounds = default;
        _parts.Clear();
        Version++;
    }

    public void RecalculateBounds()
    {
        RequireReadable();
        if (_vertices.Length == 0)
        {
            Bounds = default;
            return;
        }
        // Starting from the first vertex instead of zero keeps the origin out of the box when no
        // vertex reaches it.
        Vec3 min = _vertices[0],
            max = min;
        foreach (var v in _vertices)
        {
            min = new Vec3(MathF.Min(min.x, v.x), MathF.Min(min.y, v.y), MathF.Min(min.z, v.z));
            max = new Vec3(MathF.Max(max.x, v.x), MathF.Max(max.y, v.y), MathF.Max(max.z, v.z));
        }
        Bounds = (min, max);
    }

    /// <summary>Uploads the data to the GPU, where it is drawn fastest but can no longer be read or changed.</summary>
    public void Upload()
    {
        RequireReadable();
        // Set before the check for lines, so a mesh with lines is closed to changes too, although
        // its arrays stay for the painter.
        IsReadable = false;
        if (_parts.Exists(static part => part.IsLines))
            return; // their width depends on the camera
        // This needs the filled arrays, so it has to come before they are emptied.
        OnGpu = GpuMesh.Make(this, EngineHost.Device);
        _vertices = [];
        _uv = [];
        _colors = [];
        for (var i = 0; i < _parts.Count; i++)
            _parts[i] = _parts[i] with { Indices = [] };
    }

    /// <summary>Combines meshes into one, with a sub-mesh for each.</summary>
    public static Mesh Combine(ReadOnlySpan<Mesh> meshes)
    {
        var all = new Mesh();
        List<Vec3> vertices = [];
        List<Vec2> uv = [];
        List<Color32> colors = [];
        foreach (var mesh in meshes)
        {
            mesh.RequireReadable();
            // Indices count within their own mesh, so they are moved by the vertices gathered so
            // far: after a mesh of 4 vertices, index 0 becomes 4.
            var first = vertices.Count;
            vertices.AddRange(mesh._vertices);
            for (var i = 0; i < mesh.VertexCount; i++)
            {
                // Gaps are filled with zero coordinates and white, or the entries of later meshes
                // would slide onto the wrong vertices.
                uv.Add(i < mesh._uv.Length ? mesh._uv[i] : default);
                colors.Add(i < mesh._colors.Length ? mesh._colors[i] : new Color32(255, 255, 255));
            }
            foreach (var part in mesh._parts)
                all._parts.Add(part with { Indices = Array.ConvertAll(part.Indices, i => i + first) });
        }
        all.SetVertices([.. vertices]);
        all.SetUv([.. uv]);
        all.SetColors([.. colors]);
        return all;
    }

    /// <summary>
    /// Doesn't call RequireReadable, unlike Clear, because an uploaded mesh must be destroyable
    /// too.
    /// </summary>
    protected override void OnDestroyed()
    {
        OnGpu?.Free();
        OnGpu = null;
        IsReadable = false;
        _vertices = [];
        _uv = [];
        _colors = [];
        VertexCount = 0;
        _parts.Clear();
    }

    private void SetPart(ReadOnlySpan<int> indices, int part, bool lines)
    {
        // Checked before the loop, so that a closed mesh gains no empty parts. Skipped part
        // numbers are filled with empty triangle parts.
        RequireReadable();
        while (_parts.Count <= part)
            _parts.Add(new Part([], false));
        var kept = _parts[part].Indices;
        Write(indices, ref kept);
        _parts[part] = new Part(kept, lines);
    }

    private void Write<T>(ReadOnlySpan<T> from, ref T[] to)
    {
        RequireReadable();
        // With an equal length the array is reused, so spans handed out earlier show the new
        // values; otherwise they keep showing the old array.
        if (to.Length != from.Length)
            to = new T[from.Length];
        from.CopyTo(to);
        Version++;
    }

    private void RequireReadable()
    {
        if (!IsReadable)
            throw new InvalidOperationException(
                $"the mesh \"{Name}\" has gone to the graphics device and can no longer be read or changed"
            );
    }
}
