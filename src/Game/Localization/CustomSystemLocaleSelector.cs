using Brightoak;

namespace Morrowen.LocalizationExtension;

/// <summary>Picks the locale of a first start from the system's language.</summary>
public class CustomSystemLocaleSelector
{
    /// <summary>Null if the game has no locale for that language that is ready to publish.</summary>
    public virtual Locale? GetStartupLocale(IReadOnlyList<Locale> availableLocales)
    {
        var language = GetApplicationSystemLanguage();
        EngineLog.Write(LogLevel.Log, $"[Localization] Detected system language : {language}");
        if (language == SystemLanguage.Unknown)
            return null;

        var code = language switch
        {
            SystemLanguage.Chinese or SystemLanguage.ChineseSimplified or SystemLanguage.ChineseTraditional => "zh-TW",
            SystemLanguage.Portuguese => "pt-BR",
            _ => SystemLanguages.CodeOf(language),
        };
        var locale = availableLocales.FirstOrDefault(available => available.Code == code);
        EngineLog.Write(LogLevel.Log, $"[Localization] Selected game language : {locale}");
        return locale?.Metadata?.IsReadyToPublish == true ? locale : null;
    }

    public virtual SystemLanguage GetApplicationSystemLanguage() => SystemLanguages.Parse(App.PreferredLocale);
}
