namespace Brightoak.Content.Sound;

// Producing the final samples.
internal sealed partial class Foley
{
    /// <summary>Returns the samples without trailing silence, normalised to a loudness in dBFS.</summary>
    public SoundData Finish(float decibels)
    {
        var sound = _samples.AsSpan(0, _length);
        var rumble = new Resonator();
        rumble.Tune(35, 0.7f);
        var loudest = 0f;
        foreach (ref var sample in sound)
        {
            sample = rumble.High(sample);
            loudest = MathF.Max(loudest, MathF.Abs(sample));
        }
        while (_length > Rate / 50 && MathF.Abs(_samples[_length - 1]) < loudest * 0.002f)
            _length--;
        sound = _samples.AsSpan(0, _length);
        Fade(sound, 0.0015f, 0.02f);
        Loudness.Set(sound, decibels);
        return new SoundData(Rate, 1, ToSamples(sound));
    }

    /// <summary>Returns a seamless stereo loop. Each ear also hears a little of the other's side.</summary>
    public static SoundData FinishLoop(Foley left, Foley right, float seconds, float decibels)
    {
        const float Across = 0.35f;
        ReadOnlySpan<float> first = left.Loop(seconds),
            second = right.Loop(seconds);
        var both = new float[first.Length * 2];
        for (var i = 0; i < first.Length; i++)
            (both[2 * i], both[2 * i + 1]) = (first[i] + second[i] * Across, second[i] + first[i] * Across);
        // What lasts counts, and not the loudest drop.
        Loudness.Set(both, decibels, 2, 3);
        return new SoundData(Rate, 2, ToSamples(both));
    }

    public static short[] ToSamples(ReadOnlySpan<float> sound)
    {
        var samples = new short[sound.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)MathF.Round(Math.Clamp(sound[i], -1, 1) * 32767);
        return samples;
    }

    /// <summary>What exceeds the length is cross-faded into the start.</summary>
    private ReadOnlySpan<float> Loop(float seconds)
    {
        int length = (int)(seconds * Rate),
            overlap = Math.Min(length / 2, Math.Max(0, _length - length));
        var sound = _samples.AsSpan(0, length);
        for (var i = 0; i < overlap; i++)
        {
            var share = i / (float)overlap;
            sound[i] = sound[i] * MathF.Sin(share * MathF.PI / 2) + _samples[length + i] * MathF.Cos(share * MathF.PI / 2);
        }
        return sound;
    }

    private static void Fade(Span<float> sound, float start, float end)
    {
        int rise = Math.Min((int)(start * Rate), sound.Length / 2),
            fall = Math.Min((int)(end * Rate), sound.Length / 2);
        for (var i = 0; i < rise; i++)
            sound[i] *= i / (float)rise;
        for (var i = 0; i < fall; i++)
            sound[^(i + 1)] *= i / (float)fall;
    }
}
