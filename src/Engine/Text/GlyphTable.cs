/*
 * Answers glyph and kerning lookups from memory: the constructor asks the shaper for the printable
 * ASCII glyphs, while other characters and kerning pairs are fetched on first use. Results belong
 * to one shaper, so Font.Table replaces the table when the engine's shaper changes.
 */
namespace Brightoak.Engine;

/// <summary>Caches the glyphs and advances of one font in one style.</summary>
internal sealed class GlyphTable
{
    private const int AsciiStart = ' ',
        AsciiEnd = 127,
        AsciiCount = AsciiEnd - AsciiStart;

    private readonly Font _font;
    private readonly TextStyle _style;
    private readonly CharGlyph[] _ascii = new CharGlyph[AsciiCount];
    private readonly Dictionary<char, CharGlyph> _others = [];
    private readonly float[] _kerning = new float[AsciiCount * AsciiCount];

    public GlyphTable(Font font, TextStyle style, ITextShaper shaper)
    {
        _font = font;
        _style = style;
        Shaper = shaper;
        Metrics = shaper.Metrics(font, style);
        for (var i = 0; i < AsciiCount; i++)
            _ascii[i] = Ask((char)(AsciiStart + i));
        // NaN marks a pair not asked for yet, since 0 is a valid kerning.
        Array.Fill(_kerning, float.NaN);
    }

    public ITextShaper Shaper { get; }
    public FontMetrics Metrics { get; }

    public CharGlyph Find(char c)
    {
        if (c is >= (char)AsciiStart and < (char)AsciiEnd)
            return _ascii[c - AsciiStart];
        if (!_others.TryGetValue(c, out var glyph))
            _others[c] = glyph = Ask(c);
        return glyph;
    }

    public float Kerning(char left, char right)
    {
        if (left is < (char)AsciiStart or >= (char)AsciiEnd || right is < (char)AsciiStart or >= (char)AsciiEnd)
            return 0;
        // Rows are left characters, columns right ones: 'A' before 'V' is 33 * 95 + 54 = 3189.
        ref var kerning = ref _kerning[(left - AsciiStart) * AsciiCount + right - AsciiStart];
        if (float.IsNaN(kerning))
            kerning = Shaper.Kerning(_font, _style, left, right);
        return kerning;
    }

    /// <summary>
    /// Control characters get an empty glyph without advance and never reach the shaper.
    /// </summary>
    private CharGlyph Ask(char c) => c < ' ' ? default : Shaper.Find(_font, _style, c);
}
