using System.Globalization;
using System.Text;

namespace Brightoak.Rules;

/// <summary>The rules for new names that others will see.</summary>
public static class NameRules
{
    /// <summary>Marks computer-run players and their clans; no human may use it.</summary>
    public const string CpuSuffix = " (CPU)";

    /// <summary>Letters and symbols that are drawn as nothing.</summary>
    private const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0";

    private const int MaxStackedMarks = 2;

    public static bool LooksComputerRun(string name) => name.TrimEnd().EndsWith(CpuSuffix.Trim(), StringComparison.OrdinalIgnoreCase);

    /// <summary>Removes spaces around a name, and all but one between its words.</summary>
    public static string Tidy(string name) => string.Join(' ', name.Split(' ', StringSplitOptions.RemoveEmptyEntries));

    /// <summary>True for a name that shows in one line and reads as it is written.</summary>
    public static bool IsReadable(string name) => name != "" && name == Tidy(name) && FindUnreadable(name) is null;

    /// <summary>Returns the first character that keeps a tidy name from being readable.</summary>
    public static Rune? FindUnreadable(string name)
    {
        var previous = new Rune(' ');
        var marks = 0;
        foreach (var rune in name.EnumerateRunes())
        {
            marks = IsMark(rune) ? marks + 1 : 0;
            if (
                rune.Value != ' ' && IsInvisible(rune)
                || IsDisguise(rune)
                || marks > MaxStackedMarks
                // A plain letter with an accent has a character of its own, so both together would be a second way to write a name.
                || marks > 0 && (previous.IsAscii || previous.Value == ' ')
            )
                return rune;
            previous = rune;
        }
        return null;
    }

    private static bool IsMark(Rune rune) =>
        Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark;

    private static bool IsInvisible(Rune rune) =>
        Blanks.EnumerateRunes().Contains(rune)
        || rune == Rune.ReplacementChar
        || Rune.GetUnicodeCategory(rune)
            is UnicodeCategory.Control
                or UnicodeCategory.Format
                or UnicodeCategory.LineSeparator
                or UnicodeCategory.ParagraphSeparator
                or UnicodeCategory.SpaceSeparator
                or UnicodeCategory.PrivateUse
                or UnicodeCategory.OtherNotAssigned;

    /// <summary>Wide and mathematical forms of plain letters.</summary>
    private static bool IsDisguise(Rune rune) => rune.Value is (>= 0xFF01 and <= 0xFF5E) or (>= 0x1D400 and <= 0x1D7FF);
}
