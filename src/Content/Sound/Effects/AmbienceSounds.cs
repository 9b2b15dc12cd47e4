/*
 * Synthesises ambience by name. Make looks up the part before "~" among the single sounds, each of
 * which is layered on one Foley and finished at its own loudness. Any other name is taken for a
 * place: Bed lays the same layers on a left and a right Foley, and FinishLoop turns the pair into
 * one loop. The makers draw pitches, times and counts from the Foley's Range, within bounds that
 * keep each sound recognisable.
 */
namespace Brightoak.Content.Sound;

/// <summary>
/// What is heard of a place: a quiet bed of air, water or fire that loops in stereo, and the single sounds that the project scatters over it,
/// such as birds and gusts. Whatever an ear would recognise is a single sound, so that nothing repeats in time.
/// </summary>
internal static class AmbienceSounds
{
    /// <summary>
    /// Layers of a bed last Whole, 10 + 2 = 12 seconds, though the loop is 10 long. One that
    /// stopped at 10 would leave the overlap without it.
    /// </summary>
    private const float Seconds = 10,
        Overlap = 2,
        Whole = Seconds + Overlap,
        Decibels = -30.5f;

    /// <summary>The single sounds, with their loudness.</summary>
    private static readonly Dictionary<string, (float Decibels, Action<Foley> Make)> s_calls = new()
    {
        ["gust"] = (-24, static s => Gust(s, 420, 0.7f)),
        ["howl"] = (-23, static s => Gust(s, 620, 7)),
        ["rumble"] = (-24, static s => Gust(s, 130, 0.7f)),
        ["bird"] = (-24, Bird),
        ["owl"] = (-25, Owl),
        ["woodpecker"] = (-27, Woodpecker),
        ["market"] = (-26, Market),
        ["dog"] = (-28, Dog),
        ["chime"] = (-26, Chime),
        ["pop"] = (-21, static s => s.Crackle(0, 0.25f, 40, 500, 3200, 1, 0.014f).Tone(0, s.Range(240, 420), 0.03f, 0.5f, Timbre.Wood)),
        ["log"] = (-22, Log),
        ["thunder"] = (-22, Thunder),
        ["drip"] = (-23, static s => Drip(s, 0).Room(0.5f, 1)),
        ["plop"] = (-23, static s => Drip(Drip(s, 0), s.Range(0.09f, 0.2f))),
        ["wave"] = (-21, Wave),
        ["gull"] = (-26, Gull),
        ["frog"] = (-24, Frog),
        ["creak"] = (-25, Creak),
        ["moan"] = (-24, Moan),
    };

    /// <summary>The name is a place's, or that of a single sound, with "~" and the number of the recording.</summary>
    public static SoundData Make(string name)
    {
        // "bird~3" is looked up as "bird", and a name without "~" as it stands. The Foley still
        // gets the full name, number included.
        if (s_calls.TryGetValue(name.Split('~')[0], out var call))
        {
            var single = new Foley(name);
            call.Make(single);
            return single.Finish(call.Decibels);
        }
        // The sides differ by name only; the layers are chosen from the same words.
        Foley left = new(name),
            right = new(name + "~right");
        Bed(left, new EffectWords(name));
        Bed(right, new EffectWords(name));
        return Foley.FinishLoop(left, right, Seconds, Decibels);
    }

    private static void Bed(Foley s, EffectWords w)
    {
        // The first match wins, so the order decides for places with several words: "ice_castle"
        // sounds of ice, not of a castle. A name without a known word gets the mild air at the
        // end.
        if (w.Has("windstorm"))
            Air(s, 330, 0.8f).Bed(Whole, 900, 0.4f);
        else if (w.Has("snowstorm"))
            Air(s, 500, 0.7f).Bed(Whole, 1500, 0.4f);
        else if (w.Has("ice", "snow"))
            Air(s, 520, 0.5f).Bed(Whole, 2100, 0.08f);
        else if (w.Has("air", "desert"))
            Air(s, 340, 0.5f).Bed(Whole, 3000, 0.05f);
        else if (w.Has("fire", "volcanic"))
            Air(s, 230, 1).Bed(Whole, 520, 0.4f).Crackle(0, Whole, w.Has("heavy") ? 30 : 18, 1600, 4200, 0.8f, 0.006f);
        else if (w.Has("rain"))
            s.Bed(Whole, 2300, 0.5f).Bed(Whole, 800, 0.35f).Crackle(0, Whole, 60, 1800, 4200, 0.2f, 0.004f);
        else if (w.Has("beach", "water"))
            Air(s, 300, 0.7f).Bed(Whole, 900, 0.15f);
        else if (w.Has("swamp", "jungle"))
            Crickets(Air(s, 300, 0.6f));
        else if (w.Has("dungeon", "castle", "interior", "dark", "dimensionofdread", "earth"))
            Air(s, 210, 1).Bed(Whole, 700, 0.15f);
        else
            Air(s, 420, 0.5f).Bed(Whole, 1700, 0.12f);
    }

