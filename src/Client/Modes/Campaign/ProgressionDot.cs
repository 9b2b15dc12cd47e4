/*
 * Draws a trail dot from two stacked images: the dot itself and a glow that is off except during
 * the unlock animation. Setup places the dot and returns it to a neutral state, SetUnlocked swaps
 * the picture, and UnlockAnimation does the same with a flash.
 */
using Brightoak.UI;

/// <summary>One dot of the trail between two buttons of a map.</summary>
public class ProgressionDot : Component, ITemplate
{
    private const float Size = 48;

    private UiImage _dotImage = null!;
    private UiImage _dotImage1 = null!;

    public void Build(UiRect root)
    {
        root.Sized(Size, Size);
        _dotImage = root.Image(Art("locked"), Size);
        _dotImage1 = root.Image(Art("full_glow"), Size);
        _dotImage1.Enabled = false;
    }

    /// <param name="position">From the root's pivot.</param>
    public void Setup(UiRect root, Vec2 position)
    {
        // Stops an unlock sequence left from earlier use, which would go on changing the scale and
        // glow set here.
        Tween.KillOf(this);
        Transform.SetParent(root, false);
        Object.Layer = _dotImage.Object.Layer = _dotImage1.Object.Layer = root.Object.Layer;
        Object.Rect.Place(root.Pivot, position, new Vec2(Size, Size));
        Transform.LocalScale = Vec3.One;
        _dotImage1.Enabled = false;
        Object.SetActive(true);
    }

    public void SetUnlocked(bool unlocked) => _dotImage.SetArt(Art(unlocked ? "unlocked" : "locked"));

    public void UnlockAnimation(float shineDuration)
    {
        _dotImage1.Color = Color.White;
        _dotImage1.Enabled = true;
        SetUnlocked(true);
        Shine("full_glow", 1.9f);
        // With a shine of 0.1 the half glow starts at 0.1, the scale shrinks back to 1 by 0.5, and
        // the glow fades from 0.4 to 0.8.
        new Sequence()
            .AppendInterval(shineDuration)
            .Append(() => Shine("half_glow", 1.6f))
            .Append(Tween.LocalScale(Transform, 1, 4 * shineDuration))
            .Insert(4 * shineDuration, Tween.Alpha(_dotImage1, 0, 4 * shineDuration))
            .On(this);
    }

    private static string Art(string state) => $"WorldMap/dot_{state}.png";

    private void Shine(string state, float scale)
    {
        _dotImage1.SetArt(Art(state));
        Transform.LocalScale = Vec3.One * scale;
    }
}
