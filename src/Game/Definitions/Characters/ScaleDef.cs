/// <summary>Lets a power make a character grow or shrink.</summary>
public sealed class ScaleDef
{
    public enum ScalingTarget
    {
        Target = 0,
        Self = 1,
    }

    public bool IsEnabled;
    public float ScaleAbs;
    public ScalingTarget ApplyScalingTo;
}