    /// <summary>
    /// Adds a lower, softer layer to the one asked for: 340 at 0.5 brings 187 at 0.25.
    /// </summary>
    private static Foley Air(Foley s, float hz, float level) => s.Bed(Whole, hz, level).Bed(Whole, hz * 0.55f, level * 0.5f);

    /// <summary>
    /// From a start at 0.3, chirps come at 0.3, 0.8 and so on up to 11.8. Those after second 10
    /// fall on the same beat as those at the start, so the overlap doesn't bring them out of step.
    /// </summary>
    private static void Crickets(Foley s)
    {
        // Half a second divides the loop evenly.
        for (var at = s.Range(0, 0.4f); at < Whole; at += 0.5f)
            s.Swell(at, 0.26f, 4300, 4400, 0.03f, 0.03f, 0.5f, Timbre.Pure);
    }

    /// <summary>
    /// Serves wind, howl and rumble alike: the pitch and sharpness make the difference, 0.7 for a
    /// broad rush and 7 for a whistling howl.
    /// </summary>
    private static void Gust(Foley s, float hz, float sharpness)
    {
        var length = s.Range(3, 5);
        s.Swish(0, length, hz * 0.7f, hz * s.Range(1.2f, 1.9f), hz * 0.7f, 1, sharpness, s.Range(0.35f, 0.6f));
        // A higher layer within the first: in a gust of 4 seconds it lasts from 0.8 to 3.2.
        s.Swish(length * 0.2f, length * 0.6f, hz, hz * s.Range(1.6f, 2.4f), hz, 0.4f, sharpness);
    }

    /// <summary>A phrase of short glides, once or twice.</summary>
    private static void Bird(Foley s)
    {
        // The count is cut to a whole number and can't exceed 5, the number of places for glides
        // below.
        var (hz, count, pause) = (s.Range(2300, 3900), (int)s.Range(2, 5), s.Range(0.09f, 0.16f));
        Span<float> glides = stackalloc float[5];
        foreach (ref var glide in glides)
            glide = s.Range(0.78f, 1.35f);
        var times = s.Range(0, 1) > 0.5f ? 2 : 1;
        // The division adds two silent steps before the repeat. With 3 notes, the first round lies
        // on steps 0, 1, 2 and the second on 5, 6, 7, with the same glides because of the
        // remainder.
        for (var i = 0; i < count * times; i++)
            s.Swell((i + i / count * 2) * pause, pause * 0.75f, hz, hz * glides[i % count], 1, 0.01f, 0.4f, Timbre.Pure);
        s.Room(0.25f, 0.8f);
    }

    private static void Owl(Foley s)
    {
        var hz = s.Range(340, 400);
        // Long, short, long: the short hoot ends at 0.71, just before the last begins.
        s.Swell(0, 0.3f, hz, hz * 0.97f, 1, 0.006f, 0.3f)
            .Swell(0.55f, 0.16f, hz, hz, 0.6f)
            .Swell(0.75f, 0.6f, hz * 1.02f, hz * 0.93f, 1, 0.02f, 0.3f);
        s.Room(0.35f, 1);
    }

    private static void Woodpecker(Foley s)
    {
        var count = (int)s.Range(8, 14);
        // Each stroke is 0.05 softer. With at most 14 strokes the last still has 0.35; from 20 on,
        // the level would no longer be positive.
        for (var i = 0; i < count; i++)
            s.Tone(i * 0.055f, 900, 0.02f, 1 - i * 0.05f, Timbre.Wood, 0.001f);
        s.Room(0.3f, 0.9f);
    }

    /// <summary>A few strokes of a tool on wood or iron.</summary>
    private static void Market(Foley s)
    {
        // Drawn once, so that all strokes come from the same tool at an even pace; only their
        // force varies.
        var (timbre, hz, pause) = (s.Range(0, 1) > 0.5f ? Timbre.Wood : Timbre.Metal, s.Range(320, 900), s.Range(0.28f, 0.5f));
        for (var i = 0; i < (int)s.Range(2, 5); i++)
            s.Tone(i * pause, hz, 0.06f, s.Range(0.6f, 1), timbre, 0.001f).Burst(i * pause, 1800, 900, 0.01f, 0.3f);
        s.Room(0.3f, 0.7f);
    }

