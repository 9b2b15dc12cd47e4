/*
 * Turns rectangles, free quads and glyphs in an object's local units into tinted vertices in
 * target pixels and collects them in a DrawList. Begin comes first for each camera: it stores the
 * device and the camera's axes, then resets clip, transform and material. Place combines those
 * axes with an object's matrix, Mirror alters that result, and Use picks the look, so all of them
 * must precede the quads they affect. Bind or BindPages then fills _place, from which texture
 * coordinates and the page in _stamp follow. Repeating and tiled textures are first cut into
 * pieces that come back through Quad.
 */
using System.Runtime.CompilerServices;

namespace Brightoak.Engine;

/// <summary>
/// Takes the quads of one drawer or graphic. The caller has already set the transform, the material and the clip; coordinates are the
/// object's local units.
/// </summary>
public sealed partial class Painter
{
    private readonly DrawList _list = new();
    private IRenderDevice _device = new NoRenderDevice();
    /// <summary>
    /// The camera's right and up axes in world space, scaled to pixels. A world point's dot product
    /// with one of them, plus _viewX0 or _viewY0, is its pixel coordinate.
    /// </summary>
    private Vec3 _viewX,
        _viewY;
    private float _viewX0,
        _viewY0,
        _scale;
    /// <summary>
    /// Local units to pixels: x' = _xx * x + _xy * y + _x0 and y' = _yx * x + _yy * y + _y0.
    /// </summary>
    private float _xx,
        _xy,
        _x0,
        _yx,
        _yy,
        _y0;
    private Look _look = Look.Plain;
    /// <summary>
    /// Template for vertices: it carries the look, the ramp row and the page, and the quad methods
    /// fill in position, uv and tint on a copy.
    /// </summary>
    private Vertex _stamp;
    /// <summary>
    /// The texture that was asked for, not the alpha-joined one that may be shown instead. Null
    /// forces the next Bind to look up again.
    /// </summary>
    private Texture? _bound;
    private TexturePlace _place;
    private bool _canDraw;

    /// <summary>Screen pixels per unit of the object: text is rasterised for it.</summary>
    public float PixelsPerUnit { get; internal set; } = 1;

    /// <summary>The axes along which glyphs may stand between two pixels of the screen.</summary>
    internal (bool X, bool Y) LooseGlyphs { get; set; }

    /// <summary>The layers that the drawing camera sees.</summary>
    public uint LayerMask { get; private set; }

    internal DrawList List => _list;

    /// <summary>Sets the transform of what follows.</summary>
    public void Place(in Matrix4 toWorld)
    {
        // Local points have z = 0, so the matrix's third column is left out.
        _xx = _viewX.x * toWorld.m00 + _viewX.y * toWorld.m10 + _viewX.z * toWorld.m20;
        _xy = _viewX.x * toWorld.m01 + _viewX.y * toWorld.m11 + _viewX.z * toWorld.m21;
        _x0 = _viewX.x * toWorld.m03 + _viewX.y * toWorld.m13 + _viewX.z * toWorld.m23 + _viewX0;
        _yx = _viewY.x * toWorld.m00 + _viewY.y * toWorld.m10 + _viewY.z * toWorld.m20;
        _yy = _viewY.x * toWorld.m01 + _viewY.y * toWorld.m11 + _viewY.z * toWorld.m21;
        _y0 = _viewY.x * toWorld.m03 + _viewY.y * toWorld.m13 + _viewY.z * toWorld.m23 + _viewY0;
        // The length of the object's y axis in pixels; stretching along x alone does not change
        // it.
        PixelsPerUnit = MathF.Sqrt(_xy * _xy + _yy * _yy);
    }

    /// <summary>Flips the object's axes.</summary>
    public void Mirror(bool x, bool y)
    {
        // Only the axes change sign, not _x0 and _y0, so the object's origin stays where it is.
        // PixelsPerUnit stays right because it is built from squares.
        if (x)
        {
            _xx = -_xx;
            _yx = -_yx;
        }
        if (y)
        {
            _xy = -_xy;
            _yy = -_yy;
        }
    }

