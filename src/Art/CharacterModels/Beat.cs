namespace Brightoak.Art;

/// <summary>
/// A moment of an animation, as the progress of each of its phases. Bodies without a skeleton are animated by these alone.
/// </summary>
internal readonly record struct Beat(Motion Motion, float Time)
{
    /// <summary>Angle of the step cycle or, at rest, of the breath.</summary>
    public float Cycle => Motion is Motion.Walk or Motion.Stand ? Time * MathF.Tau : 0;
    public float Walking => Motion == Motion.Walk ? 1 : 0;
    public float Breath => Motion == Motion.Stand ? MathF.Sin(Cycle) : 0;

    /// <summary>Drawing back before the blow.</summary>
    public float Coil => Motion == Motion.Attack ? Tones.Step(0, 0.26f, Time) * Tones.Step(0.50f, 0.38f, Time) : 0;
    public float Strike => Motion == Motion.Attack ? Tones.Step(0.36f, 0.50f, Time) * Tones.Step(1, 0.68f, Time) : 0;

    /// <summary>Gathering power before the special ability, and letting it go.</summary>
    public float Gather => Motion == Motion.Special ? Tones.Step(0, 0.3f, Time) * Tones.Step(0.62f, 0.46f, Time) : 0;
    public float Burst => Motion == Motion.Special ? Tones.Step(0.46f, 0.60f, Time) * Tones.Step(1, 0.78f, Time) : 0;
    public float Fall => Motion == Motion.Death ? Time : 0;
    public float Cheer => Motion == Motion.Victory ? MathF.Sin(Time * MathF.PI) : 0;

    public Mood Mood =>
        Motion switch
        {
            Motion.Death => Time > 0.45f ? Mood.Out : Mood.Hurt,
            Motion.Victory => Mood.Joy,
            _ => Strike > 0.3f || Burst > 0.3f || Coil > 0.8f ? Mood.Shout : Mood.Calm,
        };

    public static int Frames(Motion motion) =>
        motion switch
        {
            Motion.Stand => 4,
            Motion.Death or Motion.Victory => 6,
            _ => 8,
        };

    /// <summary>Looping animations leave out the last frame, which equals the first.</summary>
    public static Beat At(Motion motion, int frame)
    {
        var count = Frames(motion);
        return new Beat(motion, frame / (float)(motion is Motion.Stand or Motion.Walk or Motion.Victory ? count : count - 1));
    }
}
