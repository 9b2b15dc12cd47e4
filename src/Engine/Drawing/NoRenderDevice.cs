/*
 * Answers the engine's calls to a graphics device without drawing or storing anything. Calls that
 * must return something give fixed or blank values, and those that free or present do nothing, so
 * callers need no special case.
 */
namespace Brightoak.Engine;

/// <summary>The headless render device.</summary>
public sealed class NoRenderDevice(int width = 540, int height = 960) : IRenderDevice
{
    /// <summary>Can be set to make the engine build its draw lists anyway, for benchmarks.</summary>
    public bool IsVisible { get; init; }
    public Vec2i ScreenSize { get; set; } = new(width, height);
    public int PageSize => 2048;
    public int PagesVersion => 1;

    public void TrimPages() { }

    public string Clipboard { get; set; } = "";

    public Region Upload(ReadOnlySpan<byte> pixels, int width, int height) => new(0, 0, 0, width, height);

    public void Free(in Region region) { }

    /// <summary>
    /// Ramps, textures and meshes all get the number 1, so it can't tell one resource from another.
    /// </summary>
    public int NewRamp(ReadOnlySpan<byte> colors) => 1;

    public void FreeRamp(int row) { }

    public int NewTexture(int width, int height, ReadOnlySpan<byte> pixels, bool smooth) => 1;

    public void ChangeTexture(int id, ReadOnlySpan<byte> pixels) { }

    public void FreeTexture(int id) { }

    public int NewMesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> triangles) => 1;

    public void FreeMesh(int id) { }

    public void BeginFrame() { }

    public void Draw(DrawList list) { }

    /// <summary>
    /// Four zero bytes for each pixel of the screen, whichever texture is asked for: 540 by 960
    /// gives 2,073,600.
    /// </summary>
    public byte[] Read(int texture) => new byte[ScreenSize.x * ScreenSize.y * 4];

    public void Present(int targetFrameRate) { }
}
