using Effects;
using static Brightoak.Content.AreaSpellEffects;

namespace Brightoak.Content;

/// <summary>Spells that change the characters in a circle for a while. Drawn for a radius of 125 and scaled to fit.</summary>
internal static class StatusSpellEffects
{
    private const float Radius = 125;
    private const float Chest = 40;

    public static readonly Dictionary<string, Action<EffectBuilder>> All = new()
    {
        ["SpellEffects/Revenge/Revenge_Running"] = Revenge,
        ["SpellEffects/Phase/Phase_Running"] = Phase,
        ["SpellEffects/Phase/Phase_Character"] = PhaseOnCharacter,
        ["SpellEffects/VampiricBlast/VampiricBlast_Running"] = VampiricBlast,
        ["SpellEffects/VampiricBlast/VampiricBlast_Character"] = VampiricBlastOnCharacter,
        ["SpellEffects/VampiricBlast/VampiricBlast_Flight"] = VampiricBlastInFlight,
        ["SpellEffects/VampiricBlast/VampiricBlast_Home"] = VampiricBlastAtHome,
        ["SpellEffects/BoneCurse/BoneCurse_Running"] = BoneCurse,
        ["SpellEffects/Sprint/Sprint_Running"] = Sprint,
        ["SpellEffects/Sprint/Sprint_Character"] = SprintOnCharacter,
        ["SpellEffects/Frailty/Frailty_Running"] = Frailty,
    };

    /// <summary>A ring of thorns that points at whoever comes near.</summary>
    private static void Revenge(EffectBuilder fx)
    {
        const int Thorns = 14;
        const float Width = 46;
        Blessing(fx, "E03A5A");
        for (var i = 0; i < Thorns; i++)
        {
            var angle = i * 360f / Thorns;
            fx.Sprite("shape_barb", Width, new Vec2(0.5f - Radius / Width, 0.5f))
                .For(1.3f)
                .Turn(angle, angle + 25)
                .Size((0, 0.25f), (0.14f, 1.12f), (0.26f, 1), (0.8f, 1), (1, 1.1f))
                .Tint("FF8AA0", (0, 0), (0.1f, 1), (0.75f, 1), (1, 0))
                .Fits()
                .In(Depth.Ground);
        }
        Rising(fx, "fx_shard", "FF5A78");
    }

    /// <summary>The world grows thin: two rings slide apart, and mist rises between them.</summary>
    private static void Phase(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Sprite("fx_circle", 250)
            .For(1.3f)
            .Turn(0, -50)
            .Size((0, 0.6f), (0.2f, 1), (1, 1.08f))
            .Tint("A8C8FF", (0, 0), (0.15f, 1), (0.6f, 0.7f), (1, 0))
            .Fits()
            .In(Depth.Ground);
        Mark(fx, "shape_ray", 240, "D8E8FF").Turn(0, 40).Size((0, 0.3f), (0.2f, 1), (1, 1.05f));
        fx.Wave("E8F2FF", 280, 0.6f);
        fx.Particles("fx_smoke")
            .Burst(9)
            .Burst(7, 0.2f)
            .Around(100)
            .Speed(0, 8)
            .Fall(-70)
            .Size(30, 54)
            .Life(0.7f, 1.2f)
            .Tint("FFFFFF", "A8C8FF")
            .Fade((0, 0), (0.3f, 0.75f), (1, 0))
            .Turned(0, 360, -40, 40)
            .Fits();
    }

    /// <summary>Lasts as long as nobody can aim at the character, because nothing else shows that.</summary>
    private static void PhaseOnCharacter(EffectBuilder fx)
    {
        fx.For(3);
        fx.Lying("fx_circle", 118).For(3).Turn(0, 200).Tint("A8C8FF", (0, 0), (0.08f, 0.9f), (0.85f, 0.8f), (1, 0)).Fits();
        fx.Sprite("fx_glow_soft", 150)
            .At(0, Chest)
            .For(3)
            .Size((0, 0.6f), (0.1f, 1), (0.5f, 0.9f), (0.9f, 1), (1, 0.6f))
            .Tint("D8E8FF", (0, 0), (0.08f, 0.85f), (0.88f, 0.75f), (1, 0));
        fx.Particles("fx_smoke")
            .At(0, 8)
            .Stream(13, 2.6f)
            .Around(26)
            .Speed(0, 6)
            .Fall(-90)
            .Size(26, 44)
            .Life(0.6f, 0.9f)
            .Tint("FFFFFF", "B8D2FF")
            .Fade((0, 0), (0.3f, 0.6f), (1, 0))
            .Turned(0, 360, -60, 60);
    }

