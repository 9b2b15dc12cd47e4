/// <summary>An authored curve whose values are stretched.</summary>
public sealed class AnimationCurveEx
{
    public Curve? Curve;

    /// <summary>For whoever plays the curve; the curve itself does not ask.</summary>
    public bool Enabled = true;

    public float OutputScale = 1;

    public float Evaluate(float t) => Curve is null ? 0 : Curve.At(t) * OutputScale;
}
