namespace Brightoak.UI;

/// <summary>Moves the thumb that shows where a list is scrolled to, and on request makes the list as high as its content.</summary>
internal sealed class ScrollExtras : Component
{
    public ScrollView View { get; set; } = null!;
    public UiImage Thumb { get; set; } = null!;
    public float MaxHeight { get; set; }

    protected override void OnLateUpdate()
    {
        var content = View.Content!.Size.y;
        var visible = View.Viewport.Size.y;
        if (MaxHeight > 0)
            Object.Rect.Values().PreferredHeight = MathF.Min(content + Object.Rect.Size.y - visible, MaxHeight);

        Thumb.Enabled = View.Vertical && content > visible + 1;
        if (!Thumb.Enabled)
            return;
        var length = MathF.Max(visible / content, 0.08f);
        var bottom = Math.Clamp(View.VerticalPosition, 0, 1) * (1 - length);
        Thumb.Object.Rect.AnchorMin = new Vec2(1, bottom);
        Thumb.Object.Rect.AnchorMax = new Vec2(1, bottom + length);
    }
}
