namespace Brightoak.Content.Sound;

// Voices and reverb.
internal sealed partial class Foley
{
    /// <summary>
    /// A short cry. The pitch runs over three points; a body of size 2 has a throat twice as long as a person's. A rough
    /// voice growls, a breathy one hisses.
    /// </summary>
    public Foley Voice(
        float at,
        float seconds,
        (float From, float Peak, float To) hz,
        Vowel from,
        Vowel to,
        float size = 1,
        float rough = 0.2f,
        float breath = 0.1f,
        float level = 1
    )
    {
        Vary(ref at, ref level);
        (seconds, hz) = (seconds * _pace, (hz.From * _key, hz.Peak * _key, hz.To * _key));
        var into = Reach(at, seconds);
        Resonator first = new(),
            second = new(),
            third = new(),
            mouth = new();
        mouth.Tune(5200 / MathF.Sqrt(size), 0.7f);
        float phase = 0,
            wander = 0,
            growl = 0;
        for (var i = 0; i < into.Length; i++)
        {
            var share = i / (float)into.Length;
            if (i % 32 == 0)
            {
                var vowel = Vowel.Mix(from, to, share);
                first.Tune(vowel.First / size, 5);
                second.Tune(vowel.Second / size, 7);
                third.Tune(vowel.Third / size, 8);
                wander += (_dice.Noise() - wander) * 0.12f;
            }
            var pitch = share < 0.3f ? Mix(hz.From, hz.Peak, Ease(share / 0.3f)) : Mix(hz.Peak, hz.To, Ease((share - 0.3f) / 0.7f));
            phase += pitch * (1 + wander * (0.05f + rough * 0.35f)) / Rate;
            if (phase >= 1)
            {
                phase -= 1;
                // Every other pulse is weaker in a rough voice.
                growl = growl > 0 ? 0 : rough * _dice.Range(0.3f, 0.9f);
            }
            // The glottis opens slowly and closes fast.
            var pulse =
                phase < 0.6f ? Ease(phase / 0.6f)
                : phase < 0.75f ? 1 - Ease((phase - 0.6f) / 0.15f)
                : 0;
            var source = (pulse - 0.37f) * (1 - growl) * (1 - breath) + _dice.Noise() * (breath * 0.8f + rough * 0.1f) * (0.3f + pulse);
            var sound = first.Band(source) * 1.2f + second.Band(source) * 0.8f + third.Band(source) * 0.4f + source * 0.04f;
            var envelope = MathF.Min(1, share / 0.08f) * MathF.Min(1, (1 - share) / 0.45f);
            into[i] += mouth.Low(sound) * Ease(envelope) * level * 2.2f;
        }
        return this;
    }

    /// <summary>Adds reverb to the layers so far.</summary>
    public Foley Room(float wet = 0.18f, float size = 0.7f)
    {
        var tail = Reach(0, Length + 0.25f + size * 0.7f);
        var room = new Reverb(size);
        for (var i = 0; i < tail.Length; i++)
        {
            var (left, right) = room.Next(tail[i], tail[i]);
            tail[i] += (left + right) * 0.5f * wet;
        }
        return this;
    }

    private static float Mix(float a, float b, float share) => a + (b - a) * share;

    private static float Ease(float x) => x * x * (3 - 2 * x);
}
