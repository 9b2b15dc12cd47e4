using System.Runtime.InteropServices;

namespace Brightoak.Engine;

internal sealed partial class TextBody
{
    /// <summary>Letters larger than this are drawn at this size and stretched.</summary>
    private const float LargestPixels = 400;

    private enum Coat : byte
    {
        Shadow,
        Outline,
        Letter,
    }

    private readonly record struct GlyphQuad(Region Region, Rect Place, int Run, Coat Coat);

    private readonly List<GlyphQuad> _quads = [];
    private bool _hasQuads;
    private int _spritesVersion;
    private float _quadScale,
        _lastScale;
    private Vec2 _lastPlace = new(float.NaN, float.NaN);
    private Lettering _lettering;

    /// <summary>Paints into a rectangle given in the painter's units.</summary>
    public void Paint(Painter painter, Rect rectangle, Color tint, Material? material)
    {
        if (_length == 0)
            return;
        // The text may stick out of its rectangle on any side, and its outline and shadow out of the text.
        var reach = RenderedSize(rectangle.Size) + new Vec2(UsedSize, UsedSize);
        if (!painter.IsInView(new Rect(rectangle.Min - reach, rectangle.Size + reach * 2)))
            return;
        GlyphCache.Check(EngineHost.Device, EngineHost.Shaper);
        var lettering = Lettering.Of(material);
        var scale = QuadScale(painter.PixelsPerUnit);
        if (!(scale > 0))
            return;
        if (!_hasQuads || scale != _quadScale || _spritesVersion != GlyphCache.Version || lettering != _lettering)
        {
            _hasQuads = true;
            _quadScale = scale;
            _spritesVersion = GlyphCache.Version;
            _lettering = lettering;
            BuildQuads();
        }

        painter.LooseGlyphs = FindMotion(painter.ToPixels(rectangle.Min));

        // Exactly between two pixels, rounding errors would push neighbours apart; a tiny bias keeps them together.
        var corner = rectangle.Min + new Vec2(0.02f, 0.02f) * (1 / _quadScale);
        var (plain, outline, shadow) = ((Color32)tint, Faded(lettering.OutlineColor, tint), Faded(lettering.ShadowColor, tint));
        foreach (ref readonly var quad in CollectionsMarshal.AsSpan(_quads))
        {
            var color = quad.Coat switch
            {
                Coat.Shadow => shadow,
                Coat.Outline => outline,
                _ => _tags.Spans[quad.Run].Color is { } own ? Faded(own, tint) : plain,
            };
            painter.Glyph(quad.Region, new Rect(quad.Place.Min + corner, quad.Place.Size), color);
        }
        PaintSprites(painter, rectangle.Min, tint);
        PaintUnderlines(painter, rectangle.Min, tint);
    }

    /// <summary>
    /// The axes along which the text is moving. Pixel-snapped glyphs would jitter against whatever moves with them; a single jump doesn't
    /// count.
    /// </summary>
    private (bool X, bool Y) FindMotion(Vec2 place)
    {
        var moved = place - _lastPlace;
        _lastPlace = place;
        return (MathF.Abs(moved.x) is > 0 and < 20, MathF.Abs(moved.y) is > 0 and < 20);
    }

    private static Color32 Faded(Color color, Color tint) => color.WithAlpha(color.a * tint.a);

    /// <summary>
    /// The scale at which glyphs are rasterised. While it changes every frame, old glyphs are stretched or a coarse scale is used: a
    /// growing label would otherwise fill the pages with sizes that are used once.
    /// </summary>
    private float QuadScale(float scale)
    {
        // Only rounding errors count as steady: at the turn of a curve a scale changes little, and is another one each time.
        var isSteady = MathF.Abs(scale - _lastScale) <= scale * 0.00001f;
        _lastScale = scale;
        if (!_hasQuads && _quadScale == 0)
            return scale;
        if (MathF.Abs(scale - _quadScale) <= scale * 0.002f)
            return _quadScale;
        if (isSteady)
            return scale;
        return _quadScale > scale * 0.7f && _quadScale < scale * 2.1f ? _quadScale : MathF.Pow(2, MathF.Ceiling(MathF.Log2(scale)));
    }

