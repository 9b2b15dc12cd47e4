using Brightoak.Art;

namespace Brightoak.Content.Sound;

/// <summary>
/// Characters sound as they are drawn: the character that belongs to the name gives body, size and weapon, and with them voice
/// and blows.
/// </summary>
internal static class CharacterSounds
{
    private static readonly string[] s_others = ["boss", "enemy", "player", "hero", "shared", "sfx", "gen", "enm", "char"];

    public static float Make(Foley s, string name, EffectWords w)
    {
        var design = DesignOf(name, w);
        if (w.Has("step", "footstep", "walk"))
        {
            Step(s, design);
            return -31;
        }
        if (w.Has("hit", "damage", "hurt", "impact"))
        {
            WeaponSounds.BodyHit(s, design.Body, design.Size);
            // Hits are frequent, so only some of them get a cry.
            if (s.Range(0, 1) > 0.5f)
                Cry(s, design, 0.01f, 0.13f, 1.15f, 0.55f);
            return -22;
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
            return design with { Size = design.Size * 1.4f, Body = design.Body == Body.Human ? Body.Brute : design.Body };
        if (!w.Has("shared"))
            return design;
        // The shared sounds fit any creature.
        return new CharacterDesign(own, w.Has("player") ? Body.Human : Body.Goblin, Role.Brawler, Element.Nature)
        {
            Size =
                w.Has("small") ? 0.7f
                : w.Has("large") ? 1.7f
                : 1.1f,
        };
    }

    private static void Step(Foley s, CharacterDesign design)
    {
        var deep = 1 / MathF.Sqrt(design.Size);
        s.Burst(0, 420 * deep, 260 * deep, 0.02f, 0.9f).Tone(0, 85 * deep, 0.03f, 0.6f, Timbre.Pure, 0.003f, 0.8f);
        s.Crackle(0.005f, 0.05f, 90, 1500, 4200, 0.25f, 0.004f);
    }

    /// <summary>A voice for each kind of body; pitch 1 is its usual one.</summary>
    private static void Cry(Foley s, CharacterDesign design, float at, float seconds, float pitch, float level)
    {
        var (size, hz) = (design.Size, 0f);
        pitch *= s.Range(0.93f, 1.07f) / MathF.Sqrt(size);
        switch (design.Body)
        {
            case Body.Human:
                // Half of the beardless characters get a higher voice, chosen by the name's hash.
                var light = design.Beard == Beard.None && (design.Hair is Hair.Long or Hair.Ponytail or Hair.Braids or Hair.Bun);
                hz = (light ? 265 : 150) * pitch;
                s.Voice(at, seconds, (hz, hz * 1.3f, hz * 0.8f), Vowel.Uh, Vowel.A, light ? 0.86f : 1, 0.12f, 0.14f, level);
                break;
            case Body.Goblin or Body.Rat or Body.Bat:
                s.Voice(at, seconds * 0.8f, (330 * pitch, 520 * pitch, 270 * pitch), Vowel.E, Vowel.I, 0.62f * size, 0.35f, 0.12f, level);
                if (seconds <= 0.3f)
                    break;
                hz = 420 * pitch;
                s.Voice(at + seconds * 0.6f, 0.15f, (hz, hz * 1.33f, hz * 0.9f), Vowel.I, Vowel.E, 0.6f * size, 0.3f, 0.1f, level * 0.7f);
                break;
            case Body.Wolf or Body.Lizard:
                s.Voice(at, seconds, (130 * pitch, 210 * pitch, 105 * pitch), Vowel.O, Vowel.A, 1.25f * size, 0.85f, 0.3f, level);
                break;
            case Body.Brute or Body.Treant or Body.Golem:
                var end = design.Body == Body.Brute ? Vowel.A : Vowel.U;
                s.Voice(at, seconds * 1.2f, (82 * pitch, 112 * pitch, 62 * pitch), Vowel.O, end, 1.5f * size, 0.6f, 0.15f, level);
                break;
            case Body.Zombie or Body.Skeleton:
                s.Voice(at, seconds * 1.1f, (118 * pitch, 140 * pitch, 90 * pitch), Vowel.Uh, Vowel.O, 1.05f, 0.7f, 0.45f, level);
                if (design.Body == Body.Skeleton)
                    s.Crackle(at, 0.25f, 35, 800, 1800, 0.5f, 0.012f);
                break;
            case Body.Ghost or Body.Elemental or Body.Portal or Body.Eye:
                s.Voice(at, seconds * 1.4f, (240 * pitch, 330 * pitch, 200 * pitch), Vowel.U, Vowel.O, 1, 0.05f, 0.4f, level * 0.8f);
                s.Swell(at, seconds * 1.4f, 480 * pitch, 400 * pitch, 0.2f * level, 0.03f);
                break;
            case Body.Slime or Body.Leech or Body.Tentacle or Body.Mushroom or Body.Egg:
                for (var i = 0; i < 3; i++)
                    s.Tone(at + i * 0.06f, s.Range(190, 330) * pitch, 0.05f, 0.7f * level, Timbre.Soft, 0.006f, s.Range(1.5f, 2.2f), 0.04f);
                s.Burst(at, 500, 1200, 0.05f, 0.4f * level, 1.5f);
                break;
            case Body.Spider or Body.Beetle or Body.Crab:
                hz = 520 * pitch;
                s.Voice(at, seconds * 0.8f, (hz, hz * 1.33f, hz * 0.83f), Vowel.I, Vowel.I, 0.55f * size, 0.9f, 0.6f, level * 0.7f);
                s.Crackle(at, seconds, 55, 1800, 4200, 0.5f * level, 0.005f);
                break;
            default:
                // Objects have no voice, but they creak and break.
                s.Crackle(at, seconds, 45, 400, 2200, 0.7f * level, 0.014f).Tone(at, 170 * pitch, 0.1f, 0.6f * level, Timbre.Wood);
                break;
        }
    }
}
