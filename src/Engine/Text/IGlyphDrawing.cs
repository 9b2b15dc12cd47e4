namespace Brightoak.Engine;

/// <summary>Lettering that is drawn by code instead of coming from a font file. Lengths are in em where nothing else is said.</summary>
public interface IGlyphDrawing
{
    /// <summary>The lettering's height above the baseline, below it, and that of a capital letter; all positive.</summary>
    FontMetrics Metrics { get; }

    bool Has(char c);

    /// <summary>The way from this letter's start to the next one's.</summary>
    float Advance(char c);

    /// <summary>Draws a letter in white, with its outline of so many pixels filled in, at a size of so many pixels an em.</summary>
    void Draw(char c, float size, float outline, GlyphBitmap into);
}
