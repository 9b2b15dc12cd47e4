namespace Brightoak.Engine;

/// <summary>A line of glyphs. The runs are those of its first and last character in reading order, a line break included.</summary>
public record struct TextLine(int First, int Count, int FirstRun, int LastRun, float Ascent, float Descent)
{
    /// <summary>Up to the last glyph that counts.</summary>
    public float Width { get; set; }

    /// <summary>The line's position in the label, from the lower left corner.</summary>
    public float X { get; set; }
    public float Baseline { get; set; }
}