    /// <summary>Sets the material of what follows, and parameters that override its own.</summary>
    public void Use(Material? material, ShaderParams? own = null)
    {
        _look = Look.Of(material, own);
        _stamp = _look.Stamp;
        if (_look.Ramp is { } ramp && Exists(ramp))
            _stamp.Ramp = ramp.RampRow(_device);
        // The new stamp has lost the page, and the look may want another alpha channel, so even
        // the same texture must be bound again.
        _bound = null;
        _canDraw = false;
    }

    /// <summary>
    /// An axis-aligned quad. <paramref name="uv"/> is the part of the texture, in fractions from its lower left; no texture paints plain
    /// colour. Beyond the texture's edges it repeats.
    /// </summary>
    public void Quad(Texture? texture, Rect place, Rect uv, Color32 color)
    {
        // The tolerance lets rounding errors such as 1.00005 pass as a single quad. Pieces from
        // Repeat lie within 0 to 1 and so do not return to it.
        if (uv.xMin < -0.0001f || uv.yMin < -0.0001f || uv.xMax > 1.0001f || uv.yMax > 1.0001f)
        {
            Repeat(texture, place, uv, color);
            return;
        }
        // An alpha channel is joined to the whole image, so tiles cannot serve it. TilesInView
        // divides by the size of uv, which must therefore not be zero.
        if (texture is { Tiles.Length: > 0 } && _look.AlphaChannel is null && uv is { width: > 0, height: > 0 })
        {
            TilesInView(texture, place, uv, color);
            return;
        }
        if (!Bind(texture))
            return;
        // On shared pages _place.V is negative, because pages count from the top: v = 0 gives the
        // region's lower edge and v = 1 its upper edge.
        float u0 = _place.U0 + _place.U * uv.x,
            u1 = u0 + _place.U * uv.width;
        float v0 = _place.V0 + _place.V * uv.y,
            v1 = v0 + _place.V * uv.height;
        // Without rotation or skew two corners are enough. A mirrored axis swaps their order: with
        // _xx = -2, x from 0 to 3 becomes 0 to -6.
        if (_xy == 0 && _yx == 0)
            Upright(_xx * place.x + _x0, _yy * place.y + _y0, _xx * place.xMax + _x0, _yy * place.yMax + _y0, u0, v0, u1, v1, Tint(color));
        else
            Turned(place, u0, v0, u1, v1, Tint(color));
    }

    /// <summary>A quad with free corners: lower left, upper left, upper right, lower right.</summary>
    public void Quad(Texture? texture, ReadOnlySpan<Vec2> corners, ReadOnlySpan<Vec2> uv, Color32 color)
    {
        if (!Bind(texture))
            return;
        Span<Vertex> four = stackalloc Vertex[4];
        var tint = Tint(color);
        for (var i = 0; i < 4; i++)
            four[i] = Corner(corners[i], uv[i], tint);
        AddQuad(four);
    }

    /// <summary>A glyph from the pages, moved to whole pixels of the screen where the object stands upright and still.</summary>
    public void Glyph(in Region region, Rect place, Color32 color)
    {
        if (region.Width <= 0)
            return;
        BindPages(region.Texture);
        var texel = 1f / _device.PageSize;
        _stamp.Page = (byte)region.Page;
        float u0 = region.X * texel,
            u1 = (region.X + region.Width) * texel,
            v0 = (region.Y + region.Height) * texel,
            v1 = region.Y * texel;
        if (_xy != 0 || _yx != 0 || _xx < 0 || _yy < 0)
        {
            Turned(place, u0, v0, u1, v1, Tint(color));
            return;
        }
        float left = _xx * place.x + _x0,
            bottom = _yy * place.y + _y0,
            width = _xx * place.width,
            height = _yy * place.height;
        // Snaps only if the drawn size is within half a pixel of the rasterised one, so that one
        // texel covers one pixel. A width of 11.7 for a 12 texel region becomes 12, and a left
        // edge of 100.4 becomes 100; a width of 12.6 stays stretched and unrounded.
        if (MathF.Abs(width - region.Width) < 0.5f && MathF.Abs(height - region.Height) < 0.5f)
        {
            width = region.Width;
            height = region.Height;
            if (!LooseGlyphs.X)
                left = MathF.Round(left);
            if (!LooseGlyphs.Y)
                bottom = MathF.Round(bottom);
        }
        Upright(left, bottom, left + width, bottom + height, u0, v0, u1, v1, Tint(color));
    }

