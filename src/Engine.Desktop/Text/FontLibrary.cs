/*
 * Picks typefaces for styles and for single characters, and keeps them with their numbers and
 * measuring fonts. The constructor loads the bundled fonts and registers the instance as
 * RichTextKit's character matcher, so layout and FaceFor use the same fallback search in Match.
 * Searches run from bundled to system fonts, and their results stay in dictionaries. These have no
 * lock, so calls must not overlap.
 */
using System.Reflection;
using System.Text;
using SkiaSharp;
using Topten.RichTextKit;

namespace Brightoak.Engine.Desktop;

/// <summary>The bundled fonts, with the system's fonts as fallback for missing characters.</summary>
internal sealed class FontLibrary : FontMapper, ICharacterMatcher
{
    private const int BoldWeight = 700;

    private readonly List<SKTypeface> _text = [];
    /// <summary>
    /// A null is stored too, so a character that no font has is searched only once.
    /// </summary>
    private readonly Dictionary<(int, bool), SKTypeface?> _matches = [];
    private readonly Dictionary<int, SKTypeface> _weights = [];
    /// <summary>
    /// Arrays are compared by reference: the same bytes in another array are loaded again.
    /// </summary>
    private readonly Dictionary<byte[], SKTypeface> _files = [];
    /// <summary>
    /// The key is the native handle; _faces keeps the typeface referenced, so that its handle stays
    /// its own.
    /// </summary>
    private readonly Dictionary<(nint, bool), int> _numbers = [];
    private readonly List<(SKTypeface Face, bool IsSlanted)> _faces = [];
    private readonly Dictionary<SKTypeface, SKFont> _measures = [];
    private List<SKTypeface>? _machine;

    public FontLibrary()
    {
        foreach (var font in ReadText())
            _text.Add(SKTypeface.FromData(SKData.CreateCopy(font)));
        FontFallback.CharacterMatcher = this; // one for the whole process
    }

    public SKTypeface TextFace(Font font, TextStyle style)
    {
        // A font with its own file ignores weight and style here. Otherwise bold raises the weight
        // to at least 700: 400 becomes 700, 800 stays.
        if (font.File is not { } file)
            return TextFace((style & TextStyle.Bold) != 0 ? Math.Max(font.Weight, BoldWeight) : font.Weight);
        // Data that Skia can't read throws before the assignment, so nothing is cached for it.
        if (!_files.TryGetValue(file, out var face))
            _files[file] = face =
                SKTypeface.FromData(SKData.CreateCopy(file))
                ?? throw new FormatException($"the letters of the font \"{font.Name}\" are no font file");
        return face;
    }

    /// <summary>
    /// Returns the typeface for a character: the text font, else a fallback that has it, else the text font's missing glyph.
    /// </summary>
    public SKTypeface FaceFor(SKTypeface text, int codePoint) =>
        Measure(text).ContainsGlyph(codePoint) ? text : Match(codePoint, text.FontWeight >= 600) ?? text;

    public bool Has(SKTypeface text, int codePoint, bool fallbacks) =>
        Measure(text).ContainsGlyph(codePoint) || fallbacks && Match(codePoint, false) is not null;

    /// <summary>Returns the id of a typeface, upright or slanted.</summary>
    public int NumberOf(SKTypeface face, bool isSlanted)
    {
        if (_numbers.TryGetValue((face.Handle, isSlanted), out var number))
            return number;
        // Numbers are positions in _faces, from 0. Nothing is removed from it, so a number stays
        // valid as long as the library.
        _faces.Add((face, isSlanted));
        return _numbers[(face.Handle, isSlanted)] = _faces.Count - 1;
    }

    public (SKTypeface Face, bool IsSlanted) Face(int number) => _faces[number];

