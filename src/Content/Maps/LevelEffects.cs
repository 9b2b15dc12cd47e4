/*
 * Builds the particle effects of maps, such as fires, rain and fireflies, each under a name. A
 * table ties every name to a builder. Register turns each entry into a template whose callback
 * puts an endless RootVfx on the root and then lets the builder hang emitters beneath it. Builders
 * get their emitters from AddParticles, directly or through AddGlow, AddEmbers or another builder,
 * and then set shape, motion, size and colour. Glowing effects share one material, made on first
 * use.
 */
using Effects;

namespace Brightoak.Content.Maps;

/// <summary>What moves and glows on maps. Sizes are in level units, 100 a tile.</summary>
public static class LevelEffects
{
    /// <summary>
    /// A key becomes part of the template's path, and its prefix also decides IsOnGround, so
    /// renaming an entry can change both. The candle's lambda reads s_warmth only when it runs, by
    /// which time that field, initialised further down, has its value.
    /// </summary>
    private static readonly Dictionary<string, Action<SceneObject>> s_builders = new()
    {
        ["torch_fire"] = BuildTorchFire,
        ["camp_fire"] = BuildCampFire,
        ["water_glints"] = BuildWaterGlints,
        ["lava_sparks"] = BuildLavaSparks,
        ["falling_leaves"] = BuildFallingLeaves,
        ["fireflies"] = BuildFireflies,
        ["drifting_seeds"] = BuildDriftingSeeds,
        ["ghost_fire"] = BuildGhostFire,
        ["candle_light"] = static root => AddGlow(root, new Vec2(0, 24), 130, s_warmth),
        ["snowfall"] = BuildSnowfall,
        ["rising_souls"] = BuildRisingSouls,
        ["rain"] = BuildRain,
        ["water_rings"] = BuildWaterRings,
        ["falling_petals"] = BuildFallingPetals,
        ["lamp_light"] = static root => AddGlow(root, new Vec2(0, 88), 300, new Color(1, 0.72f, 0.3f, 0.3f)),
    };

    /// <summary>
    /// The alpha is that of a single particle. AddGlow keeps several on top of each other, and
    /// their light adds up, so it has to be low.
    /// </summary>
    private static readonly Color s_warmth = new(1, 0.6f, 0.2f, 0.16f);

    /// <summary>
    /// Null until Light is first read. Effects share this one instance, so a property set on it
    /// later would change all of them.
    /// </summary>
    private static Material? s_light;

    public static IReadOnlyCollection<string> Names => s_builders.Keys;

    /// <summary>Uses additive blending.</summary>
    private static Material Light
    {
        get
        {
            if (s_light is not null)
                return s_light;
            s_light = new Material("Map/DecalShader");
            s_light.Set("_DstBlend", 1);
            return s_light;
        }
    }

    /// <summary>Whether bridges and everything that stands cover the effect.</summary>
    public static bool IsOnGround(string name) => name.StartsWith("water_");

    public static void Register()
    {
        foreach (var (name, build) in s_builders)
        {
            // The path comes from the key: torch_fire becomes Levels/Effects/torch_fire.template.
            // Nothing is built here; the builder runs when the callback is called.
            Templates.Add(
                $"Levels/Effects/{name}.template",
                root =>
                {
                    // Added here for all effects, so builders add only children to the root.
                    root.Add<RootVfx>().Playback = RootVfx.PlaybackType.Endless;
                    build(root);
                }
            );
        }
    }

    private static void BuildTorchFire(SceneObject root)
    {
        AddGlow(root, TorchTip, 170, s_warmth);
        AddEmbers(root, TorchTip + new Vec2(0, 8));
    }

    private static void BuildCampFire(SceneObject root)
    {
        AddGlow(root, new Vec2(0, 20), 250, s_warmth);
        var flames = AddParticles(root, "Flames", "fx_flame", new Vec2(0, 14));
        flames.Shape = EmitterShape.Cone;
        flames.ShapeRadius = 11;
        flames.ShapeAngle = 6;
        flames.StartSpeed = new Spread(40, 85);
        flames.RateOverTime = 22;
        flames.Lifetime = new Spread(0.4f, 0.75f);
        flames.StartSizeX = flames.StartSizeY = new Spread(30, 54);
        flames.StartColor = Color.FromHex("FF6A2A");
        flames.OtherStartColor = Color.FromHex("FFD04A");
        // A flame starts at half its size, is full after a quarter of its life and then shrinks to
        // a tenth, so the fire tapers towards its top.
        flames.SizeOverLife = Curve.Lines((0, 0.5f), (0.25f, 1), (1, 0.1f));
        AddEmbers(root, new Vec2(0, 40));
    }

