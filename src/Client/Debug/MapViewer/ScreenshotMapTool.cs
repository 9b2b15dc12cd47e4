using LevelData;

public static class ScreenshotMapTool
{
    private const int MaxTextureSize = 4096;

    /// <summary>Renders a whole map as a JPEG, halving its size until it fits into a texture.</summary>
    public static byte[] ScreenshotMap(Map map, out int screenshotWidth, out int screenshotHeight, int pixelsPerTile)
    {
        map.Transform.Position = Vec3.Zero;
        screenshotWidth = (int)(map.renderSize.x * pixelsPerTile / Map.RenderTileSize);
        screenshotHeight = (int)(map.renderSize.y * pixelsPerTile / Map.RenderTileSize);
        while (Math.Max(screenshotWidth, screenshotHeight) > MaxTextureSize)
        {
            screenshotWidth /= 2;
            screenshotHeight /= 2;
        }
        return TextureTools.CompressSceneScreenshotAsJPG(screenshotWidth, screenshotHeight, map.renderSize.x, map.renderSize.y);
    }
}
