/*
 * Layers the sound of an ability on a Foley and returns the level that goes with it. Make tests
 * the words of the name in a fixed order, from impacts over movements, beams and voices to healing
 * and weapons. The first match makes the whole sound; a name without any goes on to SpellSounds.
 */
using Brightoak.Art;

namespace Brightoak.Content.Sound;

/// <summary>What abilities have in common, for all characters: blades, leaps, beams.</summary>
internal static class AbilitySounds
{
    /// <summary>
    /// Asked only after all other words. "swing" gives a name without a weapon the sound of a
    /// sword.
    /// </summary>
    private static readonly Dictionary<string, Weapon> s_weapons = new()
    {
        ["sword"] = Weapon.Sword,
        ["dagger"] = Weapon.Daggers,
        ["axe"] = Weapon.Axe,
        ["hammer"] = Weapon.Hammer,
        ["claw"] = Weapon.Claws,
        ["bow"] = Weapon.Bow,
        ["crossbow"] = Weapon.Crossbow,
        ["throw"] = Weapon.Spear,
        ["spear"] = Weapon.Spear,
        ["staff"] = Weapon.Staff,
        ["club"] = Weapon.Club,
        ["scythe"] = Weapon.Scythe,
        ["swing"] = Weapon.Sword,
    };

    public static float Make(Foley s, string name, EffectWords w)
    {
        // Comes before the weapons, so that "sword_hit" rings as metal instead of swishing.
        if (w.Has("hit", "impact"))
        {
            if (w.Has("arrow", "bolt", "spear", "dart"))
                WeaponSounds.ArrowHit(s, 0);
            else if (w.Has("sword", "axe", "metal", "dagger", "shield"))
                WeaponSounds.MetalHit(s, 0, w.Has("axe", "shield"));
            else
                WeaponSounds.BodyHit(s, Body.Human, w.Has("blunt", "heavy") ? 1.6f : 1);
            return -23;
        }
        if (w.Has("smash", "stomp", "slam", "fist", "quake"))
        {
            // The swish leads up to the blow at 0.1, where the two tones and the burst must start
            // together; the debris follows at 0.13.
            s.Swish(0, 0.16f, 250, 900, 500, 0.6f).Tone(0.1f, 72, 0.14f, 0.7f, Timbre.Pure, 0.002f, 0.6f);
            s.Tone(0.1f, 190, 0.08f, 0.8f, Timbre.Stone);
            s.Burst(0.1f, 1100, 240, 0.08f, 0.8f).Crackle(0.13f, 0.4f, 34, 350, 1700, 0.45f, 0.014f).Room(0.14f, 0.5f);
            return -19;
        }
        if (w.Has("leap", "jump", "dash", "charge", "roll"))
        {
            // A leap takes 0.42 instead of 0.28 and sweeps up to 1500 instead of 2100, so it
            // sounds longer and duller than a dash.
            var far = w.Has("leap", "jump");
            s.Burst(0, 500, 280, 0.03f, 0.7f).Swish(0.02f, far ? 0.42f : 0.28f, 350, far ? 1500 : 2100, 700, 1, 1.4f, 0.35f);
            return -23;
        }
        if (w.Has("teleport", "blink", "vanish"))
        {
            s.Swish(0, 0.3f, 500, 3600, 4600, 0.6f, 2, 0.85f).Swell(0, 0.3f, 330, 990, 0.5f, 0.02f, 0.85f);
            // Glass and burst start at 0.28, just before the rising sweep ends at 0.3.
            s.Tone(0.28f, 1480, 0.2f, 0.5f, Timbre.Glass);
            s.Burst(0.28f, 1800, 600, 0.03f, 0.6f).Room(0.24f, 0.6f);
            return -21;
        }
        if (w.Has("beam", "ray", "laser"))
        {
            // Three nearly steady tones under the hiss, all 0.9 long; the upper two drift by 1 and
            // 4 Hz.
            s.Swell(0, 0.9f, 294, 294, 0.6f, 0.03f, 0.2f).Swell(0, 0.9f, 440, 441, 0.4f, 0.02f, 0.2f);
            s.Swell(0, 0.9f, 880, 884, 0.2f, 0.02f, 0.2f);
            s.Swish(0, 0.9f, 1400, 3000, 1800, 0.4f, 2.5f, 0.15f).Crackle(0.05f, 0.7f, 30, 2500, 6000, 0.2f, 0.005f).Room(0.16f, 0.5f);
            return -21;
        }
        if (w.Has("bite"))
        {
            // The snap at 0.09 falls within the voice, which lasts until 0.14.
            s.Voice(0, 0.14f, (150, 190, 130), Vowel.Uh, Vowel.E, 1.2f, 0.9f, 0.3f, 0.6f).Burst(0.09f, 2600, 900, 0.012f, 0.9f);
            s.Tone(0.09f, 620, 0.03f, 0.6f, Timbre.Wood, 0.001f);
            return -23;
        }
        if (w.Has("growl", "roar", "howl", "shout", "taunt"))
        {
            s.Voice(0, 0.6f, (105, 165, 90), Vowel.O, Vowel.A, 1.35f, 0.85f, 0.25f).Room(0.14f, 0.5f);
            return -20;
        }
        if (w.Has("heal"))
            return SpellSounds.Mend(s);
        foreach (var (word, weapon) in s_weapons)
        {
            if (!w.Has(word))
                continue;
            // Body, role and element are the same for all; only the name and the weapon vary.
            WeaponSounds.Swing(s, new CharacterDesign(name, Body.Human, Role.Brawler, Element.Fire) { Weapon = weapon });
            return -23;
        }
        return SpellSounds.Make(s, name, w);
    }
}
