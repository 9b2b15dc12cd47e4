using System.Globalization;
using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>Keys for entries that <see cref="LocalizationEntries"/> does not list, or that the configuration names.</summary>
public static class AppTexts
{
    public static LocalizedKey General(string entry) => new(LOC_GENERAL_TEXTS, entry);

    public static LocalizedKey MetaGame(string entry) => new(LOC_METAGAME_TEXTS, entry);

    /// <summary>A length of time in the player's language, in its two largest units.</summary>
    public static string Duration(long seconds) =>
        ToLocalizedTimeFormat(seconds, out var arguments).CopyWithArguments(arguments).GetLocalizedString();

    /// <summary>A day that everybody reads alike, such as 3 Dec 2026: the order of bare numbers differs between countries.</summary>
    public static string Date(long unixTime) => MathTools.ParseUnixTime(unixTime).ToString("d MMM yyyy", CultureInfo.InvariantCulture);
}
