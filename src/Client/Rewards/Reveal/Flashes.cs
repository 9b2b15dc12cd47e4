/*
 * Makes sprite materials with the white keyword on and tweens their strength within 0.04 seconds.
 * To changes the material that the image already has, so assign one from NewMaterial first.
 */
namespace Brightoak.UI;

/// <summary>Lets an image flash white.</summary>
internal static class Flashes
{
    private const string Strength = "_WetDry";

    /// <summary>The caller owns the material.</summary>
    public static Material NewMaterial(float strength = 0)
    {
        var material = new Material("Sprite");
        material.SetKeyword("WHITE", true);
        material.Set(Strength, strength);
        return material;
    }

    public static Tween To(UiImage image, float strength) => Tween.MaterialFloat(image.Material!, Strength, strength, 0.04f);
}
