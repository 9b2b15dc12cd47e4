using System.Globalization;
using System.Security.Cryptography;
using System.Text;

/// <summary>Helpers for comma-separated lists and tags, time stamps and digests. Tags are matched exactly.</summary>
public static partial class StringTools
{
    /// <summary>Splits at commas into a new list. Empty items are dropped, but an item of only spaces stays as an empty entry.</summary>
    public static void Undelimit(string input, ref List<string> output)
    {
        output = [];
        foreach (var piece in input.Split(',', StringSplitOptions.RemoveEmptyEntries))
            output.Add(piece.Trim(' '));
    }

    /// <summary>The pieces between commas without the white space around them, empty ones left out.</summary>
    public static IEnumerable<string> Undelimit(string input)
    {
        var start = 0;
        while (start <= input.Length)
        {
            var end = input.IndexOf(',', start);
            if (end < 0)
                end = input.Length;
            var piece = input[start..end].Trim();
            if (piece.Length > 0)
                yield return piece;
            start = end + 1;
        }
    }

    public static string StringArrayToString(IEnumerable<string> input) => string.Join(", ", input);

    public static string AddTag(string tagToAdd, string? originalTags) =>
        string.IsNullOrEmpty(originalTags) ? tagToAdd : $"{originalTags},{tagToAdd}";

    public static string? AddTags(string? tagsToAdd, string? originalTags)
    {
        if (string.IsNullOrEmpty(tagsToAdd))
            return originalTags;
        if (string.IsNullOrEmpty(originalTags))
            return tagsToAdd;
        // A comma at the end opens no further tag.
        return AddTag(tagsToAdd.EndsWith(',') ? tagsToAdd[..^1] : tagsToAdd, originalTags);
    }

    public static bool ContainsTag(string tagToCheck, string? originalTags)
    {
        if (originalTags is null)
            return false;
        foreach (var piece in originalTags.AsSpan().Split(','))
        {
            if (originalTags.AsSpan(piece).SequenceEqual(tagToCheck))
                return true;
        }
        return false;
    }

    /// <summary>The one formatter that follows the player's culture.</summary>
    public static string FromIntWithLocalizedThousandSeparator(int value) => value.ToString("N0", CultureInfo.CurrentCulture);

    /// <summary>The time of day with dots, for use in file names.</summary>
    public static string GetTimeStamp(bool stripMilli)
    {
        var time = DateTime.Now.TimeOfDay.ToString("c", CultureInfo.InvariantCulture);
        if (stripMilli)
            time = time.Split('.')[0];
        return time.Replace(':', '.');
    }

    public static string GetDateTimeStamp()
    {
        var now = DateTime.Now;
        return string.Create(CultureInfo.InvariantCulture, $"{now.Year:D2}_{now.Month:D2}_{now.Day:D2}_{now.Hour:D2}.{now.Minute:D2}");
    }

    public static byte[] GetSHA1Digest(string s) => SHA1.HashData(Encoding.UTF8.GetBytes(s));

    /// <summary>Upper-case pairs joined by "-": the form in which peers compare digests.</summary>
    public static string GetSHA1HexDigest(string s) => BitConverter.ToString(GetSHA1Digest(s));

    /// <summary>Puts a space before each capital letter, the first character included.</summary>
    public static string CamelCaseSplit(string txt)
    {
        var split = new StringBuilder(txt.Length + 8);
        foreach (var c in txt)
        {
            if (char.IsAsciiLetterUpper(c))
                split.Append(' ');
            split.Append(c);
        }
        return split.ToString();
    }

    /// <summary>How alike two texts are: 1 for equal ones, 0 when nothing matches, NaN for two empty ones.</summary>
    public static float LevenshteinDistance(string s, string t)
    {
        var above = new int[t.Length + 1];
        var row = new int[t.Length + 1];
        for (var j = 0; j <= t.Length; j++)
            above[j] = j;
        for (var i = 0; i < s.Length; i++)
        {
            row[0] = i + 1;
            for (var j = 0; j < t.Length; j++)
            {
                var replaced = above[j] + (s[i] == t[j] ? 0 : 1);
                row[j + 1] = Math.Min(Math.Min(row[j], above[j + 1]) + 1, replaced);
            }
            (above, row) = (row, above);
        }
        return 1 - (float)above[t.Length] / Math.Max(s.Length, t.Length);
    }
}
