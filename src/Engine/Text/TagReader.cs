/*
 * Splits a label's source into plain characters and spans, each span holding the style, colour,
 * size and other settings from its start to the next one's. Read walks the source once and offers
 * each "<" to ApplyTag, which changes the pending span through Open or Close; what is no valid tag
 * stays as text. Write stores the pending span only when a character follows. The buffers are
 * reused, so Text, Spans and Link describe the latest Read alone.
 */
using System.Runtime.InteropServices;

namespace Brightoak.Engine;

/// <summary>Separates text from its tags.</summary>
internal sealed class TagReader
{
    /// <summary>The character that stands for an image.</summary>
    public const char SpritePlaceholder = '\uFFFC';

    /// <summary>A "&lt;" that opens no tag. The word joiner after it is dropped, so no font needs to have it.</summary>
    public const string EscapedBracket = "<\u2060";

    /// <summary>
    /// The tag limit counts both brackets and bounds the search that each "&lt;" starts.
    /// </summary>
    private const int LongestTag = 256,
        LargestSize = 10_000;

    private readonly List<TextSpan> _spans = [];
    private readonly List<string> _links = [];
    /// <summary>
    /// Values to return to when a color, size or align tag closes; the current ones are in _now.
    /// </summary>
    private readonly List<Color32?> _colors = [];
    private readonly List<TextLength> _sizes = [];
    private readonly List<TextAlign> _aligns = [];
    private char[] _chars = [];
    /// <summary>
    /// How many tags of each kind are open, so that nested ones end with the outermost.
    /// </summary>
    private int _count,
        _bold,
        _italic,
        _underlined,
        _smallCaps;
    /// <summary>
    /// The settings for the next character. They enter _spans as a copy, so later changes leave
    /// stored spans alone.
    /// </summary>
    private TextSpan _now;
    /// <summary>
    /// Whether the next character must start a span, because settings changed since the last one
    /// was stored.
    /// </summary>
    private bool _isNew;
    private TextStyle _base;
    private SpriteSet? _sprites;

    /// <summary>
    /// Both views point into buffers that the next Read overwrites.
    /// </summary>
    public ReadOnlySpan<char> Text => _chars.AsSpan(0, _count);
    public ReadOnlySpan<TextSpan> Spans => CollectionsMarshal.AsSpan(_spans);

    public string Link(int index) => _links[index];

    public void Read(ReadOnlySpan<char> source, bool withTags, TextStyle style, SpriteSet? sprites)
    {
        // The source's length is enough: a character writes at most one, and so does a tag, which
        // takes three or more.
        if (_chars.Length < source.Length)
            _chars = new char[Math.Max(source.Length, 16)];
        _count = 0;
        _bold = 0;
        _italic = 0;
        _underlined = 0;
        _smallCaps = 0;
        _base = style;
        _sprites = sprites;
        _spans.Clear();
        _links.Clear();
        _colors.Clear();
        _sizes.Clear();
        _aligns.Clear();
        _now = new TextSpan(0) { Style = style };
        _isNew = true;

        var i = 0;
        while (i < source.Length)
        {
            var c = source[i];
            // This must come before the tag test, or the bracket could open a tag.
            if (withTags && source[i..].StartsWith(EscapedBracket))
            {
                Add(c);
                i += EscapedBracket.Length;
                continue;
            }

            // The slice drops both brackets: "<b>" has length 3 and passes on "b". If ApplyTag
            // refuses, the "<" goes on as an ordinary character.
            if (c == '<' && withTags && TagLength(source[i..]) is > 0 and var length && ApplyTag(source.Slice(i + 1, length - 2)))
            {
                i += length;
                continue;
            }
            // The bound spares common letters a search through the sprite sets.
            if (c >= '\u2000' && FindSprite(source[i..], out var used) is { } sprite)
            {
                AddSprite(sprite);
                i += used;
                continue;
            }
            if (c != '\r')
                Add(c);
            i++;
        }
        // Text without characters, such as "<b></b>", still gets one span with the settings
        // reached.
        if (_spans.Count == 0)
            _spans.Add(_now);
    }

