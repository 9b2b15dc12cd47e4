namespace Brightoak.Content.Sound;

/// <summary>Quiet beds of air, water, fire and small animals that loop seamlessly.</summary>
internal static class AmbienceSounds
{
    private const float Seconds = 16,
        Overlap = 2,
        Decibels = -30;

    public static SoundData Make(string name)
    {
        var w = new EffectWords(name);
        var s = new Foley(name);
        if (w.Has("windstorm"))
            Wind(s, 1, 1);
        else if (w.Has("snowstorm"))
            Wind(s, 1, 1.5f);
        else if (w.Has("ice", "snow"))
            Wind(s, 0.55f, 1.5f);
        else if (w.Has("air", "desert"))
            Wind(s, 0.55f, 1);
        else if (w.Has("fire", "volcanic"))
            Fire(s, w.Has("volcanic", "heavy") ? 1 : 0.6f);
        else if (w.Has("rain"))
            Rain(s);
        else if (w.Has("beach", "water"))
            Waves(s);
        else if (w.Has("swamp", "jungle"))
            Wet(s, w.Has("jungle"));
        else if (w.Has("dungeon", "castle", "interior", "dark", "dimensionofdread", "earth"))
            Hollow(s, w.Has("dimensionofdread", "dark"));
        else
            Meadow(s, w.Has("village", "city"), w.Has("magic"));
        return s.FinishLoop(Seconds, Decibels);
    }

    private static void Breeze(Foley s, float hz, float level)
    {
        s.Bed(Seconds + Overlap, hz * 0.8f, level * 0.3f);
        for (float at = 0; at < Seconds + Overlap; at += 2.5f)
        {
            var length = Math.Min(s.Range(4, 6), Seconds + Overlap - at);
            if (length > 1)
                s.Swish(at, length, hz * 0.7f, hz * s.Range(1, 1.8f), hz * 0.7f, level * s.Range(0.6f, 1), 0.7f, 0.5f);
        }
    }

    private static void Meadow(Foley s, bool people, bool magic)
    {
        Breeze(s, 420, 0.35f);
        for (var i = 0; i < 11; i++)
            Bird(s, s.Range(0.3f, Seconds - 1.5f), s.Range(2300, 3900), s.Range(0.05f, 0.14f));
        if (people)
        {
            for (var i = 0; i < 3; i++)
                s.Tone(s.Range(0.5f, Seconds - 1), s.Range(300, 900), 0.05f, 0.08f, Timbre.Wood);
            for (var i = 0; i < 2; i++)
                s.Tone(s.Range(0.5f, Seconds - 1), s.Range(300, 900), 0.05f, 0.08f, Timbre.Metal);
        }
        if (magic)
        {
            for (var i = 0; i < 9; i++)
                s.Tone(s.Range(0.5f, Seconds - 2), s.Range(1100, 2600), 0.5f, 0.05f, Timbre.Glass, 0.05f);
        }
    }

    /// <summary>Two to five short glides.</summary>
    private static void Bird(Foley s, float at, float hz, float level)
    {
        var count = (int)s.Range(2, 6);
        for (var i = 0; i < count; i++)
            s.Swell(at + i * 0.13f, s.Range(0.06f, 0.11f), hz, hz * s.Range(0.8f, 1.35f), level, 0.01f, 0.4f, Timbre.Pure);
    }

    private static void Wind(Foley s, float strength, float pitch)
    {
        Breeze(s, 330 * pitch, strength);
        Breeze(s, 760 * pitch, strength * 0.5f);
        for (var i = 0; i < 3; i++)
            s.Swish(i * 5 + s.Range(0, 1), 4, 500 * pitch, 820 * pitch, 540 * pitch, strength * 0.3f, 9);
    }

    private static void Fire(Foley s, float strength)
    {
        Breeze(s, 160, strength);
        s.Crackle(0, Seconds + Overlap, 9 * strength, 700, 3800, 0.55f, 0.012f).Crackle(0, Seconds + Overlap, 3, 250, 700, 0.6f, 0.02f);
    }

    private static void Rain(Foley s)
    {
        s.Bed(Seconds + Overlap, 2300, 0.5f).Bed(Seconds + Overlap, 800, 0.35f).Crackle(0, Seconds + Overlap, 25, 1800, 4200, 0.3f, 0.004f);
        for (var i = 0; i < 60; i++)
            s.Tone(s.Range(0, Seconds), s.Range(700, 1900), 0.015f, 0.1f, Timbre.Pure, 0.003f, 1.5f, 0.02f);
    }

    private static void Waves(Foley s)
    {
        Breeze(s, 300, 0.3f);
        for (var i = 0; i < 4; i++)
            s.Swish(i * 4, 5, 260, 1100, 600, 1, 0.6f, 0.4f);
    }

    private static void Wet(Foley s, bool birds)
    {
        Breeze(s, 300, 0.3f);
        for (var i = 0; i < 12; i++)
        {
            var at = s.Range(0.2f, Seconds - 1);
            if (i % 3 == 0)
                s.Voice(at, 0.16f, (150, 190, 140), Vowel.O, Vowel.A, 0.8f, 0.8f, 0.05f, 0.12f);
            else if (birds)
                Bird(s, at, s.Range(1500, 3300), s.Range(0.05f, 0.12f));
            else
                s.Tone(at, s.Range(300, 700), 0.04f, 0.15f, Timbre.Pure, 0.004f, 1.9f, 0.03f);
        }
        for (var i = 0; i < 26; i++)
            s.Swell(i * 0.6f, 0.3f, 4300, 4400, 0.025f, 0.03f, 0.5f, Timbre.Pure);
    }

    private static void Hollow(Foley s, bool dread)
    {
        Breeze(s, 140, 0.9f);
        Breeze(s, 480, 0.15f);
        for (var i = 0; i < 7; i++)
            s.Tone(s.Range(0.3f, Seconds - 1), s.Range(900, 1700), 0.05f, 0.16f, Timbre.Pure, 0.003f, 1.4f, 0.03f);
        if (!dread)
            return;
        for (var i = 0; i < 3; i++)
            s.Swell(i * 5, 5, 138.6f, 130.8f, 0.14f, 0.01f, 0.5f);
    }
}
