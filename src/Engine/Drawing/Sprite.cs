namespace Brightoak.Engine;

/// <summary>A part of a texture, ready to be shown.</summary>
public sealed class Sprite : Asset
{
    public required Texture Texture { get; init; }

    /// <summary>In texels from the texture's lower left.</summary>
    public Rect Rect { get; init; }

    /// <summary>The point that stands on the object's place, as fractions of the rectangle.</summary>
    public Vec2 Pivot { get; init; } = new(0.5f, 0.5f);
    public float PixelsPerUnit { get; init; } = 1;

    /// <summary>Texels at the edges that keep their size when the picture is stretched.</summary>
    public Border Border { get; init; }

    /// <summary>An outline tighter than the rectangle; empty for the plain rectangle.</summary>
    public Vec2[] Vertices { get; init; } = [];
    public Vec2[] Uv { get; init; } = [];
    public ushort[] Triangles { get; init; } = [];

    public static Sprite Of(Texture texture) =>
        new() { Name = texture.Name, Texture = texture, Rect = new Rect(0, 0, texture.Width, texture.Height) };
}
