namespace Brightoak.UI;

/// <summary>A band of light that lies only on an image's own shape. Its owner moves and fades it.</summary>
public sealed class Glint : Component
{
    private UiImage _source = null!;
    private UiImage _light = null!;

    public UiGroup Group { get; private set; } = null!;

    public static Glint Add(UiImage source, float width)
    {
        var size = source.Object.Rect.Size;
        var band = source.Object.Rect.Box("Glint").Sized(width, size.y).At(Anchor.Center);
        band.Object.Add<ClipRect>();
        var glint = band.Object.Add<Glint>();
        glint.Group = band.Group();
        glint._source = source;
        glint._light = band.Image(null, size.x, size.y).At(Anchor.Center);
        glint._light.Material = Flashes.NewMaterial(0.75f);
        return glint;
    }

    /// <summary>The band's distance from the image's centre.</summary>
    public void SetX(float x)
    {
        Object.Rect.AnchoredPosition = new Vec2(x, 0);
        _light.Object.Rect.AnchoredPosition = new Vec2(-x, 0);
        _light.Sprite = _source.Sprite;
        _light.Color = Color.White.WithAlpha(_source.Color.a);
    }

    protected override void OnDestroyed() => Destroy(_light.Material);
}
