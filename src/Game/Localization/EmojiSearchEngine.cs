/*
 * Finds runs of characters in a text that spell a multi-part emoji and puts sprite tags in their
 * place. TryUpdateSequenceLookupTable first derives the character sequences from the sprite names
 * of a set and the sets it can fall back to, and keeps them per set until a cache clear.
 * ParseEmojiCharSequence then walks the text, using LongestPrefix to match as far as possible at
 * each position. Both static tables must hold the same sets, so they are filled and cleared
 * together.
 */
using System.Globalization;
using System.Text;

namespace Morrowen.LocalizationExtension;

/// <summary>Replaces emoji of several code points by tags of the sprites that are named after them, such as "1f468-200d-1f469".</summary>
public static class EmojiSearchEngine
{
    /// <summary>
    /// For each set, maps the actual characters of a sequence, not their hexadecimal form, to the
    /// sprite's name.
    /// </summary>
    private static readonly Dictionary<SpriteSet, Dictionary<string, string>> s_lookupTableSequences = [];

    // Every prefix of every sequence, so that a scan can give up after one character.
    private static readonly Dictionary<SpriteSet, HashSet<string>> s_fastLookupPath = [];

    static EmojiSearchEngine() => EngineHost.OnReset(ClearCache);

    /// <summary>Rewrites the text, and returns whether it changed. Code points may also be written as escapes.</summary>
    public static bool ParseEmojiCharSequence(SpriteSet? asset, ref string? text)
    {
        asset ??= SpriteSet.Default;
        TryUpdateSequenceLookupTable(asset, false);
        if (string.IsNullOrEmpty(text) || asset is null || s_lookupTableSequences[asset] is not { Count: > 0 } sequences)
            return false;

        var output = new StringBuilder();
        var changed = false;
        for (var i = 0; i < text.Length; )
        {
            // A tag is written only if the whole matched run is itself a sequence; otherwise one
            // character is copied and the scan resumes at the next. Sequences are never empty, so
            // a hit always moves i forward.
            if (sequences.TryGetValue(LongestPrefix(text, i, s_fastLookupPath[asset], out var end), out var name))
            {
                output.Append($"<sprite name=\"{name}\">");
                changed = true;
                i = end;
            }
            else
                output.Append(text[i++]);
        }

        if (changed)
            text = output.ToString();
        return changed;
    }

    /// <summary>Returns whether the lookup of the set was built by this call.</summary>
    public static bool TryUpdateSequenceLookupTable(SpriteSet? asset, bool forceUpdate)
    {
        asset ??= SpriteSet.Default;
        if (asset is null || !forceUpdate && s_lookupTableSequences.ContainsKey(asset))
            return false;

        // Both entries are replaced before filling, so a forced update leaves nothing of the old
        // tables behind.
        var sequences = s_lookupTableSequences[asset] = [];
        var prefixes = s_fastLookupPath[asset] = [];
        foreach (var sprite in ReachableSets(asset).SelectMany(static set => set.Sprites))
        {
            if (SequenceOf(sprite) is not { Length: > 0 } sequence)
                continue;
            // Lengths count UTF-16 units, since the scan reads plain text one unit at a time.
            // "1f468-200d-1f469" has 2 + 1 + 2 = 5 units and so adds 5 prefixes, some ending
            // inside a surrogate pair.
            for (var length = 1; length <= sequence.Length; length++)
                prefixes.Add(sequence[..length]);
            // The first set in the search order keeps a sequence that several sets define.
            sequences.TryAdd(sequence, sprite.Name);
        }
        return true;
    }

    public static string? GetSpriteNameFromCharSequence(SpriteSet? asset, string sequence) =>
        GetAllCharSequences(asset).GetValueOrDefault(sequence);

    public static IReadOnlyDictionary<string, string> GetAllCharSequences(SpriteSet? asset)
    {
        asset ??= SpriteSet.Default;
        TryUpdateSequenceLookupTable(asset, false);
        return asset is null ? [] : s_lookupTableSequences[asset];
    }

    public static void ClearCache()
    {
        s_lookupTableSequences.Clear();
        s_fastLookupPath.Clear();
    }

    /// <summary>
    /// Other sets that merged this one's sprites as a fallback keep their own tables.
    /// </summary>
    public static void ClearCache(SpriteSet asset)
    {
        s_lookupTableSequences.Remove(asset);
        s_fastLookupPath.Remove(asset);
    }

