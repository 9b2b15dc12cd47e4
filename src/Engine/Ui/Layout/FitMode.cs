namespace Brightoak.Engine;

/// <summary>What a <see cref="SizeFitter"/> does with one axis.</summary>
public enum FitMode
{
    Keep,
    Min,
    Preferred,
}
