/// <summary>A device that is drawn on but shows nothing, and counts the images that it takes.</summary>
internal sealed class PageDevice : IRenderDevice
{
    public int Uploads { get; private set; }
    public int Quads { get; private set; }
    public List<Vertex> Vertices { get; } = [];
    public bool KeepsVertices { get; set; }

    public bool IsVisible => true;
    public Vec2i ScreenSize => new(540, 960);
    public int PageSize => 2048;
    public int PagesVersion { get; set; } = 1;
    public string Clipboard { get; set; } = "";

    /// <summary>
    /// The third argument is the counter after it has been raised, so the first region carries 1,
    /// the second 2, and no two uploads to one device get equal regions. The pixels are not looked
    /// at.
    /// </summary>
    public Region Upload(ReadOnlySpan<byte> pixels, int width, int height) => new(0, 0, ++Uploads, width, height);

    public void TrimPages() { }

    public void Free(in Region region) { }

    public int NewRamp(ReadOnlySpan<byte> colors) => 1;

    public void FreeRamp(int row) { }

    public int NewTexture(int width, int height, ReadOnlySpan<byte> pixels, bool smooth) => 1;

    public void ChangeTexture(int id, ReadOnlySpan<byte> pixels) { }

    public void FreeTexture(int id) { }

    public int NewMesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> triangles) => 1;

    public void FreeMesh(int id) { }

    public void BeginFrame() { }

    public void Draw(DrawList list)
    {
        // Assigned and not added up, so it tells of the last list drawn alone. A quad has four
        // corners: 20 vertices count as 5 quads.
        Quads = list.VertexCount / 4;
        if (!KeepsVertices)
            return;
        // Emptied first, so that the list holds the vertices of one draw and not of several
        // frames.
        Vertices.Clear();
        Vertices.AddRange(list.Vertices);
    }

    public byte[] Read(int texture) => [];

    public void Present(int targetFrameRate) { }
}
