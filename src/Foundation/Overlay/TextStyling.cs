namespace Morrowen.DebugDraw;

public sealed class TextStyling
{
    /// <summary>A multiple of the renderer's native size.</summary>
    public int FontSize = 1;
    public Color32 TextColor = Colors.White;

    /// <summary>The colour between two "$$" marks.</summary>
    public Color32 AccentColor = Colors.BrightGreen;
    public Color32 BackgroundColor = Colors.Black;
    public float Alpha = 1;
}
