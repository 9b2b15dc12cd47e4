using static LocalizationGlobals;

namespace Brightoak.UI;

/// <summary>Keys of the shell's own texts, which the key catalogue does not list.</summary>
public static class AppTexts
{
    public static LocalizedKey General(string entry) => new(LOC_GENERAL_TEXTS, entry);
}
