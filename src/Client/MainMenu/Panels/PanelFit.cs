/// <summary>Fits the content of a main-menu panel to the screen.</summary>
public static class PanelFit
{
    private const float panelHeightRef = 1225.2984f;
    private const float bottomBarHeightRef = 139.3f;
    private const float ReferenceAspect = 0.5625f;

    /// <summary>Shrinks the content to the height that the bottom bar leaves of its parent. It is never enlarged.</summary>
    public static void FitAboveBottomBar(this UiRect content)
    {
        var bottomBar = (float)Screen.Width / Screen.Height / ReferenceAspect * bottomBarHeightRef;
        var available = ((UiRect)content.Parent!).Size.y - bottomBar;
        content.LocalScale = Vec3.One * MathF.Min(1, available / (panelHeightRef - bottomBarHeightRef));
    }
}
