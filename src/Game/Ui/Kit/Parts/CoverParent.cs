namespace Brightoak.UI;

/// <summary>Enlarges a rectangle of fixed size until it covers its parent, as <see cref="CoverScreen"/> does with an image.</summary>
internal sealed class CoverParent : Component
{
    protected override void OnLateUpdate()
    {
        var room = ((UiRect)Transform.Parent!).Size;
        var size = Object.Rect.Size;
        var scale = MathF.Max(room.x / size.x, room.y / size.y);
        if (scale > 0 && scale != Transform.LocalScale.x)
            Transform.LocalScale = new Vec3(scale, scale, 1);
    }
}
