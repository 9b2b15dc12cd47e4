using Brightoak;

namespace Morrowen.LocalizationExtension;

public static class LocaleExtension
{
    /// <summary>The name under which a locale is listed: in its own language where that is known.</summary>
    public static string DisplayName(this Locale locale) => locale.IsPseudo ? locale.Name : locale.NativeName ?? locale.Name;
}
