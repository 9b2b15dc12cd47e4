using Brightoak.Art;

namespace Brightoak.Content.Sound;

/// <summary>
/// Characters sound as they are drawn: the character that belongs to the name gives body, size and weapon, and with them voice
/// and blows.
/// </summary>
internal static class CharacterSounds
{
    /// <summary>Words that tell nothing about the body. All of a character's sounds have to find the same one.</summary>
    private static readonly string[] s_others =
    [
        "boss",
        "enemy",
        "player",
        "hero",
        "shared",
        "sfx",
        "gen",
        "enm",
        "char",
        "awake",
        "hurt",
        "hit",
        "death",
        "attack",
        "roar",
    ];

    public static float Make(Foley s, string name, EffectWords w)
    {
        if (w.Has("critical"))
            return WeaponSounds.CriticalHit(s);
        var design = DesignOf(name, w);
        if (w.Has("step", "footstep", "walk"))
        {
            Step(s, design);
            return -31;
        }
        // Everybody's blows and falls have no voice. The characters add their own.
        if (w.Has("shared") && w.Has("hit"))
            return WeaponSounds.Blow(s, w, design.Size);
        if (w.Has("shared") && w.Has("death") && !w.Has("player"))
            return Fall(s, design.Size);
        if (w.Has("hit", "damage", "hurt", "impact"))
        {
            WeaponSounds.BodyHit(s, design.Body, design.Size);
            Cry(s, design, 0.01f, 0.16f, 1.15f, 0.9f);
            return -23;
        }
        if (w.Has("death", "die", "dead"))
        {
            WeaponSounds.BodyHit(s, design.Body, design.Size);
            Cry(s, design, 0.02f, 0.5f, 0.75f, 1);
            s.Burst(0.34f, 500, 180, 0.06f, 0.5f).Room(0.1f, 0.4f);
            return -20;
        }
        if (w.Has("attack", "swing", "shoot", "throw", "melee", "ranged"))
        {
            WeaponSounds.Swing(s, design);
            if (s.Range(0, 1) > 0.6f)
                Cry(s, design, 0, 0.14f, 1.1f, 0.5f);
            return -23;
        }
        if (w.Has("special", "ability", "skill", "charge", "jump", "rage", "cast", "summon"))
        {
            WeaponSounds.Swing(s, design);
            s.Swell(0, 0.5f, 220, 330, 0.3f, 0.01f, 0.7f).Tone(0.2f, 659, 0.25f, 0.25f, Timbre.Bell, 0.02f);
            Cry(s, design, 0.04f, 0.34f, 1.2f, 0.9f);
            s.Room(0.16f, 0.5f);
            return -20;
        }
        var roars = w.Has("roar", "boss");
        Cry(s, design, 0, roars ? 0.9f : 0.36f, 1, 1);
        s.Room(roars ? 0.25f : 0.1f, roars ? 0.8f : 0.4f);
        return roars ? -18 : -22;
    }

    private static CharacterDesign DesignOf(string name, EffectWords w)
    {
        var own = string.Concat(name.Split('_').Where(static word => !s_others.Contains(word)));
        var design = CharacterDesigns.For(own);
        if (w.Has("boss"))
            return design with
            {
                Size = design.Size * 1.4f,
                Body = design is { Body: Body.Human, Role: not Role.Mage } ? Body.Brute : design.Body,
            };
        if (!w.Has("shared"))
            return design;
        return new CharacterDesign(own, w.Has("player") ? Body.Human : Body.Goblin, Role.Brawler, Element.Nature)
        {
            // Heroes are women and men.
            Hair = w.Has("2") ? Hair.Long : Hair.Short,
            Size =
                w.Has("small") ? 0.7f
                : w.Has("large") ? 1.7f
                : 1.1f,
        };
    }

    /// <summary>A body drops, then what it carried.</summary>
    private static float Fall(Foley s, float size)
    {
        var deep = 1 / MathF.Sqrt(size);
        var at = s.Range(0.1f, 0.16f) * MathF.Sqrt(size);
        s.Burst(0, 900 * deep, 350 * deep, 0.03f, 0.5f);
        s.Tone(at, 88 * deep, 0.07f + size * 0.03f, 0.9f, Timbre.Pure, 0.003f, 0.7f)
            .Burst(at, 600 * deep, 200 * deep, 0.05f + size * 0.02f, 0.9f);
        s.Tone(at + s.Range(0.08f, 0.14f), s.Range(500, 1300), 0.03f, 0.25f, s.Range(0, 1) > 0.5f ? Timbre.Wood : Timbre.Metal, 0.001f);
        return size > 1.5f ? -20 : -23;
    }

    private static void Step(Foley s, CharacterDesign design)
    {
        var deep = 1 / MathF.Sqrt(design.Size);
        s.Burst(0, 420 * deep, 260 * deep, 0.02f, 0.9f).Tone(0, 85 * deep, 0.03f, 0.6f, Timbre.Pure, 0.003f, 0.8f);
        s.Crackle(0.005f, 0.05f, 90, 1500, 4200, 0.25f, 0.004f);
    }

    private static void Cry(Foley s, CharacterDesign design, float at, float seconds, float pitch, float level) =>
        new CreatureVoice(s, design, at, seconds, level).Cry(pitch);
}
