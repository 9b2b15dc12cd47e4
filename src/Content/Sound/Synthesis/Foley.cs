namespace Brightoak.Content.Sound;

/// <summary>
/// Synthesises one sound from layers: impacts, noise, strings and voices. Times are in seconds from the sound's start, levels about 1 for
/// the main layer.
/// </summary>
internal sealed partial class Foley(string seed)
{
    public const int Rate = 44100;

    private float[] _samples = new float[Rate];
    private int _length;
    private Dice _dice = new(seed);
    private bool _isLoose;
    private float _key = 1,
        _pace = 1;

    public float Length => _length / (float)Rate;

    /// <summary>A random number, for details that make two sounds of a kind differ.</summary>
    public float Range(float from, float to) => _dice.Range(from, to);

    /// <summary>
    /// Lets what follows differ from one seed to the next, as if it were done once more by hand: all of it up to a tone higher or lower and a
    /// seventh faster or slower, and each layer up to 4 dB softer or louder.
    /// </summary>
    public Foley Loosen()
    {
        _isLoose = true;
        _key = MathF.Pow(2, _dice.Range(-2, 2) / 12);
        _pace = _dice.Range(0.86f, 1.14f);
        return this;
    }

    /// <summary>Something that is struck or plucked and fades. The pitch slides to <paramref name="bend"/> times itself.</summary>
    public Foley Tone(
        float at,
        float hz,
        float decay,
        float level = 1,
        Timbre? timbre = null,
        float attack = 0.003f,
        float bend = 1,
        float bendTime = 0.08f
    )
    {
        Vary(ref at, ref level);
        hz *= _key;
        foreach (var (ratio, loudness, fading) in (timbre ?? Timbre.Soft).Partials)
        {
            var pitch = hz * ratio;
            if (pitch > Rate * 0.4f)
                continue;
            var fade = decay * fading;
            var into = Reach(at, attack + fade * 7);
            var envelope = level * loudness;
            var falling = MathF.Exp(-1 / (fade * Rate));
            var glide = MathF.Exp(-1 / (bendTime * Rate));
            float phase = 0,
                away = 1 - bend,
                rise = 0,
                rising = 1 / MathF.Max(1, attack * Rate);
            for (var i = 0; i < into.Length; i++)
            {
                phase += pitch * (bend + away) / Rate;
                phase -= MathF.Floor(phase);
                away *= glide;
                rise = MathF.Min(1, rise + rising);
                if (rise >= 1)
                    envelope *= falling;
                into[i] += MathF.Sin(phase * MathF.Tau) * envelope * rise;
            }
        }
        return this;
    }

    /// <summary>A burst of air or dust that fades; the band of noise moves from one frequency to the other.</summary>
    public Foley Burst(float at, float hz, float to, float decay, float level = 1, float sharpness = 0.8f, float attack = 0.002f)
    {
        Vary(ref at, ref level);
        (hz, to) = (hz * _key, to * _key);
        var into = Reach(at, attack + decay * 6);
        var air = new Air(sharpness);
        for (var i = 0; i < into.Length; i++)
        {
            var t = i / (float)Rate;
            if (i % 32 == 0)
                air.Tune(to + (hz - to) * MathF.Exp(-t / (decay * 1.2f)));
            var envelope = t < attack ? t / attack : MathF.Exp(-(t - attack) / decay);
            into[i] += air.Next(_dice.Noise()) * envelope * level * 2.5f;
        }
        return this;
    }

    /// <summary>Air that swells and goes: a swing, a flight, a breath of magic.</summary>
    public Foley Swish(
        float at,
        float seconds,
        float hz,
        float peak,
        float to,
        float level = 1,
        float sharpness = 1.6f,
        float peakAt = 0.45f
    )
    {
        Vary(ref at, ref level);
        (seconds, hz, peak, to) = (seconds * _pace, hz * _key, peak * _key, to * _key);
        var into = Reach(at, seconds);
        var air = new Air(sharpness);
        for (var i = 0; i < into.Length; i++)
        {
            var share = i / (float)into.Length;
            var half = share < peakAt ? share / peakAt : (1 - share) / (1 - peakAt);
            var hump = half * half * (3 - 2 * half);
            if (i % 32 == 0)
                air.Tune((share < peakAt ? hz : to) + (peak - (share < peakAt ? hz : to)) * hump);
            into[i] += air.Next(_dice.Noise()) * hump * hump * level * 2.5f;
        }
        return this;
    }

