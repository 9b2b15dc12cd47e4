/// <summary>How a <see cref="DamageFloatingText"/> moves. Curves run from 0 to 1 over the duration.</summary>
public sealed class FloatingTextAnim
{
    public float Duration = 1;
    public AnimationCurveEx ScaleAnim = new();
    public AnimationCurveEx AlphaAnim = new();
    public AnimationCurveEx PositionX = new();
    public AnimationCurveEx PositionY = new();

    /// <summary>Degrees about the vertical axis.</summary>
    public AnimationCurveEx RotationY = new();

    /// <summary>How far the colour has turned white.</summary>
    public AnimationCurveEx ColorLerp = new();
}