    private static void Dog(Foley s)
    {
        // Barks of 0.13 start 0.34 apart, which leaves a short silence between them.
        for (var i = 0; i < (int)s.Range(2, 4); i++)
            s.Voice(i * 0.34f, 0.13f, (260, 390, 230), Vowel.Uh, Vowel.A, 0.8f, 0.5f, 0.15f);
        s.Room(0.4f, 0.9f);
    }

    private static void Chime(Foley s)
    {
        // The notes D, E, A, B and the D above.
        ReadOnlySpan<float> scale = [1174.7f, 1318.5f, 1760, 1975.5f, 2349.3f];
        // The bound 4.99 keeps the index from 0 to 4; a 5 would lie outside the scale.
        for (var i = 0; i < (int)s.Range(2, 5); i++)
            s.Tone(i * s.Range(0.12f, 0.3f), scale[(int)s.Range(0, 4.99f)], 0.6f, 0.5f, Timbre.Glass, 0.04f);
        s.Room(0.35f, 1);
    }

    private static void Log(Foley s)
    {
        s.Crackle(0, 0.7f, 45, 300, 2600, 0.8f, 0.02f).Burst(0.1f, 500, 220, 0.12f, 0.7f);
        // The first knock falls together with the burst at 0.1, the third between 0.26 and 0.42.
        for (var i = 0; i < 3; i++)
            s.Tone(0.1f + i * s.Range(0.08f, 0.16f), s.Range(170, 300), 0.05f, 0.7f, Timbre.Wood, 0.001f);
    }

    private static void Thunder(Foley s)
    {
        s.Swish(0, 4, 90, 190, 70, 1, 0.6f, 0.15f);
        // The factor is drawn for each clap, so they come unevenly and may even change places: the
        // third starts between 0.3 and 0.8, the fourth between 0.45 and 1.2.
        for (var i = 0; i < 5; i++)
            s.Burst(i * s.Range(0.15f, 0.4f), s.Range(180, 320), 90, s.Range(0.2f, 0.5f), s.Range(0.3f, 0.9f), 0.6f, 0.05f);
        s.Room(0.3f, 1);
    }

    /// <summary>A drop's tone rises as its bubble closes.</summary>
    private static Foley Drip(Foley s, float at) =>
        s.Tone(at, s.Range(700, 1500), 0.05f, s.Range(0.6f, 1), Timbre.Pure, 0.003f, s.Range(1.4f, 1.8f), 0.03f);

    private static void Wave(Foley s)
    {
        var length = s.Range(4, 6);
        // The hiss of the foam sets in after the swell and ends before it: in a wave of 5 seconds,
        // from 1.75 to 4.75.
        s.Swish(0, length, 240, s.Range(900, 1300), 550, 1, 0.6f, 0.4f)
            .Swish(length * 0.35f, length * 0.6f, 1800, 2600, 3200, 0.25f, 0.7f, 0.2f);
    }

    private static void Gull(Foley s)
    {
        // Each cry falls from 1500 to 1050 and is 0.15 softer than the one before.
        for (var i = 0; i < (int)s.Range(2, 5); i++)
            s.Swell(i * 0.36f, 0.3f, 1500, 1050, 1 - i * 0.15f, 0.03f, 0.2f);
        s.Room(0.3f, 0.9f);
    }

    private static void Frog(Foley s)
    {
        // Drawn once, so that one frog keeps its pitch: at 150, each croak goes over 195 to 142.5.
        var hz = s.Range(110, 190);
        for (var i = 0; i < (int)s.Range(1, 4); i++)
            s.Voice(i * 0.27f, 0.16f, (hz, hz * 1.3f, hz * 0.95f), Vowel.O, Vowel.A, 0.8f, 0.8f, 0.05f);
    }

    private static void Creak(Foley s)
    {
        var hz = s.Range(240, 420);
        // The crackle lies one to two octaves above the tone: 600 to 1200 for a creak at 300.
        s.Crackle(0, 0.7f, 70, hz * 2, hz * 4, 0.5f, 0.008f).Swell(0, 0.7f, hz, hz * s.Range(1.1f, 1.4f), 0.4f, 0.05f, 0.6f, Timbre.Wood);
        s.Room(0.5f, 1);
    }

    private static void Moan(Foley s)
    {
        var hz = s.Range(120, 150);
        // The upper tone starts a tritone above the lower, at 1.414, and rises while the lower
        // sinks, so the two drift apart. It lasts from 0.4 to 4.9, within the 5 seconds of the
        // lower.
        s.Swell(0, 5, hz, hz * 0.94f, 1, 0.01f, 0.5f).Swell(0.4f, 4.5f, hz * 1.414f, hz * 1.5f, 0.4f, 0.015f, 0.5f).Room(0.4f, 1);
    }
}
