/*
 * Maps engine languages to short locale codes and back through one table. CodeOf reads it by key,
 * while Parse cuts a locale name down to its language part and searches the values for it. A
 * language added to the table therefore works in both directions at once.
 */
namespace Brightoak;

/// <summary>Converts between system languages and locale codes.</summary>
public static class SystemLanguages
{
    /// <summary>
    /// Parse also reads this table backwards, so a code may stand here once only and must be lower
    /// case: of two languages with the same code, the search would return just the one it meets
    /// first.
    /// </summary>
    private static readonly Dictionary<SystemLanguage, string> s_codes = new()
    {
        [SystemLanguage.Afrikaans] = "af",
        [SystemLanguage.Arabic] = "ar",
        [SystemLanguage.Basque] = "eu",
        [SystemLanguage.Belarusian] = "be",
        [SystemLanguage.Bulgarian] = "bg",
        [SystemLanguage.Catalan] = "ca",
        [SystemLanguage.Czech] = "cs",
        [SystemLanguage.Danish] = "da",
        [SystemLanguage.Dutch] = "nl",
        [SystemLanguage.English] = "en",
        [SystemLanguage.Estonian] = "et",
        [SystemLanguage.Faroese] = "fo",
        [SystemLanguage.Finnish] = "fi",
        [SystemLanguage.French] = "fr",
        [SystemLanguage.German] = "de",
        [SystemLanguage.Greek] = "el",
        [SystemLanguage.Hebrew] = "he",
        [SystemLanguage.Hungarian] = "hu",
        [SystemLanguage.Icelandic] = "is",
        [SystemLanguage.Indonesian] = "id",
        [SystemLanguage.Italian] = "it",
        [SystemLanguage.Japanese] = "ja",
        [SystemLanguage.Korean] = "ko",
        [SystemLanguage.Latvian] = "lv",
        [SystemLanguage.Lithuanian] = "lt",
        [SystemLanguage.Norwegian] = "no",
        [SystemLanguage.Polish] = "pl",
        [SystemLanguage.Romanian] = "ro",
        [SystemLanguage.Russian] = "ru",
        [SystemLanguage.SerboCroatian] = "hr",
        [SystemLanguage.Slovak] = "sk",
        [SystemLanguage.Slovenian] = "sl",
        [SystemLanguage.Spanish] = "es",
        [SystemLanguage.Swedish] = "sv",
        [SystemLanguage.Thai] = "th",
        [SystemLanguage.Turkish] = "tr",
        [SystemLanguage.Ukrainian] = "uk",
        [SystemLanguage.Vietnamese] = "vi",
        [SystemLanguage.Portuguese] = "pt",
        [SystemLanguage.Chinese] = "zh",
    };

    /// <summary>The language's code, or an empty string if it has none.</summary>
    public static string CodeOf(SystemLanguage language) => s_codes.GetValueOrDefault(language, "");

    /// <summary>The language of a locale name such as "de", "pt-BR" or "en_GB.UTF-8".</summary>
    public static SystemLanguage Parse(string localeName)
    {
        // Region, script and encoding are dropped: "en_GB.UTF-8" splits into "en", "GB", "UTF" and
        // "8", and "en" is kept. An empty name gives an empty code, which matches nothing below.
        var code = localeName.Split('-', '_', '.')[0].ToLowerInvariant();
        // The table knows Norwegian only as "no", so its two written forms are caught before the
        // search. CodeOf turns the result into "no", not back into "nb" or "nn".
        if (code is "nb" or "nn")
            return SystemLanguage.Norwegian;
        foreach (var (language, known) in s_codes)
        {
            if (known == code)
                return language;
        }
        return SystemLanguage.Unknown;
    }
}
