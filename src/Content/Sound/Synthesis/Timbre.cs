namespace Brightoak.Content.Sound;

/// <summary>The partials of a struck object: frequency, amplitude and decay time, each relative to the fundamental.</summary>
internal sealed record Timbre(params (float Ratio, float Level, float Decay)[] Partials)
{
    public static readonly Timbre Pure = new((1, 1, 1));
    public static readonly Timbre Soft = new((1, 1, 1), (2, 0.22f, 0.7f), (3, 0.07f, 0.5f));
    public static readonly Timbre Bell = new(
        (1, 1, 1),
        (2.01f, 0.35f, 0.8f),
        (2.76f, 0.3f, 0.6f),
        (5.4f, 0.14f, 0.35f),
        (8.9f, 0.05f, 0.2f)
    );
    public static readonly Timbre Glass = new((1, 1, 1), (2.32f, 0.42f, 0.7f), (4.25f, 0.22f, 0.5f), (6.63f, 0.1f, 0.3f));
    public static readonly Timbre Wood = new((1, 1, 1), (2.57f, 0.4f, 0.5f), (4.95f, 0.16f, 0.3f));
    public static readonly Timbre Marimba = new((1, 1, 1), (3.93f, 0.22f, 0.25f), (9.2f, 0.05f, 0.1f));
    public static readonly Timbre Stone = new((1, 1, 1), (1.71f, 0.7f, 0.8f), (2.9f, 0.45f, 0.5f), (4.3f, 0.25f, 0.35f));

    public static readonly Timbre Metal = new(
        (1, 1, 1),
        (1.48f, 0.7f, 0.9f),
        (2.09f, 0.55f, 0.8f),
        (2.94f, 0.42f, 0.6f),
        (3.81f, 0.3f, 0.45f),
        (5.2f, 0.18f, 0.3f)
    );
}
