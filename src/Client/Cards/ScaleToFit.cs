namespace Brightoak.UI;

/// <summary>Scales a child of a fixed size so that it just fits this rectangle.</summary>
internal sealed class ScaleToFit : Component
{
    public UiRect Content { get; set; } = null!;

    protected override void OnEnabled() => OnRectChanged();

    protected override void OnRectChanged()
    {
        var room = Object.Rect.Size;
        var scale = MathF.Min(room.x / Content.SizeDelta.x, room.y / Content.SizeDelta.y);
        if (scale > 0)
            Content.LocalScale = new Vec3(scale, scale, 1);
    }
}
