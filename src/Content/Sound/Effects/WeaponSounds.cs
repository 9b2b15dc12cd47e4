using Brightoak.Art;

namespace Brightoak.Content.Sound;

/// <summary>Swings, shots and blows.</summary>
internal static class WeaponSounds
{
    public static void Swing(Foley s, CharacterDesign design)
    {
        var heavy = design.Size > 1.15f || design.Body is Body.Golem or Body.Brute or Body.Treant;
        switch (design.Weapon)
        {
            case Weapon.Bow:
                Bow(s, 0, 1);
                break;
            case Weapon.Crossbow:
                Bow(s, 0, 1, 150);
                break;
            case Weapon.Staff or Weapon.HolyStaff or Weapon.Crook or Weapon.Fan:
                s.Swish(0, 0.3f, 700, 2600, 1500, 0.7f).Tone(0.1f, s.Range(620, 760), 0.2f, 0.5f, Timbre.Glass, 0.01f, 1.2f, 0.1f);
                break;
            case Weapon.Sword or Weapon.Rapier or Weapon.Daggers or Weapon.Scythe:
                s.Swish(0, 0.2f, 800, 2900, 1400, 0.9f).Tone(0.05f, s.Range(2500, 2900), 0.09f, 0.1f, Timbre.Metal, 0.02f);
                break;
            case Weapon.Spear or Weapon.Bomb or Weapon.Boomerang:
                s.Swish(0, 0.24f, 600, 2300, 1300, 1);
                break;
            case Weapon.Axe or Weapon.Hammer or Weapon.Mace or Weapon.Club:
                s.Swish(0, 0.3f, 250, 1300, 600, 1.1f, 1.3f);
                break;
            default:
                s.Swish(0, heavy ? 0.3f : 0.16f, heavy ? 200 : 900, heavy ? 900 : 2600, heavy ? 400 : 1400, 1);
                break;
        }
    }

    public static void Bow(Foley s, float at, float level, float hz = 196)
    {
        s.Pluck(at, hz * s.Range(0.95f, 1.05f), 0.06f, level * 2, 0.2f).Burst(at, 1500, 900, 0.012f, 0.4f * level);
        s.Swish(at + 0.01f, 0.2f, 1700, 2500, 1000, 0.4f * level, 1.5f, 0.15f);
    }

    public static void ArrowHit(Foley s, float at)
    {
        s.Tone(at, 330, 0.045f, 0.8f, Timbre.Wood, 0.001f).Burst(at, 2100, 900, 0.018f, 0.7f);
        s.Tone(at + 0.015f, 145, 0.09f, 0.35f, Timbre.Soft, 0.002f, 1.08f, 0.03f);
    }

    public static void MetalHit(Foley s, float at, bool heavy)
    {
        s.Tone(at, heavy ? 92 : 130, 0.07f, 0.9f, Timbre.Pure, 0.002f, 0.7f);
        s.Tone(at, heavy ? 620 : 1150, 0.12f, 0.4f, Timbre.Metal, 0.001f);
        s.Burst(at, 2800, 900, 0.025f, 0.7f);
    }

    /// <summary>Anybody's hit. A fight is full of them, so the variations differ in kind and loudness and leave room for what is rare.</summary>
    public static float Blow(Foley s, EffectWords w, float size)
    {
        var deep = 1 / MathF.Sqrt(size);
        var loud = size > 1.5f ? -23 : -26;
        s.Tone(0, 118 * deep, 0.04f + 0.02f * size, 0.5f, Timbre.Pure, 0.002f, 0.65f);
        if (w.Has("1"))
        {
            // A slap on leather.
            s.Burst(0, 1100 * deep, 480 * deep, 0.028f, 1).Burst(0, 2600, 1700, 0.008f, 0.3f);
            return loud;
        }
        if (w.Has("2"))
        {
            // A dull punch.
            s.Tone(0, 84 * deep, 0.08f, 0.9f, Timbre.Pure, 0.003f, 0.6f).Burst(0, 520 * deep, 190 * deep, 0.05f, 0.9f);
            return loud + 1;
        }
        if (w.Has("3"))
        {
            // Something cracks.
            s.Burst(0, 1500, 600 * deep, 0.02f, 0.7f).Crackle(0.004f, 0.09f, 90, 700 * deep, 2200 * deep, 0.7f, 0.006f);
            return loud;
        }
        if (w.Has("4"))
        {
            // The edge meets a buckle.
            s.Burst(0, 2300, 900, 0.018f, 0.7f).Tone(0.002f, s.Range(900, 1250) * deep, 0.05f, 0.22f, Timbre.Metal, 0.001f);
            return loud - 1;
        }
        // It only grazes.
        s.Swish(0, 0.09f, 900, 2200, 900, 0.6f, 1.4f, 0.3f).Burst(0.03f, 1300 * deep, 700 * deep, 0.012f, 0.5f);
        return loud - 4;
    }