    private static void BuildGhostFire(SceneObject root)
    {
        AddGlow(root, TorchTip, 210, new Color(0.3f, 1, 0.9f, 0.18f));
        // AddEmbers sets two fire colours, so both are replaced here; changing one would leave the
        // other among the ghostly ones.
        var embers = AddEmbers(root, TorchTip + new Vec2(0, 8));
        embers.StartColor = Color.FromHex("B8FFF0");
        embers.OtherStartColor = Color.FromHex("4AE0D8");
    }

    /// <summary>
    /// A steady light from still particles in one spot. At 4 a second and 0.9 seconds of life,
    /// three or four overlap while they fade in and out, so the light wavers but does not blink.
    /// Sizes vary by a tenth: 170 gives 153 to 187.
    /// </summary>
    private static void AddGlow(SceneObject root, Vec2 place, float size, Color color)
    {
        var glow = AddParticles(root, "Glow", "fx_glow_soft", place);
        glow.Shape = EmitterShape.Point;
        glow.StartSpeed = 0;
        glow.RateOverTime = 4;
        glow.Lifetime = 0.9f;
        glow.StartSizeX = glow.StartSizeY = new Spread(size * 0.9f, size * 1.1f);
        glow.StartColor = color;
        glow.ColorOverLife = FadeInAndOut;
        glow.Object.Get<ParticleDrawer>()!.Material = Light;
    }

    /// <summary>
    /// Returns the emitter so that a caller can recolour it.
    /// </summary>
    private static ParticleEmitter AddEmbers(SceneObject root, Vec2 place)
    {
        var embers = AddParticles(root, "Embers", "fx_glow_hard", place);
        embers.Shape = EmitterShape.Cone;
        embers.ShapeRadius = 7;
        embers.ShapeAngle = 18;
        embers.StartSpeed = new Spread(35, 75);
        embers.RateOverTime = 5;
        embers.Lifetime = new Spread(0.6f, 1.3f);
        embers.StartSizeX = embers.StartSizeY = 7;
        embers.StartColor = Color.FromHex("FFE98A");
        embers.OtherStartColor = Color.FromHex("FF8A3A");
        embers.SizeOverLife = Curve.Lines((0, 1), (1, 0));
        return embers;
    }

    private static void BuildWaterGlints(SceneObject root)
    {
        var glints = AddParticles(root, "Glints", "fx_spark", Vec2.Zero);
        glints.Shape = EmitterShape.Circle;
        glints.ShapeRadius = 100;
        glints.StartSpeed = 0;
        glints.RateOverTime = 6;
        glints.Lifetime = new Spread(0.7f, 1.2f);
        glints.StartSizeX = glints.StartSizeY = new Spread(16, 30);
        // Size begins and ends at zero, which hides the moment a glint appears or goes without any
        // fade of colour.
        glints.SizeOverLife = Curve.Lines((0, 0), (0.5f, 1), (1, 0));
        glints.StartColor = new Color(1, 1, 1, 0.85f);
        glints.Object.Get<ParticleDrawer>()!.SortingLayer = "Default";
    }

    /// <summary>Sparks and slow glows over a river of lava that crosses the map.</summary>
    private static void BuildLavaSparks(SceneObject root)
    {
        var sparks = AddParticles(root, "Sparks", "fx_glow_hard", Vec2.Zero);
        sparks.Shape = EmitterShape.Cone;
        sparks.ShapeRadius = 550;
        sparks.ShapeAngle = 14;
        sparks.StartSpeed = new Spread(30, 90);
        sparks.RateOverTime = 7;
        sparks.Lifetime = new Spread(1, 2.2f);
        sparks.StartSizeX = sparks.StartSizeY = new Spread(6, 13);
        sparks.StartColor = Color.FromHex("FFE07A");
        sparks.OtherStartColor = Color.FromHex("FF7A2A");
        sparks.ColorOverLife = FadeInAndOut;
        var glows = AddParticles(root, "Glows", "fx_glow_soft", Vec2.Zero);
        // Without speed the glows stay where they appear, so the cone only spreads them, over the
        // same 1100 units, or eleven tiles, as the sparks.
        glows.Shape = EmitterShape.Cone;
        glows.ShapeRadius = 550;
        glows.StartSpeed = 0;
        glows.RateOverTime = 3;
        glows.Lifetime = new Spread(2, 3);
        glows.StartSizeX = glows.StartSizeY = new Spread(110, 190);
        glows.StartColor = new Color(1, 0.75f, 0.25f, 0.4f);
        glows.ColorOverLife = FadeInAndOut;
        var drawer = glows.Object.Get<ParticleDrawer>()!;
        drawer.SortingLayer = "Default";
        // Both drawers get the shared material, but only the glows move to another layer; the
        // sparks stay on the one that AddParticles chose.
        drawer.Material = sparks.Object.Get<ParticleDrawer>()!.Material = Light;
    }

