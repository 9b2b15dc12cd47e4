namespace Brightoak.UI;

/// <summary>Widens a full-screen image beyond the sides of a tall window, which would otherwise stretch it.</summary>
internal sealed class CoverScreen : Component
{
    protected override void OnLateUpdate()
    {
        var size = Object.Rect.Size;
        var widening = size.x > 0 ? MathF.Max(1, size.y / size.x * Theme.ScreenWidth / Theme.ScreenHeight) : 1;
        if (widening != Transform.LocalScale.x)
            Transform.LocalScale = new Vec3(widening, 1, 1);
    }
}
