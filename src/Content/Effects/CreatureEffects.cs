/*
 * Maps effect names to recipes that, when called with an EffectBuilder, add sprites and particles
 * to that builder's scene object. Recipes for a blow call Threat first, which makes the effect
 * timed and draws the warning, and then add bursts timed around the moment the blow is due. That
 * moment is written out again in each burst, so both numbers must change together. Recipes for
 * lasting effects call Endless instead; it sets the same playback mode as Threat does, so the
 * later call would win.
 */
namespace Brightoak.Content;

/// <summary>
/// What the restless, the psions and the scaled do. Their circles show where a blow will land for as long as it takes to come, and then
/// burst; they are drawn for a radius of 125 and scaled to fit.
/// </summary>
internal static class CreatureEffects
{
    /// <summary>
    /// Threat hands this to Covers, but widths such as the ring's 250 are written out as twice this
    /// number and do not follow when it changes.
    /// </summary>
    private const float Radius = 125;

    /// <summary>
    /// A key written twice would not fail here: the later recipe would silently replace the earlier
    /// one.
    /// </summary>
    public static readonly Dictionary<string, Action<EffectBuilder>> All = new()
    {
        ["CharacterEffects/GraveGas"] = fx =>
        {
            Threat(fx, "9ADB4A", 0.45f);
            Cloud(fx, "7FB53A", "C8E07A", 0.45f);
        },
        ["CharacterEffects/GraveCurse"] = fx =>
        {
            // The blow is due at 0.9 s, so one skull comes just before it, at 0.85 s, and four
            // more just after, at 0.95 s.
            Threat(fx, "7AF08A", 0.9f);
            fx.Particles("icon_skull")
                .Burst(1, 0.85f)
                .Burst(4, 0.95f)
                .Around(70)
                .Speed(0, 4)
                .Fall(-150)
                .Size(30, 42)
                .Life(0.7f, 1)
                .Tint("B8FFB0", "FFFFFF")
                .Grow((0, 0.3f), (0.25f, 1), (1, 0.6f))
                .Fade((0, 1), (0.6f, 0.9f), (1, 0))
                .Fits();
            Cloud(fx, "3F8A6A", "7AF0A8", 0.9f);
        },
        ["CharacterEffects/MindStorm"] = fx =>
        {
            Threat(fx, "FF6AD0", 1);
            // Three separate emitters of six shards start at 0.75, 0.85 and 0.95 s, so that the
            // shards are already on their way when the warning runs out at 1 s.
            for (var i = 0; i < 3; i++)
                fx.Particles("fx_shard")
                    .At(0, 150)
                    .Burst(6, 0.75f + i * 0.1f)
                    .Around(105)
                    .Speed(0, 8)
                    .Fall(1400)
                    .Size(30, 46)
                    .Life(0.4f, 0.46f)
                    .Tint("FF9AE8", "D98CFF")
                    .Fits();
            fx.Particles("fx_sparkle")
                .At(0, 10)
                .Burst(16, 1)
                .Around(100)
                .Speed(60, 140)
                .Drag(3)
                .Size(16, 30)
                .Life(0.3f, 0.6f)
                .Tint("FFFFFF", "FF9AE8")
                .Grow((0, 0.4f), (0.3f, 1), (1, 0))
                .Fits();
        },
        ["CharacterEffects/GravityWell"] = fx =>
        {
            Threat(fx, "5AB4FF", 0.9f);
            // Key times are fractions of the 1.5 s, so 0.6 is 0.9 s, when the blow is due: until
            // then the swirl hardly shrinks, and afterwards it collapses to 0.15 of its width. A
            // new length needs new keys.
            fx.Lying("shape_swirl", 250)
                .For(1.5f)
                .Turn(0, 900)
                .Size((0, 1), (0.6f, 0.9f), (1, 0.15f))
                .Tint("FFC46A", (0, 0), (0.3f, 0.9f), (0.8f, 1), (1, 0))
                .Fits();
            // Negative speeds turn the outward motion round, so the sparks run from the circle
            // towards its middle.
            fx.Particles("fx_spark")
                .Stream(60, 1.2f)
                .Around(125)
                .Speed(-190, -120)
                .Size(14, 24)
                .Life(0.5f, 0.7f)
                .Tint("FFE0A0", "8FD0FF")
                .Grow((0, 0.2f), (0.3f, 1), (1, 0.3f))
                .Fits();
        },
        ["CharacterEffects/Repulse"] = fx =>
        {
            Threat(fx, "FFC04A", 0.6f);
            // Puffs start close to the middle and fly outwards at the moment the warning ends, 0.6
            // s.
            fx.Particles("fx_puff")
                .At(0, 8)
                .Burst(22, 0.6f)
                .Around(20)
                .Speed(330, 460)
                .Drag(3)
                .Size(26, 46)
                .Life(0.35f, 0.6f)
                .Tint("FFF3D2", "FFD88A")
                .Grow((0, 0.4f), (0.25f, 1), (1, 0.1f))
                .Fits();
        },
        ["CharacterEffects/SoulFlame"] = fx =>
        {
            fx.Endless();
            // The size is 0.9 at both ends of the cycle, so the glow repeats without a jump.
            fx.Sprite("fx_glow", 84).Every(0.6f).Size((0, 0.9f), (0.5f, 1.1f), (1, 0.9f)).Tint("A8FF6A", 0.85f).In(Depth.Air);
            fx.Particles("fx_flame")
                .Stream(24)
                .Around(8)
                .Speed(4, 20)
                .Fall(-60)
                .Size(20, 36)
                .Life(0.3f, 0.55f)
                .Tint("C8FF7A", "5FD0A0")
                .Grow((0, 0.6f), (0.25f, 1), (1, 0.1f))
                .LeftBehind()
                .In(Depth.Air);
        },
        ["CharacterEffects/SoulBeam"] = fx =>
        {
            fx.Endless();
            // The first Stretched call makes the quad that the game aims, and the second hangs its
            // layer on that quad. Both layers therefore turn and stretch together, a narrow pale
            // core with a wider green one.
            fx.Stretched("shape_beam", 58, "4FD07A");
            fx.Stretched("shape_beam", 24, "E8FFC0");
            fx.Sprite("fx_glow", 84).Every(0.2f).Size((0, 0.85f), (0.5f, 1.1f), (1, 0.85f)).Tint("9CFF7A", 1).In(Depth.Air);
        },
        ["CharacterEffects/GraveMist"] = fx =>
        {
            fx.Endless();
            // Behind the character, and never above half opacity, so that the mist does not hide
            // whoever stands in it.
            fx.Particles("fx_smoke")
                .At(0, 12)
                .Stream(11)
                .Around(24)
                .Speed(4, 16)
                .Fall(-12)
                .Size(30, 50)
                .Life(0.5f, 0.9f)
                .Tint("8FE0C8", "5FA8A0")
                .Fade((0, 0), (0.3f, 0.5f), (1, 0))
                .LeftBehind()
                .In(Depth.Behind);
        },
        ["CharacterEffects/ChargeOrb"] = fx =>
        {
            fx.Endless();
            fx.Sprite("fx_glow", 84).Every(0.4f).Size((0, 0.9f), (0.5f, 1.1f), (1, 0.9f)).Tint("FF7AE0", 0.95f).In(Depth.Air);
            fx.Sprite("fx_glow_hard", 30).Every(1).Tint("FFF0FC", 1).In(Depth.Air);
            fx.Particles("fx_sparkle")
                .Stream(16)
                .Around(8)
                .Speed(4, 20)
                .Size(10, 20)
                .Life(0.3f, 0.55f)
                .Tint("FFB0F0", "C88CFF")
                .Grow((0, 0.3f), (0.3f, 1), (1, 0))
                .LeftBehind()
                .In(Depth.Air);
        },
    };

