namespace Brightoak.Engine;

/// <summary>What happens when the screen has another shape than the reference size.</summary>
public enum ScreenMatch
{
    WidthOrHeight,

    /// <summary>The canvas is at least as large as the reference.</summary>
    Expand,

    /// <summary>The canvas is at most as large as the reference.</summary>
    Shrink,
}