    /// <summary>All shadows lie below all outlines, and those below all letters.</summary>
    private void BuildQuads()
    {
        _quads.Clear();
        if (_lettering.ShadowColor.a > 0)
            AddQuads(Coat.Shadow, _lettering.Outline, _lettering.Shadow);
        if (_lettering.Outline > 0)
            AddQuads(Coat.Outline, _lettering.Outline, default);
        AddQuads(Coat.Letter, 0, default);
    }

    private void AddQuads(Coat coat, float outline, Vec2 move)
    {
        float scale = _quadScale,
            unit = 1 / scale;
        foreach (ref readonly var line in _shape.Lines)
        {
            foreach (ref readonly var glyph in _shape.Glyphs.Slice(line.First, line.Count))
            {
                ref readonly var run = ref _runs[glyph.Run];
                if (glyph.IsSpace || run.IsSprite)
                    continue;
                var pixels = run.Size * scale;
                float x = (line.X + glyph.X) * scale + MathF.Round(move.x * pixels) + 0.125f,
                    y = MathF.Round(line.Baseline * scale) + MathF.Round(move.y * pixels);
                var left = MathF.Floor(x);
                var drawn = MathF.Min(pixels, LargestPixels);
                var image = GlyphCache.Get(glyph.Face, glyph.Id, drawn, outline * drawn, (int)((x - left) * 4));
                if (image.Region.Width == 0)
                    continue;
                var stretch = pixels > drawn ? pixels / drawn : 1;
                Vec2 size = new Vec2(image.Region.Width, image.Region.Height) * stretch;
                var place = new Rect(new Vec2(left, y - size.y) + new Vec2(image.Left, image.Top) * stretch, size);
                _quads.Add(new GlyphQuad(image.Region, new Rect(place.Min * unit, place.Size * unit), glyph.Run, coat));
            }
        }
    }

    private void PaintSprites(Painter painter, Vec2 corner, Color tint)
    {
        var color = (Color32)Color.White.WithAlpha(tint.a);
        foreach (ref readonly var line in _shape.Lines)
        {
            foreach (ref readonly var glyph in _shape.Glyphs.Slice(line.First, line.Count))
            {
                if (!_runs[glyph.Run].IsSprite || _tags.Spans[glyph.Run].Sprite is not { Sprite: { } sprite } inline || !Exists(sprite))
                    continue;
                var em = _runs[glyph.Run].Size;
                painter.DrawSprite(
                    sprite,
                    new Rect(
                        corner + new Vec2(line.X + glyph.X, line.Baseline + inline.Rise * em),
                        new Vec2(glyph.Advance, inline.Height * em)
                    ),
                    color
                );
            }
        }
    }

    private void PaintUnderlines(Painter painter, Vec2 corner, Color tint)
    {
        foreach (ref readonly var line in _shape.Lines)
        {
            var glyphs = _shape.Glyphs.Slice(line.First, line.Count);
            for (var i = 0; i < glyphs.Length; i++)
            {
                var run = glyphs[i].Run;
                if ((_tags.Spans[run].Style & TextStyle.Underline) == 0)
                    continue;
                float start = glyphs[i].X,
                    end = start;
                for (; i < glyphs.Length && glyphs[i].Run == run; i++)
                {
                    if (!glyphs[i].IsSpace || i + 1 < glyphs.Length)
                        end = glyphs[i].X + glyphs[i].Advance;
                }
                i--;
                var em = _runs[run].Size;
                var place = new Rect(corner + new Vec2(line.X + start, line.Baseline - 0.16f * em), new Vec2(end - start, 0.07f * em));
                painter.Quad(null, place, new Rect(0, 0, 1, 1), _tags.Spans[run].Color is { } own ? Faded(own, tint) : tint);
            }
        }
    }
}
