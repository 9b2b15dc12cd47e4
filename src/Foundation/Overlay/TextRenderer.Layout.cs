/*
 * Lays out text as quads in two passes. CountGlyphs gives the numbers from which buffers are
 * sized, and GenerateMeshAdditive then walks the text with the same tests and writes through a
 * QuadWriter, which carries the position from quad to quad. Both passes must treat a character
 * alike, or the buffers would not fit. A character that is neither mark, glyph nor line break is
 * skipped and takes no space.
 */
namespace Morrowen.DebugDraw;

public sealed partial class TextRenderer
{
    private const int GlyphsPerTab = 4;

    /// <summary>The write position in the buffers for the next quad.</summary>
    private struct QuadWriter(Vec3[] vertices, Vec2[] uv, Color32[] colors, int[] triangles, int z)
    {
        public int Vertex;
        public int Index;

        /// <summary>(x, y) is the upper left corner.</summary>
        public void AddQuad(int x, int y, int x2, int y2, Color32 color, Rect cell = default)
        {
            ((ReadOnlySpan<Vec3>)[new(x, y2, z), new(x2, y2, z), new(x2, y, z), new(x, y, z)]).CopyTo(vertices.AsSpan(Vertex));
            ((ReadOnlySpan<Vec2>)[cell.Min, new(cell.xMax, cell.yMin), cell.Max, new(cell.xMin, cell.yMax)]).CopyTo(uv.AsSpan(Vertex));
            ((ReadOnlySpan<int>)[Vertex, Vertex + 2, Vertex + 1, Vertex, Vertex + 3, Vertex + 2]).CopyTo(triangles.AsSpan(Index));
            colors.AsSpan(Vertex, 4).Fill(color);
            Vertex += 4;
            Index += 6;
        }

        /// <summary>Four strips around a line's glyphs; the material fills the background between the glyphs.</summary>
        public void AddFrame(int left, int glyphsEnd, int top, int bottom, int marginAbove, int marginBelow, Color32 color)
        {
            // The upper and lower strips cover the corners, so the side strips need only the
            // height of the glyphs.
            AddQuad(left, top + marginAbove, glyphsEnd + HPad, top, color);
            AddQuad(left, bottom, glyphsEnd + HPad, bottom - marginBelow, color);
            AddQuad(left, top, left + HPad, bottom, color);
            AddQuad(glyphsEnd, top, glyphsEnd + HPad, bottom, color);
        }
    }

    public static (int Glyphs, int Lines) CountGlyphs(ReadOnlyString text)
    {
        var glyphs = 0;
        // The last line has no line break to count. A text of 3 glyphs on 2 lines needs 4 * 3 + 16
        // * 2 = 44 vertices.
        var lines = 1;
        for (var i = 0; i < text.Count; i++)
        {
            if (IsAccentMark(text, i))
                i++;
            else if (HasGlyph(text[i]))
                glyphs++;
            else if (text[i] == '\n')
                lines++;
        }
        return (glyphs, lines);
    }

    /// <summary>Writes a text's geometry into buffers, with lines flowing downwards, and returns the next free vertex and index.</summary>
    public (int Vertex, int Index) GenerateMeshAdditive(
        ReadOnlyString text,
        TextStyling? styling,
        Vec3[] vertices,
        Vec2[] uv,
        Color32[] colors,
        int firstVertex,
        int[] triangles,
        int firstIndex,
        int ox,
        int oy,
        int oz
    )
    {
        styling ??= s_defaultStyling;
        var writer = new QuadWriter(vertices, uv, colors, triangles, oz) { Vertex = firstVertex, Index = firstIndex };
        var size = NativeFontSize * styling.FontSize;
        // A cell of 6 x 8 at size 16 advances by 12.
        var advance = (int)MathF.Floor((float)_glyphSize.x / _glyphSize.y * size);
        var tab = GlyphsPerTab * advance;
        var x = ox + HPad;
        // (ox, oy) is the outer corner of the frame, so the glyphs start one padding further in.
        var y = oy - VPad;
        var marginAbove = VPad;
        var isAccent = false;
        for (var i = 0; i < text.Count; i++)
        {
            var c = text[i];
            if (IsAccentMark(text, i))
            {
                // Lasts until the next mark, across line breaks too; the extra step skips the
                // second '$'.
                isAccent = !isAccent;
                i++;
            }
            else if (HasGlyph(c))
            {
                // Tab stops are multiples of tab counted from x = 0, not from ox: with a tab of
                // 48, x = 4 goes to 48 and x = 48 to 96.
                var x2 = c == '\t' ? (x + tab) / tab * tab : x + advance;
                writer.AddQuad(x, y, x2, y - size, isAccent ? styling.AccentColor : styling.TextColor, GetGlyphUv(c, true));
                x = x2;
            }
            else if (c == '\n')
            {
                // The line's width is known only now. Its lower margin meets the upper margin of
                // the next line: at size 16 and y = -4 the strip ends at -22, where the next frame
                // starts.
                writer.AddFrame(ox, x, y, y - size, marginAbove, VPad / 2, styling.BackgroundColor);
                y -= size + VPad;
                x = ox + HPad;
                marginAbove = VPad / 2;
            }
        }
        writer.AddFrame(ox, x, y, y - size, marginAbove, VPad, styling.BackgroundColor);
        return (writer.Vertex, writer.Index);
    }

    private static bool IsAccentMark(ReadOnlyString text, int i) => text[i] == '$' && i + 1 < text.Count && text[i + 1] == '$';

    /// <summary>
    /// "and" binds tighter than "or": a tab, or a character from the space to the tilde.
    /// </summary>
    private static bool HasGlyph(char c) => c is '\t' or >= ' ' and <= '~';
}
