namespace Brightoak.Engine;

/// <summary>How letters are written.</summary>
[Flags]
public enum TextStyle
{
    Normal = 0,
    Bold = 1,
    Italic = 2,
    Underline = 4,
    LowerCase = 8,
    UpperCase = 16,

    /// <summary>Small letters are written as capitals of a smaller size.</summary>
    SmallCaps = 32,
}
