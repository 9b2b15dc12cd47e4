/*
 * Keeps the current clip rectangle in pixels and fits quads and triangles to it before they enter
 * the draw list. ResetClip starts with the whole screen, PushClip narrows the rectangle and
 * PopClip brings back the one before. Upright trims quads that are parallel to the axes, while
 * AddQuad takes any four corners and hands those that cross an edge to AddTriangle, which cuts
 * them edge by edge through Cut and Between. The texture, blend and stamp must already be set when
 * geometry is added.
 */
namespace Brightoak.Engine;

/// <summary>Clipping is done on the CPU, so that it costs no extra draw call.</summary>
public sealed partial class Painter
{
    /// <summary>
    /// Holds the rectangles to return to; the current one is in the four fields below.
    /// </summary>
    private readonly List<(float Left, float Bottom, float Right, float Top)> _clips = [];
    private float _left,
        _bottom,
        _right,
        _top;

    /// <summary>
    /// Only pushed clips count. Without one, shapes that overhang the screen are added whole.
    /// </summary>
    private bool IsClipped => _clips.Count > 0;

    /// <summary>
    /// Clips what follows to a world rectangle, intersected with the current clip. A rotated rectangle counts as its bounding box.
    /// </summary>
    public void PushClip(in Matrix4 toWorld, Rect rect)
    {
        // Place overwrites the painter's transform, which the caller still needs, so it is saved
        // here and put back once the corners are known.
        var (kept, unit) = ((_xx, _xy, _x0, _yx, _yy, _y0), PixelsPerUnit);
        Place(toWorld);
        Vertex a = Corner(rect.Min, default, 0),
            b = Corner(new Vec2(rect.xMin, rect.yMax), default, 0);
        Vertex c = Corner(rect.Max, default, 0),
            d = Corner(new Vec2(rect.xMax, rect.yMin), default, 0);
        ((_xx, _xy, _x0, _yx, _yy, _y0), PixelsPerUnit) = (kept, unit);

        // The outer rectangle is stored before it is narrowed. The new edges are the tighter of
        // both: 0 to 100 with 50 to 150 gives 50 to 100.
        _clips.Add((_left, _bottom, _right, _top));
        _left = MathF.Max(_left, MathF.Min(MathF.Min(a.X, b.X), MathF.Min(c.X, d.X)));
        _right = MathF.Min(_right, MathF.Max(MathF.Max(a.X, b.X), MathF.Max(c.X, d.X)));
        _bottom = MathF.Max(_bottom, MathF.Min(MathF.Min(a.Y, b.Y), MathF.Min(c.Y, d.Y)));
        _top = MathF.Min(_top, MathF.Max(MathF.Max(a.Y, b.Y), MathF.Max(c.Y, d.Y)));
    }

    /// <summary>Removes the innermost clip.</summary>
    public void PopClip()
    {
        (_left, _bottom, _right, _top) = _clips[^1];
        // Each call needs an earlier PushClip, since reading the last entry of an empty list
        // throws.
        _clips.RemoveAt(_clips.Count - 1);
    }

    internal void ResetClip()
    {
        _clips.Clear();
        _left = 0;
        _bottom = 0;
        _right = _list.Width;
        _top = _list.Height;
    }

    /// <summary>False for what lies wholly outside the screen or the clip. Leaving that out also spares its upload.</summary>
    internal bool IsInView(Rect place) => IsInView((place.Min, place.Max));

    private bool IsInView((Vec3 Min, Vec3 Max) bounds)
    {
        Vec2 centre = (bounds.Min + bounds.Max) / 2,
            half = (bounds.Max - bounds.Min) / 2;
        float x = _xx * centre.x + _xy * centre.y + _x0,
            y = _yx * centre.x + _yy * centre.y + _y0;
        // Half the width and height of the turned box's own bounding box. With a quarter turn,
        // where _xx is 0 and _xy is -1, a half size of 10 by 5 reaches 5 sideways.
        float reachX = MathF.Abs(_xx) * half.x + MathF.Abs(_xy) * half.y,
            reachY = MathF.Abs(_yx) * half.x + MathF.Abs(_yy) * half.y;
        return x + reachX >= _left && x - reachX <= _right && y + reachY >= _bottom && y - reachY <= _top;
    }

    private void Upright(float x0, float y0, float x1, float y1, float u0, float v0, float u1, float v1, uint tint)
    {
        // Swapping the texture coordinates along with the edges keeps a mirrored image mirrored,
        // while the code below can rely on x0 <= x1.
        if (x0 > x1)
            (x0, x1, u0, u1) = (x1, x0, u1, u0);
        if (y0 > y1)
            (y0, y1, v0, v1) = (y1, y0, v1, v0);
        // Written as a negated test so that NaN, which fails every comparison, is rejected as
        // well.
        if (!(x0 < _right && x1 > _left && y0 < _top && y1 > _bottom))
            return;
        if (IsClipped)
        {
            // Texture change per pixel, taken before any edge moves. A width of zero makes du
            // useless, but such a quad can't straddle an edge, so du is then not used.
            float du = (u1 - u0) / (x1 - x0),
                dv = (v1 - v0) / (y1 - y0);
            if (x0 < _left)
            {
                // Must run before x0 moves. With x from 0 to 100, u from 0 to 1 and _left at 25,
                // u0 becomes 0.25.
                u0 = u0 + (_left - x0) * du;
                x0 = _left;
            }
            if (x1 > _right)
            {
                u1 = u1 - (x1 - _right) * du;
                x1 = _right;
            }
            if (y0 < _bottom)
            {
                v0 = v0 + (_bottom - y0) * dv;
                y0 = _bottom;
            }
            if (y1 > _top)
            {
                v1 = v1 - (y1 - _top) * dv;
                y1 = _top;
            }
        }
        _list.Use(_place.Id, _look.Blend);
        var q = _list.AddQuad();
        // The stamp supplies the fields not set here. The corners end up as lower left, upper
        // left, upper right and lower right.
        var v = _stamp;
        v.Tint = tint;
        v.X = x1;
        v.Y = y0;
        v.U = u1;
        v.V = v0;
        q[3] = v;
        v.Y = y1;
        v.V = v1;
        q[2] = v;
        v.X = x0;
        v.U = u0;
        q[1] = v;
        v.Y = y0;
        v.V = v0;
        q[0] = v;
    }

