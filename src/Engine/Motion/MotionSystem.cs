namespace Brightoak.Engine;

/// <summary>Moves tweens, clips, skeletons and particles.</summary>
internal static class MotionSystem
{
    public static void Step(StepPhase phase)
    {
    }

    public static void Reset()
    {
    }
}
