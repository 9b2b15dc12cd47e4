namespace Brightoak.Engine;

/// <summary>A picture. Without a display it has a size and a source; pixels are made when it is first drawn.</summary>
public class Texture : Asset
{
    public Texture(int width, int height) => (Width, Height) = (width, height);

    public int Width { get; }
    public int Height { get; }
}
