namespace Brightoak.Engine;

/// <summary>How drawn colours mix with those beneath. Light is added by a tint without alpha and needs no mode of its own.</summary>
public enum Blend : byte
{
    Over,
    Multiply,
    Screen,
}
