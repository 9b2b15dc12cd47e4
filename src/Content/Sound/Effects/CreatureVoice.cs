using Brightoak.Art;

namespace Brightoak.Content.Sound;

/// <summary>One cry of a character. Each kind of body has a way of its own to cry, so that players know what comes before they see it.</summary>
internal sealed class CreatureVoice(Foley s, CharacterDesign design, float at, float seconds, float level)
{
    /// <summary>Grunts are too short for more than one sound.</summary>
    private bool IsShort => seconds <= 0.3f;

    /// <summary>Pitch 1 is the body's usual one.</summary>
    public void Cry(float pitch)
    {
        pitch *= s.Range(0.93f, 1.07f) / MathF.Sqrt(design.Size);
        switch (design.Body)
        {
            case Body.Human when design.Headgear == Headgear.GreatHelm:
                Armor(pitch);
                break;
            case Body.Human when design.Name.Contains("psion"):
                Psion(pitch);
                break;
            case Body.Human:
                Person(pitch);
                break;
            case Body.Goblin or Body.Rat or Body.Bat:
                Goblin(pitch);
                break;
            case Body.Wolf:
                Beast(pitch);
                break;
            case Body.Lizard:
                Reptile(pitch);
                break;
            case Body.Brute or Body.Treant:
                Giant(pitch);
                break;
            case Body.Golem:
                Stone(pitch);
                break;
            case Body.Zombie or Body.Skeleton:
                Undead(pitch);
                break;
            case Body.Ghost or Body.Elemental or Body.Portal or Body.Eye:
                Spirit(pitch);
                break;
            case Body.Tentacle or Body.Mushroom:
                Plant(pitch);
                break;
            case Body.Slime or Body.Leech or Body.Egg:
                Slime(pitch);
                break;
            case Body.Spider or Body.Beetle or Body.Crab:
                Insect(pitch);
                break;
            default:
                // Objects have no voice, but they creak and break.
                s.Crackle(at, seconds, 45, 400, 2200, 0.7f * level, 0.014f).Tone(at, 170 * pitch, 0.1f, 0.6f * level, Timbre.Wood);
                break;
        }
    }

    /// <summary>Nobody is inside: a draught, and the plates.</summary>
    private void Armor(float pitch)
    {
        s.Swish(at, seconds * 1.6f, 240 * pitch, 420 * pitch, 180 * pitch, 0.8f * level, 6, 0.3f);
        for (var i = 0; i < (IsShort ? 1 : 4); i++)
            s.Tone(at + i * s.Range(0.07f, 0.11f), s.Range(420, 760) * pitch, 0.09f, 0.4f * level, Timbre.Metal, 0.001f);
    }

    /// <summary>Two calls: "he-ey". Half of the beardless characters get a higher voice, chosen by the name's hash.</summary>
    private void Person(float pitch)
    {
        var light = design.Beard == Beard.None && design.Hair is Hair.Long or Hair.Ponytail or Hair.Braids or Hair.Bun;
        var hz = (light ? 265 : 150) * pitch;
        var size = light ? 0.86f : 1;
        if (!IsShort)
            s.Voice(at, seconds * 0.4f, (hz * 0.9f, hz, hz * 0.95f), Vowel.Uh, Vowel.E, size, 0.1f, 0.2f, level * 0.7f);
        var second = at + (IsShort ? 0 : seconds * 0.42f);
        s.Voice(second, seconds, (hz, hz * 1.3f, hz * 0.8f), Vowel.E, Vowel.A, size, 0.12f, 0.14f, level);
    }

    /// <summary>A whisper in two voices that are no longer one's own.</summary>
    private void Psion(float pitch)
    {
        foreach (var share in (ReadOnlySpan<float>)[1, 1.49f])
        {
            var hz = 128 * pitch * share;
            s.Voice(at, seconds * 1.8f, (hz, hz * 1.04f, hz * 0.97f), Vowel.I, Vowel.U, 1.05f, 0.05f, 0.5f, level * 0.7f);
        }
        s.Swell(at, seconds * 1.9f, 860 * pitch, 1010 * pitch, 0.12f * level, 0.05f, 0.8f);
    }

    /// <summary>A shriek and a cackle.</summary>
    private void Goblin(float pitch)
    {
        var size = 0.62f * design.Size;
        s.Voice(at, seconds * 0.8f, (330 * pitch, 520 * pitch, 270 * pitch), Vowel.E, Vowel.I, size, 0.35f, 0.12f, level);
        for (var i = 0; i < (IsShort ? 0 : 3); i++)
        {
            var hz = (470 - i * 45) * pitch;
            s.Voice(at + seconds * 0.75f + i * 0.1f, 0.09f, (hz, hz * 1.2f, hz * 0.9f), Vowel.I, Vowel.E, size, 0.3f, 0.1f, level * 0.7f);
        }
    }

