namespace Brightoak.Content.Sound;

// What the player wins, buys and wears.
internal static partial class UiSounds
{
    private static float Coins(Foley s, int count)
    {
        for (var i = 0; i < count; i++)
        {
            var at = i * s.Range(0.045f, 0.07f);
            s.Tone(at, s.Range(2350, 2950), 0.1f, 0.6f, Timbre.Bell, 0.001f);
            s.Tone(at, s.Range(4600, 5400), 0.05f, 0.25f, Timbre.Pure, 0.001f);
            s.Burst(at, 6000, 5000, 0.008f, 0.15f);
        }
        s.Room(0.1f, 0.3f);
        return Normal;
    }

    private static float Gems(Foley s)
    {
        for (var i = 0; i < 3; i++)
            s.Tone(i * 0.07f, s_scale[4 + i], 0.22f, 0.7f - i * 0.1f, Timbre.Glass, 0.002f);
        s.Room(0.22f, 0.6f);
        return Normal;
    }

    private static float Energy(Foley s, bool isUsed)
    {
        if (isUsed)
        {
            // A stone breaks.
            s.Tone(0, 392, 0.06f, 0.8f, Timbre.Stone, 0.001f)
                .Burst(0, 3600, 900, 0.03f, 0.8f)
                .Crackle(0, 0.3f, 50, 1500, 5200, 0.4f, 0.007f);
            s.Swell(0.05f, 0.9f, A5, D5, 0.5f, 0.02f, 0.15f).Swell(0.05f, 0.9f, A5 / 2, D5 / 2, 0.5f, 0.02f, 0.2f);
            s.Swish(0.03f, 0.9f, 2600, 3800, 700, 0.5f, 0.9f, 0.15f).Room(0.24f, 0.7f);
            return Normal;
        }
        s.Swell(0, 0.38f, D5, D6, 0.6f, 0.02f, 0.75f).Crackle(0.05f, 0.3f, 50, 3500, 7000, 0.2f, 0.005f);
        s.Tone(0.3f, D6, 0.2f, 0.8f, Timbre.Bell).Tone(0.3f, A6, 0.16f, 0.5f, Timbre.Bell).Room(0.18f, 0.5f);
        return Normal;
    }

    private static float Key(Foley s)
    {
        s.Tone(0, 1860, 0.09f, 0.6f, Timbre.Metal, 0.001f).Tone(0.08f, 2240, 0.12f, 0.7f, Timbre.Metal, 0.001f);
        s.Tone(0.2f, D6, 0.2f, 0.6f, Timbre.Bell);
        s.Room(0.12f, 0.4f);
        return Normal;
    }

    private static float Gear(Foley s, EffectWords w)
    {
        if (w.Has("salvage", "destroy", "sell"))
        {
            s.Burst(0, 1500, 500, 0.06f, 0.7f).Crackle(0, 0.35f, 60, 900, 3600, 0.6f, 0.012f).Tone(0.03f, 640, 0.12f, 0.5f, Timbre.Metal);
            s.Tone(0.32f, D6, 0.16f, 0.4f, Timbre.Glass).Room(0.12f, 0.4f);
            return Normal;
        }
        if (w.Has("levelup", "upgrade"))
        {
            s.Tone(0, 980, 0.14f, 0.6f, Timbre.Metal, 0.001f).Burst(0, 3200, 1400, 0.02f, 0.4f);
            s.Tone(0.17f, 1040, 0.14f, 0.6f, Timbre.Metal, 0.001f).Burst(0.17f, 3200, 1400, 0.02f, 0.4f);
            return Arpeggio(s, 0.36f, 4, Proud);
        }
        if (w.Has("fly"))
        {
            s.Swish(0, 0.36f, 600, 3000, 1600, 0.7f).Tone(0.26f, A6, 0.15f, 0.35f, Timbre.Glass);
            return Quiet;
        }
        var off = w.Has("unequip", "remove");
        s.Swish(0, 0.14f, 900, 2400, 1100, 0.5f).Tone(0.08f, off ? 520 : 690, 0.09f, 0.7f, Timbre.Metal, 0.001f);
        s.Burst(0.08f, 1400, 700, 0.03f, 0.5f).Tone(0.14f, off ? D5 : A5, 0.09f, 0.5f, Timbre.Marimba);
        return Normal;
    }