    private static int TagLength(ReadOnlySpan<char> text)
    {
        if (text.Length > LongestTag)
            text = text[..LongestTag];
        // The search skips the opening bracket, hence the + 1, which also turns "not found" into
        // 0. "<b>x" finds 1, so end is 2 and the length 3. "<>" gives 0, and in "<a<b>" the first
        // bracket fails, so that the second can still open its tag.
        var end = text[1..].IndexOfAny('>', '<', '\n') + 1;
        return end > 1 && text[end] == '>' ? end + 1 : 0;
    }

    private void Add(char c)
    {
        // Small capitals win over the other two cases. Only characters that change are reduced:
        // "Ab" becomes a full A and a reduced B, in two spans, since a span has one size.
        var isReduced = false;
        if ((_now.Style & TextStyle.SmallCaps) != 0)
        {
            var upper = char.ToUpperInvariant(c);
            isReduced = upper != c;
            c = upper;
        }
        else if ((_now.Style & TextStyle.UpperCase) != 0)
            c = char.ToUpperInvariant(c);
        else if ((_now.Style & TextStyle.LowerCase) != 0)
            c = char.ToLowerInvariant(c);

        if (isReduced != _now.IsReduced)
        {
            _now.IsReduced = isReduced;
            _isNew = true;
        }
        Write(c);
    }

    private void Write(char c)
    {
        // Waiting for a character merges neighbouring tags: "<b><i>x" stores one span. The
        // position is cleared once stored, so that later spans don't jump back to it.
        if (_isNew)
        {
            _now.Start = _count;
            _spans.Add(_now);
            _now.Position = default;
            _isNew = false;
        }
        _chars[_count++] = c;
    }

    private void AddSprite(InlineSprite sprite)
    {
        // A new span before and after keeps the placeholder alone in its run, which takes its
        // width from the sprite.
        _now.Sprite = sprite;
        _isNew = true;
        Write(SpritePlaceholder);
        _now.Sprite = null;
        _isNew = true;
    }

    /// <summary>Applies the tag between the brackets; false if it is not a tag.</summary>
    private bool ApplyTag(ReadOnlySpan<char> tag)
    {
        var closes = tag[0] == '/';
        tag = (closes ? tag[1..] : tag).Trim();
        if (tag.EndsWith("/"))
            tag = tag[..^1].TrimEnd();
        // In name="x" forms the value keeps its key: "sprite name=x" splits into "sprite" and
        // "name=x", which FindSprite takes apart. Names match in lower case only.
        var nameEnd = tag.IndexOfAny('=', ' ');
        var name = nameEnd < 0 ? tag : tag[..nameEnd];
        var value = nameEnd < 0 ? default : Unquote(tag[(nameEnd + 1)..].Trim());
        if (!(closes ? Close(name) : Open(name, value)))
            return false;
        _isNew = true;
        return true;
    }

    private bool Open(ReadOnlySpan<char> name, ReadOnlySpan<char> value)
    {
        switch (name)
        {
            case "b":
                return Count(ref _bold, TextStyle.Bold, 1);
            case "i":
                return Count(ref _italic, TextStyle.Italic, 1);
            case "u":
                return Count(ref _underlined, TextStyle.Underline, 1);
            case "smallcaps":
                return Count(ref _smallCaps, TextStyle.SmallCaps, 1);
            case "br":
                Write('\n');
                return true;
            case "color":
                if (!TextColors.TryParse(value, out var color))
                    return false;
                _colors.Add(_now.Color);
                _now.Color = color;
                return true;
            case "size":
                if (!TextLength.TryParse(value, out var size) || size.Value is < 0 or > LargestSize)
                    return false;
                _sizes.Add(_now.Size);
                _now.Size = size;
                return true;
            case "align":
                // The double negation refuses 0, an unknown side, and otherwise binds side.
                if (Side(value) is not (not 0 and var side))
                    return false;
                _aligns.Add(_now.Align);
                _now.Align = side;
                return true;
            case "pos":
                return TextLength.TryParse(value, out _now.Position);
            case "line-height":
                return TextLength.TryParse(value, out _now.LineHeight);
            case "link":
                // The span keeps only the index, which Link turns back into the value.
                _links.Add(value.ToString());
                _now.Link = _links.Count - 1;
                return true;
            case "sprite":
                if (FindSprite(value) is not { } sprite)
                    return false;
                AddSprite(sprite);
                return true;
            default:
                return false;
        }
    }

