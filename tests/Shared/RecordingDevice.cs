/// <summary>A screen that keeps what it is given instead of showing it.</summary>
internal sealed class RecordingDevice : IRenderDevice
{
    /// <summary>
    /// Ramps, textures and meshes share this counter. It is raised before use, so ids start at 1
    /// and no two of them are equal.
    /// </summary>
    private int _lastId;

    /// <summary>Draw calls that the last frame asked for.</summary>
    public int Runs { get; private set; }
    /// <summary>
    /// Gathers the vertices of all lists drawn since the last BeginFrame, in drawing order. The
    /// list object stays the same and is emptied in place, so copy it to keep a frame.
    /// </summary>
    public List<Vertex> Corners { get; } = [];

    /// <summary>Sees each camera's list as it comes.</summary>
    public Action<DrawList>? Drawn { get; set; }

    public bool IsVisible => true;
    public Vec2i ScreenSize { get; set; } = new(540, 960);
    public int PageSize => 2048;
    public int PagesVersion { get; set; } = 1;
    public int Uploads { get; private set; }
    public bool IsFull { get; set; }
    public List<Region> Freed { get; } = [];
    public string Clipboard { get; set; } = "";

    /// <summary>
    /// Starts the engine with this device as its screen, so call it before creating anything that
    /// draws.
    /// </summary>
    public static RecordingDevice Start(int width = 540, int height = 960)
    {
        var device = new RecordingDevice { ScreenSize = new Vec2i(width, height) };
        EngineHost.Start(new SteppedClock(), new NoInput(), device, new FixedTextShaper(), new NoImageCodec(), new SilentOutput());
        return device;
    }

    public Region Upload(ReadOnlySpan<byte> pixels, int width, int height)
    {
        Uploads++;
        // Nothing is packed: each region gets the same position, and only its size follows the
        // request.
        return new Region(0, 0, 0, width, height);
    }

    /// <summary>
    /// Answers from IsFull alone, so a test can play a full atlas without filling one. Upload
    /// doesn't look at it.
    /// </summary>
    public bool HasRoom(int width, int height) => !IsFull;

    public void TrimPages() { }

    public void Free(in Region region) => Freed.Add(region);

    public int NewRamp(ReadOnlySpan<byte> colors) => ++_lastId;

    public void FreeRamp(int row) { }

    public int NewTexture(int width, int height, ReadOnlySpan<byte> pixels, bool smooth) => ++_lastId;

    public void ChangeTexture(int id, ReadOnlySpan<byte> pixels) { }

    public void FreeTexture(int id) { }

    public int NewMesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> triangles) => ++_lastId;

    public void FreeMesh(int id) { }

    public void BeginFrame()
    {
        // Uploads and Freed are not reset here; they count over the device's whole life.
        Runs = 0;
        Corners.Clear();
    }

    public void Draw(DrawList list)
    {
        Runs += list.RunCount;
        Corners.AddRange(list.Vertices);
        // Called after the totals are updated, so the callback finds its own list already counted
        // in Runs and Corners.
        Drawn?.Invoke(list);
    }

    /// <summary>
    /// Ignores the texture and returns zeros for the whole screen, 540 x 960 x 4 = 2,073,600 bytes
    /// at the default size.
    /// </summary>
    public byte[] Read(int texture) => new byte[ScreenSize.x * ScreenSize.y * 4];

    public void Present(int targetFrameRate) { }
}
