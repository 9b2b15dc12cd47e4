/*
 * Stacks a dark wash, a soft light and faint rays, in that order, on a box that reaches 20 units
 * past the screen's edges. The returned group covers all three, and one overload also hands out
 * the light for callers that recolour it.
 */
namespace Brightoak.UI;

/// <summary>The dark backdrop before which chests open and cards level up.</summary>
internal static class RewardStage
{
    public static readonly Color PlainLight = Color.FromHex("6B4BD0");

    public static UiGroup Add(UiRect screen) => Add(screen, out _);

    public static UiGroup Add(UiRect screen, out UiImage light)
    {
        var stage = screen.Box("Stage").Stretch(-20);
        stage.Wash(Color.FromHex("1C1238"));
        light = stage.Image("fx_glow_soft", 1900).Named("Light").Tinted(PlainLight).At(Anchor.Center, 0, 60);
        stage.Rays(2000).Tinted(Color.FromHex("B9A4FF").WithAlpha(0.16f)).At(Anchor.Center, 0, 200);
        return stage.Group();
    }
}
