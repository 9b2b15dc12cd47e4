namespace Brightoak.Engine;

/// <summary>Rasterises each glyph once per size, outline and quarter-pixel offset, and caches it on the shared pages.</summary>
internal static class GlyphCache
{
    private readonly record struct Key(int Face, ushort Id, ushort Size, ushort Outline, byte Quarter);

    private static readonly Dictionary<Key, CachedGlyph> s_glyphs = [];
    private static readonly GlyphBitmap s_bitmap = new();
    private static IRenderDevice? s_device;
    private static ITextShaper? s_shaper;

    /// <summary>Changes when all cached glyphs become invalid.</summary>
    public static int Version { get; private set; }

    private static int s_pagesVersion;

    /// <summary>Empties the cache if the pages were cleared.</summary>
    public static void Check(IRenderDevice device, ITextShaper shaper)
    {
        if (s_device == device && s_shaper == shaper && s_pagesVersion == device.PagesVersion)
            return;
        s_device = device;
        s_shaper = shaper;
        s_pagesVersion = device.PagesVersion;
        s_glyphs.Clear();
        Version++;
    }

    /// <summary>The image, or an empty one for a space and while the pages are full.</summary>
    public static CachedGlyph Get(int face, ushort id, float size, float outline, int quarter)
    {
        var key = new Key(face, id, (ushort)MathF.Round(size * 4), (ushort)MathF.Round(outline * 4), (byte)quarter);
        if (s_glyphs.TryGetValue(key, out var glyph))
            return glyph;

        s_bitmap.Resize(0, 0, 0, 0);
        s_shaper!.Draw(face, id, key.Size / 4f, key.Outline / 4f, quarter / 4f, s_bitmap);
        if (s_bitmap.Width > 0 && s_bitmap.Height > 0)
        {
            var region = PageEviction.Upload(s_device!, s_bitmap.Pixels, s_bitmap.Width, s_bitmap.Height);
            if (region.Width == 0)
                return default;
            glyph = new CachedGlyph(region, s_bitmap.Left, s_bitmap.Top);
        }
        return s_glyphs[key] = glyph;
    }
}
