namespace Brightoak.Art;

/// <summary>Lengths of a two-legged body; a hero is one unit tall.</summary>
internal sealed record Proportions
{
    public float HipY { get; init; } = 0.225f;
    public float ChestY { get; init; } = 0.395f;
    public float HeadY { get; init; } = 0.70f;
    public float HeadR { get; init; } = 0.235f;
    public float ChestR { get; init; } = 0.125f;
    public float BellyR { get; init; } = 0.125f;
    public float ShoulderX { get; init; } = 0.145f;
    public float HipX { get; init; } = 0.072f;
    public float ArmR { get; init; } = 0.046f;
    public float HandR { get; init; } = 0.070f;
    public float LegR { get; init; } = 0.056f;
    public float FootR { get; init; } = 0.074f;

    /// <summary>Length of arms and steps as a multiple of a hero's.</summary>
    public float Reach { get; init; } = 1;

    /// <summary>How far the back is bent forwards, in degrees.</summary>
    public float Hunch { get; init; }

    private static readonly Proportions s_human = new();

    private static readonly Proportions s_small = new()
    {
        HipY = 0.17f,
        ChestY = 0.29f,
        HeadY = 0.50f,
        HeadR = 0.205f,
        ChestR = 0.105f,
        BellyR = 0.115f,
        ShoulderX = 0.12f,
        HipX = 0.065f,
        ArmR = 0.036f,
        HandR = 0.066f,
        LegR = 0.045f,
        FootR = 0.068f,
        Reach = 0.82f,
        Hunch = 14,
    };

    private static readonly Proportions s_huge = new()
    {
        HipY = 0.27f,
        ChestY = 0.56f,
        HeadY = 0.86f,
        HeadR = 0.205f,
        ChestR = 0.25f,
        BellyR = 0.27f,
        ShoulderX = 0.30f,
        HipX = 0.145f,
        ArmR = 0.095f,
        HandR = 0.135f,
        LegR = 0.11f,
        FootR = 0.125f,
        Reach = 1.65f,
        Hunch = 14,
    };

    private static readonly Proportions s_bony = new()
    {
        HipY = 0.23f,
        ChestY = 0.40f,
        HeadR = 0.225f,
        ChestR = 0.095f,
        BellyR = 0.06f,
        ShoulderX = 0.135f,
        HipX = 0.07f,
        ArmR = 0.026f,
        HandR = 0.056f,
        LegR = 0.028f,
        FootR = 0.060f,
        Hunch = 4,
    };

    private static readonly Proportions s_scaly = new()
    {
        HeadY = 0.66f,
        HeadR = 0.19f,
        ShoulderX = 0.15f,
        HandR = 0.066f,
        FootR = 0.085f,
        Hunch = 12,
    };

    public static Proportions Of(Body body) =>
        body switch
        {
            Body.Goblin => s_small,
            Body.Brute => s_huge,
            Body.Golem => s_huge with { HeadR = 0.17f, HeadY = 0.80f, HandR = 0.165f, ArmR = 0.11f, BellyR = 0.23f },
            Body.Skeleton => s_bony,
            Body.Lizard => s_scaly,
            Body.Zombie => s_human with { Hunch = 12, ChestR = 0.11f },
            _ => s_human,
        };
}
