namespace Brightoak.Engine;

/// <summary>The time of the running frame. Everything but <see cref="Frame"/> belongs to the main thread.</summary>
public static class Clock
{
    /// <summary>Scaled time between two runs of the fixed-step hooks.</summary>
    public const float FixedDelta = 0.02f;

    private static int s_frame;
    private static double s_time,
        s_unscaledTime,
        s_sceneLoadedAt;

    /// <summary>Frames since the start; readable from any thread.</summary>
    public static int Frame => Volatile.Read(ref s_frame);

    /// <summary>Scaled length of this frame; inside fixed-step hooks the length of the step.</summary>
    public static float Delta { get; internal set; }
    public static float UnscaledDelta { get; private set; }

    /// <summary>Scaled time since the start.</summary>
    public static float Time => (float)s_time;
    public static float UnscaledTime => (float)s_unscaledTime;
    public static float TimeSinceSceneLoad => (float)(s_time - s_sceneLoadedAt);

    /// <summary>Seconds since the start; it advances within a frame too.</summary>
    public static double RealTime => Source.RealTime;

    /// <summary>How fast the game runs; 0 stops it. Written by the game-time manager only.</summary>
    public static float Scale { get; set; } = 1;

    internal static IClockSource Source { get; set; } = new SteppedClock();

    internal static void BeginFrame()
    {
        UnscaledDelta = Source.NextFrame();
        s_unscaledTime += UnscaledDelta;
        Delta = UnscaledDelta * Scale;
        s_time += Delta;
        Volatile.Write(ref s_frame, s_frame + 1);
    }

    internal static void SceneLoaded() => s_sceneLoadedAt = s_time;

    internal static void Reset()
    {
        s_time = 0;
        s_unscaledTime = 0;
        s_sceneLoadedAt = 0;
        Delta = 0;
        UnscaledDelta = 0;
        Scale = 1;
        Volatile.Write(ref s_frame, 0);
    }
}
