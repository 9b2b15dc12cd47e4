using Effects;

namespace Brightoak.Content;

/// <summary>Spells and hero powers that fill a circle, at once or for a while. All are drawn for a radius of 125 and scaled to fit.</summary>
internal static class AreaSpellEffects
{
    private const float Radius = 125;

    public static readonly Dictionary<string, Action<EffectBuilder>> All = new()
    {
        ["SpellEffects/Heal/Heal_Running"] = Heal,
        ["SpellEffects/Protect/Protect_Running"] = Protect,
        ["SpellEffects/Rage/Rage_Running"] = Rage,
        ["SpellEffects/Cleanse/Cleanse_Running"] = Cleanse,
        ["SpellEffects/Breeze/Breeze_Running"] = Breeze,
        ["SpellEffects/Hex/Hex_Running"] = Hex,
        ["SpellEffects/Freeze/Freeze_Running"] = Freeze,
        ["SpellEffects/Lightning/Lightning_Start"] = GatheringStorm,
        ["SpellEffects/Lightning/Lightning_Character"] = Lightning,
        ["SpellEffects/Daze/Daze_Running"] = Daze,
        ["SpellEffects/Poison/Poison_Running"] = Poison,
        ["SpellEffects/Burn/Burn_Running"] = Burn,
        ["SpellEffects/Earthquake/Earthquake_Running"] = Earthquake,
        ["SpellEffects/DawnShield/DawnShield_Running"] = DawnShield,
        ["SpellEffects/FrostNova/FrostNova_Running"] = FrostNova,
        ["SpellEffects/Grove/Grove_Running"] = Grove,
        ["SpellEffects/Graves/Graves_Running"] = Graves,
        ["SpellEffects/Meteor/Meteor_Start"] = MeteorFall,
        ["SpellEffects/Meteor/Meteor_Running"] = MeteorImpact,
    };

    private static void Heal(EffectBuilder fx)
    {
        Blessing(fx, "8CF06A");
        Mark(fx, "shape_plus", 150, "8CF06A").Size((0, 0.3f), (0.15f, 1.1f), (0.3f, 1), (1, 1));
        Rising(fx, "shape_plus", "D8FFB0");
    }

    private static void Protect(EffectBuilder fx)
    {
        Blessing(fx, "FFD45C");
        Fence(fx, "icon_shield", 8, 32, "FFFFFF");
    }

    private static void Rage(EffectBuilder fx)
    {
        Blessing(fx, "FF5A4A");
        Mark(fx, "fx_burst", 210, "FF5A4A").Turn(0, 60).Size((0, 0.2f), (0.1f, 1.1f), (0.2f, 0.9f), (0.3f, 1), (1, 0.9f));
        Fence(fx, "fx_flame", 11, 22, "FF6A2A");
        Rising(fx, "fx_flame", "FF8A3A");
    }

    /// <summary>Water runs out in rings and washes everything off.</summary>
    private static void Cleanse(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Sprite("fx_circle_plain", 250).For(1.1f).Tint("7FD8F4", (0, 0.4f), (0.6f, 0.7f), (1, 0)).Fits().In(Depth.Ground);
        foreach (var (width, seconds) in (ReadOnlySpan<(float, float)>)[(280, 0.5f), (220, 0.8f), (150, 1.1f)])
            fx.Wave("C8F4FF", width, seconds);
        fx.Particles("fx_bubble")
            .Burst(8)
            .Burst(8, 0.25f)
            .Around(100)
            .Speed(0, 4)
            .Fall(-110)
            .Size(18, 34)
            .Life(0.6f, 1)
            .Tint("C8F4FF", "8FD8FF")
            .Grow((0, 0.2f), (0.3f, 1), (0.9f, 1.1f), (1, 0))
            .Fits();
    }

    /// <summary>A whirl that carries feathers around.</summary>
    private static void Breeze(EffectBuilder fx)
    {
        fx.Covers(Radius);
        Mark(fx, "shape_swirl", 260, "7AF0D8").Turn(0, 540).Size((0, 0.4f), (0.2f, 1), (1, 1.1f));
        fx.Wave("7AF0D8", 280, 0.6f);
        fx.Particles("fx_feather")
            .Burst(9)
            .Around(70)
            .Speed(70, 130)
            .Drag(1.5f)
            .Fall(-70)
            .Size(26, 38)
            .Life(0.7f, 1.1f)
            .Tint("BFF8EA", "7AF0D8")
            .Turned(0, 360, 200, 400)
            .Grow((0, 0.3f), (0.2f, 1), (0.8f, 1), (1, 0))
            .Fits();
    }

