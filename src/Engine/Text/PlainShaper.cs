/*
 * Turns text into placed glyphs and lines for scripts that need no joining or reordering. TextBody
 * asks Covers first and calls Shape only when every character passes. Shape walks the runs once
 * with a pen position, adds glyphs to the TextShape and closes a line at each newline, each
 * overflow and the end. Its local EndLine moves lineFirst past the closed line; the caller then
 * sets firstRun for the next one.
 */
namespace Brightoak.Engine;

/// <summary>Lays out scripts whose letters stand side by side from left to right, from cached advances alone.</summary>
internal static class PlainShaper
{
    /// <summary>Whether each character is a glyph of its own: Latin, Greek, Cyrillic, and the usual signs.</summary>
    public static bool Covers(ReadOnlySpan<char> text)
    {
        foreach (var c in text)
        {
            // The gaps leave out combining marks (U+0300 to U+036F, U+0483 to U+0489) and the
            // separators and direction controls from U+2028 on. One such character sends the whole
            // text to the host's shaper.
            if (
                !(
                    c < '\u0300'
                    || c
                        is >= '\u0370'
                            and < '\u0483'
                            or >= '\u048A'
                            and < '\u0530'
                            or >= '\u2010'
                            and < '\u2028'
                            or >= '\u2030'
                            and < '\u2060'
                            or >= '\u20A0'
                            and < '\u20D0'
                            or TagReader.SpritePlaceholder
                )
            )
                return false;
        }
        return true;
    }

    public static void Shape(ReadOnlySpan<char> text, ReadOnlySpan<ShapeRun> runs, float width, TextShape into)
    {
        into.Clear();
        // The open line's first glyph, its first run, and the glyph index just after its last
        // space or dash, or -1.
        int lineFirst = 0,
            firstRun = 0,
            breakAt = -1;
        var x = 0f;
        for (var r = 0; r < runs.Length; r++)
        {
            ref readonly var run = ref runs[r];
            var table = run.Font.Table(run.Style);
            // Kerning needs two letters of the same run, so the pair starts anew here.
            var last = '\0';
            for (var i = run.Start; i < run.End; i++)
            {
                var c = text[i];
                if (c == '\n')
                {
                    EndLine(r, -1, runs);
                    x = 0;
                    breakAt = -1;
                    last = '\0';
                    firstRun = i + 1 < run.End ? r : Math.Min(r + 1, runs.Length - 1);
                    continue;
                }

                var glyph = run.IsSprite ? default : table.Find(c);
                var advance = run.IsSprite ? run.SpriteWidth : glyph.Advance * run.Size;
                if (last != '\0')
                    x += table.Kerning(last, c) * run.Size;
                var isSpace = c is ' ' or '\t';
                // Spaces may hang over the edge. With advances of 4 and a width of 18, the d of
                // "ab cd" would end at 20: the line breaks before glyph 3, and x becomes 16 - 12 =
                // 4, right behind the moved c. A word still too wide is cut on the next pass. An
                // empty line takes any glyph, which ends the loop.
                while (!isSpace && x + advance > width && into.Glyphs.Length > lineFirst)
                {
                    if (breakAt <= lineFirst)
                        into.BrokeWord = true;
                    var end = breakAt > lineFirst ? breakAt : into.Glyphs.Length;
                    var moved = end < into.Glyphs.Length ? into.Glyphs[end].X : x;
                    EndLine(into.Glyphs[end - 1].Run, end - lineFirst, runs);
                    firstRun = end < into.Glyphs.Length ? into.Glyphs[end].Run : r;
                    x = x - moved;
                    breakAt = -1;
                }
                into.Add(new PlacedGlyph(glyph.Face, glyph.Id, x, advance, r, isSpace));
                x += advance;
                last = c;
                if (isSpace || c is '-' or '\u2013' or '\u2014')
                    breakAt = into.Glyphs.Length;
            }
        }
        // Text that ends in a newline gets an empty last line here.
        if (runs.Length > 0)
            EndLine(runs.Length - 1, -1, runs);

        void EndLine(int lastRun, int count, ReadOnlySpan<ShapeRun> runs)
        {
            float ascent = 0,
                descent = 0;
            for (var r = firstRun; r <= lastRun; r++)
            {
                if (runs[r].End == runs[r].Start && r < lastRun)
                    continue;
                var metrics = runs[r].Font.Table(runs[r].Style).Metrics;
                ascent = MathF.Max(ascent, metrics.Ascent * runs[r].Size);
                descent = MathF.Max(descent, metrics.Descent * runs[r].Size);
            }
            into.EndLine(firstRun, lastRun, ascent, descent, count);
            ref var line = ref into.Lines[^1];
            lineFirst = line.First + line.Count;
        }
    }
}
