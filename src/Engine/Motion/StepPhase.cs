namespace Brightoak.Engine;

/// <summary>The moment of the frame in which a tween moves.</summary>
public enum StepPhase
{
    Update,
    Late,
    Fixed,
}
