namespace Brightoak.Engine;

/// <summary>A font that labels can use.</summary>
public sealed class Font : Asset
{
    /// <summary>Running text.</summary>
    public static Font Text { get; } = new("Text", 500);

    /// <summary>Titles and numbers. The content supplies its glyphs; until then it is the text font in bold.</summary>
    public static Font Title { get; } = new("Title", 700);

    private readonly GlyphTable?[] _tables = new GlyphTable?[4];
    private Lazy<byte[]>? _lateFile;

    public Font(string name, int weight = 400)
    {
        Name = name;
        Weight = weight;
    }

    /// <summary>Thickness of the letters: 400 is regular, 700 bold.</summary>
    public int Weight { get; }

    /// <summary>The bytes of a TrueType font with the letters. Characters that it lacks, or all without it, come from the text font.</summary>
    public byte[]? File
    {
        get => field ??= _lateFile?.Value;
        set
        {
            field = value;
            _lateFile = null;
            Array.Clear(_tables);
        }
    }

    /// <summary>Sets the <see cref="File"/> without waiting for it before a text needs it.</summary>
    public void SetFile(Lazy<byte[]> file)
    {
        File = null;
        _lateFile = file;
    }

    /// <summary>Whether all characters have glyphs, with or without fallback fonts.</summary>
    public bool HasGlyphs(ReadOnlySpan<char> text, bool fallbacks)
    {
        foreach (var rune in text.EnumerateRunes())
        {
            if (rune.Value >= ' ' && !EngineHost.Shaper.Has(this, rune.Value, fallbacks))
                return false;
        }
        return true;
    }

    internal GlyphTable Table(TextStyle style)
    {
        style &= TextStyle.Bold | TextStyle.Italic;
        ref var table = ref _tables[(int)style];
        if (table is null || table.Shaper != EngineHost.Shaper)
            table = new GlyphTable(this, style, EngineHost.Shaper);
        return table;
    }
}
