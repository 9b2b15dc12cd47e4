namespace Brightoak.Engine;

/// <summary>Knows the fonts: turns text into placed glyphs and draws them.</summary>
public interface ITextShaper
{
    /// <summary>Of <paramref name="style"/>, here and below, only bold and italic count.</summary>
    FontMetrics Metrics(Font font, TextStyle style);

    /// <summary>Returns the glyph of a character that needs no shaping: it neither joins nor changes direction.</summary>
    CharGlyph Find(Font font, TextStyle style, char c);

    /// <summary>How much closer, in em, two characters stand than their advances say; negative when closer.</summary>
    float Kerning(Font font, TextStyle style, char left, char right);

    /// <summary>Shapes text of any script into lines of a maximum width, each in visual order.</summary>
    void Shape(ReadOnlySpan<char> text, ReadOnlySpan<ShapeRun> runs, float width, bool rightToLeft, TextShape into);

    /// <summary>Draws a glyph in white. Size, outline and shift to the right count in pixels.</summary>
    void Draw(int face, ushort glyph, float size, float outline, float shift, GlyphBitmap into);

    bool Has(Font font, int codePoint, bool fallbacks);
}
