/*
 * Lets code read three kinds of text through one type without converting them. Count and the
 * indexer choose by the source's runtime type, and Compare goes through them, so equal characters
 * match whatever holds them. CreateRef follows later changes of an array or builder, while Copy
 * takes a snapshot.
 */
using System.Text;

namespace Morrowen.DebugDraw;

/// <summary>A view of a string, a character array or a string builder. It copies nothing, so it shows their current content.</summary>
public readonly struct ReadOnlyString
{
    public static readonly ReadOnlyString Empty = default;
    public static readonly ReadOnlyString ZeroLength = CreateRef(Array.Empty<char>());

    private readonly object? _source;

    private ReadOnlyString(object source) => _source = source;

    public int Count =>
        _source switch
        {
            string text => text.Length,
            char[] characters => characters.Length,
            StringBuilder builder => builder.Length,
            _ => 0,
        };

    public char this[int index] =>
        _source switch
        {
            string text => text[index],
            char[] characters => characters[index],
            StringBuilder builder => builder[index],
            _ => throw new ArgumentOutOfRangeException(nameof(index)),
        };

    public static ReadOnlyString CreateRef(string text) => new(text);

    public static ReadOnlyString CreateRef(char[] characters) => new(characters);

    public static ReadOnlyString CreateRef(StringBuilder builder) => new(builder);

    public static ReadOnlyString Copy(string text) => new(text.ToCharArray());

    /// <summary>
    /// The range makes a new array and throws if length exceeds that of the source.
    /// </summary>
    public static ReadOnlyString Copy(char[] characters, int length) => new(characters[..length]);

    public static ReadOnlyString Copy(StringBuilder builder) => Copy(builder.ToString());

    /// <summary>True for no text at all, which differs from a text of length 0.</summary>
    public bool IsEmpty() => _source is null;

    /// <summary>
    /// An array's own ToString would give its type name instead of its characters.
    /// </summary>
    public string ConvertToString() => _source is char[] characters ? new string(characters) : _source?.ToString() ?? "";

    public bool Compare(ReadOnlyString other) => Compare(this, other);

    public static bool Compare(ReadOnlyString a, ReadOnlyString b)
    {
        // Empty and ZeroLength both count 0, so only the first test tells them apart.
        if (a.IsEmpty() != b.IsEmpty() || a.Count != b.Count)
            return false;
        for (var i = 0; i < a.Count; i++)
        {
            if (a[i] != b[i])
                return false;
        }
        return true;
    }
}
