namespace Brightoak.Engine;

/// <summary>Text without fonts: every character is half an em wide, every line 1.2 em high.</summary>
public sealed class FixedTextShaper : ITextShaper
{
    public FontMetrics Metrics(Font font, TextStyle style) => new(0.95f, 0.25f, 0.7f);

    public CharGlyph Find(Font font, TextStyle style, char c) => new(0, c, 0.5f);

    public float Kerning(Font font, TextStyle style, char left, char right) => 0;

    /// <summary>Lines that read from right to left are reversed as a whole, numbers in them included.</summary>
    public void Shape(ReadOnlySpan<char> text, ReadOnlySpan<ShapeRun> runs, float width, bool rightToLeft, TextShape into)
    {
        PlainShaper.Shape(text, runs, width, into);
        if (!rightToLeft)
            return;
        foreach (ref var line in into.Lines)
        {
            foreach (ref var glyph in into.Glyphs.Slice(line.First, line.Count))
                glyph.X = line.Width - glyph.X - glyph.Advance;
            into.Glyphs.Slice(line.First, line.Count).Reverse();
        }
    }

    public void Draw(int face, ushort glyph, float size, float outline, float shift, GlyphBitmap into)
    {
        int width = (int)MathF.Ceiling(size / 2 + outline * 2),
            height = (int)MathF.Ceiling(size * 0.7f + outline * 2);
        into.Resize(width, height, -(int)outline, height - (int)outline).Fill(255);
    }

    public bool Has(Font font, int codePoint, bool fallbacks) => true;
}
