using Morrowen.LocalizationExtension;

namespace Brightoak;

/// <summary>Holds the locales and resolves entries to texts. Tables are read on demand, so a lookup never has to wait.</summary>
public static class LocalizationService
{
    private static readonly List<Locale> s_locales = [];
    private static readonly HashSet<LocalizedString> s_subscribed = [];
    private static readonly HashSet<string> s_reported = [];
    private static Locale? s_selected;

    static LocalizationService() =>
        EngineHost.OnReset(static () =>
        {
            s_locales.Clear();
            s_subscribed.Clear();
            s_reported.Clear();
            s_selected = null;
            Strict = false;
        });

    public static IReadOnlyList<Locale> AvailableLocales => s_locales;

    /// <summary>The first locale that was added. Texts that another locale lacks come from it.</summary>
    public static Locale? ProjectLocale => s_locales.Count > 0 ? s_locales[0] : null;

    /// <summary>The player's earlier choice, else the system's language, else the project locale. Setting it stores the choice.</summary>
    public static Locale? SelectedLocale
    {
        get => s_selected ??= ChooseStartupLocale();
        set
        {
            s_selected = value;
            StoreChoice(value?.Code ?? "");
            foreach (var text in s_subscribed.ToArray())
                text.RefreshString();
        }
    }

    /// <summary>For tests: missing entries and missing arguments are logged as errors instead of warnings.</summary>
    public static bool Strict { get; set; }

    private static string ChoiceFile => Path.Combine(App.DataFolder, "language.txt");

    public static void AddLocale(Locale locale) => s_locales.Add(locale);

    public static void PreloadTables(IEnumerable<string> tables)
    {
        foreach (var table in tables)
            SelectedLocale?.GetTable(table);
    }

    /// <summary>The unformatted text of an entry, or null if neither the selected nor the project locale has it.</summary>
    public static string? FindEntry(string table, string entry) =>
        SelectedLocale?.GetTable(table)?.GetValueOrDefault(entry) ?? ProjectLocale?.GetTable(table)?.GetValueOrDefault(entry);

    /// <summary>The formatted text of an entry. Null if there is no locale or no such table.</summary>
    /// <param name="argumentsMayFollow">For labels, which are often enabled before they get their arguments.</param>
    public static string? GetString(string table, string entry, IList<object>? arguments, bool argumentsMayFollow = false)
    {
        if (SelectedLocale is not { } locale || (locale.GetTable(table) ?? ProjectLocale?.GetTable(table)) is null)
            return null;
        if (entry == "")
            return "";

        var text = FindEntry(table, entry);
        if (text is null && InlineText.Is(entry))
            text = InlineText.Resolve(entry, locale.Code, ProjectLocale?.Code);
        if (text is null)
            return Report($"No translation found for '{entry}' in {table}");
        if (arguments is null)
            return text;

        var result = TextFormatter.Format(text, arguments, locale.Culture, out var isComplete);
        if (!isComplete && (arguments.Count > 0 || !argumentsMayFollow))
            Report($"An argument is missing for '{entry}' in {table}");
        return result;
    }

    internal static void Subscribe(LocalizedString text) => s_subscribed.Add(text);

    internal static void Unsubscribe(LocalizedString text) => s_subscribed.Remove(text);

    private static string Report(string message)
    {
        if (s_reported.Add(message))
            EngineLog.Write(Strict ? LogLevel.Error : LogLevel.Warning, message);
        return message;
    }

    private static Locale? ChooseStartupLocale()
    {
        if (s_locales.Count == 0)
            return null;
        var code = ReadChoice();
        return s_locales.Find(locale => locale.Code == code)
            ?? new CustomSystemLocaleSelector().GetStartupLocale(s_locales)
            ?? ProjectLocale;
    }

    private static string? ReadChoice()
    {
        try
        {
            return File.Exists(ChoiceFile) ? File.ReadAllText(ChoiceFile).Trim() : null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogLevel.Warning, $"Could not read the chosen language: {exception.Message}");
            return null;
        }
    }

    private static void StoreChoice(string code)
    {
        try
        {
            File.WriteAllText(ChoiceFile, code);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogLevel.Warning, $"Could not store the chosen language: {exception.Message}");
        }
    }
}
