/// <summary>A screen of 2000 x 2000 units around the origin that keeps the lines drawn on it and nothing else.</summary>
internal sealed class LineScreen : IRenderDevice
{
    public List<(Vec2 From, Vec2 To)> Lines { get; } = [];

    public bool IsVisible => true;
    /// <summary>
    /// Middle subtracts half of this size, so the two have to change together.
    /// </summary>
    public Vec2i ScreenSize => new(2000, 2000);
    public int PageSize => 64;
    public int PagesVersion => 1;
    public string Clipboard { get; set; } = "";

    /// <summary>Draws a frame and returns its lines, rounded to hundredths.</summary>
    public (Vec2 From, Vec2 To)[] Capture(Action draw)
    {
        // Lines left from an earlier frame would otherwise be counted again.
        Lines.Clear();
        draw();
        EngineHost.Step();
        // The result is a copy, so an earlier capture survives the clearing done by the next and
        // the two can be compared.
        return [.. Lines];
    }

    public void Draw(DrawList list)
    {
        // Each line arrives as a quad of four vertices. Corners 0 and 3 lie at its start, 1 and 2
        // at its end, so the middle of each pair gives back the end point without the line's
        // thickness.
        for (var i = 0; i < list.VertexCount; i += 4)
            Lines.Add((Middle(list, i, i + 3), Middle(list, i + 1, i + 2)));
    }

    public Region Upload(ReadOnlySpan<byte> pixels, int width, int height) => new(0, 0, 0, width, height);

    public byte[] Read(int texture) => [];

    public int NewRamp(ReadOnlySpan<byte> colors) => 1;

    public int NewTexture(int width, int height, ReadOnlySpan<byte> pixels, bool smooth) => 1;

    public int NewMesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> triangles) => 1;

    public void TrimPages() { }

    public void Free(in Region region) { }

    public void FreeRamp(int row) { }

    public void ChangeTexture(int id, ReadOnlySpan<byte> pixels) { }

    public void FreeTexture(int id) { }

    public void FreeMesh(int id) { }

    public void BeginFrame() { }

    public void Present(int targetFrameRate) { }

    private static Vec2 Middle(DrawList list, int a, int b)
    {
        Vertex p = list.Vertices[a],
            q = list.Vertices[b];
        // Screen positions start at a corner, so 1000 is taken off to put the origin in the
        // centre: corners at 1002 and 1004 give 3. Rounding lets tests compare for equality
        // despite float error.
        return new Vec2(MathF.Round((p.X + q.X) / 2 - 1000, 2), MathF.Round((p.Y + q.Y) / 2 - 1000, 2));
    }
}
