namespace TutorialUI;

/// <summary>Tutorials measure in screen pixels, which differ from world units whenever a battle narrows the UI camera's viewport.</summary>
internal static class ScreenSpace
{
    public static Vec2 PointFromScreen(this Transform space, Vec2 pixel) =>
        space.ToLocal.MultiplyPoint(space.Object.GetInParents<UiCanvas>()?.Camera?.ScreenToWorld(pixel) ?? pixel);

    public static Vec2 SizeFromScreen(this Transform space, Vec2 pixels) => space.ToLocal.MultiplyVector(pixels);
}
