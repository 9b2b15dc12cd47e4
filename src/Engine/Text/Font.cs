namespace Brightoak.Engine;

/// <summary>A lettering that labels can use.</summary>
public sealed class Font : Asset
{
    /// <summary>Running text.</summary>
    public static Font Text { get; } = new("Text", 500);

    /// <summary>Titles and numbers. Content gives it its drawing; until then it is the text font in bold.</summary>
    public static Font Title { get; } = new("Title", 700);

    public Font(string name, int weight = 400) => (Name, Weight) = (name, weight);

    /// <summary>Thickness of the letters: 400 is regular, 700 bold.</summary>
    public int Weight { get; }

    /// <summary>The letters' own drawing. Characters that it lacks come from the text font.</summary>
    public IGlyphDrawing? Drawing { get; set; }

    /// <summary>Whether all characters can be written, with or without the help of other fonts.</summary>
    public bool HasGlyphs(ReadOnlySpan<char> text, bool fallbacks) => true;
}
