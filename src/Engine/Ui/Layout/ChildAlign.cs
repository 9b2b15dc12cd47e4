namespace Brightoak.Engine;

/// <summary>Where children stand in space that they don't fill.</summary>
public enum ChildAlign
{
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
}
