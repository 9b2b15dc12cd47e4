namespace Brightoak.Engine;

/// <summary>A part of a texture, ready to be shown.</summary>
public sealed class Sprite : Asset
{
    private Vec2[]? _vertices,
        _uv;
    private ushort[]? _triangles;

    public required Texture Texture { get; init; }

    /// <summary>Whether destroying the sprite destroys the texture too.</summary>
    public bool OwnsTexture { get; init; }

    /// <summary>In texels from the texture's lower left.</summary>
    public Rect Rect { get; init; }

    /// <summary>The point that is drawn at the object's position, as fractions of the rectangle.</summary>
    public Vec2 Pivot { get; init; } = new(0.5f, 0.5f);
    public float PixelsPerUnit { get; init; } = 1;

    /// <summary>Texels at the edges that keep their size when the sprite is stretched.</summary>
    public Border Border { get; init; }

    /// <summary>The outline in units from the pivot: tighter than the rectangle where one was given, else its corners.</summary>
    public Vec2[] Vertices
    {
        get => _vertices ??= Corners(Bounds);
        init => _vertices = value;
    }

    /// <summary>The outline as fractions of the texture from its lower left.</summary>
    public Vec2[] Uv
    {
        get => _uv ??= Corners(UvRect);
        init => _uv = value;
    }

    public ushort[] Triangles
    {
        get => _triangles ??= [0, 1, 2, 0, 2, 3];
        init
        {
            _triangles = value;
            HasOutline = value.Length > 0;
        }
    }

    /// <summary>Whether the sprite brings an outline tighter than its rectangle.</summary>
    public bool HasOutline { get; private init; }

    /// <summary>The rectangle in units from the pivot.</summary>
    public Rect Bounds
    {
        get
        {
            var size = Rect.Size / PixelsPerUnit;
            return new Rect(size * -Pivot, size);
        }
    }

    /// <summary>The rectangle as fractions of the texture.</summary>
    public Rect UvRect => new(Rect.x / Texture.Width, Rect.y / Texture.Height, Rect.width / Texture.Width, Rect.height / Texture.Height);

    public static Sprite Of(Texture texture) =>
        new()
        {
            Name = texture.Name,
            Texture = texture,
            Rect = new Rect(0, 0, texture.Width, texture.Height),
        };

    /// <summary>The same part of the same texture as a sprite of its own.</summary>
    public Sprite Copy(string name) =>
        new()
        {
            Name = name,
            Texture = Texture,
            Rect = Rect,
            Pivot = Pivot,
            PixelsPerUnit = PixelsPerUnit,
            Border = Border,
            _vertices = _vertices,
            _uv = _uv,
            _triangles = _triangles,
            HasOutline = HasOutline,
        };

    protected override void OnDestroyed()
    {
        if (OwnsTexture)
            DestroyNow(Texture);
    }

    private static Vec2[] Corners(Rect r) => [r.Min, new(r.xMin, r.yMax), r.Max, new(r.xMax, r.yMin)];
}
