using Brightoak.UI;

/// <summary>The font and outline for text that code creates without a template.</summary>
public sealed class GlobalAssets
{
    public static GlobalAssets Instance { get; } = new();

    public Font DefaultFont => Font.Title;
    public Material OutlineFontMaterial => Theme.Outline;
}
