using System.Globalization;
using Morrowen.LocalizationExtension;

namespace Brightoak;

/// <summary>A language of the game. The build has no culture data, so each locale brings its own.</summary>
public sealed class Locale(string code, string name)
{
    private readonly Dictionary<string, Lazy<IReadOnlyDictionary<string, string>>> _tables = [];

    public string Code { get; } = code;
    public string Name { get; } = name;

    /// <summary>The language's name in that language.</summary>
    public string? NativeName { get; init; }

    /// <summary>A test locale that alters the texts of another.</summary>
    public bool IsPseudo { get; init; }
    public bool IsRightToLeft { get; init; }
    public string LongDatePattern { get; init; } = "dddd, d MMMM yyyy";

    /// <summary>Formats numbers and dates.</summary>
    public CultureInfo Culture { get; init; } = CultureInfo.InvariantCulture;
    public CustomLocaleMetadata? Metadata { get; init; }

    /// <summary>Adds a table that is read at its first use.</summary>
    public void AddTable(string table, Func<IReadOnlyDictionary<string, string>> read) => _tables[table] = new(read);

    /// <summary>The entries of a table, or null if this locale has no such table.</summary>
    public IReadOnlyDictionary<string, string>? GetTable(string table) => _tables.GetValueOrDefault(table)?.Value;

    public string ToUpper(string text) => (Code is "tr" or "az" ? text.Replace('i', 'İ').Replace('ı', 'I') : text).ToUpperInvariant();

    public string FormatLongDate(DateTime date) => date.ToString(LongDatePattern, Culture);

    public override string ToString() => $"{Name} ({Code})";
}