    private static float Chest(Foley s, EffectWords w)
    {
        var size =
            w.Has("large") ? 2
            : w.Has("medium") ? 1
            : 0;
        var (hz, timbre) =
            w.Has("metal") ? (310f, Timbre.Metal)
            : w.Has("magic", "royal", "currency") ? (420f, Timbre.Glass)
            : (180f, Timbre.Wood);
        hz *= 1.15f - size * 0.14f;
        if (w.Has("appear", "land", "drop"))
        {
            s.Tone(0, 88 - size * 12, 0.09f, 1, Timbre.Pure, 0.002f, 0.7f).Tone(0, hz, 0.08f + size * 0.02f, 0.7f, timbre, 0.001f);
            s.Burst(0, 700, 250, 0.05f, 0.6f);
            s.Tone(0.13f, hz * 1.04f, 0.06f, 0.3f, timbre, 0.001f).Burst(0.13f, 600, 300, 0.03f, 0.25f).Room(0.12f, 0.4f);
            return Normal + 2;
        }
        // The lid creaks, gives way, and out comes the light.
        s.Crackle(0, 0.16f + size * 0.04f, 110, hz * 3, hz * 5, 0.35f, 0.006f).Tone(0.18f, hz, 0.08f, 0.9f, timbre, 0.001f);
        s.Burst(0.18f, 900, 400, 0.04f, 0.5f);
        s.Swish(0.18f, 0.5f + size * 0.15f, 900, 5200, 3000, 0.35f);
        if (w.Has("currency"))
            return Hoard(s);
        if (w.Has("magic"))
        {
            for (var i = 0; i < 9; i++)
                s.Tone(0.2f + i * 0.05f, s_scale[7 - i % 4 - i / 4] * 1.5f, 0.16f, 0.2f, Timbre.Glass, 0.004f);
            s.Swell(0.15f, 1, A5 / 2, A5, 0.5f, 0.03f, 0.7f).Swell(0.15f, 1, D5 / 2, D5, 0.4f, 0.025f, 0.7f);
        }
        if (w.Has("royal"))
            s.Tone(0.24f, D5 / 2, 0.6f, 0.5f, Timbre.Soft, 0.03f).Tone(0.24f, A5 / 2, 0.6f, 0.4f, Timbre.Soft, 0.03f);
        return Arpeggio(s, 0.24f, 4 + size, Proud + size);
    }

    /// <summary>Coins pour out, more and more slowly, over one low chord.</summary>
    private static float Hoard(Foley s)
    {
        var at = 0.2f;
        for (var i = 0; i < 16; i++, at += 0.022f + i * 0.004f)
            s.Tone(at, s.Range(2100, 3100), 0.09f, s.Range(0.3f, 0.6f), Timbre.Bell, 0.001f).Burst(at, 6000, 5000, 0.008f, 0.12f);
        foreach (var hz in (ReadOnlySpan<float>)[D5 / 2, A5 / 2, F5])
            s.Tone(0.24f, hz, 0.7f, 0.5f, Timbre.Soft, 0.03f);
        s.Room(0.2f, 0.6f);
        return Proud + 2;
    }

    /// <summary>A knock on the counter, then the goods.</summary>
    private static float Purchase(Foley s, EffectWords w)
    {
        s.Tone(0, 240, 0.05f, 0.7f, Timbre.Wood, 0.001f).Burst(0, 1400, 800, 0.03f, 0.4f);
        if (w.Has("gem"))
        {
            for (var i = 0; i < 6; i++)
                s.Tone(0.1f + i * 0.045f, s_scale[7 - i], 0.1f, 0.5f, Timbre.Glass, 0.001f)
                    .Burst(0.1f + i * 0.045f, 5200, 4000, 0.006f, 0.2f);
            s.Tone(0.42f, D6, 0.3f, 0.6f, Timbre.Glass, 0.002f).Room(0.15f, 0.5f);
            return Normal;
        }
        if (w.Has("coin"))
        {
            // Coins in a leather purse, so they sound dull.
            s.Burst(0.12f, 900, 400, 0.05f, 0.9f).Tone(0.12f, 130, 0.05f, 0.7f, Timbre.Pure, 0.002f, 0.8f);
            for (var i = 0; i < 9; i++)
                s.Tone(0.12f + i * s.Range(0.012f, 0.022f), s.Range(1500, 2300), 0.05f, 0.4f, Timbre.Bell, 0.001f);
            s.Room(0.1f, 0.3f);
            return Normal;
        }
        s.Tone(0.12f, A6, 0.35f, 0.8f, Timbre.Bell, 0.001f).Tone(0.12f, D7, 0.28f, 0.4f, Timbre.Bell, 0.001f).Room(0.15f, 0.5f);
        return Normal + 1;
    }

    /// <summary>Something drops into a bag, which is then closed.</summary>
    private static float Collect(Foley s)
    {
        s.Swish(0, 0.2f, 2600, 1800, 500, 0.6f, 1, 0.3f)
            .Tone(0.13f, 165, 0.05f, 0.7f, Timbre.Soft, 0.002f, 0.8f)
            .Burst(0.13f, 900, 500, 0.03f, 0.5f);
        s.Tone(0.17f, A6, 0.09f, 0.5f, Timbre.Marimba).Tone(0.25f, D6, 0.22f, 0.7f, Timbre.Bell).Room(0.14f, 0.4f);
        return Normal;
    }

    private static float Gain(Foley s)
    {
        s.Tone(0, A5, 0.12f, 0.7f, Timbre.Bell).Tone(0.07f, D6, 0.14f, 0.7f, Timbre.Bell).Tone(0.14f, F6, 0.24f, 0.7f, Timbre.Bell);
        s.Room(0.18f, 0.5f);
        return Normal;
    }
}
