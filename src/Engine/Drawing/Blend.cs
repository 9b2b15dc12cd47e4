namespace Brightoak.Engine;

/// <summary>Blend modes. Additive blending is a tint with zero alpha and needs no mode of its own.</summary>
public enum Blend : byte
{
    Over,
    Multiply,
    Screen,
}
