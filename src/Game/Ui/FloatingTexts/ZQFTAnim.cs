namespace Brightoak.UI;

/// <summary>How a floating text moves. Curves run over the time from 0 to 1.</summary>
public sealed class ZQFTAnim
{
    /// <summary>Seconds in which the text is seen.</summary>
    public float Duration = 1;

    // Drawn again for each text; the delay is in seconds.
    public MinMaxRange Speed = new(1, 1);
    public MinMaxRange Delay = new(0, 0);

    public Vec2 Offset;

    /// <summary>Texts start in random steps of this size, and up to as many steps away.</summary>
    public Vec2 ExtraRandomOffset;

    public AnimationCurveEx ScaleAnim = new() { Enabled = false };
    public AnimationCurveEx AlphaAnim = new() { Enabled = false };
    public AnimationCurveEx PositionX = new();
    public AnimationCurveEx PositionY = new();

    /// <summary>Degrees about the vertical axis.</summary>
    public AnimationCurveEx RotationY = new();

    /// <summary>How much of the colour has turned white.</summary>
    public AnimationCurveEx ColorLerp = new();
}
