using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>Text broken into lines of glyphs. It is reused, so that it allocates only while it grows.</summary>
public sealed class TextShape
{
    private readonly List<PlacedGlyph> _glyphs = [];
    private readonly List<TextLine> _lines = [];

    public Span<PlacedGlyph> Glyphs => CollectionsMarshal.AsSpan(_glyphs);
    public Span<TextLine> Lines => CollectionsMarshal.AsSpan(_lines);

    /// <summary>Whether a word was too long for a line of its own.</summary>
    public bool BrokeWord { get; set; }

    /// <summary>Whether spaces at a line's end belong to its width: where no line is broken they were meant.</summary>
    public bool CountsEndSpaces { get; set; }

    public void Clear()
    {
        _glyphs.Clear();
        _lines.Clear();
        BrokeWord = false;
    }

    public void Add(in PlacedGlyph glyph) => _glyphs.Add(glyph);

    /// <summary>Ends a line with all pending glyphs, or the given number of them; the rest move to the next line.</summary>
    public void EndLine(int firstRun, int lastRun, float ascent, float descent, int glyphs = -1)
    {
        var first = _lines.Count == 0 ? 0 : _lines[^1].First + _lines[^1].Count;
        var count = glyphs < 0 ? _glyphs.Count - first : glyphs;
        var line = new TextLine(first, count, firstRun, lastRun, ascent, descent);
        _lines.Add(line with { Width = MeasureLine(line) });

        var rest = Glyphs[(first + count)..];
        if (rest.Length == 0)
            return;
        var start = rest[0].X;
        foreach (ref var glyph in rest)
            glyph.X -= start;
    }

    /// <summary>The right end of the last glyph that counts.</summary>
    public float MeasureLine(in TextLine line)
    {
        var glyphs = Glyphs.Slice(line.First, line.Count);
        for (var i = glyphs.Length - 1; i >= 0; i--)
        {
            if (CountsEndSpaces || !glyphs[i].IsSpace)
                return glyphs[i].X + glyphs[i].Advance;
        }
        return 0;
    }
}
