using System.Globalization;

/// <summary>Wraps texts in the tags that labels understand.</summary>
public static class TextTools
{
    public static string Color(string? text, string htmlColor) => $"<color={htmlColor}>{text}</color>";

    /// <summary>The tag holds no alpha.</summary>
    public static string Color(string? text, Color color)
    {
        Color32 c = color;
        return Color(text, $"#{c.r:X2}{c.g:X2}{c.b:X2}");
    }

    public static string Bold(string? text) => $"<b>{text}</b>";

    public static string Italic(string? text) => $"<i>{text}</i>";

    public static string Size(string? text, int size) => string.Create(CultureInfo.InvariantCulture, $"<size={size}>{text}</size>");
}
