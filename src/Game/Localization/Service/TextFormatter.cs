/*
 * Turns a pattern and its arguments into text in one pass from left to right. Format copies plain
 * characters and collapses doubled braces, and cuts out each placeholder, whose value
 * TryGetArgument finds and Write turns into text. A missing argument is reported through
 * isComplete, whereas a format that the value rejects comes back from Write as null and leaves the
 * placeholder visible.
 */
using System.Collections;
using System.Globalization;
using System.Text;

namespace Brightoak;

/// <summary>
/// Fills placeholders: <c>{0}</c>, <c>{0:0.#}</c>, <c>{0:plural:hero|heroes}</c>, and <c>{NAME}</c> when the first argument is a dictionary.
/// It never throws, because patterns also come from the server: a missing argument is left empty, and a bad placeholder stays as written.
/// </summary>
public static class TextFormatter
{
    private const string PluralPrefix = "plural:";

    /// <param name="isComplete">False if a placeholder had no argument.</param>
    public static string Format(string pattern, IList<object> arguments, CultureInfo culture, out bool isComplete)
    {
        isComplete = true;
        // A closing brace counts too, since "}}" has to become "}" even in a pattern without
        // placeholders.
        if (!pattern.AsSpan().ContainsAny('{', '}'))
            return pattern;

        var text = new StringBuilder(pattern.Length + 16);
        for (var i = 0; i < pattern.Length; i++)
        {
            var c = pattern[i];
            // Doubled braces are handled before placeholders, so "{{0}}" gives the literal "{0}".
            if (c is '{' or '}' && i + 1 < pattern.Length && pattern[i + 1] == c)
            {
                text.Append(c);
                i++;
                continue;
            }

            var end = c == '{' ? pattern.IndexOf('}', i) : -1;
            // Only the first colon divides name from format: "{0:HH:mm}" gives "0" and "HH:mm".
            // The placeholder ends at the first closing brace, so a format cannot contain one.
            var parts = end < 0 ? null : pattern[(i + 1)..end].Split(':', 2);
            if (parts is null || !IsName(parts[0]))
            {
                text.Append(c);
                continue;
            }

            if (TryGetArgument(parts[0], arguments, out var value))
                text.Append(Write(value, parts.Length > 1 ? parts[1] : null, culture) ?? pattern[i..(end + 1)]);
            else
                isComplete = false;
            // Continues after the closing brace, whether or not a value was written.
            i = end;
        }
        return text.ToString();
    }

    /// <summary>
    /// Lower-case letters, spaces and empty names fail here, so "{name}" or "{}" remains in the
    /// text as written and does not count as a missing argument.
    /// </summary>
    private static bool IsName(string name) =>
        name != "" && name.All(static c => char.IsAsciiDigit(c) || char.IsAsciiLetterUpper(c) || c == '_');

    private static bool TryGetArgument(string name, IList<object> arguments, out object? value)
    {
        value = null;
        // IsName has let no sign through, so the index cannot be negative. Digits too large for an
        // int fail to parse and are looked up as a name instead.
        if (int.TryParse(name, out var index))
        {
            if (index >= arguments.Count)
                return false;
            value = arguments[index];
            return true;
        }

        if (arguments is not [IDictionary named, ..] || !named.Contains(name))
            return false;
        value = named[name];
        return true;
    }

    private static string? Write(object? value, string? format, CultureInfo culture)
    {
        if (format is not null && format.StartsWith(PluralPrefix, StringComparison.Ordinal))
        {
            var forms = format[PluralPrefix.Length..].Split('|');
            // The choice goes by the written value, in invariant culture so that digits and signs
            // do not vary: 1 and the text "1" take the first form, 0 and 2 the last. With a single
            // form both are the same. The inner call passes no format, so it cannot come back to
            // this branch.
            return Write(value, null, CultureInfo.InvariantCulture) == "1" ? forms[0] : forms[^1];
        }

        try
        {
            return value switch
            {
                LocalizationGlobals.LocalizedKey key => key.GetLocalizedString(),
                IFormattable formattable => formattable.ToString(format, culture),
                _ => value?.ToString() ?? "",
            };
        }
        catch (FormatException)
        {
            return null;
        }
    }
}
