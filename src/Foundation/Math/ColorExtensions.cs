namespace Morrowen.Utils.Runtime.Extensions;

public static class ColorExtensions
{
    public static Color CopyWithAlpha(this Color color, float a) => new(color.r, color.g, color.b, a);
}
