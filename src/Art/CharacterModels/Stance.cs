namespace Brightoak.Art;

/// <summary>How a character holds and uses its weapon.</summary>
internal enum Stance
{
    Swing,
    Heavy,
    Thrust,
    Bow,
    Aim,
    Staff,
    Twin,
    Throw,
    Claw,
}
