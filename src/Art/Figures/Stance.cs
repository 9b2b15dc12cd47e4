namespace Brightoak.Art;

/// <summary>How a figure holds and uses its weapon.</summary>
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
