/*
 * Paints a bitmap font into an array of 96 x 64 pixels and wraps it as a texture together with its
 * cell size. Create puts a box into cell 1 and then one glyph for each word of the table, both
 * through Draw. A cell's index is its character code, and TextRenderer finds the cell again by
 * that rule.
 */
namespace Morrowen.DebugDraw;

/// <summary>The overlay's font: glyphs of 5 x 7 pixels in cells of 6 x 8.</summary>
public static class OverlayFont
{
    private const int CellWidth = 6;
    private const int CellHeight = 8;
    private const int Columns = 16;
    private const int Rows = 8;
    private const string Digits = "0123456789abcdefghijklmnopqrstuv";
    private const string Box = "vhhhhhv";

    /// <summary>From the space to the tilde. Each character is one row of pixels, from the top, as a base-32 digit.</summary>
    private const string Glyphs = """
        0000000 4444404 aa00000 0avava0 4fke5u4 pp248jj 8kk8lid 4400000 2488842 8422248 0a4v4a0 044v440 0000448 000e000 00000cc 122488g
        ehjlphe 4c44444 eh1248v u11e11u 26aiv22 vggu11u egguhhe v122444 ehhehhe ehhf11e 0400040 0400448 0248420 00v0v00 0842480 eh16404
        ehnlmgf 4ahhvhh uhhuhhu fgggggf uhhhhhu vggsggv vggsggg fggjhhf hhhvhhh v44444v 1111hhe hikokih ggggggv hrlhhhh hppljjh ehhhhhe
        uhhhugg ehhhlid uhhuihh fgge11u v444444 hhhhhhe hhhaaa4 hhhhlrh hha4ahh hha4444 v1248gv 6444446 g884221 c44444c 4ah0000 000000v
        8400000 00fhhjd gguhhhu 00fgggf 11fhhhf 00ehvgf 34e4444 0fhhf1e gguhhhh 40c4446 20222ic ggikski c444443 00ullll 00uhhhh 00ehhhe
        0uhhugg 0fhhf11 00mpggg 00fge1u 44e4443 00hhhhf 00hhaa4 00hllla 00ha4ah 0hhhf1e 00v248v 344o443 4444444 o44344o 008l200
        """;

    /// <summary>The caller owns the texture.</summary>
    public static FontParameters Create()
    {
        var pixels = new Color32[Columns * CellWidth * Rows * CellHeight];
        // TextRenderer shows cell 1 for codes outside its range.
        Draw(pixels, 1, Box);
        // A word's position gives its code, so a word added or lost would shift each later glyph.
        foreach (var (index, glyph) in Glyphs.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Index())
            Draw(pixels, ' ' + index, glyph);
        return new FontParameters
        {
            FontTex = Texture.FromPixels(Columns * CellWidth, Rows * CellHeight, pixels, false),
            GlyphSize = new Vec2i(CellWidth, CellHeight),
        };
    }

    private static void Draw(Color32[] pixels, int code, string glyph)
    {
        // 'A' is 65, so row 4, column 1, and its upper left pixel has the index 32 * 96 + 6 =
        // 3078.
        var (row, column) = Math.DivRem(code, Columns);
        for (var y = 0; y < glyph.Length; y++)
        {
            var bits = Digits.IndexOf(glyph[y]);
            // Five bits, the highest at the left: 'h' is 17, binary 10001, and sets pixels 0 and
            // 4. The sixth column stays clear as the gap between characters.
            for (var x = 0; x < CellWidth - 1; x++)
            {
                if ((bits & 16 >> x) != 0)
                    pixels[(row * CellHeight + y) * Columns * CellWidth + column * CellWidth + x] = Colors.White;
            }
        }
    }
}
