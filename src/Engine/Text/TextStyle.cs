namespace Brightoak.Engine;

/// <summary>Font style flags.</summary>
[Flags]
public enum TextStyle
{
    Normal = 0,
    Bold = 1,
    Italic = 2,
    Underline = 4,
    LowerCase = 8,
    UpperCase = 16,

    /// <summary>Lower case is drawn as smaller capitals.</summary>
    SmallCaps = 32,
}
