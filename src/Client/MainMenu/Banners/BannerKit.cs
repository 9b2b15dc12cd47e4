namespace Brightoak.UI;

internal static class BannerKit
{
    public const float SlideHeight = 212;

    private const float Margin = 18;
    private const float Rim = 8;

    /// <summary>Makes a rectangle a slide of the carousel: a button with a framed image. The image's left half is free for texts.</summary>
    public static ScalingButton AsSlide(this UiRect root, Action onClick, out AsyncImageLoader image)
    {
        var button = root.Sized(Theme.ScreenWidth, SlideHeight).Tappable(onClick);
        button.Sized(Theme.ScreenWidth - 2 * Margin, SlideHeight - 4).At(Anchor.Bottom);
        button._downScale = button._downScaleInactive = 0.98f;
        button._dimIfNotInteractable = false;

        var face = button.Face();
        face.Background("panel_violet");
        var window = face.Box("Window").Stretch(Rim);
        window.Object.Add<ClipRect>();
        const float width = Theme.ScreenWidth - 2 * (Margin + Rim);
        image = window.AsyncImage(width, width * 280 / 768);
        button.DimmedOverlay = window.Wash(Theme.Ink.WithAlpha(0.45f)).Object;
        face.Background("frame_legendary");
        return button;
    }
}
