using System.Text.Json;
using System.Text.RegularExpressions;

namespace Brightoak;

/// <summary>Texts that the server sends inside an id: "raw:" and either plain text or a JSON object of texts by locale code.</summary>
internal static partial class InlineText
{
    private const string Prefix = "raw:";

    public static bool Is(string entry) => entry.StartsWith(Prefix, StringComparison.Ordinal);

    /// <summary>The text for a locale. Braces that hold no such object are shown as written.</summary>
    public static string Resolve(string entry, string code, string? projectCode)
    {
        var match = JsonPattern().Match(entry);
        if (!match.Success || Parse($"{{{match.Groups[1].Value}}}") is not { } texts)
            return entry.Replace(Prefix, "");
        return texts.GetValueOrDefault(code) ?? texts.GetValueOrDefault(projectCode ?? code) ?? "";
    }

    private static Dictionary<string, string?>? Parse(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string?>>(json);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    [GeneratedRegex("raw:{(.*)}")]
    private static partial Regex JsonPattern();
}
