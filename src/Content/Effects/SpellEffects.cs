using Effects;

namespace Brightoak.Content;

/// <summary>Spell effects: in flight, while active, and on their targets.</summary>
internal static class SpellEffects
{
    private const float Chest = 40;

    public static readonly Dictionary<string, Action<EffectBuilder>> All = new()
    {
        ["SpellEffects/Fireball/Fireball_Start"] = fx =>
        {
            var ball = fx.Become<FlyingFireballVfx>();
            fx.Endless();
            ball.StartPosAnchor = new Vec2(0.5f, 0);
            ball.RemotePlayerMirrorY = true;
            ball.YCurve = Curve.Smooth((0, 0), (0.5f, 0.62f), (1, 1));
            // The ball is gone once it bursts; only its tail burns out.
            ball.WaitTime = 0;
            // The flight turns the lower side ahead.
            fx.Sprite("fx_glow", 170).Every(0.3f).Size((0, 0.92f), (0.5f, 1.08f), (1, 0.92f)).Tint("FFB52E", 0.9f).In(Depth.Air);
            fx.Particles("fx_flame")
                .At(0, 34)
                .Stream(40)
                .Around(16)
                .Speed(5, 30)
                .Size(26, 48)
                .Life(0.25f, 0.5f)
                .Tint("FF5A2A", "FFC23E")
                .Grow((0, 1), (1, 0.1f))
                .LeftBehind()
                .In(Depth.Air);
            fx.Frames("fx_meteor", 4, 66).At(0, -14).Speed(12).Looping().In(Depth.Air);
            fx.Particles("fx_spark")
                .Stream(20)
                .Around(20)
                .Speed(20, 60)
                .Fall(120)
                .Size(9, 17)
                .Life(0.3f, 0.6f)
                .Tint("FFE98A")
                .LeftBehind()
                .In(Depth.Air);
            fx.Directed();
        },
        ["SpellEffects/Fireball/Fireball_Explosion"] = fx =>
        {
            fx.Covers(125);
            fx.Lying("fx_scorch", 270).For(1.8f).Size((0, 0.6f), (0.06f, 1), (1, 1)).Tint("FFFFFF", (0, 0.7f), (0.6f, 0.5f), (1, 0)).Fits();
            fx.Wave("FFC23E", 290, 0.45f);
            fx.Sprite("fx_glow", 360).At(0, 40).For(0.4f).Tint("FF9A2E", (0, 1), (0.4f, 0.8f), (1, 0)).Fits().In(Depth.Behind);
            fx.Explosion(230);
            fx.Particles("fx_flame")
                .At(0, 14)
                .Burst(12, 0.1f)
                .Around(70)
                .Speed(20, 60)
                .Fall(-120)
                .Size(26, 46)
                .Life(0.5f, 0.9f)
                .Tint("FF5A2A", "FFC23E")
                .Grow((0, 0.4f), (0.25f, 1), (1, 0.1f))
                .Fits()
                .In(Depth.Behind);
            fx.Particles("fx_spark")
                .At(0, 40)
                .Burst(18)
                .Around(24)
                .Speed(240, 470)
                .Drag(2.5f)
                .Fall(320)
                .Size(12, 24)
                .Life(0.4f, 0.8f)
                .Tint("FFE98A", "FF9A2E");
            fx.Shake(Shock.Magnitude.Moderate);
        },
        ["SpellEffects/Fireball/Fireball_Character"] = fx =>
        {
            fx.For(0.9f);
            fx.Flash("FF7A2E", 74, Chest);
            fx.Particles("fx_flame")
                .At(0, 14)
                .Stream(20, 0.8f)
                .Up(44)
                .Speed(60, 110)
                .Size(24, 42)
                .Life(0.35f, 0.6f)
                .Tint("FF5A2A", "FFC23E")
                .Grow((0, 0.5f), (0.25f, 1), (1, 0.1f))
                .In(Depth.Behind);
        },
        ["SpellEffects/HealOasis/HealOasis_Running"] = fx =>
        {
            fx.Endless().Covers(125);
            fx.Sprite("fx_circle_plain", 250).Every(1.6f).Tint("8CF06A", (0, 0.9f), (0.5f, 0.65f), (1, 0.9f)).Fits().In(Depth.Ground);
            fx.Sprite("fx_oasis", 190).Every(2.2f).Size((0, 0.98f), (0.5f, 1.02f), (1, 0.98f)).Tint("FFFFFF").Fits().In(Depth.Ground);
            fx.Particles("shape_plus")
                .Stream(7)
                .Around(92)
                .Speed(0, 2)
                .Fall(-60)
                .Size(20, 30)
                .Life(0.8f, 1.2f)
                .Grow((0, 0.2f), (0.25f, 1), (1, 0.8f))
                .Fits();
            fx.Particles("fx_sparkle")
                .Stream(10)
                .Around(105)
                .Speed(0, 2)
                .Fall(-30)
                .Size(13, 26)
                .Life(0.5f, 0.9f)
                .Tint("FFFFFF", "D8FFB0")
                .Grow((0, 0), (0.4f, 1), (1, 0))
                .Fits();
        },
        ["SpellEffects/WaterWave/WaterWave_Running"] = fx =>
        {
            fx.Endless().Covers(130);
            fx.Frames("fx_wave", 4, 290).Speed(9).Looping().In(Depth.Air);
            fx.Particles("fx_bubble")
                .At(0, 26)
                .Stream(26)
                .Up(125, 20)
                .Speed(60, 130)
                .Size(12, 26)
                .Life(0.3f, 0.6f)
                .Tint("FFFFFF", "BDEBFF")
                .In(Depth.Air);
            fx.Particles("fx_puff")
                .At(0, -26)
                .Stream(26)
                .Up(120)
                .Speed(-12, 0)
                .Size(20, 40)
                .Life(0.4f, 0.8f)
                .Tint("E4F8FF", "8FD8FF")
                .Fade((0, 0.9f), (0.4f, 0.6f), (1, 0))
                .LeftBehind()
                .In(Depth.Ground);
            fx.Directed();
        },
        ["SpellEffects/WaterWave/WaterWave_Stop"] = fx =>
        {
            fx.Covers(130);
            fx.Wave("9FE4FF", 280, 0.55f);
            fx.Particles("fx_puff")
                .At(0, 10)
                .Burst(14)
                .Burst(8, 0.08f)
                .Up(70, 28)
                .Speed(90, 260)
                .Drag(2.4f)
                .Fall(260)
                .Size(30, 62)
                .Life(0.4f, 0.8f)
                .Tint("FFFFFF", "9FDCFF")
                .Turned(0, 360, -60, 60)
                .Grow((0, 0.5f), (0.25f, 1), (1, 0.1f))
                .Fits();
            fx.Particles("fx_drop")
                .At(0, 16)
                .Burst(18)
                .Up(60, 50)
                .Speed(190, 340)
                .Fall(700)
                .Size(13, 25)
                .Life(0.45f, 0.8f)
                .Tint("4FB4FF", "D4F4FF");
        },
        ["SpellEffects/WaterWave/WaterWave_Character"] = fx =>
        {
            fx.Wave("BDEBFF", 130, 0.4f);
            fx.Particles("fx_puff")
                .At(0, 14)
                .Burst(9)
                .Up(22, 34)
                .Speed(80, 170)
                .Drag(2)
                .Fall(260)
                .Size(22, 40)
                .Life(0.35f, 0.6f)
                .Tint("FFFFFF", "9FDCFF")
                .Turned(0, 360, -60, 60)
                .Grow((0, 0.5f), (0.25f, 1), (1, 0.1f));
            fx.Particles("fx_drop")
                .At(0, 30)
                .Burst(8)
                .Around(14)
                .Speed(120, 210)
                .Fall(560)
                .Size(11, 19)
                .Life(0.35f, 0.6f)
                .Tint("4FB4FF", "D4F4FF");
        },
        ["SpellEffects/Tornado/Tornado_Running"] = fx =>
        {
            fx.Endless().Covers(100);
            fx.Lying("shape_swirl", 210).Every(0.6f).Turn(0, 360).Tint("F2E8D2", 0.85f).Fits();
            fx.Frames("fx_tornado", 8, 190).Speed(14).Looping().Fits();
            fx.Particles("fx_leaf")
                .At(0, 50)
                .Stream(12)
                .Around(62)
                .Speed(60, 130)
                .Fall(-60)
                .Size(13, 23)
                .Life(0.4f, 0.8f)
                .Tint("7FBF4A", "D8C27A")
                .Turned(0, 360, -400, 400);
            fx.Particles("fx_puff")
                .At(0, 6)
                .Stream(16)
                .Around(40)
                .Speed(50, 100)
                .Drag(2)
                .Size(20, 36)
                .Life(0.35f, 0.6f)
                .Tint("F2E8D2", "D8C6A8")
                .Grow((0, 0.5f), (0.3f, 1), (1, 0.1f));
        },
        ["SpellEffects/Tornado/Tornado_Stop"] = fx =>
        {
            fx.Wave("F2E8D2", 210, 0.5f);
            fx.Particles("fx_puff")
                .At(0, 30)
                .Burst(14)
                .Around(30)
                .Speed(100, 190)
                .Drag(3)
                .Size(26, 48)
                .Life(0.45f, 0.8f)
                .Tint("FFFFFF", "DCD6EE")
                .Grow((0, 0.5f), (0.2f, 1), (1, 0.1f));
            fx.Particles("fx_leaf")
                .At(0, 60)
                .Burst(10)
                .Around(30)
                .Speed(90, 170)
                .Drag(2)
                .Fall(130)
                .Size(13, 23)
                .Life(0.8f, 1.2f)
                .Tint("7FBF4A", "D8C27A")
                .Turned(0, 360, -260, 260);
        },
        ["SpellEffects/StasisTrap/StasisTrap_Running"] = fx =>
        {
            fx.Endless().Covers(100);
            fx.Sprite("fx_circle", 200).Every(9).Turn(0, 360).Tint("B45CF0", 0.75f).Fits().In(Depth.Ground);
            fx.Frames("fx_trap", 1, 92, "fx_trap_0").Looping().In(Depth.Ground);
            fx.Particles("fx_sparkle")
                .At(0, 8)
                .Stream(5)
                .Around(34)
                .Size(11, 21)
                .Life(0.4f, 0.8f)
                .Tint("F2C8FF", "FFFFFF")
                .Grow((0, 0), (0.4f, 1), (1, 0));
        },
        ["SpellEffects/StasisTrap/StasisTrap_Stop"] = fx =>
        {
            fx.Covers(100);
            fx.Wave("D98CFF", 240, 0.45f);
            fx.Frames("fx_trap", 6, 120).Speed(16).In(Depth.Behind);
            fx.Flash("C56CFF", 110, 24, 0.3f);
            fx.Particles("fx_spark")
                .At(0, 20)
                .Burst(12)
                .Around(20)
                .Speed(150, 270)
                .Drag(3)
                .Size(11, 20)
                .Life(0.3f, 0.55f)
                .Tint("FFFFFF", "E5A8FF");
        },
        ["SpellEffects/StasisTrap/StasisTrap_Character"] = fx =>
        {
            fx.For(0.8f);
            fx.Sprite("fx_dome", 116)
                .At(0, Chest)
                .For(1)
                .Size((0, 0.5f), (0.15f, 1.08f), (0.3f, 1), (1, 1))
                .Tint("C98CFF", (0, 0.5f), (0.8f, 0.4f), (1, 0));
            fx.Particles("fx_sparkle")
                .At(0, Chest)
                .Burst(5)
                .Burst(4, 0.3f)
                .Around(42)
                .Size(13, 24)
                .Life(0.4f, 0.7f)
                .Tint("FFFFFF", "F2C8FF")
                .Grow((0, 0.2f), (0.4f, 1), (1, 0));
        },
        ["SpellEffects/Golems/Golems_Start"] = fx =>
        {
            fx.Covers(125);
            fx.Lying("fx_crack", 260).For(1.5f).Size((0, 0.2f), (0.3f, 1), (1, 1)).Tint("FFFFFF", (0, 0.7f), (0.7f, 0.5f), (1, 0)).Fits();
            fx.Lying("fx_circle", 250)
                .For(1.2f)
                .Turn(0, 80)
                .Size((0, 0.3f), (0.25f, 1), (1, 1))
                .Tint("E0A24A", (0, 1), (0.7f, 0.9f), (1, 0))
                .Fits();
            fx.Particles("fx_pebble")
                .At(0, 4)
                .Stream(30, 0.8f)
                .Up(90, 16)
                .Speed(160, 320)
                .Fall(640)
                .Size(12, 28)
                .Life(0.5f, 0.8f)
                .Tint("D8C6A8", "9A8E86")
                .Turned(0, 360, -260, 260)
                .Fits();
            fx.Particles("fx_puff")
                .At(0, 4)
                .Stream(18, 0.9f)
                .Around(90)
                .Speed(6, 30)
                .Fall(-30)
                .Size(26, 50)
                .Life(0.5f, 0.9f)
                .Tint("F2E2C2", "D8C6A8")
                .Grow((0, 0.4f), (0.3f, 1), (1, 0.1f))
                .Fits();
            fx.Shake(Shock.Magnitude.Slight, 0.2f);
        },
        ["SpellEffects/ChainLightning/ChainLightning_Chain"] = fx =>
        {
            // It runs from one to the next behind them.
            fx.Stretched("shape_bolt", 78, "7FD8FF", 0.09f, 0.3f, Depth.Ground);
            fx.Stretched("shape_bolt", 36, "FFFFFF", 0.07f, 0.3f, Depth.Ground);
        },
        ["SpellEffects/ChainLightning/ChainLightning_Character"] = fx =>
        {
            fx.Flash("6FE8FF", 76, Chest, 0.28f);
            fx.Particles("fx_lightning")
                .At(0, Chest)
                .Burst(3)
                .Burst(3, 0.1f)
                .Around(14)
                .Wide(60, 20)
                .Life(0.1f, 0.2f)
                .Tint("FFFFFF", "9FECFF")
                .Turned(0, 360)
                .In(Depth.Behind);
            fx.Particles("fx_spark")
                .At(0, Chest)
                .Burst(8)
                .Around(8)
                .Speed(130, 230)
                .Drag(3)
                .Size(10, 18)
                .Life(0.25f, 0.45f)
                .Tint("E9FCFF", "6FE8FF");
        },
        ["SpellEffects/Boomerang/Boomerang_Flight"] = fx =>
        {
            fx.Endless();
            fx.Sprite("fx_glow", 104).Every(1).Tint("7FD8FF", 0.7f).In(Depth.Air);
            fx.Sprite("icon_boomerang", 62, new Vec2(0.5f, 0.5f)).Every(0.32f).Turn(0, 360).In(Depth.Air);
            fx.Particles("fx_spark")
                .Stream(24)
                .Around(16)
                .Speed(4, 20)
                .Size(9, 17)
                .Life(0.25f, 0.5f)
                .Tint("FFFFFF", "8FE9FF")
                .LeftBehind()
                .In(Depth.Air);
        },
        // Built pointing up; the path turns it.
        ["SpellEffects/FrostArrow/FrostArrow_Flight"] = fx =>
        {
            fx.Endless();
            fx.Sprite("fx_glow", 110).Every(0.3f).Size((0, 0.9f), (0.5f, 1.1f), (1, 0.9f)).Tint("8FD8FF", 0.8f).In(Depth.Air);
            fx.Sprite("fx_trail", 130, new Vec2(0.95f, 0.5f)).Every(1).Turn(-90, -90).Tint("D4F4FF", 0.85f).In(Depth.Air);
            fx.Sprite("projectile_ice", 84, new Vec2(0.5f, 0.5f)).Every(1).Turn(-90, -90).In(Depth.Air);
            fx.Particles("fx_snow")
                .Stream(34)
                .Around(10)
                .Speed(4, 30)
                .Size(13, 24)
                .Life(0.35f, 0.6f)
                .Turned(0, 360, -160, 160)
                .Grow((0, 1), (1, 0.2f))
                .LeftBehind()
                .In(Depth.Air);
        },
    };
}
