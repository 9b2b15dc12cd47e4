public static class TextureTools
{
    private const int JpegQuality = 85;

    /// <summary>The size of a pixel in a texture format, which is given by its number; -1 for unused formats.</summary>
    public static int BitsPerPixel(int format) =>
        format switch
        {
            30 or 31 => 2,
            10 or 32 or 33 or 34 or 45 or 46 => 4,
            1 or 12 or 29 or 47 or 63 => 8,
            2 or 7 or 9 or 13 or 62 => 16,
            3 => 24,
            4 or 5 or 14 => 32,
            _ => -1,
        };

    /// <summary>A JPEG of the world from its origin up to the given size.</summary>
    public static byte[] CompressSceneScreenshotAsJPG(int texWidth, int texHeight, float camWidth, float camHeight)
    {
        var target = Texture.ForCamera(texWidth, texHeight);
        var eye = New("camera");
        try
        {
            eye.Transform.Position = new Vec3(camWidth / 2, camHeight / 2, -1000);
            var camera = eye.Add<Camera>();
            camera.OrthoSize = camHeight / 2;
            camera.Near = 0.3f;
            camera.Far = 2000;
            camera.Clear = Color.Magenta;
            camera.Target = target;
            camera.Render();
            return target.EncodeJpeg(JpegQuality);
        }
        finally
        {
            DestroyNow(eye);
            DestroyNow(target);
        }
    }
}