    /// <summary>A font of 1,000 pixels an em, whose widths are exact.</summary>
    public SKFont Measure(SKTypeface face)
    {
        // A width of 520 means 0.52 em, thus 10.4 pixels at size 20.
        if (!_measures.TryGetValue(face, out var font))
            _measures[face] = font = new SKFont(face, 1000)
            {
                Subpixel = true,
                LinearMetrics = true,
                Hinting = SKFontHinting.None,
            };
        return font;
    }

    /// <summary>
    /// A RunStyle can name its exact typeface; any other style is served by weight alone.
    /// </summary>
    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
        (style as RunStyle)?.Face ?? TextFace(style.FontWeight);

    /// <summary>
    /// Family, width, slant and languages don't count. The bold limit of 600 is the same as in
    /// FaceFor, so both reach the same cached match.
    /// </summary>
    public SKTypeface? MatchCharacter(string familyName, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character) =>
        Match(character, weight >= 600);

    private SKTypeface TextFace(int weight)
    {
        // The nearest weight wins, and on a tie the font loaded first. With 400 and 700 loaded,
        // 500 gives 400.
        if (!_weights.TryGetValue(weight, out var face))
            _weights[weight] = face = _text.MinBy(f => Math.Abs(f.FontWeight - weight))!;
        return face;
    }

    private SKTypeface? Match(int character, bool isBold)
    {
        if (_matches.TryGetValue((character, isBold), out var face))
            return face;
        var own = TextFace(isBold ? BoldWeight : Font.Text.Weight);
        face = Measure(own).ContainsGlyph(character) ? own : SKFontManager.Default.MatchCharacter(character);
        // This is also reached when Skia lists fonts but none of them has the character. The first
        // such character pays for the scan, later ones search the kept list.
        face ??= (_machine ??= ReadMachine()).Find(f => Measure(f).ContainsGlyph(character));
        return _matches[(character, isBold)] = face;
    }

    /// <summary>If Skia can't list the system's fonts, their files are scanned once.</summary>
    private static List<SKTypeface> ReadMachine()
    {
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        string[] folders = ["/usr/share/fonts", "/usr/local/share/fonts"];
        var faces = new List<SKTypeface>();
        // The pattern is only a rough filter; the extension is checked below. Find takes the first
        // match, and short paths come first, so in one folder a plain "Name.ttf" precedes
        // "Name-Bold.ttf".
        foreach (
            var file in folders
                .Where(Directory.Exists)
                .SelectMany(f => Directory.EnumerateFiles(f, "*.?t?", options))
                .OrderBy(f => f.Length)
        )
        {
            if (Path.GetExtension(file) is ".ttf" or ".otf" or ".ttc" && SKTypeface.FromFile(file) is { } face)
                faces.Add(face);
        }
        return faces;
    }

    /// <summary>The package keeps its font files in one resource: the length of an index, the index, the files.</summary>
    private static IEnumerable<byte[]> ReadText()
    {
        // The resource is itself an assembly, loaded from memory to reach the resource stream
        // inside it.
        using var library = typeof(FontLibrary).Assembly.GetManifestResourceStream("Inter")!;
        var image = new byte[library.Length];
        library.ReadExactly(image);
        using var reader = new BinaryReader(Assembly.Load(image).GetManifestResourceStream("!AvaloniaResources")!, Encoding.UTF8);
        // Offsets count from the end of the index, and the 4 is the length field itself. If the
        // index has 100 bytes, a file with offset 20 starts at 124.
        var start = reader.ReadInt32() + 4;
        reader.ReadInt32(); // version of the index
        var entries = new (string Path, int Offset, int Length)[reader.ReadInt32()];
        // The reads run from left to right, in the order of the stream. The index must be read
        // completely first, because reading a file moves the position.
        for (var i = 0; i < entries.Length; i++)
            entries[i] = (reader.ReadString(), reader.ReadInt32(), reader.ReadInt32());
        foreach (var (path, offset, length) in entries)
        {
            if (!path.EndsWith(".ttf"))
                continue;
            reader.BaseStream.Position = start + offset;
            yield return reader.ReadBytes(length);
        }
    }
}
