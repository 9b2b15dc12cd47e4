using Morrowen.LocalizationExtension;

namespace Brightoak.Content;

/// <summary>
/// The game's languages. A table is the folder <c>Texts/LOCALE/TABLE</c>, with one JSON file per feature. Files are merged in the order of
/// their names; those that begin with an underscore come first, so that any feature's file can replace their entries.
/// </summary>
public static class TextTables
{
    public static void Register() =>
        Add(
            new Locale("en", "English")
            {
                NativeName = "English",
                Metadata = new CustomLocaleMetadata { IsReadyToPublish = true },
            }
        );

    private static void Add(Locale locale)
    {
        foreach (var table in LocalizationEntries.PreloadTables)
            locale.AddTable(table, () => Read(locale.Code, table));
        LocalizationService.AddLocale(locale);
    }

    internal static Dictionary<string, string> Read(string localeCode, string table)
    {
        var folder = $"Texts/{localeCode}/{table}/";
        var assembly = typeof(TextTables).Assembly;
        var files = assembly
            .GetManifestResourceNames()
            .Where(name => name.Replace('\\', '/').StartsWith(folder, StringComparison.Ordinal))
            .OrderBy(name => name[folder.Length] != '_')
            .ThenBy(static name => name, StringComparer.Ordinal);

        var entries = new Dictionary<string, string>();
        foreach (var file in files)
        {
            using var reader = new StreamReader(assembly.GetManifestResourceStream(file)!);
            foreach (var (entry, text) in Json.Read<Dictionary<string, string>>(reader.ReadToEnd(), file))
                entries[entry] = text;
        }
        return entries;
    }
}
