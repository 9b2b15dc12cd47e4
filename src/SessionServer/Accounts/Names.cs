using System.Globalization;
using System.Text;

namespace Brightoak.Server;

/// <summary>The rules for new names that others will see.</summary>
internal static class Names
{
    /// <summary>Letters and symbols that are drawn as nothing.</summary>
    private const string Blanks = "\u115F\u1160\u2800\u3164\uFFA0";

    private const int MaxStackedMarks = 2;

    /// <summary>True for a name that shows in one line and reads as it is written.</summary>
    public static bool IsReadable(string name)
    {
        if (name.StartsWith(' ') || name.EndsWith(' ') || name.Contains("  "))
            return false;
        var previous = new Rune(' ');
        var marks = 0;
        foreach (var rune in name.EnumerateRunes())
        {
            if (rune.Value != ' ' && IsInvisible(rune) || IsDisguise(rune))
                return false;
            marks = IsMark(rune) ? marks + 1 : 0;
            // A plain letter with an accent has a character of its own, so both together would be a second way to write a name.
            if (marks > MaxStackedMarks || marks > 0 && (previous.IsAscii || previous.Value == ' '))
                return false;
            previous = rune;
        }
        return name != "";
    }

    /// <param name="ownId">A player whose own name it may be.</param>
    public static bool IsTaken(Database db, string name, string ownId = "") =>
        db.Number($"SELECT count(*) FROM accounts WHERE name = {name} COLLATE ANY_CASE AND id != {ownId}") > 0;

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
