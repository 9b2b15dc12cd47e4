/*
 * Turns a sprite and a target rectangle into quads or triangles for a Painter. Sliced cuts
 * positions and texture coordinates with the same Cut, then paints each of the nine pieces as one
 * quad or through Tile. Outlined and the radial case of Filled write their vertices to static
 * buffers and pass on slices of them. Each such call overwrites the buffers, so two must not run
 * at the same time.
 */
namespace Brightoak.Engine;

/// <summary>Cuts pictures into the pieces that their type asks for.</summary>
internal static class ImageMesh
{
    /// <summary>Beyond this many repetitions along an axis the tiles are stretched instead.</summary>
    private const int MaxTiles = 128;

    /// <summary>
    /// The three arrays keep one common length, as Reserve replaces them together. Filled needs at
    /// most 7 entries and so doesn't reserve.
    /// </summary>
    private static Vec2[] s_points = new Vec2[64], s_uv = new Vec2[64];
    private static Color32[] s_colors = new Color32[64];
    /// <summary>
    /// Triangles around vertex 0. A fan of n vertices uses the first (n - 2) * 3 indices: 3 for 3
    /// vertices, all 15 for 7.
    /// </summary>
    private static readonly ushort[] s_fan = [0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5, 0, 5, 6];

    public static Rect UvOf(Sprite sprite)
    {
        // Sprite.Rect is in texture pixels: x 128 and width 64 in a texture 256 wide give 0.5 and
        // 0.25.
        var texture = new Vec2(sprite.Texture.Width, sprite.Texture.Height);
        return new Rect(sprite.Rect.Min / texture, sprite.Rect.Size / texture);
    }

