namespace Brightoak.Engine;

/// <summary>Draws finished draw lists and shows them. The headless form accepts every call.</summary>
public interface IRenderDevice
{
    /// <summary>The screen's size in pixels: the part of the window that the game may use.</summary>
    Vec2i ScreenSize { get; }

    /// <summary>Copies premultiplied pixels, upper row first, to a free place on the pages.</summary>
    Region Upload(ReadOnlySpan<byte> pixels, int width, int height);

    /// <summary>Shows the finished frame and waits as long as the frame rate asks.</summary>
    void Present(int targetFrameRate);
}