    /// <summary>
    /// A known closing tag is swallowed even if nothing is open. Line height and link have no
    /// stack: closing them clears the value, whatever was set before.
    /// </summary>
    private bool Close(ReadOnlySpan<char> name)
    {
        switch (name)
        {
            case "b":
                return Count(ref _bold, TextStyle.Bold, -1);
            case "i":
                return Count(ref _italic, TextStyle.Italic, -1);
            case "u":
                return Count(ref _underlined, TextStyle.Underline, -1);
            case "smallcaps":
                return Count(ref _smallCaps, TextStyle.SmallCaps, -1);
            case "color":
                return Pop(_colors, ref _now.Color);
            case "size":
                return Pop(_sizes, ref _now.Size);
            case "align":
                return Pop(_aligns, ref _now.Align);
            case "line-height":
                _now.LineHeight = default;
                return true;
            case "link":
                _now.Link = -1;
                return true;
            case "pos" or "br" or "sprite":
                return true;
            default:
                return false;
        }
    }

    private bool Count(ref int open, TextStyle style, int change)
    {
        // Stopping at 0 keeps a stray closing tag from cancelling a later opening one. When the
        // last tag closes, the bit returns to the label's own style, so a bold label stays bold
        // after "</b>".
        open = Math.Max(open + change, 0);
        _now.Style = open > 0 ? _now.Style | style : _now.Style & ~style | _base & style;
        return true;
    }

    private static bool Pop<T>(List<T> stack, ref T now)
    {
        if (stack.Count == 0)
            return true;
        now = stack[^1];
        stack.RemoveAt(stack.Count - 1);
        return true;
    }

    private static TextAlign Side(ReadOnlySpan<char> value) =>
        value switch
        {
            "left" => TextAlign.AtLeft,
            "center" => TextAlign.AtCenter,
            "right" => TextAlign.AtRight,
            _ => 0,
        };

    private static ReadOnlySpan<char> Unquote(ReadOnlySpan<char> value) =>
        value.Length > 1 && value[0] is '"' or '\'' && value[^1] == value[0] ? value[1..^1] : value;

    /// <summary>Reads a number, a name, name="x" or index=N.</summary>
    private InlineSprite? FindSprite(ReadOnlySpan<char> value)
    {
        if (value.StartsWith("name="))
            value = Unquote(value[5..].Trim());
        else if (value.StartsWith("index="))
            value = Unquote(value[6..].Trim());
        // A number is an index even after "name=", and is looked up in one set only: the label's
        // own or, without one, the default. Names try both.
        if (int.TryParse(value, out var index))
            return (_sprites ?? SpriteSet.Default)?[index];
        return _sprites?.Find(value) ?? SpriteSet.Default?.Find(value);
    }

    /// <summary>The image that the set has for a character, emoji above all.</summary>
    private InlineSprite? FindSprite(ReadOnlySpan<char> text, out int used)
    {
        // Characters beyond U+FFFF take two chars, so used tells Read how far to go on.
        var isPair = text.Length > 1 && char.IsSurrogatePair(text[0], text[1]);
        used = isPair ? 2 : 1;
        var codePoint = isPair ? char.ConvertToUtf32(text[0], text[1]) : text[0];
        return _sprites?.Find(codePoint) ?? SpriteSet.Default?.Find(codePoint);
    }
}
