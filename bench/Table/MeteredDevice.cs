/*
 * Stands between the engine and a render device to separate the driver's cost from the game's.
 * BeginFrame, Draw and Present add what they use to Spent, and MeteredGame.Step subtracts the
 * growth of Spent from the cost of the whole step. Uploads, textures and meshes are forwarded
 * untimed and so stay in the game's share.
 */
namespace Brightoak.Bench;

/// <summary>Passes everything on to a device and adds up what drawing and showing frames costs there. Uploads count as the game's work.</summary>
internal sealed class MeteredDevice(IRenderDevice device) : IRenderDevice
{
    /// <summary>
    /// Only grows and is never reset, so a reader has to take the difference between two readings.
    /// </summary>
    public Cost Spent { get; private set; }

    /// <summary>Finished draw lists are dropped and no frame waits for its turn. Sprites are still uploaded.</summary>
    public bool Hurries { get; set; }

    /// <summary>
    /// Answered here without asking the wrapped device.
    /// </summary>
    public bool IsVisible => true;
    public Vec2i ScreenSize => device.ScreenSize;
    public int PageSize => device.PageSize;
    public int PagesVersion => device.PagesVersion;
    /// <summary>
    /// Kept in this object, so a run does not touch the device's clipboard.
    /// </summary>
    public string Clipboard { get; set; } = "";

    public void BeginFrame()
    {
        // Passed on even when Hurries is set, unlike Draw and Present.
        var start = Cost.Now;
        device.BeginFrame();
        Spent += Cost.Now - start;
    }

    public void Draw(DrawList list)
    {
        if (Hurries)
            return;
        var start = Cost.Now;
        device.Draw(list);
        Spent += Cost.Now - start;
    }

    public void Present(int targetFrameRate)
    {
        // Skipping the call skips its wait for the frame rate as well, and Spent does not grow.
        if (Hurries)
            return;
        var start = Cost.Now;
        device.Present(targetFrameRate);
        Spent += Cost.Now - start;
    }

    public Region Upload(ReadOnlySpan<byte> pixels, int width, int height) => device.Upload(pixels, width, height);

    public void Free(in Region region) => device.Free(region);

    public int NewRamp(ReadOnlySpan<byte> colors) => device.NewRamp(colors);

    public void FreeRamp(int row) => device.FreeRamp(row);

    public void TrimPages() => device.TrimPages();

    public bool HasRoom(int width, int height) => device.HasRoom(width, height);

    public int NewTexture(int width, int height, ReadOnlySpan<byte> pixels, bool smooth) =>
        device.NewTexture(width, height, pixels, smooth);

    public void ChangeTexture(int id, ReadOnlySpan<byte> pixels) => device.ChangeTexture(id, pixels);

    public void FreeTexture(int id) => device.FreeTexture(id);

    public int NewMesh(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> triangles) => device.NewMesh(vertices, triangles);

    public void FreeMesh(int id) => device.FreeMesh(id);

    public byte[] Read(int texture) => device.Read(texture);
}
