namespace Brightoak.Engine;

/// <summary>Sprites: whole, stretched between their borders, repeated, and by their outline.</summary>
public sealed partial class Painter
{
    /// <summary>The sprite's rectangle stretched over an area.</summary>
    public void DrawSprite(Sprite sprite, Rect place, Color32 color) => Quad(sprite.Texture, place, sprite.UvRect, color);

    /// <summary>The sprite's outline, with the sprite's rectangle stretched over its bounds.</summary>
    public void Shape(Sprite sprite, Color32 color) => Shape(sprite, sprite.Bounds, color);

    /// <summary>The sprite's outline, with the sprite's rectangle stretched over an area.</summary>
    public void Shape(Sprite sprite, Rect place, Color32 color)
    {
        var bounds = sprite.Bounds;
        Vec2 scale = place.Size / bounds.Size,
            shift = place.Min - bounds.Min * scale;
        var (points, uv, triangles) = (sprite.Vertices, sprite.Uv, sprite.Triangles);
        if (!Bind(sprite.Texture))
            return;
        var tint = Tint(color);
        if (IsClipped)
        {
            for (var i = 0; i + 2 < triangles.Length; i += 3)
            {
                int a = triangles[i],
                    b = triangles[i + 1],
                    c = triangles[i + 2];
                AddTriangle(
                    Corner(points[a] * scale + shift, uv[a], tint),
                    Corner(points[b] * scale + shift, uv[b], tint),
                    Corner(points[c] * scale + shift, uv[c], tint)
                );
            }
            return;
        }
        _list.Use(_place.Id, _look.Blend);
        var corners = _list.Add(points.Length, triangles.Length, out var index, out var first);
        for (var i = 0; i < corners.Length; i++)
            corners[i] = Corner(points[i] * scale + shift, uv[i], tint);
        for (var i = 0; i < index.Length; i++)
            index[i] = first + triangles[i];
    }

    /// <summary>
    /// The sprite stretched over an area while its borders keep their width. <paramref name="unit"/> is the size of a texel in the
    /// object's units; borders that do not fit shrink together.
    /// </summary>
    public void Sliced(Sprite sprite, Rect place, float unit, Color32 color, bool fillCentre = true) =>
        Nine(sprite, place, unit, color, fillCentre, false);

    /// <summary>The sprite repeated from the lower left until it fills an area; borders stay at the edges.</summary>
    public void Tiled(Sprite sprite, Rect place, float unit, Color32 color, bool fillCentre = true) =>
        Nine(sprite, place, unit, color, fillCentre, true);

    /// <summary>
    /// A part of a texture repeated over an area that may be turned: given by its lower left corner and two edges.
    /// <paramref name="repeats"/> counts in widths and heights of the part.
    /// </summary>
    public void Pattern(Texture? texture, Rect part, Vec2 corner, Vec2 across, Vec2 up, Rect repeats, Color32 color)
    {
        float left = MathF.Floor(repeats.xMin),
            right = MathF.Ceiling(repeats.xMax);
        float bottom = MathF.Floor(repeats.yMin),
            top = MathF.Ceiling(repeats.yMax);
        if (!((right - left) * (top - bottom) <= 10000) || repeats.width <= 0 || repeats.height <= 0)
            return;
        for (var y = bottom; y < top; y++)
        {
            for (var x = left; x < right; x++)
            {
                var piece = repeats.Intersect(new Rect(x, y, 1, 1));
                if (piece.width <= 0 || piece.height <= 0)
                    continue;
                var from = (piece.Min - repeats.Min) / repeats.Size;
                var (a, b) = (across * (piece.width / repeats.width), up * (piece.height / repeats.height));
                var start = corner + across * from.x + up * from.y;
                var uv = new Rect(part.Min + (piece.Min - new Vec2(x, y)) * part.Size, piece.Size * part.Size);
                Quad(
                    texture,
                    [start, start + b, start + a + b, start + a],
                    [uv.Min, new Vec2(uv.xMin, uv.yMax), uv.Max, new Vec2(uv.xMax, uv.yMin)],
                    color
                );
            }
        }
    }

    private void Nine(Sprite sprite, Rect place, float unit, Color32 color, bool fillCentre, bool repeat)
    {
        if (place.width <= 0 || place.height <= 0)
            return;
        var (border, source) = (sprite.Border, sprite.Rect);
        float fitX = Fit(border.Left + border.Right, unit, place.width),
            fitY = Fit(border.Bottom + border.Top, unit, place.height);
        Span<float> us = [source.xMin, source.xMin + border.Left, source.xMax - border.Right, source.xMax];
        Span<float> vs = [source.yMin, source.yMin + border.Bottom, source.yMax - border.Top, source.yMax];
        Span<float> xs = [place.xMin, place.xMin + border.Left * fitX, place.xMax - border.Right * fitX, place.xMax];
        Span<float> ys = [place.yMin, place.yMin + border.Bottom * fitY, place.yMax - border.Top * fitY, place.yMax];
        for (var j = 0; j < 3; j++)
        {
            for (var i = 0; i < 3; i++)
            {
                if (i == 1 && j == 1 && !fillCentre && border != default)
                    continue;
                var cell = new Rect(xs[i], ys[j], xs[i + 1] - xs[i], ys[j + 1] - ys[j]);
                var texels = new Rect(us[i], vs[j], us[i + 1] - us[i], vs[j + 1] - vs[j]);
                if (cell.width <= 0 || cell.height <= 0 || texels.width <= 0 || texels.height <= 0)
                    continue;
                var step = cell.Size;
                if (repeat && i == 1)
                    step.x = texels.width * unit;
                if (repeat && j == 1)
                    step.y = texels.height * unit;
                Fill(sprite.Texture, cell, texels, step, color);
            }
        }
    }

    /// <summary>Repeats a part of the texture in steps; the last ones are cut.</summary>
    private void Fill(Texture texture, Rect cell, Rect texels, Vec2 step, Color32 color)
    {
        int columns = (int)MathF.Ceiling(cell.width / step.x - 0.001f),
            rows = (int)MathF.Ceiling(cell.height / step.y - 0.001f);
        if (!(step.x > 0 && step.y > 0) || (long)columns * rows > 10000)
        {
            step = cell.Size;
            columns = 1;
            rows = 1;
        }
        for (var row = 0; row < rows; row++)
        {
            var height = MathF.Min(step.y, cell.height - row * step.y);
            for (var column = 0; column < columns; column++)
            {
                var width = MathF.Min(step.x, cell.width - column * step.x);
                var shown = new Vec2(texels.width * width / step.x, texels.height * height / step.y);
                var uv = new Rect(texels.Min / new Vec2(texture.Width, texture.Height), shown / new Vec2(texture.Width, texture.Height));
                Quad(texture, new Rect(cell.x + column * step.x, cell.y + row * step.y, width, height), uv, color);
            }
        }
    }

    private static float Fit(float border, float unit, float space) => border * unit > space ? space / border : unit;
}
