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

    /// <summary>Returns a seamless loop: what exceeds the length is cross-faded into the start.</summary>
    public SoundData FinishLoop(float seconds, float decibels)
    {
        int length = (int)(seconds * Rate),
            overlap = Math.Min(length / 2, Math.Max(0, _length - length));
        var sound = _samples.AsSpan(0, length);
        for (var i = 0; i < overlap; i++)
        {
            var share = i / (float)overlap;
            sound[i] = sound[i] * MathF.Sin(share * MathF.PI / 2) + _samples[length + i] * MathF.Cos(share * MathF.PI / 2);
        }
        // What lasts counts, and not the loudest drop.
        Loudness.Set(sound, decibels, 1, 3);
        return new SoundData(Rate, 1, ToSamples(sound));
    }

    public static short[] ToSamples(ReadOnlySpan<float> sound)
    {
        var samples = new short[sound.Length];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)MathF.Round(Math.Clamp(sound[i], -1, 1) * 32767);
        return samples;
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