    /// <summary>Reads an escape of four or eight digits. Returns the index of its last character, or -1 if none begins there.</summary>
    public static int GetUnicodeChar(string? text, int index, out string? unicode)
    {
        unicode = null;
        if (text is null || index < 0 || index + 1 >= text.Length || text[index] != '\\')
            return -1;

        if (text[index + 1] == 'u' && index + 5 < text.Length)
        {
            unicode = ((char)GetUTF16(text, index + 2)).ToString();
            return index + 5;
        }
        // The index is returned even when the digits are no valid code point and unicode is null,
        // so callers have to check both.
        if (text[index + 1] == 'U' && index + 9 < text.Length)
        {
            unicode = UTF32ToString(GetUTF32(text, index + 2));
            return index + 9;
        }
        return -1;
    }

    /// <summary>
    /// Surrogate values are refused here because ConvertFromUtf32 would throw on them.
    /// </summary>
    public static string? UTF32ToString(int codePoint) =>
        codePoint is >= 1 and <= 0x10FFFE and not (>= 0xD800 and <= 0xDFFF) ? char.ConvertFromUtf32(codePoint) : null;

    /// <summary>The code points of a sprite's name in groups of eight digits.</summary>
    public static string BuildNameInEmojiSurrogateFormat(string? name)
    {
        name = Path.GetFileNameWithoutExtension(name ?? "").ToLowerInvariant();
        // "1f468-200d-1f469" becomes "0001f4680000200d0001f469". A name without a hyphen is
        // returned without padding.
        return name.Contains('-')
            ? string.Concat(name.Split('-', StringSplitOptions.RemoveEmptyEntries).Select(static part => part.PadLeft(8, '0')))
            : name;
    }

    /// <summary>
    /// Four characters must exist from index on; GetUnicodeChar checks this before it calls.
    /// </summary>
    public static int GetUTF16(string text, int index) =>
        CharHexToInt(text[index]) << 12
        | CharHexToInt(text[index + 1]) << 8
        | CharHexToInt(text[index + 2]) << 4
        | CharHexToInt(text[index + 3]);

    public static int GetUTF32(string text, int index) => GetUTF16(text, index) << 16 | GetUTF16(text, index + 4);

    /// <summary>
    /// A character that is no hexadecimal digit counts as 15, like F, instead of failing.
    /// </summary>
    public static int CharHexToInt(char c) =>
        c switch
        {
            >= '0' and <= '9' => c - '0',
            >= 'A' and <= 'F' => c - 'A' + 10,
            >= 'a' and <= 'f' => c - 'a' + 10,
            _ => 15,
        };

    /// <summary>
    /// Sets end to the index after the match, or to start with an empty result if nothing matches.
    /// </summary>
    private static string LongestPrefix(string text, int start, HashSet<string> prefixes, out int end)
    {
        var candidate = "";
        for (end = start; end < text.Length; )
        {
            var last = GetUnicodeChar(text, end, out var unicode);
            var longer = candidate + (unicode ?? text[end].ToString());
            if (!prefixes.Contains(longer))
                break;
            candidate = longer;
            // Without a decoded escape, the backslash was compared as an ordinary character, so
            // only that one is skipped.
            end = (unicode is null ? end : last) + 1;
        }
        return candidate;
    }

    private static List<SpriteSet> ReachableSets(SpriteSet first)
    {
        List<SpriteSet> sets = [first];
        if (SpriteSet.Default is { } standard && standard != first)
            sets.Add(standard);
        // Fallbacks go directly behind their set: with A falling back to B, B to C, and D as
        // default, the order is A, B, C, D. Except keeps cycles from looping forever, and ToList
        // finishes reading the list before it is changed.
        for (var i = 0; i < sets.Count; i++)
            sets.InsertRange(i + 1, sets[i].Fallbacks.Except(sets).ToList());
        return sets;
    }

    private static string? SequenceOf(InlineSprite sprite)
    {
        if (!sprite.Name.Contains('-'))
            return null;
        var hex = BuildNameInEmojiSurrogateFormat(sprite.Name);
        // Names that are not hexadecimal, or that merely repeat the sprite's own code point, are
        // no sequences.
        if (!hex.All(char.IsAsciiHexDigit) || hex == sprite.CodePoint.ToString("x8"))
            return null;

        // A group that is no code point is read as two UTF-16 units, so "d83dde00" gives the
        // surrogate pair D83D DE00.
        return string.Concat(
            hex.Chunk(8)
                .Select(static group =>
                    UTF32ToString(Parse(group)) ?? string.Concat(group.Chunk(4).Select(static half => (char)Parse(half)))
                )
        );

        static int Parse(char[] digits) => int.Parse(digits, NumberStyles.HexNumber);
    }
}