    private static void VampiricBlast(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Sprite("fx_circle_plain", 250)
            .For(1.2f)
            .Size((0, 1.25f), (0.18f, 1), (1, 0.96f))
            .Tint("C81E3A", (0, 0.4f), (0.18f, 0.95f), (0.6f, 0.7f), (1, 0))
            .Fits()
            .In(Depth.Ground);
        // Everything runs inwards.
        fx.Lying("fx_ring", 260).For(0.5f).Size((0, 1.1f), (1, 0.15f)).Tint("FF6478", (0, 0), (0.3f, 1), (1, 0.6f)).Fits();
        fx.Lying("fx_ring", 260)
            .For(0.9f)
            .Size((0, 1.1f), (0.45f, 1.1f), (1, 0.15f))
            .Tint("FF6478", (0, 0), (0.5f, 0), (0.7f, 1), (1, 0))
            .Fits();
        fx.Particles("fx_drop")
            .At(0, 26)
            .Burst(18, 0.05f)
            .Burst(12, 0.2f)
            .Around(118)
            .Speed(-250, -170)
            .Size(15, 27)
            .Life(0.4f, 0.55f)
            .Tint("D8203C", "FF6478")
            .Grow((0, 0.3f), (0.4f, 1), (1, 0.5f))
            .Fits();
        fx.Flash("FF3A5A", 120, 30, 0.4f);
        fx.Shake(Shock.Magnitude.Slight);
    }

    private static void VampiricBlastOnCharacter(EffectBuilder fx)
    {
        fx.Flash("FF3A5A", 66, Chest);
        fx.Particles("fx_drop")
            .At(0, Chest)
            .Burst(8)
            .Around(12)
            .Speed(90, 180)
            .Drag(2)
            .Fall(-60)
            .Size(13, 22)
            .Life(0.4f, 0.65f)
            .Tint("D8203C", "FF6478")
            .Grow((0, 0.5f), (0.3f, 1), (1, 0.2f));
    }

    private static void VampiricBlastInFlight(EffectBuilder fx)
    {
        fx.Endless();
        fx.Sprite("fx_glow", 78).Every(0.3f).Size((0, 0.9f), (0.5f, 1.1f), (1, 0.9f)).Tint("FF3A5A", 0.9f).In(Depth.Air);
        fx.Particles("fx_drop")
            .Stream(30)
            .Around(6)
            .Speed(4, 24)
            .Size(10, 18)
            .Life(0.25f, 0.45f)
            .Tint("D8203C", "FF6478")
            .Grow((0, 1), (1, 0.1f))
            .LeftBehind()
            .In(Depth.Air);
    }

    private static void VampiricBlastAtHome(EffectBuilder fx)
    {
        fx.Wave("FF6478", 120, 0.5f);
        fx.Sprite("fx_glow", 140)
            .At(0, Chest)
            .For(0.7f)
            .Size((0, 0.6f), (0.3f, 1), (1, 0.9f))
            .Tint("FF6478", (0, 0.85f), (0.5f, 0.5f), (1, 0))
            .In(Depth.Behind);
        fx.Particles("fx_heart")
            .At(0, 20)
            .Burst(4)
            .Up(34)
            .Speed(80, 130)
            .Size(18, 28)
            .Life(0.5f, 0.8f)
            .Tint("FF6478")
            .Grow((0, 0.3f), (0.25f, 1), (1, 0.4f));
    }

    /// <summary>The ground opens, and the dead below reach for the living.</summary>
    private static void BoneCurse(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Lying("fx_crack", 262).For(1.5f).Size((0, 0.3f), (0.12f, 1), (1, 1)).Tint("FFFFFF", (0, 1), (0.7f, 1), (1, 0)).Fits();
        fx.Sprite("fx_circle", 250)
            .For(1.4f)
            .Turn(0, -70)
            .Size((0, 0.4f), (0.15f, 1), (1, 1))
            .Tint("9A7AE0", (0, 1), (0.65f, 0.85f), (1, 0))
            .Fits()
            .In(Depth.Ground);
        Fence(fx, "icon_bone", 9, 38, "FFFFFF");
        fx.Particles("icon_skull")
            .At(0, 6)
            .Burst(4, 0.1f)
            .Burst(3, 0.35f)
            .Around(80)
            .Speed(0, 4)
            .Fall(-95)
            .Size(30, 42)
            .Life(0.8f, 1.1f)
            .Tint("E8DCFF")
            .Grow((0, 0.2f), (0.25f, 1), (1, 0.5f))
            .Fits();
        fx.Particles("fx_pebble")
            .At(0, 4)
            .Burst(16)
            .Up(95, 14)
            .Speed(120, 240)
            .Fall(620)
            .Size(10, 22)
            .Life(0.4f, 0.7f)
            .Tint("D8C6E8", "7A6A9A")
            .Turned(0, 360, -260, 260)
            .Fits();
    }