    private static void BuildFallingLeaves(SceneObject root)
    {
        var leaves = AddParticles(root, "Leaves", "fx_leaf", Vec2.Zero);
        leaves.Shape = EmitterShape.Cone;
        leaves.ShapeRadius = 400;
        leaves.ShapeAngle = 10;
        leaves.StartSpeed = 0;
        // Leaves start at rest, so it is gravity that sets them falling, while drag holds back
        // their speed.
        leaves.Gravity = 60;
        leaves.Drag = 1.1f;
        leaves.RateOverTime = 0.8f;
        leaves.Lifetime = new Spread(5, 8);
        leaves.StartSizeX = leaves.StartSizeY = new Spread(15, 24);
        leaves.StartRotation = new Spread(0, 360);
        leaves.Spin = new Spread(-90, 90);
        leaves.StartColor = Color.FromHex("C3D64E");
        leaves.OtherStartColor = Color.FromHex("F2B93C");
        leaves.ColorOverLife = FadeInAndOut;
    }

    /// <summary>
    /// Fireflies are built from this, so a change to area, speed, rate or lifetime shows in them
    /// too; size and colours are replaced there.
    /// </summary>
    private static void BuildDriftingSeeds(SceneObject root)
    {
        var seeds = AddParticles(root, "Seeds", "fx_glow_hard", Vec2.Zero);
        seeds.Shape = EmitterShape.Circle;
        seeds.ShapeRadius = 500;
        seeds.StartSpeed = new Spread(8, 26);
        seeds.RateOverTime = 3;
        seeds.Lifetime = new Spread(4, 7);
        seeds.StartSizeX = seeds.StartSizeY = new Spread(5, 9);
        seeds.StartColor = new Color(1, 1, 0.85f, 0.9f);
        seeds.OtherStartColor = new Color(1, 1, 1, 0.5f);
        seeds.ColorOverLife = FadeInAndOut;
    }

    private static void BuildFireflies(SceneObject root)
    {
        BuildDriftingSeeds(root);
        // Picks up the emitter that the call above has just added. This relies on that builder
        // adding exactly one; with a second, only the first found would be changed.
        var flies = root.GetInChildren<ParticleEmitter>(true)!;
        flies.StartSizeX = flies.StartSizeY = new Spread(8, 15);
        flies.StartColor = Color.FromHex("D8FF7A");
        flies.OtherStartColor = Color.FromHex("7AF0FF");
        flies.Object.Get<ParticleDrawer>()!.Material = Light;
    }

    private static void BuildSnowfall(SceneObject root)
    {
        var flakes = AddParticles(root, "Flakes", "fx_glow_hard", new Vec2(0, 450));
        flakes.Shape = EmitterShape.Cone;
        flakes.ShapeRadius = 520;
        flakes.ShapeAngle = 14;
        // The range runs through zero, so some flakes set off along the cone and others against it
        // before gravity takes over.
        flakes.StartSpeed = new Spread(-12, 12);
        flakes.Gravity = 90;
        flakes.Drag = 1.2f;
        flakes.RateOverTime = 9;
        flakes.Lifetime = new Spread(7, 11);
        flakes.StartSizeX = flakes.StartSizeY = new Spread(5, 12);
        flakes.StartColor = new Color(1, 1, 1, 0.95f);
        flakes.OtherStartColor = new Color(0.86f, 0.94f, 1, 0.6f);
        flakes.ColorOverLife = FadeInAndOut;
    }

