namespace Ticker;

/// <summary>How the current frame is divided into simulation steps. A client adopts the plan of a server in the same process.</summary>
public static class Dt
{
    /// <summary>Seconds in a step.</summary>
    public static float Fixed { get; internal set; } = 0.016f;

    /// <summary>The running step, from 1; 0 before the first of a frame.</summary>
    public static int SubStep { get; internal set; } = 1;

    public static int NumSubSteps { get; internal set; } = 1;

    static Dt() =>
        EngineHost.OnReset(static () =>
        {
            Fixed = 0.016f;
            SubStep = 1;
            NumSubSteps = 1;
        });
}