    /// <summary>Heard above all other blows: a crack, a deep beat and a ringing edge.</summary>
    public static float CriticalHit(Foley s)
    {
        s.Burst(0, 4200, 500, 0.05f, 1, 0.6f, 0.001f).Tone(0, 74, 0.2f, 1.1f, Timbre.Pure, 0.002f, 0.55f);
        s.Tone(0.004f, s.Range(820, 980), 0.2f, 0.28f, Timbre.Metal, 0.001f, 0.98f);
        s.Crackle(0.03f, 0.22f, 50, 700, 2600, 0.4f, 0.01f).Room(0.2f, 0.5f);
        return -17;
    }

    /// <summary>The body's impact sound.</summary>
    public static void BodyHit(Foley s, Body body, float size)
    {
        var deep = 1 / MathF.Sqrt(size);
        s.Tone(0, 125 * deep, 0.05f, 0.55f, Timbre.Pure, 0.002f, 0.65f);
        switch (body)
        {
            case Body.Golem or Body.Stone or Body.Rocks or Body.Tower or Body.Castle:
                s.Tone(0, 260 * deep, 0.07f, 0.7f, Timbre.Stone, 0.001f).Crackle(0.01f, 0.18f, 60, 600, 2400, 0.5f, 0.01f);
                break;
            case Body.Treant or Body.Barrel or Body.Door or Body.Hut or Body.Ballista or Body.Mushroom:
                s.Tone(0, 240 * deep, 0.06f, 0.9f, Timbre.Wood, 0.001f).Burst(0, 1500, 700, 0.015f, 0.5f);
                break;
            case Body.Skeleton:
                for (var i = 0; i < 4; i++)
                    s.Tone(i * s.Range(0.015f, 0.04f), s.Range(700, 1500), 0.03f, 0.5f, Timbre.Wood, 0.001f);
                break;
            case Body.Slime or Body.Leech or Body.Eye or Body.Tentacle or Body.Egg:
                s.Tone(0, 240 * deep, 0.05f, 0.8f, Timbre.Pure, 0.004f, 2, 0.04f).Burst(0, 700, 1300, 0.04f, 0.7f, 1.5f);
                s.Tone(0.05f, 330 * deep, 0.03f, 0.5f, Timbre.Pure, 0.004f, 1.8f, 0.03f);
                break;
            case Body.Beetle or Body.Crab or Body.Spider:
                s.Tone(0, 520 * deep, 0.03f, 0.6f, Timbre.Wood, 0.001f).Crackle(0, 0.1f, 70, 1500, 4000, 0.5f, 0.005f);
                break;
            case Body.Ghost or Body.Elemental or Body.Portal:
                s.Swish(0, 0.22f, 1800, 900, 400, 0.8f, 2, 0.12f).Tone(0, 510, 0.1f, 0.3f, Timbre.Glass, 0.004f, 0.85f);
                break;
            default:
                s.Tone(0, 260 * deep, 0.03f, 0.35f, Timbre.Soft, 0.002f, 0.7f);
                s.Burst(0, 1000, 480, 0.028f, 1).Burst(0, 2600, 1700, 0.008f, 0.35f);
                break;
        }
    }
}