    /// <summary>A snarl that breaks into a bark.</summary>
    private void Beast(float pitch)
    {
        var size = 1.25f * design.Size;
        if (!IsShort)
            s.Voice(at, seconds * 1.5f, (62 * pitch, 74 * pitch, 96 * pitch), Vowel.U, Vowel.O, size, 1, 0.35f, level * 0.8f);
        var bark = at + (IsShort ? 0 : seconds * 1.35f);
        s.Voice(bark, 0.17f, (190 * pitch, 330 * pitch, 130 * pitch), Vowel.O, Vowel.A, size * 0.9f, 0.75f, 0.3f, level);
        s.Burst(bark, 1500, 600, 0.03f, 0.25f * level);
    }

    /// <summary>A long hiss over a croak.</summary>
    private void Reptile(float pitch)
    {
        s.Swish(at, seconds * 1.9f, 1900, 3400, 2300, 0.6f * level, 1.2f, 0.25f);
        s.Voice(at + seconds * 0.2f, seconds * 1.2f, (88 * pitch, 112 * pitch, 74 * pitch), Vowel.E, Vowel.Uh, 0.95f, 1, 0.2f, level);
    }

    /// <summary>A roar from a wide chest that takes its time.</summary>
    private void Giant(float pitch)
    {
        var size = 1.5f * design.Size;
        s.Voice(at, seconds * 2, (68 * pitch, 118 * pitch, 52 * pitch), Vowel.U, Vowel.A, size, 0.7f, 0.12f, level);
        s.Swell(at, seconds * 1.8f, 58 * pitch, 44 * pitch, 0.3f * level, 0.03f, 0.3f);
    }

    /// <summary>Blocks grind over each other.</summary>
    private void Stone(float pitch)
    {
        s.Crackle(at, seconds * 1.6f, 70, 180 * pitch, 900 * pitch, 0.8f * level, 0.02f)
            .Swish(at, seconds * 1.7f, 120, 260, 90, level, 1, 0.3f);
        s.Tone(at + seconds, 140 * pitch, 0.12f, 0.6f * level, Timbre.Stone, 0.002f);
    }

    /// <summary>Dry jaws, and a last breath.</summary>
    private void Undead(float pitch)
    {
        if (design.Body == Body.Zombie)
        {
            s.Voice(at, seconds * 1.6f, (105 * pitch, 125 * pitch, 70 * pitch), Vowel.Uh, Vowel.U, 1.1f, 0.7f, 0.5f, level);
            return;
        }
        for (var i = 0; i < (IsShort ? 3 : 8); i++)
            s.Tone(at + i * s.Range(0.035f, 0.06f), s.Range(750, 1900) * pitch, 0.022f, 0.7f * level, Timbre.Wood, 0.001f);
        s.Swish(at, seconds * 1.3f, 900, 1500, 500, 0.35f * level, 4, 0.5f);
    }

    /// <summary>A wail that comes from nowhere and sinks.</summary>
    private void Spirit(float pitch)
    {
        var length = IsShort ? seconds : seconds * 2.4f;
        s.Voice(at, length, (300 * pitch, 390 * pitch, 210 * pitch), Vowel.U, Vowel.O, 1, 0.02f, 0.4f, level * 0.7f);
        s.Swell(at, length, 610 * pitch, 405 * pitch, 0.35f * level, 0.04f, 0.6f)
            .Swell(at, length, 640 * pitch, 440 * pitch, 0.25f * level, 0.04f, 0.6f);
    }

    /// <summary>A stalk bends and whips.</summary>
    private void Plant(float pitch)
    {
        s.Crackle(at, seconds, 60, 500 * pitch, 1300 * pitch, 0.5f * level, 0.009f);
        s.Swish(at + seconds * 0.5f, 0.22f, 300, 2400, 600, level, 1.8f, 0.7f);
    }

    private void Slime(float pitch)
    {
        for (var i = 0; i < (IsShort ? 2 : 5); i++)
            s.Tone(
                at + i * s.Range(0.06f, 0.1f),
                s.Range(170, 330) * pitch,
                0.05f,
                0.7f * level,
                Timbre.Soft,
                0.006f,
                s.Range(1.5f, 2.2f),
                0.04f
            );
        s.Burst(at, 500, 1200, 0.05f, 0.4f * level, 1.5f);
    }

    /// <summary>A hiss full of quick clicks.</summary>
    private void Insect(float pitch)
    {
        s.Swish(at, seconds * 1.3f, 2600, 4200, 3200, 0.35f * level, 1.5f, 0.3f);
        for (var i = 0; i < (IsShort ? 4 : 13); i++)
            s.Tone(at + i * 0.028f, (1150 + i % 3 * 170) * pitch, 0.009f, 0.8f * level, Timbre.Wood, 0.001f);
    }
}
