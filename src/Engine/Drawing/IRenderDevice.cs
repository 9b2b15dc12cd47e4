namespace Brightoak.Engine;

/// <summary>Draws finished draw lists and shows them. The headless form accepts every call.</summary>
public interface IRenderDevice
{
    /// <summary>False in a headless run, where nothing is painted at all.</summary>
    bool IsVisible { get; }

    /// <summary>The screen's size in pixels: the part of the window that the game may use.</summary>
    Vec2i ScreenSize { get; }

    /// <summary>Width and height of the shared pages that hold sprites and glyphs.</summary>
    int PageSize { get; }

    /// <summary>Changes when the pages are cleared, which invalidates all earlier regions.</summary>
    int PagesVersion { get; }

    /// <summary>The graphics card, its vendor and the graphics API, for bug reports.</summary>
    string Description => "none";

    /// <summary>0 if the driver doesn't tell.</summary>
    int VideoMemoryMb => 0;

    string Clipboard { get; set; }

    /// <summary>
    /// Copies premultiplied pixels, top row first, to a free region of the pages. While the pages are full the region is empty; they are
    /// cleared at the next frame.
    /// </summary>
    Region Upload(ReadOnlySpan<byte> pixels, int width, int height);
    void Free(in Region region);

    /// <summary>Whether an upload of this size fits without more memory.</summary>
    bool HasRoom(int width, int height) => true;

    /// <summary>Uploads a colour ramp of 256 entries and returns its row for vertices; 0 if there is no room.</summary>
    int NewRamp(ReadOnlySpan<byte> colors);
    void FreeRamp(int row);

    /// <summary>
    /// Empties the shared pages at the next frame if much has piled up on them. What is still shown is uploaded again, which may take
    /// longer than a frame: call it between scenes.
    /// </summary>
    void TrimPages();

    /// <summary>Creates a separate texture, which costs a draw call; without pixels, a render target.</summary>
    int NewTexture(int width, int height, ReadOnlySpan<byte> pixels, bool smooth);
    void ChangeTexture(int id, ReadOnlySpan<byte> pixels);
    void FreeTexture(int id);

    int NewMesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> triangles);
    void FreeMesh(int id);

    /// <summary>Clears the whole window.</summary>
    void BeginFrame();
    void Draw(DrawList list);

    /// <summary>Reads what is drawn so far, top row first: of a texture, or with 0 of the screen.</summary>
    byte[] Read(int texture);

    /// <summary>Shows the finished frame and waits as long as the frame rate asks.</summary>
    void Present(int targetFrameRate);
}
