/*
 * Holds the title font's signs as path strings and finds the one for a character. Find first maps
 * the character to a capital or a plain sign, then looks it up in s_signs, and last tries
 * Accented, which names a letter and a mark to join. Shifted moves the mark over the letter by
 * rewriting the numbers of its path. Since the tables depend on each other, a letter or mark named
 * in Accented must have its own entry.
 */
namespace Brightoak.Art;

/// <summary>
/// The centre lines of the title font's glyphs on a grid 100 units high, y down; they are drawn with a round pen. Accented letters are put
/// together from a letter and a mark.
/// </summary>
internal static class Glyphs
{
    /// <summary>Width of the pen on that grid.</summary>
    public const float Pen = 21;

    private static readonly Dictionary<char, (float Width, string Path)> s_signs = new()
    {
        ['A'] = (70, "M0 100L35 0L70 100M13 66H57"),
        ['B'] = (62, "M0 0V100H36A26 26 0 0 0 36 48H0M0 48V0H32A24 24 0 0 1 32 48"),
        ['C'] = (66, "M66 18A38 50 0 1 0 66 82"),
        ['D'] = (66, "M0 0V100H24A42 50 0 0 0 24 0Z"),
        ['E'] = (50, "M50 0H0V100H50M0 48H42"),
        ['F'] = (48, "M48 0H0V100M0 48H40"),
        ['G'] = (70, "M66 18A38 50 0 1 0 70 74V54H46"),
        ['H'] = (62, "M0 0V100M62 0V100M0 50H62"),
        ['I'] = (0, "M0 0V100"),
        ['J'] = (44, "M44 0V68A22 32 0 0 1 0 74"),
        ['K'] = (58, "M0 0V100M56 0L2 56M20 40L58 100"),
        ['L'] = (46, "M0 0V100H46"),
        ['M'] = (78, "M0 100V0L39 62L78 0V100"),
        ['N'] = (64, "M0 100V0L64 100V0"),
        ['O'] = (76, "M38 0A38 50 0 1 0 38.1 0Z"),
        ['P'] = (60, "M0 100V0H32A28 28 0 0 1 32 56H0"),
        ['Q'] = (76, "M38 0A38 50 0 1 0 38.1 0ZM48 74L76 104"),
        ['R'] = (60, "M0 100V0H32A27 27 0 0 1 32 54H0M30 54L60 100"),
        ['S'] = (56, "M54 16C46 -6 2 -4 3 26C4 52 56 44 56 74C56 106 8 106 0 82"),
        ['T'] = (62, "M0 0H62M31 0V100"),
        ['U'] = (62, "M0 0V66A31 34 0 0 0 62 66V0"),
        ['V'] = (68, "M0 0L34 100L68 0"),
        ['W'] = (96, "M0 0L24 100L48 24L72 100L96 0"),
        ['X'] = (62, "M0 0L62 100M62 0L0 100"),
        ['Y'] = (64, "M0 0L32 50L64 0M32 50V100"),
        ['Z'] = (58, "M0 0H58L0 100H58"),
        ['0'] = (60, "M30 0A30 50 0 1 0 30.1 0Z"),
        ['1'] = (24, "M0 18L24 0V100"),
        ['2'] = (56, "M2 24C4 -8 56 -8 54 28C52 54 10 76 0 100H56"),
        ['3'] = (56, "M2 10C20 -8 54 0 52 24C50 44 34 48 22 48C40 48 58 56 56 76C54 104 14 106 0 88"),
        ['4'] = (60, "M43 100V0L0 70H60"),
        ['5'] = (56, "M52 0H8L4 44C24 32 56 40 56 70C56 104 14 106 0 88"),
        ['6'] = (58, "M46 2C16 10 0 44 0 68A29 32 0 1 0 4 56"),
        ['7'] = (54, "M0 0H54L20 100"),
        ['8'] = (58, "M29 0A25 23 0 1 0 29.1 0ZM29 46A29 27 0 1 0 29.1 46Z"),
        ['9'] = (58, "M12 98C42 90 58 56 58 32A29 32 0 1 0 54 44"),
        ['.'] = (0, "M0 99V100"),
        [','] = (4, "M4 98L0 114"),
        [';'] = (4, "M4 44V45M4 98L0 114"),
        [':'] = (0, "M0 40V41M0 90V91"),
        ['!'] = (0, "M0 0V62M0 98V100"),
        ['?'] = (50, "M0 20C2 -8 52 -8 50 26C48 46 26 44 26 66M26 98V100"),
        ['\''] = (0, "M0 0V18"),
        ['"'] = (22, "M0 0V18M22 0V18"),
        ['-'] = (34, "M0 54H34"),
        ['_'] = (60, "M0 108H60"),
        ['+'] = (48, "M0 54H48M24 30V78"),
        ['='] = (48, "M0 40H48M0 70H48"),
        ['*'] = (38, "M19 0V40M0 10L38 30M38 10L0 30"),
        ['/'] = (40, "M0 104L40 -4"),
        ['%'] = (70, "M0 100L70 0M12 4A13 14 0 1 0 12.1 4ZM58 70A13 14 0 1 0 58.1 70Z"),
        ['('] = (18, "M18 -4C-6 24 -6 76 18 104"),
        [')'] = (18, "M0 -4C24 24 24 76 0 104"),
        ['['] = (18, "M18 0H0V100H18"),
        [']'] = (18, "M0 0H18V100H0"),
        ['<'] = (40, "M40 22L0 54L40 86"),
        ['>'] = (40, "M0 22L40 54L0 86"),
        ['#'] = (64, "M22 0L12 100M52 0L42 100M2 32H64M0 68H62"),
        ['&'] = (72, "M72 100L12 34C0 16 14 0 30 0C48 0 54 22 36 36C10 54 0 64 2 80C6 106 48 108 66 58"),
        ['×'] = (42, "M0 33L42 75M42 33L0 75"),
        ['•'] = (6, "M2 50H4"),
        ['Æ'] = (92, "M0 100L42 0H92M42 0V100H92M42 50H84M14 66H42"),
        ['Ø'] = (76, "M38 0A38 50 0 1 0 38.1 0ZM10 96L66 4"),
        ['Ł'] = (46, "M0 0V100H46M-12 62L22 42"),
        ['ß'] = (58, "M0 100V28C0 -8 50 -8 50 22C50 40 28 40 30 50C34 62 58 60 58 80C58 100 36 104 24 94"),
        ['¿'] = (50, "M50 80C48 108 -2 108 0 74C2 54 24 56 24 34M24 2V0"),
        ['¡'] = (0, "M0 100V38M0 2V0"),
    };