    /// <summary>A gust from behind the squad.</summary>
    private static void Sprint(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Sprite("fx_circle_plain", 250)
            .For(0.9f)
            .Size((0, 0.5f), (0.15f, 1), (1, 1))
            .Tint("8CF0C0", (0, 0.9f), (0.6f, 0.6f), (1, 0))
            .Fits()
            .In(Depth.Ground);
        // Arrowheads on both sides, one after the other. They are turned around, and so are their pivots.
        const float Width = 54;
        for (var i = 0; i < 6; i++)
        {
            var row = i / 2;
            var start = 0.14f * row;
            fx.Sprite("shape_chevron", Width, new Vec2(0.5f + (i % 2 * 2 - 1) * 66 / Width, 0.5f + (row - 1) * 52 / Width))
                .For(1)
                .Turn(180, 180)
                .Tint("D8FFEC", (0, 0), (start, 0), (start + 0.12f, 1), (0.75f, 0.9f), (1, 0))
                .Fits()
                .In(Depth.Ground);
        }
        fx.Particles("fx_glow_hard")
            .At(0, -70)
            .Burst(9)
            .Burst(8, 0.15f)
            .Up(105)
            .Speed(260, 420)
            .Wide(7, 62)
            .Life(0.3f, 0.5f)
            .Tint("FFFFFF", "8CF0C0")
            .Fade((0, 0), (0.25f, 0.9f), (1, 0))
            .Fits();
    }

    /// <summary>Dust flies from the heels for as long as the haste lasts.</summary>
    private static void SprintOnCharacter(EffectBuilder fx)
    {
        fx.For(6);
        fx.Lying("fx_circle_plain", 100).For(6).Tint("8CF0C0", (0, 0), (0.04f, 0.75f), (0.92f, 0.6f), (1, 0)).Fits();
        fx.Particles("fx_puff")
            .At(0, 2)
            .Stream(11, 5.7f)
            .Around(14)
            .Speed(4, 20)
            .Fall(-24)
            .Size(15, 27)
            .Life(0.3f, 0.55f)
            .Tint("FFFFFF", "C8F8E0")
            .Grow((0, 0.4f), (0.3f, 1), (1, 0.1f))
            .LeftBehind();
        fx.Particles("fx_sparkle").At(0, 10).Stream(6, 5.7f).Around(24).Speed(0, 6).Fall(-50).Size(12, 20).Life(0.4f, 0.6f).Tint("D8FFEC");
    }

    /// <summary>Everything in the circle is covered with cracks and sheds splinters.</summary>
    private static void Frailty(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Sprite("fx_circle_plain", 250)
            .For(1.1f)
            .Size((0, 1.2f), (0.16f, 1), (1, 1))
            .Tint("B88A5A", (0, 0.5f), (0.16f, 0.9f), (0.6f, 0.7f), (1, 0))
            .Fits()
            .In(Depth.Ground);
        Mark(fx, "fx_crack", 250, "FFF0D8").Size((0, 0.2f), (0.1f, 1.05f), (0.2f, 1), (1, 1));
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.25f) * MathF.Tau / 5);
            fx.Sprite("shape_chevron", 40, new Vec2(0.5f - sin * 1.6f, -0.4f - cos * 0.9f))
                .For(1.1f)
                .Size((0, 1.3f), (0.2f, 1), (1, 0.9f))
                .Tint("FFD8A0", (0, 0), (0.15f, 1), (0.7f, 1), (1, 0))
                .Fits();
        }
        fx.Particles("fx_pebble")
            .At(0, 60)
            .Burst(14)
            .Burst(10, 0.2f)
            .Around(95)
            .Speed(6, 30)
            .Fall(320)
            .Size(11, 22)
            .Life(0.4f, 0.6f)
            .Tint("E8D2B0", "9A8E86")
            .Turned(0, 360, -240, 240)
            .Fits();
    }
}
