/*
 * Paints an image of the filled type. PaintFilled draws nothing, the whole quad or a straight
 * strip itself, and leaves the radial kinds to PaintWedge. That takes a fan of fractions from
 * RadialFill.Cut and maps it to the rectangle and to the texture alike, so the picture is cut off
 * rather than squeezed.
 */
namespace Brightoak.Engine;

public partial class UiImage
{
    private static readonly ushort[] s_fan = [0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6];

    private void PaintFilled(Painter painter, Rect place, Color32 color)
    {
        if (Fill <= 0)
            return;
        var (texture, uv) = Exists(_sprite) ? (_sprite.Texture, _sprite.UvRect) : (null, default);
        if (Fill >= 1)
            painter.Quad(texture, place, uv, color);
        else if (FillKind is FillKind.Horizontal or FillKind.Vertical)
        {
            var part = FillKind == FillKind.Horizontal ? new Vec2(Fill, 1) : new Vec2(1, Fill);
            // Only Right and Top start at the far end: a fill of 0.25 from the top starts at 0.75.
            var start = new Vec2(FillOrigin == FillOrigin.Right ? 1 - part.x : 0, FillOrigin == FillOrigin.Top ? 1 - part.y : 0);
            painter.Quad(texture, Part(place, start, part), Part(uv, start, part), color);
        }
        else
            PaintWedge(painter, texture, place, uv, color);
    }

    private void PaintWedge(Painter painter, Texture? texture, Rect place, Rect uv, Color32 color)
    {
        // Cut writes at most 7 vertices: the centre, the start, four corners and the end.
        Span<Vec2> fan = stackalloc Vec2[7],
            corners = stackalloc Vec2[7],
            texels = stackalloc Vec2[7];
        Span<Color32> colors = stackalloc Color32[7];
        var count = RadialFill.Cut(FillKind, FillOrigin, FillsClockwise, Fill, fan);
        for (var i = 0; i < count; i++)
        {
            corners[i] = place.Min + fan[i] * place.Size;
            texels[i] = uv.Min + fan[i] * uv.Size;
            colors[i] = color;
        }
        painter.Triangles(texture, corners[..count], texels[..count], colors[..count], s_fan.AsSpan(0, (count - 2) * 3));
    }

    private static Rect Part(Rect whole, Vec2 start, Vec2 size) => new(whole.Min + start * whole.Size, size * whole.Size);
}