    /// <summary>Marks over a letter of no width, centred on zero.</summary>
    private static readonly Dictionary<char, string> s_marks = new()
    {
        ['`'] = "M-10 -43L6 -29",
        ['´'] = "M10 -43L-6 -29",
        ['^'] = "M-16 -29L0 -43L16 -29",
        ['~'] = "M-18 -31C-10 -47 8 -23 18 -39",
        ['¨'] = "M-14 -36V-35M14 -36V-35",
        ['°'] = "M0 -44A9 9 0 1 0 0.1 -44Z",
        ['ˇ'] = "M-16 -43L0 -29L16 -43",
        ['¸'] = "M2 100C14 116 8 124 -6 122",
        ['˙'] = "M0 -36V-35",
    };

    /// <summary>
    /// Groups of three characters: the accented sign, its letter and its mark. Each must be a
    /// single char, as one made of two would shift every group after it.
    /// </summary>
    private const string Accented =
        "ÀA`ÁA´ÂA^ÃA~ÄA¨ÅA°ÇC¸ÈE`ÉE´ÊE^ËE¨ÌI`ÍI´ÎI^ÏI¨ÑN~ÒO`ÓO´ÔO^ÕO~ÖO¨ÙU`ÚU´ÛU^ÜU¨ÝY´ČCˇĆC´ĘE¸ĚEˇŃN´ŇNˇŘRˇŚS´ŠSˇŞS¸ŤTˇŮU°ŹZ´ŻZ˙ŽZˇĞGˇİI˙";

    /// <summary>
    /// Returns null for a sign that has no entry, which includes the space, so callers must be
    /// ready for that.
    /// </summary>
    public static (float Width, string Path)? Find(char sign)
    {
        // Small letters share the shapes of capitals, and typographic quotes and dashes those of
        // the plain signs.
        sign = sign switch
        {
            '’' or '‘' => '\'',
            '“' or '”' => '"',
            '–' or '—' => '-',
            _ => char.ToUpperInvariant(sign),
        };
        if (s_signs.TryGetValue(sign, out var known))
        {
            return known;
        }

        // Steps by three so that only the first character of a group is compared, never a letter
        // or mark.
        for (var i = 0; i < Accented.Length; i += 3)
        {
            if (Accented[i] == sign)
            {
                var letter = s_signs[Accented[i + 1]];
                // The paths can simply be joined because a mark begins with its own M. For É the
                // letter is 50 wide, so the mark moves by 25 and "M10 -43L-6 -29" becomes "M35 -43
                // L19 -29 ".
                return (letter.Width, letter.Path + Shifted(s_marks[Accented[i + 2]], letter.Width / 2));
            }
        }

        return null;
    }

    /// <summary>Moves a mark to the middle of its letter. Marks begin each line with an absolute point.</summary>
    private static string Shifted(string path, float x)
    {
        var result = new System.Text.StringBuilder();
        var isX = true;
        var arc = -1;
        // Splits around capital letters and at spaces, so "M10 -43L-6" gives M, 10, -43, L and -6.
        // A negative number therefore needs a space or a command before it.
        foreach (var part in System.Text.RegularExpressions.Regex.Split(path, "(?<=[A-Z])|(?=[A-Z])|[ ]"))
        {
            // Splitting at a place between two characters can leave empty pieces.
            if (part.Length == 0)
            {
                continue;
            }

            if (char.IsLetter(part[0]))
            {
                // Numbers after a command alternate between X and Y, beginning with X, except
                // after V, which has only a Y.
                isX = part != "V";
                arc = part == "A" ? 0 : -1;
                result.Append(part);
                continue;
            }

            // Only the last two numbers of an arc are a point.
            var number = float.Parse(part, System.Globalization.CultureInfo.InvariantCulture);
            // An arc has two radii, an angle, two flags and then its end point, so the number at
            // index 5 is the X to move. In "A9 9 0 1 0 0.1 -44" that is 0.1. The count starts
            // again only at a letter, so each arc needs its own A.
            var moves = arc >= 0 ? arc++ == 5 : isX;
            isX = !isX;
            // The invariant culture keeps the decimal point, which a path needs, whatever the
            // user's language.
            result.Append(System.Globalization.CultureInfo.InvariantCulture, $"{(moves ? number + x : number)} ");
        }

        return result.ToString();
    }
}
