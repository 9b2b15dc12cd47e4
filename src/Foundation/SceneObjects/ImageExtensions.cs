namespace Morrowen.Utils.Runtime.Extensions;

public static class ImageExtensions
{
    public static void SetAlpha(this UiImage image, float alpha) => image.Color = image.Color.WithAlpha(alpha);
}
