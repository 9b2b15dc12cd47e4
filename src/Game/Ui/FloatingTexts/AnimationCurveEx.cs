/// <summary>An authored curve whose values are stretched.</summary>
public sealed class AnimationCurveEx
{
    public Curve? Curve;

    /// <summary>A flag for the curve's users; evaluating the curve ignores it.</summary>
    public bool Enabled = true;

    public float OutputScale = 1;

    public float Evaluate(float t) => Curve is null ? 0 : Curve.At(t) * OutputScale;
}