    /// <summary>Continuous noise with a slowly varying level.</summary>
    public Foley Bed(float seconds, float hz, float level = 1, float sharpness = 0.7f)
    {
        var into = Reach(0, seconds);
        var air = new Air(sharpness);
        air.Tune(hz);
        float loud = 1,
            aim = 1;
        for (var i = 0; i < into.Length; i++)
        {
            if (i % (Rate / 2) == 0)
                aim = _dice.Range(0.75f, 1.25f);
            loud += (aim - loud) * 0.00004f;
            into[i] += air.Next(_dice.Noise()) * loud * level * 2.5f;
        }
        return this;
    }

    /// <summary>A tone that swells and fades, with a slight vibrato.</summary>
    public Foley Swell(
        float at,
        float seconds,
        float hz,
        float to,
        float level = 1,
        float tremble = 0.01f,
        float peakAt = 0.4f,
        Timbre? timbre = null
    )
    {
        Vary(ref at, ref level);
        (seconds, hz, to) = (seconds * _pace, hz * _key, to * _key);
        foreach (var (ratio, loudness, _) in (timbre ?? Timbre.Soft).Partials)
        {
            var into = Reach(at, seconds);
            var phase = 0f;
            for (var i = 0; i < into.Length; i++)
            {
                var share = i / (float)into.Length;
                var half = share < peakAt ? share / peakAt : (1 - share) / (1 - peakAt);
                var pitch = hz * MathF.Pow(to / hz, share) * ratio * (1 + tremble * MathF.Sin(i * 38f / Rate));
                phase += pitch / Rate;
                phase -= MathF.Floor(phase);
                into[i] += MathF.Sin(phase * MathF.Tau) * half * half * (3 - 2 * half) * level * loudness;
            }
        }
        return this;
    }

    /// <summary>A plucked string.</summary>
    public Foley Pluck(float at, float hz, float decay, float level = 1, float brightness = 0.5f)
    {
        var into = Reach(at, decay * 5);
        var own = new float[into.Length];
        var period = Rate / hz;
        var loss = MathF.Exp(-period / (decay * Rate));
        float smooth = 0,
            last = 0,
            keep = 0.55f + brightness * 0.4f;
        for (var i = 0; i < own.Length; i++)
        {
            if (i <= period + 1)
            {
                smooth += (_dice.Noise() - smooth) * (0.1f + 0.8f * brightness);
                own[i] = smooth;
            }
            else
            {
                // The string repeats itself, a little duller and softer each time.
                var before = i - period;
                var whole = (int)before;
                var now = own[whole] + (own[whole + 1] - own[whole]) * (before - whole);
                own[i] = (now * keep + last * (1 - keep)) * loss;
                last = now;
            }
            into[i] += own[i] * level * 1.6f;
        }
        return this;
    }

    /// <summary>Many small ticks at random times: embers, sparks, bones, gravel.</summary>
    public Foley Crackle(float at, float seconds, float perSecond, float hz, float to, float level = 0.5f, float decay = 0.008f)
    {
        var count = (int)(seconds * perSecond);
        for (var i = 0; i < count; i++)
        {
            var share = _dice.Range(0, 1);
            var loud = level * _dice.Range(0.2f, 1) * (1 - share * 0.6f);
            Burst(at + share * seconds, _dice.Range(hz, to), _dice.Range(hz, to), decay * _dice.Range(0.5f, 1.6f), loud, 3, 0.0005f);
        }
        return this;
    }

    private void Vary(ref float at, ref float level)
    {
        if (!_isLoose)
            return;
        at *= _pace;
        level *= MathF.Pow(10, _dice.Range(-4, 4) / 20);
    }

    /// <summary>Returns the samples from a given time on, growing the buffer to hold the duration.</summary>
    private Span<float> Reach(float at, float seconds)
    {
        int start = Math.Max(0, (int)(at * Rate)),
            count = Math.Max(1, (int)(seconds * Rate)),
            end = start + count;
        if (end > _samples.Length)
            Array.Resize(ref _samples, Math.Max(end, _samples.Length * 2));
        _length = Math.Max(_length, end);
        return _samples.AsSpan(start, count);
    }
}
