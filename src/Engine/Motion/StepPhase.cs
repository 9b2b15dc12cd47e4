namespace Brightoak.Engine;

/// <summary>The phase of the frame in which a tween is updated.</summary>
public enum StepPhase
{
    Update,
    Late,
    Fixed,
}