    /// <summary>A sickle moon closes on its victims, in a haze that clings to the ground.</summary>
    private static void Hex(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Sprite("fx_circle", 250)
            .For(1.1f)
            .Turn(60, 0)
            .Size((0, 1.3f), (0.25f, 1), (1, 1))
            .Tint("B45CF0", (0, 0), (0.2f, 1), (0.7f, 0.85f), (1, 0))
            .Fits()
            .In(Depth.Ground);
        Mark(fx, "icon_moon", 150, "C98CFF").Turn(-90, 0).Size((0, 1.5f), (0.25f, 1), (1, 1));
        fx.Particles("fx_smoke")
            .Burst(9)
            .Burst(6, 0.25f)
            .Around(105)
            .Speed(0, 12)
            .Size(26, 44)
            .Life(0.6f, 1)
            .Tint("7A3AB8", "9A5AD8")
            .Fade((0, 0), (0.3f, 0.7f), (1, 0))
            .Fits()
            .In(Depth.Behind);
    }

    internal static void Blessing(EffectBuilder fx, string hex)
    {
        fx.Covers(Radius);
        fx.Sprite("fx_circle_plain", 250)
            .For(1.1f)
            .Size((0, 0.4f), (0.15f, 1), (1, 1))
            .Tint(hex, (0, 1), (0.6f, 0.85f), (1, 0))
            .Fits()
            .In(Depth.Ground);
        fx.Wave(hex, 270);
    }

    /// <summary>The sign by which a spell is told from others of its colour. It lies on the ground, under the fight.</summary>
    internal static SpritePart Mark(EffectBuilder fx, string sprite, float width, string hex) =>
        fx.Lying(sprite, width).For(1.1f).Tint(hex, (0, 0), (0.12f, 1), (0.65f, 0.9f), (1, 0)).Fits();