    /// <summary>Nine pieces; the middle one and the edges are stretched or repeated.</summary>
    public static void Sliced(Painter painter, Sprite sprite, Rect place, bool tiled, Color32 color)
    {
        var border = sprite.Border;
        Span<float> xs = stackalloc float[4], ys = stackalloc float[4], us = stackalloc float[4], vs = stackalloc float[4];
        // Positions are in units and texture coordinates in fractions of the texture, so the same
        // borders are divided by different scales.
        Cut(place.x, place.width, border.Left / sprite.PixelsPerUnit, border.Right / sprite.PixelsPerUnit, xs);
        Cut(place.y, place.height, border.Bottom / sprite.PixelsPerUnit, border.Top / sprite.PixelsPerUnit, ys);
        Cut(sprite.Rect.x / sprite.Texture.Width, sprite.Rect.width / sprite.Texture.Width,
            border.Left / sprite.Texture.Width, border.Right / sprite.Texture.Width, us);
        Cut(sprite.Rect.y / sprite.Texture.Height, sprite.Rect.height / sprite.Texture.Height,
            border.Bottom / sprite.Texture.Height, border.Top / sprite.Texture.Height, vs);

        // The sprite's middle at its own size, in units.
        var tile = new Vec2(sprite.Rect.width - border.Left - border.Right, sprite.Rect.height - border.Bottom - border.Top) / sprite.PixelsPerUnit;
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 3; column++)
            {
                var piece = new Rect(xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]);
                // Missing borders and a middle squeezed to nothing leave pieces without area.
                if (piece.width <= 0 || piece.height <= 0) continue;
                var uv = new Rect(us[column], vs[row], us[column + 1] - us[column], vs[row + 1] - vs[row]);
                // Edges repeat only along their length; across it the tile is as large as the
                // piece. A corner therefore becomes a single tile.
                if (tiled) Tile(painter, sprite.Texture, piece, uv, new Vec2(column == 1 ? tile.x : piece.width, row == 1 ? tile.y : piece.height), color);
                else painter.Quad(sprite.Texture, piece, uv, color);
            }
        }
    }

    /// <summary>The sprite's outline, stretched to the rectangle.</summary>
    public static void Outlined(Painter painter, Sprite sprite, Rect place, Color32 color)
    {
        var count = sprite.Uv.Length;
        Reserve(count);
        var uv = UvOf(sprite);
        for (var i = 0; i < count; i++)
        {
            // Turns a texture coordinate back into a fraction of the sprite: 0.625 in a sprite
            // from 0.5 to 0.75 is 0.5, the middle of the rectangle.
            s_points[i] = place.Min + (sprite.Uv[i] - uv.Min) / uv.Size * place.Size;
            s_colors[i] = color;
        }
        painter.Triangles(sprite.Texture, s_points.AsSpan(0, count), sprite.Uv, s_colors.AsSpan(0, count), sprite.Triangles);
    }

    public static void Filled(Painter painter, UiImage image, Sprite? sprite, Rect place, Color32 color)
    {
        var uv = sprite is null ? default : UvOf(sprite);
        if (image.Fill <= 0) return;
        if (image.Fill >= 1)
        {
            painter.Quad(sprite?.Texture, place, uv, color);
            return;
        }

        var origin = image.FillOrigin;
        if (image.FillKind is FillKind.Horizontal or FillKind.Vertical)
        {
            var part = image.FillKind == FillKind.Horizontal ? new Vec2(image.Fill, 1) : new Vec2(1, image.Fill);
            // Filling a quarter from the right gives a start of 0.75. An origin of the other axis
            // changes nothing, as 1 - 1 is 0.
            var start = new Vec2(origin == FillOrigin.Right ? 1 - part.x : 0, origin == FillOrigin.Top ? 1 - part.y : 0);
            painter.Quad(sprite?.Texture, Part(place, start, part), Part(uv, start, part), color);
            return;
        }

        Span<Vec2> fan = stackalloc Vec2[7];
        var count = RadialFill.Cut(image.FillKind, origin, image.FillsClockwise, image.Fill, fan);
        for (var i = 0; i < count; i++)
        {
            s_points[i] = place.Min + fan[i] * place.Size;
            s_uv[i] = uv.Min + fan[i] * uv.Size;
            s_colors[i] = color;
        }
        painter.Triangles(sprite?.Texture, s_points.AsSpan(0, count), s_uv.AsSpan(0, count), s_colors.AsSpan(0, count), s_fan.AsSpan(0, (count - 2) * 3));
    }

    private static Rect Part(Rect whole, Vec2 start, Vec2 size) => new(whole.Min + start * whole.Size, size * whole.Size);

    /// <summary>Three parts of a length. Borders that don't fit share it in their proportion.</summary>
    private static void Cut(float start, float length, float low, float high, Span<float> edges)
    {
        // Borders of 30 and 10 in a length of 20 are halved to 15 and 5, which leaves no middle.
        var squeeze = low + high > length && low + high > 0 ? length / (low + high) : 1;
        (edges[0], edges[1], edges[2], edges[3]) = (start, start + low * squeeze, start + length - high * squeeze, start + length);
    }

    private static void Tile(Painter painter, Texture texture, Rect place, Rect uv, Vec2 tile, Color32 color)
    {
        // A tile without size would never advance the loops below. A tile of 1 over a length of
        // 200 exceeds the limit and is stretched to 200.
        if (tile.x <= 0 || place.width / tile.x > MaxTiles) tile.x = place.width;
        if (tile.y <= 0 || place.height / tile.y > MaxTiles) tile.y = place.height;
        // The small margin keeps rounding errors from adding a sliver at the end.
        for (var y = 0f; y < place.height - 0.001f; y += tile.y)
        {
            for (var x = 0f; x < place.width - 0.001f; x += tile.x)
            {
                // The last tile is cut, and its texture part with it: tiles of 4 over 10 end with
                // one 2 wide that shows half the width.
                var size = new Vec2(MathF.Min(tile.x, place.width - x), MathF.Min(tile.y, place.height - y));
                painter.Quad(texture, new Rect(place.Min + new Vec2(x, y), size), new Rect(uv.Min, uv.Size * size / tile), color);
            }
        }
    }

    private static void Reserve(int count)
    {
        // Growing drops the old contents, so reserve before writing vertices.
        if (s_points.Length >= count) return;
        (s_points, s_uv, s_colors) = (new Vec2[count], new Vec2[count], new Color32[count]);
    }
}
