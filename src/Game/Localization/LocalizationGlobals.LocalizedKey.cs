using System.Text.Json.Serialization;
using Brightoak;
using Proto.Ui;

public static partial class LocalizationGlobals
{
    /// <summary>Names a text: a table, an entry and the arguments for its placeholders. Keys are shared and never change.</summary>
    [method: JsonConstructor]
    public class LocalizedKey(string? table, string? entry, params IList<object>? arguments)
    {
        public LocalizedKey()
            : this("", "", null) { }

        public LocalizedKey(LocalizedRef localizedRef, params IList<object>? arguments)
            : this(GetTable(localizedRef.Table, LocalizationTable.Metagame), localizedRef.Key, arguments) { }

        public string Table { get; } = string.IsNullOrWhiteSpace(table) ? "" : table;
        public string Entry { get; } = string.IsNullOrWhiteSpace(entry) ? "" : entry;
        public IList<object>? Arguments { get; } = arguments;

        /// <summary>Parses "[table/entry]". Anything else gives the empty key and a warning.</summary>
        public static LocalizedKey FromCompoundFormat(string compoundLocalizerRef, params IList<object>? arguments)
        {
            var match = LocalizedIdRegex.Match(compoundLocalizerRef);
            if (match.Success)
                return new LocalizedKey(match.Groups[1].Value, match.Groups[2].Value, arguments);

            EngineLog.Write(
                LogLevel.Warning,
                $"Localization :: Missing table or entry in ID '{compoundLocalizerRef}' (format is [tableID/entryID])"
            );
            return LocalizationEntries.EMPTY;
        }

        /// <summary>Parses "table/entry", a bare entry of the default table, or an inline text that begins with "raw:".</summary>
        public static LocalizedKey FromFullId(string fullId, string defaultTable, params IList<object>? arguments)
        {
            var slash = InlineText.Is(fullId) ? -1 : fullId.IndexOf('/');
            return slash >= 1
                ? new LocalizedKey(fullId[..slash], fullId[(slash + 1)..], arguments)
                : new LocalizedKey(defaultTable, fullId, arguments);
        }

        public LocalizedKey CopyWithArguments(params IList<object>? arguments) => new(Table, Entry, arguments);

        /// <summary>The text in the selected language; empty if the lookup fails.</summary>
        public string GetLocalizedString() => LocalizationService.GetString(Table, Entry, Arguments) ?? "";

        public string GetLocalizedStringUpper() => LocalizationService.SelectedLocale?.ToUpper(GetLocalizedString()) ?? "";

        /// <summary>Whether a table and an entry are named. They need not exist.</summary>
        public bool IsValid() => Table != "" && Entry != "";

        public override string ToString() => $"{Table}/{Entry}";
    }
}
