namespace Brightoak.Content.Sound;

/// <summary>Normalises sounds to the same perceived loudness.</summary>
internal static class Loudness
{
    private const float Ceiling = 0.89f;

    /// <summary>
    /// Returns the loudest window's level in dBFS, weighted for hearing: low frequencies count less, those around 3000 Hz more.
    /// </summary>
    public static float Measure(ReadOnlySpan<float> samples, int channels = 1, float seconds = 0.1f)
    {
        var window = Math.Min((int)(seconds * Foley.Rate), samples.Length / channels);
        double loudest = 0,
            total = 0;
        var squares = new float[samples.Length / channels];
        for (var channel = 0; channel < channels; channel++)
        {
            Resonator deep = new(),
                presence = new();
            deep.Tune(160, 0.7f);
            presence.Tune(2800, 0.5f);
            for (var i = 0; i < squares.Length; i++)
            {
                var heard = deep.High(samples[i * channels + channel]);
                heard += presence.Band(heard) * 0.6f;
                squares[i] += heard * heard / channels;
            }
        }
        for (var i = 0; i < squares.Length; i++)
        {
            total += squares[i];
            if (i >= window)
                total -= squares[i - window];
            loudest = Math.Max(loudest, total);
        }
        return (float)(10 * Math.Log10(loudest / Math.Max(1, window) + 1e-12));
    }

    /// <summary>Scales to a loudness in decibels and soft-clips the peaks.</summary>
    public static void Set(Span<float> samples, float decibels, int channels = 1, float seconds = 0.1f)
    {
        var gain = MathF.Pow(10, (decibels - Measure(samples, channels, seconds)) / 20);
        foreach (ref var sample in samples)
            sample = Soften(sample * gain);
    }

    /// <summary>Soft clipping: quiet samples pass unchanged, loud ones bend towards the ceiling.</summary>
    private static float Soften(float x)
    {
        const float Knee = 0.55f,
            Room = Ceiling - Knee;
        var size = MathF.Abs(x);
        return size <= Knee ? x : MathF.CopySign(Knee + Room * MathF.Tanh((size - Knee) / Room), x);
    }
}
