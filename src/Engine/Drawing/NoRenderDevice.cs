namespace Brightoak.Engine;

/// <summary>A screen that nobody sees.</summary>
public sealed class NoRenderDevice(int width = 540, int height = 960) : IRenderDevice
{
    public Vec2i ScreenSize { get; set; } = new(width, height);

    public Region Upload(ReadOnlySpan<byte> pixels, int width, int height) => new(0, 0, 0, width, height);

    public void Present(int targetFrameRate)
    {
    }
}
