/*
 * Returns what WithAlpha gives for the colour and that alpha.
 */
namespace Morrowen.Utils.Runtime.Extensions;

public static class ColorExtensions
{
    public static Color CopyWithAlpha(this Color color, float a) => color.WithAlpha(a);
}
