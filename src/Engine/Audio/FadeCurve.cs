namespace Brightoak.Engine;

public enum FadeCurve
{
    Linear,
    Sine,
}
