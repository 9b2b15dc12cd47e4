namespace Brightoak.Engine;

/// <summary>A sprite on a canvas, or a plain area without one.</summary>
public partial class UiImage : UiGraphic, ILayoutElement
{
    private Sprite? _sprite;
    private ImageType _type;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (_sprite == value)
                return;
            _sprite = value;
            PreferredSizeChanged();
        }
    }

    public ImageType Type
    {
        get => _type;
        set
        {
            if (_type == value)
                return;
            _type = value;
            PreferredSizeChanged();
        }
    }

    public FillKind FillKind { get; set; } = FillKind.Radial360;
    public FillOrigin FillOrigin { get; set; }
    public bool FillsClockwise { get; set; } = true;

    /// <summary>The part that a filled image shows, from 0 to 1.</summary>
    public float Fill
    {
        get;
        set => field = Math.Clamp(value, 0f, 1f);
    } = 1;

    /// <summary>Whether a simple or filled image keeps its aspect ratio and leaves a part of the rectangle free.</summary>
    public bool PreserveAspect { get; set; }

    /// <summary>Whether a simple image is drawn with the sprite's own outline.</summary>
    public bool UseSpriteMesh { get; set; }

    /// <summary>The sprite's own size in units.</summary>
    public Vec2 NativeSize => Exists(_sprite) ? _sprite.Rect.Size / _sprite.PixelsPerUnit : Vec2.Zero;

    float ILayoutElement.PreferredWidth => Preferred.x;
    float ILayoutElement.PreferredHeight => Preferred.y;

    private Vec2 Preferred =>
        !Exists(_sprite) || _type is (ImageType.Simple or ImageType.Filled)
            ? NativeSize
            : new Vec2(_sprite.Border.Left + _sprite.Border.Right, _sprite.Border.Bottom + _sprite.Border.Top) / _sprite.PixelsPerUnit;

    /// <summary>Gives the rectangle the sprite's size.</summary>
    public void SetNativeSize()
    {
        if (!Exists(_sprite))
            return;
        Rect.AnchorMax = Rect.AnchorMin;
        Rect.SizeDelta = NativeSize;
    }

    protected internal override void Paint(Painter painter, Color tint)
    {
        var place = Rect.Rect;
        if (place.width <= 0 || place.height <= 0 || !painter.IsInView(place))
            return;
        if (PreserveAspect && Exists(_sprite) && _type is (ImageType.Simple or ImageType.Filled))
            place = Fitted(place, _sprite.Rect.Size, Rect.Pivot);

        if (_type == ImageType.Filled)
            PaintFilled(painter, place, tint);
        else if (!Exists(_sprite))
            painter.Quad(null, place, default, tint);
        else if (_type == ImageType.Sliced)
            painter.Sliced(_sprite, place, 1 / _sprite.PixelsPerUnit, tint);
        else if (_type == ImageType.Tiled)
            painter.Tiled(_sprite, place, 1 / _sprite.PixelsPerUnit, tint);
        else if (UseSpriteMesh)
            painter.Shape(_sprite, place, tint);
        else
            painter.DrawSprite(_sprite, place, tint);
    }

    protected internal override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        var other = (UiImage)source;
        Sprite = other.Sprite;
        Type = other.Type;
        PreserveAspect = other.PreserveAspect;
        UseSpriteMesh = other.UseSpriteMesh;
        Fill = other.Fill;
        FillKind = other.FillKind;
        FillOrigin = other.FillOrigin;
        FillsClockwise = other.FillsClockwise;
    }

    /// <summary>Fits an aspect ratio into a rectangle; the pivot decides how the free space is distributed.</summary>
    private static Rect Fitted(Rect outer, Vec2 shape, Vec2 pivot)
    {
        var scale = MathF.Min(outer.width / shape.x, outer.height / shape.y);
        var size = shape * scale;
        return new Rect(outer.Min + (outer.Size - size) * pivot, size);
    }
}
