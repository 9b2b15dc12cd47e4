namespace Brightoak.Content.Sound;

/// <summary>The spells that change characters for a while sound like what they do to them, not like their element.</summary>
internal static class StatusSpellSounds
{
    /// <summary>Returns false for a spell that isn't one of them.</summary>
    public static bool TryMake(Foley s, string flat, bool isHit)
    {
        if (flat.Contains("revenge"))
            Revenge(s, isHit);
        else if (flat.Contains("phase"))
            Phase(s, isHit);
        else if (flat.Contains("vampiric"))
            VampiricBlast(s, isHit);
        else if (flat.Contains("bonecurse"))
            BoneCurse(s, isHit);
        else if (flat.Contains("sprint"))
            Sprint(s, isHit);
        else if (flat.Contains("weaken"))
            Frailty(s, isHit);
        else
            return false;
        return true;
    }

    /// <summary>Blades are drawn, one after the other, over a low growl.</summary>
    private static void Revenge(Foley s, bool isHit)
    {
        for (var i = 0; i < (isHit ? 2 : 4); i++)
            s.Swish(i * 0.09f, 0.2f, 2400, 5200, 3600, 0.35f, 2, 0.6f)
                .Tone(0.08f + i * 0.09f, 880 + 190 * i, 0.14f, 0.4f, Timbre.Metal, 0.004f);
        s.Swell(0, isHit ? 0.4f : 0.8f, 98, 131, 0.6f, 0.03f, 0.3f);
    }

    /// <summary>A chord that slides out of tune while the air goes thin.</summary>
    private static void Phase(Foley s, bool isHit)
    {
        var length = isHit ? 0.5f : 1.1f;
        s.Swell(0, length, 392, 370, 0.5f, 0.02f, 0.25f, Timbre.Glass).Swell(0.05f, length, 523, 554, 0.4f, 0.025f, 0.3f, Timbre.Glass);
        s.Swish(0, length, 700, 5200, 7800, 0.5f, 1.5f, 0.5f);
    }

    /// <summary>Everything is sucked inwards and lands in two heartbeats.</summary>
    private static void VampiricBlast(Foley s, bool isHit)
    {
        var at = isHit ? 0 : 0.34f;
        if (!isHit)
            s.Swish(0, 0.38f, 300, 900, 3400, 0.9f, 1.2f, 0.9f).Swell(0, 0.38f, 110, 233, 0.4f, 0.02f, 0.9f);
        foreach (var beat in (ReadOnlySpan<float>)[0, 0.17f])
            s.Tone(at + beat, 130, 0.09f, 0.8f, Timbre.Soft, 0.003f, 0.7f).Burst(at + beat, 1400, 300, 0.05f, 0.9f);
        s.Crackle(at + 0.05f, 0.4f, 30, 400, 1600, 0.7f, 0.02f);
    }

    /// <summary>Bones rattle out of the ground.</summary>
    private static void BoneCurse(Foley s, bool isHit)
    {
        s.Swell(0, isHit ? 0.5f : 0.9f, 117, 87, 0.6f, 0.04f, 0.25f).Burst(0, 700, 200, 0.1f, 0.6f);
        for (var i = 0; i < (isHit ? 6 : 11); i++)
            s.Tone(0.05f + i * s.Range(0.045f, 0.07f), s.Range(480, 1150), 0.035f, 0.6f, Timbre.Wood, 0.001f);
    }

    /// <summary>Quick steps that run away upwards, in a gust.</summary>
    private static void Sprint(Foley s, bool isHit)
    {
        s.Swish(0, isHit ? 0.35f : 0.7f, 500, 3000, 1500, 0.7f, 1.3f, 0.35f);
        for (var i = 0; i < (isHit ? 3 : 6); i++)
            s.Tone(0.03f + i * 0.075f, 392 * MathF.Pow(1.122f, i), 0.07f, 0.4f, Timbre.Bell, 0.004f)
                .Burst(0.03f + i * 0.075f, 1300, 500, 0.018f, 0.3f);
    }

    /// <summary>Stone cracks, lower each time.</summary>
    private static void Frailty(Foley s, bool isHit)
    {
        for (var i = 0; i < (isHit ? 2 : 4); i++)
            s.Burst(i * 0.13f, 3200 - 500 * i, 500, 0.03f, 0.7f).Tone(i * 0.13f, 330 - 55 * i, 0.07f, 0.7f, Timbre.Stone, 0.001f, 0.8f);
        s.Crackle(0.05f, isHit ? 0.3f : 0.7f, 34, 600, 2600, 0.45f, 0.012f).Swell(0, isHit ? 0.3f : 0.7f, 147, 98, 0.45f, 0.02f, 0.2f);
    }
}