    /// <summary>Adds four corners in pixels, culled or cut by the clip rectangle.</summary>
    private void AddQuad(ReadOnlySpan<Vertex> four)
    {
        float x0 = four[0].X,
            x1 = x0,
            y0 = four[0].Y,
            y1 = y0;
        for (var i = 1; i < 4; i++)
        {
            x0 = MathF.Min(x0, four[i].X);
            x1 = MathF.Max(x1, four[i].X);
            y0 = MathF.Min(y0, four[i].Y);
            y1 = MathF.Max(y1, four[i].Y);
        }
        if (!(x0 < _right && x1 > _left && y0 < _top && y1 > _bottom))
            return;
        // Only a quad that crosses an edge is split, along the diagonal from corner 0 to 2, so the
        // corners must run around its outline.
        if (IsClipped && (x0 < _left || x1 > _right || y0 < _bottom || y1 > _top))
        {
            AddTriangle(four[0], four[1], four[2]);
            AddTriangle(four[0], four[2], four[3]);
            return;
        }
        _list.Use(_place.Id, _look.Blend);
        four.CopyTo(_list.AddQuad());
    }

    /// <summary>Clips a triangle at the four edges and adds what is left.</summary>
    private void AddTriangle(in Vertex a, in Vertex b, in Vertex c)
    {
        // Each of the four edges adds at most one corner to a convex shape, so three corners grow
        // to seven at most.
        Span<Vertex> shape = stackalloc Vertex[8],
            cut = stackalloc Vertex[8];
        shape[0] = a;
        shape[1] = b;
        shape[2] = c;
        var count = 3;
        for (var edge = 0; edge < 4 && count > 0; edge++)
        {
            count = Cut(shape[..count], cut, edge);
            // What one edge leaves is the input for the next, so the two buffers trade places.
            var swap = shape;
            shape = cut;
            cut = swap;
        }
        if (count < 3)
            return;
        _list.Use(_place.Id, _look.Blend);
        var corners = _list.Add(count, (count - 2) * 3, out var index, out var first);
        shape[..count].CopyTo(corners);
        // A fan around the first corner: five corners give three triangles, the last being corners
        // 0, 3 and 4.
        for (var i = 0; i < count - 2; i++)
        {
            index[i * 3] = first;
            index[i * 3 + 1] = first + (uint)i + 1;
            index[i * 3 + 2] = first + (uint)i + 2;
        }
    }

    private int Cut(ReadOnlySpan<Vertex> shape, Span<Vertex> into, int edge)
    {
        // Distance to the edge, positive on the inner side and zero on the edge itself.
        float Inside(in Vertex v) =>
            edge switch
            {
                0 => v.X - _left,
                1 => _right - v.X,
                2 => v.Y - _bottom,
                _ => _top - v.Y,
            };
        var count = 0;
        for (var i = 0; i < shape.Length; i++)
        {
            ref readonly var from = ref shape[i];
            ref readonly var to = ref shape[i + 1 == shape.Length ? 0 : i + 1];
            float a = Inside(from),
                b = Inside(to);
            if (a >= 0)
                into[count++] = from;
            // The side from one corner to the next crosses the edge. Distances of 30 and -10 give
            // 30 / 40, so the new corner lies at 0.75 of the way; differing signs keep the divisor
            // from being zero.
            if (a >= 0 != b >= 0)
                into[count++] = Between(from, to, a / (a - b));
        }
        return count;
    }

    private static Vertex Between(in Vertex a, in Vertex b, float t)
    {
        // Copying a keeps the fields that are not blended.
        var v = a;
        v.X = a.X + (b.X - a.X) * t;
        v.Y = a.Y + (b.Y - a.Y) * t;
        v.U = a.U + (b.U - a.U) * t;
        v.V = a.V + (b.V - a.V) * t;
        if (a.Tint == b.Tint)
            return v;
        v.Tint = 0;
        for (var shift = 0; shift < 32; shift += 8)
        {
            // Each byte of the tint is blended alone, so nothing carries into its neighbour: 100
            // and 200 at 0.25 give 125.
            float from = a.Tint >> shift & 255,
                to = b.Tint >> shift & 255;
            v.Tint |= (uint)MathF.Round(from + (to - from) * t) << shift;
        }
        return v;
    }
}