    private static void BuildRain(SceneObject root)
    {
        var drops = AddParticles(root, "Drops", "fx_glow_hard", new Vec2(0, 500));
        // Turning the emitter slants the whole rain, and a cone angle of 0 keeps the drops
        // parallel.
        drops.Object.Transform.LocalRotation = Rotation.FromDegrees(-8);
        drops.Shape = EmitterShape.Cone;
        drops.ShapeRadius = 620;
        drops.ShapeAngle = 0;
        // Negative speeds send drops against the cone's direction, which is down. They cover
        // between 1250 * 0.45, about 560 units, and 1500 * 0.75, or 1125, so even the shortest
        // fall gets past the effect's place, 500 below the start.
        drops.StartSpeed = new Spread(-1500, -1250);
        drops.RateOverTime = 110;
        drops.Lifetime = new Spread(0.45f, 0.75f);
        drops.StartSizeX = 4;
        drops.StartSizeY = new Spread(46, 84);
        drops.StartColor = new Color(0.88f, 0.94f, 1, 0.7f);
        drops.OtherStartColor = new Color(0.8f, 0.9f, 1, 0.35f);
    }

    /// <summary>Where drops hit the ground.</summary>
    private static void BuildWaterRings(SceneObject root)
    {
        var rings = AddParticles(root, "Rings", "fx_ring", Vec2.Zero);
        rings.Shape = EmitterShape.Circle;
        rings.ShapeRadius = 560;
        rings.StartSpeed = 0;
        rings.RateOverTime = 26;
        rings.Lifetime = new Spread(0.35f, 0.6f);
        rings.StartSizeX = new Spread(22, 36);
        rings.StartSizeY = new Spread(12, 19);
        rings.SizeOverLife = Curve.Lines((0, 0.2f), (1, 1));
        rings.StartColor = new Color(0.9f, 0.96f, 1, 0.6f);
        // Opaque from the start, unlike FadeInAndOut: a ring shows at once and fades while it
        // grows to five times its first size.
        rings.ColorOverLife = new((0, Color.White), (1, Color.White.WithAlpha(0)));
        rings.Object.Get<ParticleDrawer>()!.SortingLayer = "Default";
    }

    private static void BuildFallingPetals(SceneObject root)
    {
        BuildFallingLeaves(root);
        var petals = root.GetInChildren<ParticleEmitter>(true)!;
        // With the leaves' lifetime of 6.5 seconds on average, this keeps about twenty petals in
        // the air, where 0.8 a second keeps five leaves.
        petals.RateOverTime = 3;
        petals.StartSizeX = petals.StartSizeY = new Spread(9, 16);
        petals.StartColor = Color.FromHex("FFD6E4");
        petals.OtherStartColor = Color.FromHex("F58FB4");
    }

    private static void BuildRisingSouls(SceneObject root)
    {
        var souls = AddParticles(root, "Souls", "fx_glow_hard", Vec2.Zero);
        souls.Shape = EmitterShape.Circle;
        souls.ShapeRadius = 480;
        souls.StartSpeed = new Spread(2, 10);
        // Negative gravity pulls upwards, so this is what makes the souls rise.
        souls.Gravity = -26;
        souls.Drag = 0.8f;
        souls.RateOverTime = 2.6f;
        souls.Lifetime = new Spread(4, 7);
        souls.StartSizeX = new Spread(7, 12);
        souls.StartSizeY = new Spread(16, 30);
        souls.StartColor = Color.FromHex("8CFF9A");
        souls.OtherStartColor = Color.FromHex("C08CFF");
        souls.ColorOverLife = FadeInAndOut;
        souls.Object.Get<ParticleDrawer>()!.Material = Light;
    }

    /// <summary>Where a torch burns, from its foot.</summary>
    private static Vec2 TorchTip => new(0, 66);

    /// <summary>
    /// Times are fractions of a particle's life: a glow of 0.9 seconds fades in during the first
    /// 0.225 and out during the last. Each read makes a new gradient, so emitters do not share one.
    /// </summary>
    private static Gradient FadeInAndOut =>
        new((0, Color.White.WithAlpha(0)), (0.25f, Color.White), (0.75f, Color.White), (1, Color.White.WithAlpha(0)));

    /// <summary>
    /// Makes a child of the root with an emitter, a drawer and a ParticleSystemVfx. Builders count
    /// on the drawer being there when they fetch it to change its layer or material. The sprite is
    /// named without its folder and must exist below Art.
    /// </summary>
    private static ParticleEmitter AddParticles(SceneObject root, string name, string spriteName, Vec2 place)
    {
        var part = New(name, root.Transform);
        part.Transform.LocalPosition = place;
        var emitter = part.Add<ParticleEmitter>();
        emitter.PlaysWhenActive = false;
        emitter.Sprites.Add(Assets.BuiltIn<Sprite>("Art/" + spriteName)!);
        part.Add<ParticleDrawer>().SortingLayer = "Characters";
        part.Add<ParticleSystemVfx>();
        return emitter;
    }
}