    /// <summary>Signs that run out from the middle and stand around the circle. Their pivots hold them there, so that they scale with it.</summary>
    internal static void Fence(EffectBuilder fx, string sprite, int count, float width, string hex)
    {
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / count);
            fx.Sprite(sprite, width, new Vec2(0.5f, 0.5f) - new Vec2(sin, cos) * (Radius / width))
                .For(1.1f)
                .Size((0, 0.3f), (0.16f, 1.06f), (0.26f, 1), (0.8f, 1), (1, 0.96f))
                .Tint(hex, (0, 0), (0.1f, 1), (0.75f, 1), (1, 0))
                .Fits()
                .In(cos > 0 ? Depth.Behind : Depth.Front);
        }
    }

    internal static void Rising(EffectBuilder fx, string sprite, string hex) =>
        fx.Particles(sprite)
            .Burst(7)
            .Burst(6, 0.2f)
            .Around(95)
            .Speed(0, 4)
            .Fall(-130)
            .Size(18, 28)
            .Life(0.6f, 1)
            .Tint(hex)
            .Grow((0, 0.2f), (0.25f, 1), (1, 0.3f))
            .Fits();

    /// <summary>Sparks run together where the lightning is about to strike.</summary>
    private static void GatheringStorm(EffectBuilder fx)
    {
        fx.Endless().Covers(Radius);
        fx.Sprite("fx_circle_plain", 250)
            .Every(1)
            .Turn(0, 90)
            .Tint("7FD8FF", (0, 0.5f), (0.25f, 0.9f), (0.5f, 0.5f), (0.75f, 1), (1, 0.6f))
            .Fits()
            .In(Depth.Ground);
        fx.Lying("fx_ring", 250).Every(0.33f).Size((0, 1), (1, 0.15f)).Tint("BDEBFF", (0, 0), (0.4f, 0.9f), (1, 0.3f)).Fits();
        fx.Particles("fx_lightning")
            .Stream(16)
            .Around(105)
            .Speed(-60, -20)
            .Size(48, 78)
            .Life(0.12f, 0.12f)
            .Tint("9FECFF", "FFFFFF")
            .Turned(0, 360)
            .Fits();
        fx.Particles("fx_spark")
            .Stream(46)
            .Around(120)
            .Speed(-260, -170)
            .Size(24, 40)
            .Life(0.35f, 0.5f)
            .Tint("FFFFFF", "7FD8FF")
            .Grow((0, 0.3f), (0.4f, 1), (1, 0.5f))
            .Fits();
    }

    private static void Freeze(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Sprite("fx_circle_plain", 250)
            .For(1.4f)
            .Size((0, 0.3f), (0.1f, 1), (1, 1))
            .Tint("A8E8FF", (0, 1), (0.7f, 0.8f), (1, 0))
            .Fits()
            .In(Depth.Ground);
        fx.Wave("D4F4FF", 290);
        fx.Frames("fx_frost_explosion", 10, 190).Speed(18).Fits().In(Depth.Ground);
        fx.Particles("fx_shard")
            .At(0, 20)
            .Burst(14)
            .Around(30)
            .Speed(180, 340)
            .Drag(3)
            .Size(16, 30)
            .Life(0.4f, 0.7f)
            .Tint("FFFFFF", "8FD8FF")
            .Turned(0, 360, -200, 200);
        fx.Particles("fx_snow")
            .At(0, 50)
            .Burst(14, 0.1f)
            .Around(105)
            .Speed(5, 25)
            .Fall(50)
            .Size(14, 26)
            .Life(0.8f, 1.3f)
            .Turned(0, 360, -90, 90)
            .Fits();
    }

    private static void DawnShield(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Wave("FFF3C0", 280);
        fx.Sprite("fx_dome", 240)
            .At(0, 20)
            .For(1.2f)
            .Size((0, 0.3f), (0.15f, 1.04f), (0.3f, 1), (1, 1))
            .Tint("FFE9A8", (0, 1), (0.6f, 0.8f), (1, 0))
            .Fits()
            .In(Depth.Ground);
        fx.Flash("FFF3C0", 170, 150, 0.6f);
    }

    private static void FrostNova(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Lying("fx_snow", 250)
            .For(1.4f)
            .Turn(0, 30)
            .Size((0, 0.2f), (0.12f, 1), (1, 1))
            .Tint("8FD8FF", (0, 1), (0.7f, 0.9f), (1, 0))
            .Fits();
        fx.Flash("D4F4FF", 150, 30);
        fx.Particles("fx_shard")
            .At(0, 10)
            .Burst(22)
            .Around(20)
            .Speed(320, 460)
            .Drag(3)
            .Size(28, 46)
            .Life(0.5f, 0.8f)
            .Tint("FFFFFF", "4FB4FF")
            .Turned(0, 360);
    }

    private static void Grove(EffectBuilder fx)
    {
        fx.Endless().Covers(Radius);
        fx.Sprite("fx_circle", 250).Every(12).Turn(0, 360).Tint("5FD04A", 0.45f).Fits().In(Depth.Ground);
        fx.Particles("fx_leaf")
            .Stream(16)
            .Around(110)
            .Speed(5, 25)
            .Fall(-60)
            .Size(18, 30)
            .Life(0.9f, 1.4f)
            .Tint("5FD04A", "D8F06A")
            .Turned(0, 360, -160, 160)
            .Fits();
        fx.Particles("fx_heart").Stream(5).Around(95).Speed(0, 4).Fall(-50).Size(14, 22).Life(0.8f, 1.2f).Tint("FFA8D0").Fits();
    }

    private static void Graves(EffectBuilder fx)
    {
        fx.Lying("fx_crack", 260).For(1.4f).Size((0, 0.3f), (0.15f, 1), (1, 1)).Tint("FFFFFF", (0, 0.7f), (0.7f, 0.5f), (1, 0));
        fx.Wave("B45CF0", 300);
        fx.Frames("fx_dark_explosion", 10, 190).Speed(16);
    }

    /// <summary>Falls from the sky, where the fireball is thrown from the player's side.</summary>
    private static void MeteorFall(EffectBuilder fx)
    {
        var meteor = fx.Become<FlyingFireballVfx>();
        meteor.StartPosAnchor = new Vec2(1.1f, 1.1f);
        meteor.WaitTime = 0;
        fx.Endless();
        fx.Sprite("fx_glow", 340).Every(0.3f).Tint("FF5A2A", 0.9f).In(Depth.Air);
        fx.Particles("fx_smoke")
            .At(0, 60)
            .Stream(36)
            .Around(30)
            .Speed(5, 30)
            .Size(60, 110)
            .Life(0.5f, 0.9f)
            .Tint("5A4A52", "9A6A52")
            .LeftBehind()
            .In(Depth.Air);
        fx.Frames("fx_meteor", 4, 170).At(0, -36).Speed(12).Looping().In(Depth.Air);
        fx.Directed();
    }

    private static void MeteorImpact(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Lying("fx_scorch", 280).For(2).Tint("FFFFFF", (0, 0.7f), (0.7f, 0.5f), (1, 0)).Fits();
        fx.Lying("fx_crack", 270).For(2).Size((0, 0.4f), (0.04f, 1), (1, 1)).Tint("FFFFFF", (0, 0.7f), (0.7f, 0.5f), (1, 0)).Fits();
        fx.Wave("FF5A2A", 340, 0.6f);
        fx.Explosion(260);
        fx.Particles("fx_pebble")
            .At(0, 20)
            .Burst(26)
            .Up(60, 70)
            .Speed(320, 620)
            .Fall(900)
            .Size(22, 48)
            .Life(0.6f, 1)
            .Tint("6A5058", "FF8A3A")
            .Turned(0, 360, -300, 300);
        fx.Shake(Shock.Magnitude.Moderate);
    }

    private static void Lightning(EffectBuilder fx)
    {
        fx.Lying("fx_scorch", 110).For(1.2f).Tint("FFFFFF", (0, 0.9f), (0.5f, 0.7f), (1, 0));
        fx.Frames("fx_strike", 4, 150).Speed(13).In(Depth.Behind);
        fx.Flash("BDEBFF", 130, 30);
        fx.Particles("fx_spark")
            .At(0, 20)
            .Burst(12)
            .Around(10)
            .Speed(160, 320)
            .Drag(3)
            .Fall(260)
            .Size(11, 20)
            .Life(0.3f, 0.55f)
            .Tint("FFFFFF", "7FD8FF");
        fx.Shake(Shock.Magnitude.Slight);
    }

    private static void Daze(EffectBuilder fx)
    {
        fx.Covers(Radius);
        fx.Lying("shape_swirl", 250).For(1.1f).Turn(0, 420).Tint("FFB8F0", (0, 0), (0.15f, 0.9f), (1, 0)).Fits();
        fx.Wave("FFE98A", 280);
        fx.Particles("fx_star")
            .At(0, 50)
            .Burst(12)
            .Around(80)
            .Speed(30, 90)
            .Drag(1.5f)
            .Size(18, 32)
            .Life(0.7f, 1.1f)
            .Tint("FFE15A", "FFB8F0")
            .Turned(0, 360, -300, 300)
            .Fits();
    }

    /// <summary>Mostly purple, because a green circle reads as healing.</summary>
    private static void Poison(EffectBuilder fx)
    {
        fx.Endless().Covers(Radius);
        fx.Sprite("fx_glow", 330).Every(1.4f).Tint("7A2AB8", 0.8f).Fits().In(Depth.Ground);
        fx.Sprite("fx_circle_plain", 250).Every(1.4f).Tint("8A3AD0", (0, 1), (0.5f, 0.8f), (1, 1)).Fits().In(Depth.Ground);
        fx.Particles("fx_puff")
            .Stream(20)
            .Around(105)
            .Speed(4, 16)
            .Fall(-18)
            .Size(30, 52)
            .Life(1, 1.5f)
            .Tint("9A4AE0", "8AD02A")
            .Fade((0, 0), (0.25f, 0.7f), (1, 0))
            .Turned(0, 360, -30, 30)
            .Fits();
        fx.Particles("fx_bubble").Stream(14).Around(105).Speed(0, 4).Fall(-50).Size(14, 26).Life(0.5f, 0.9f).Tint("B4FF3A").Fits();
        fx.Particles("icon_skull")
            .Stream(3)
            .Around(95)
            .Speed(0, 4)
            .Fall(-45)
            .Size(28, 36)
            .Life(1, 1.3f)
            .Tint("C8FF6A")
            .Grow((0, 0.2f), (0.25f, 1), (1, 0.6f))
            .Fits();
    }

    private static void Burn(EffectBuilder fx)
    {
        fx.Endless().Covers(Radius);
        fx.Lying("fx_scorch", 260).Every(1).Tint("FFFFFF", 0.85f).Fits();
        fx.Sprite("fx_glow", 280).Every(0.5f).Tint("FF8A2E", (0, 0.6f), (0.5f, 0.45f), (1, 0.6f)).Fits().In(Depth.Ground);
        fx.Particles("fx_flame")
            .Stream(34)
            .Around(100)
            .Speed(0, 8)
            .Fall(-130)
            .Size(26, 48)
            .Life(0.4f, 0.75f)
            .Tint("FF5A2A", "FFC23E")
            .Grow((0, 0.4f), (0.25f, 1), (1, 0.1f))
            .Fits()
            .In(Depth.Ground);
    }

    private static void Earthquake(EffectBuilder fx)
    {
        fx.Endless().Covers(Radius);
        fx.Lying("fx_crack", 270).Every(0.18f).Size((0, 1), (0.5f, 1.025f), (1, 1)).Tint("FFFFFF", 0.55f).Fits();
        fx.Sprite("fx_shockwave", 260).Every(0.8f).Size((0, 0.2f), (1, 1)).Tint("E0B87A", (0, 0.9f), (1, 0)).Fits().In(Depth.Ground);
        fx.Particles("fx_pebble")
            .Stream(22)
            .Around(100)
            .Speed(10, 40)
            .Fall(-160)
            .Size(12, 26)
            .Life(0.25f, 0.45f)
            .Tint("D8C6A8", "9A8E86")
            .Turned(0, 360, -260, 260)
            .Fits();
        fx.Particles("fx_puff")
            .Stream(12)
            .Around(100)
            .Speed(6, 30)
            .Fall(-30)
            .Size(26, 50)
            .Life(0.5f, 0.9f)
            .Tint("F2E2C2", "D8C6A8")
            .Grow((0, 0.4f), (0.3f, 1), (1, 0.1f))
            .Fits();
        fx.Shake(Shock.Magnitude.Moderate);
    }
}