    internal Vec2 ToPixels(Vec2 at) => new(_xx * at.x + _xy * at.y + _x0, _yx * at.x + _yy * at.y + _y0);

    /// <summary>
    /// Packs red into the lowest byte and alpha into the highest. Adding 127 rounds to the nearest
    /// value: red 200 at alpha 128 gives (25600 + 127) / 255 = 100.
    /// </summary>
    internal static uint Premultiply(Color32 c)
    {
        uint a = c.a;
        return a == 255
            ? c.r | (uint)c.g << 8 | (uint)c.b << 16 | 0xFF000000
            : (c.r * a + 127) / 255 | (c.g * a + 127) / 255 << 8 | (c.b * a + 127) / 255 << 16 | a << 24;
    }

    /// <summary>Begins a camera's draw list.</summary>
    internal void Begin(Camera camera, IRenderDevice device, Vec2? centre = null)
    {
        _device = device;
        _list.Restart();
        (_list.Left, _list.Bottom, _list.Width, _list.Height) = camera.PixelRect;
        _list.Clear = camera.Clear;
        _list.Target = Exists(camera.Target) ? camera.Target.TargetId(device) : 0;
        LayerMask = camera.LayerMask;

        // OrthoSize is half the visible height in units: 1080 pixels at size 5.4 give 100 pixels
        // per unit.
        _scale = _list.Height / (2 * camera.OrthoSize);
        var turn = camera.Transform.Rotation;
        _viewX = turn * Vec3.Right * _scale;
        _viewY = turn * Vec3.Up * _scale;
        Vec3 from = centre.HasValue ? (Vec3)centre.Value : camera.Transform.Position;
        // Chosen so that the point looked at lands in the middle of the list's area.
        _viewX0 = _list.Width * 0.5f - Vec3.Dot(_viewX, from);
        _viewY0 = _list.Height * 0.5f - Vec3.Dot(_viewY, from);
        ResetClip();
        // Place reads the view fields and Use may need the device, so both run after these are
        // set.
        Place(Matrix4.Identity);
        Use(null);
    }

    private static readonly Color32 s_white32 = new(255, 255, 255);
    private static readonly Vec2 Half = new(0.5f, 0.5f);
    /// <summary>
    /// Static fields are initialised in textual order, so s_white32 must stay above this one.
    /// </summary>
    private static readonly Texture s_white = Texture.FromPixels(4, 4, Enumerable.Repeat(s_white32, 16).ToArray());

    /// <summary>Looks up the texture's region; false while there is nothing to draw.</summary>
    private bool Bind(Texture? texture)
    {
        // A failed lookup is remembered too, until Use, a glyph or another texture intervenes.
        if (_bound is not null && ReferenceEquals(_bound, texture ?? s_white))
            return _canDraw;
        _bound = texture ?? s_white;
        var shown =
            texture is null ? s_white
            : _look.AlphaChannel is { } alpha ? texture.WithAlpha(alpha)
            : texture;
        _canDraw = Exists(shown) && shown.TryPlace(_device, out _place);
        // With no extent, all corners sample the middle of the white image, whatever their uv, so
        // filtering cannot pull in its neighbours on the page.
        if (texture is null)
            _place = _place with { U0 = _place.U0 + _place.U / 2, V0 = _place.V0 + _place.V / 2, U = 0, V = 0 };
        _stamp.Page = _place.Page;
        return _canDraw;
    }