    /// <summary>A ring with a disc that fills it until the blow comes.</summary>
    private static void Threat(EffectBuilder fx, string hex, float seconds)
    {
        // The circle outlasts the blow by 0.5 s in which it bursts, and due is the blow's place in
        // that life as a fraction. For 0.45 s, whole is 0.95 and due about 0.47; for 1 s they are
        // 1.5 and about 0.67. Due must stay above the 0.12 of the opening keys, or the keys would
        // be out of order.
        var whole = seconds + 0.5f;
        var due = seconds / whole;
        // The root lives 0.4 s longer than the circles, which leaves time for particles that start
        // with the blow.
        fx.Covers(Radius).For(whole + 0.4f);
        fx.Lying("fx_circle", 250)
            .For(whole)
            .Turn(0, 40)
            .Size((0, 0.7f), (0.12f, 1), (due, 1), (1, 1.08f))
            .Tint(hex, (0, 0.3f), (0.12f, 0.9f), (due, 1), (1, 0))
            .Fits();
        // Growing from a tenth to full width exactly at due makes the disc a clock for the blow.
        // After that it swells a little and fades out together with the ring.
        fx.Lying("fx_glow_soft", 270).For(whole).Size((0, 0.1f), (due, 1), (1, 1.1f)).Tint(hex, (0, 0.5f), (due, 0.85f), (1, 0)).Fits();
    }

    private static void Cloud(EffectBuilder fx, string dark, string pale, float at)
    {
        // The second, smaller burst follows 0.12 s later and thickens the smoke: with at = 0.9
        // they come at 0.9 and 1.02 s. Ground depth keeps this large smoke under all characters,
        // so that they stay visible.
        fx.Particles("fx_smoke")
            .At(0, 20)
            .Burst(14, at)
            .Burst(8, at + 0.12f)
            .Around(80)
            .Speed(20, 60)
            .Drag(2)
            .Fall(-40)
            .Size(50, 90)
            .Life(0.6f, 1.1f)
            .Tint(dark, pale)
            .Fade((0, 0.2f), (0.2f, 0.8f), (1, 0))
            .Fits()
            .In(Depth.Ground);
        fx.Particles("fx_bubble")
            .At(0, 10)
            .Burst(10, at)
            .Around(90)
            .Speed(2, 10)
            .Fall(-70)
            .Size(12, 24)
            .Life(0.5f, 0.9f)
            .Tint(pale)
            .Grow((0, 0.2f), (0.9f, 1), (1, 1.3f))
            .Fits();
    }
}
