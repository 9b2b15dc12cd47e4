/*
 * Gives RichTextKit the size, weight, slant and spacing of one run for layout, and holds the other
 * properties at neutral values. Run leads from a laid-out piece back to its run in the text.
 */
using SkiaSharp;
using Topten.RichTextKit;

namespace Brightoak.Engine.Desktop;

/// <summary>Adapts a text run to RichTextKit. The label paints colours and underlines itself.</summary>
internal sealed class RunStyle : IStyle
{
    /// <summary>The run's index in the text.</summary>
    public int Run { get; init; }
    /// <summary>
    /// FontLibrary.TypefaceFromStyle returns this typeface as it is; while it is null, the bundled
    /// font nearest to FontWeight is used instead.
    /// </summary>
    public SKTypeface? Face { get; set; }
    public string FontFamily => "";
    public float FontSize { get; set; }
    public int FontWeight { get; set; }
    public SKFontStyleWidth FontWidth => SKFontStyleWidth.Normal;
    public bool FontItalic { get; set; }
    public UnderlineStyle Underline => UnderlineStyle.None;
    public StrikeThroughStyle StrikeThrough => StrikeThroughStyle.None;
    public float LineHeight => 1;
    public SKColor TextColor => SKColors.White;
    public SKColor BackgroundColor => SKColor.Empty;
    public SKColor HaloColor => SKColor.Empty;
    public float HaloWidth => 0;
    public float HaloBlur => 0;
    public float LetterSpacing { get; set; }
    public FontVariant FontVariant => FontVariant.Normal;
    public TextDirection TextDirection => TextDirection.Auto;
    public char ReplacementCharacter => '\0';
}