    private void BindPages(int texture)
    {
        // _place is overwritten here, so a later quad with the previous texture must not take the
        // shortcut in Bind.
        _bound = null;
        _place = new TexturePlace { Id = texture };
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private uint Tint(Color32 color)
    {
        if (_look.HasTint)
            color = (Color)color * _look.Tint;
        // This kind gets its channels unmultiplied, so alpha does not alter the other three.
        if (_stamp.Kind == (byte)LookKind.HueSaturation)
            return color.r | (uint)color.g << 8 | (uint)color.b << 16 | (uint)color.a << 24;
        var tint = Premultiply(color);
        // Clears alpha but keeps the premultiplied colour: 0xFF102030 becomes 0x00102030.
        return _look.Adds && _stamp.Kind != (byte)LookKind.LinearLight ? tint & 0xFFFFFF : tint;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private Vertex Corner(Vec2 at, Vec2 uv, uint tint)
    {
        var v = _stamp;
        v.X = _xx * at.x + _xy * at.y + _x0;
        v.Y = _yx * at.x + _yy * at.y + _y0;
        v.U = _place.U0 + _place.U * uv.x;
        v.V = _place.V0 + _place.V * uv.y;
        v.Tint = tint;
        return v;
    }

    private void Turned(Rect place, float u0, float v0, float u1, float v1, uint tint)
    {
        Span<Vertex> four = stackalloc Vertex[4];
        four.Fill(_stamp);
        // Corners run lower left, upper left, upper right, lower right, the same order as in the
        // quad with free corners.
        for (var i = 0; i < 4; i++)
        {
            ref var v = ref four[i];
            bool right = i >= 2,
                upper = i is 1 or 2;
            float x = right ? place.xMax : place.xMin,
                y = upper ? place.yMax : place.yMin;
            v.X = _xx * x + _xy * y + _x0;
            v.Y = _yx * x + _yy * y + _y0;
            v.U = right ? u1 : u0;
            v.V = upper ? v1 : v0;
            v.Tint = tint;
        }
        AddQuad(four);
    }

    private void TilesInView(Texture texture, Rect place, Rect uv, Color32 color)
    {
        Vec2 scale = place.Size / uv.Size;
        foreach (var (tile, covered, shown) in texture.Tiles)
        {
            // Only the shown part of a tile is painted, but its uv are relative to the covered
            // part. With shown from 0.5 and covered from 0.4 to 1, the tile's uv start at 0.1 /
            // 0.6. Tiles out of view never reach Bind, so they are not uploaded.
            var piece = uv.Intersect(shown);
            var area = new Rect(place.Min + (piece.Min - uv.Min) * scale, piece.Size * scale);
            if (piece.width > 0 && piece.height > 0 && IsInView(area))
                Quad(tile, area, new Rect((piece.Min - covered.Min) / covered.Size, piece.Size / covered.Size), color);
        }
    }

    /// <summary>Draws a sprite that goes on beyond the texture's edges piece by piece.</summary>
    private void Repeat(Texture? texture, Rect place, Rect uv, Color32 color)
    {
        float left = MathF.Floor(uv.xMin + 0.0001f),
            right = MathF.Ceiling(uv.xMax - 0.0001f);
        float bottom = MathF.Floor(uv.yMin + 0.0001f),
            top = MathF.Ceiling(uv.yMax - 0.0001f);
        // Written as a negation so that NaN is refused too, along with more than 10000 pieces. An
        // empty uv would divide by zero below.
        if (!((right - left) * (top - bottom) <= 10000) || uv.width <= 0 || uv.height <= 0)
            return;
        Vec2 scale = place.Size / uv.Size;
        for (var y = bottom; y < top; y++)
        {
            for (var x = left; x < right; x++)
            {
                // For uv from 0.5 to 2.5 across 200 units, the pieces 0.5 to 1, 1 to 2 and 2 to
                // 2.5 land at 0 to 50, 50 to 150 and 150 to 200.
                var piece = uv.Intersect(new Rect(x, y, 1, 1));
                Quad(
                    texture,
                    new Rect(place.Min + (piece.Min - uv.Min) * scale, piece.Size * scale),
                    new Rect(piece.x - x, piece.y - y, piece.width, piece.height),
                    color
                );
            }
        }
    }
}
