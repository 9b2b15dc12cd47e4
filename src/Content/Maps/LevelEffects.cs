using Effects;

namespace Brightoak.Content.Maps;

/// <summary>What moves and glows on maps. Sizes are in level units, 100 a tile.</summary>
public static class LevelEffects
{
    private static readonly Dictionary<string, Action<SceneObject>> s_builders = new()
    {
        ["torch_fire"] = BuildTorchFire,
        ["camp_fire"] = BuildCampFire,
        ["water_glints"] = BuildWaterGlints,
        ["falling_leaves"] = BuildFallingLeaves,
        ["drifting_seeds"] = BuildDriftingSeeds,
    };

    private static Material? s_light;

    public static IReadOnlyCollection<string> Names => s_builders.Keys;

    /// <summary>Mixes with light instead of covering it.</summary>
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
            Templates.Add(
                $"Levels/Effects/{name}.template",
                root =>
                {
                    root.Add<RootVfx>().Playback = RootVfx.PlaybackType.Endless;
                    build(root);
                }
            );
        }
    }

    private static void BuildTorchFire(SceneObject root)
    {
        AddGlow(root, TorchTip, 170);
        AddEmbers(root, TorchTip + new Vec2(0, 8));
    }

    private static void BuildCampFire(SceneObject root)
    {
        AddGlow(root, new Vec2(0, 20), 250);
        var flames = AddParticles(root, "Flames", "fx_flame", new Vec2(0, 14));
        (flames.Shape, flames.ShapeRadius, flames.ShapeAngle) = (EmitterShape.Cone, 11, 6);
        (flames.StartSpeed, flames.RateOverTime, flames.Lifetime) = (new Spread(40, 85), 22, new Spread(0.4f, 0.75f));
        flames.StartSizeX = flames.StartSizeY = new Spread(30, 54);
        (flames.StartColor, flames.OtherStartColor) = (Color.FromHex("FF6A2A"), Color.FromHex("FFD04A"));
        flames.SizeOverLife = Curve.Lines((0, 0.5f), (0.25f, 1), (1, 0.1f));
        AddEmbers(root, new Vec2(0, 40));
    }

    private static void AddGlow(SceneObject root, Vec2 place, float size)
    {
        var glow = AddParticles(root, "Glow", "fx_glow_soft", place);
        (glow.Shape, glow.StartSpeed, glow.RateOverTime, glow.Lifetime) = (EmitterShape.Point, 0, 4, 0.9f);
        glow.StartSizeX = glow.StartSizeY = new Spread(size * 0.9f, size * 1.1f);
        glow.StartColor = new Color(1, 0.6f, 0.2f, 0.16f);
        glow.ColorOverLife = FadeInAndOut;
        glow.Object.Get<ParticleDrawer>()!.Material = Light;
    }

    private static void AddEmbers(SceneObject root, Vec2 place)
    {
        var embers = AddParticles(root, "Embers", "fx_glow_hard", place);
        (embers.Shape, embers.ShapeRadius, embers.ShapeAngle) = (EmitterShape.Cone, 7, 18);
        (embers.StartSpeed, embers.RateOverTime, embers.Lifetime) = (new Spread(35, 75), 5, new Spread(0.6f, 1.3f));
        embers.StartSizeX = embers.StartSizeY = 7;
        (embers.StartColor, embers.OtherStartColor) = (Color.FromHex("FFE98A"), Color.FromHex("FF8A3A"));
        embers.SizeOverLife = Curve.Lines((0, 1), (1, 0));
    }

    private static void BuildWaterGlints(SceneObject root)
    {
        var glints = AddParticles(root, "Glints", "fx_spark", Vec2.Zero);
        (glints.Shape, glints.ShapeRadius, glints.StartSpeed) = (EmitterShape.Circle, 100, 0);
        (glints.RateOverTime, glints.Lifetime) = (6, new Spread(0.7f, 1.2f));
        glints.StartSizeX = glints.StartSizeY = new Spread(16, 30);
        glints.SizeOverLife = Curve.Lines((0, 0), (0.5f, 1), (1, 0));
        glints.StartColor = new Color(1, 1, 1, 0.85f);
        glints.Object.Get<ParticleDrawer>()!.SortingLayer = "Default";
    }

    private static void BuildFallingLeaves(SceneObject root)
    {
        var leaves = AddParticles(root, "Leaves", "fx_leaf", Vec2.Zero);
        (leaves.Shape, leaves.ShapeRadius, leaves.ShapeAngle) = (EmitterShape.Cone, 400, 10);
        (leaves.StartSpeed, leaves.Gravity, leaves.Drag) = (0, 60, 1.1f);
        (leaves.RateOverTime, leaves.Lifetime) = (0.8f, new Spread(5, 8));
        leaves.StartSizeX = leaves.StartSizeY = new Spread(15, 24);
        (leaves.StartRotation, leaves.Spin) = (new Spread(0, 360), new Spread(-90, 90));
        (leaves.StartColor, leaves.OtherStartColor) = (Color.FromHex("C3D64E"), Color.FromHex("F2B93C"));
        leaves.ColorOverLife = FadeInAndOut;
    }

    private static void BuildDriftingSeeds(SceneObject root)
    {
        var seeds = AddParticles(root, "Seeds", "fx_glow_hard", Vec2.Zero);
        (seeds.Shape, seeds.ShapeRadius, seeds.StartSpeed) = (EmitterShape.Circle, 500, new Spread(8, 26));
        (seeds.RateOverTime, seeds.Lifetime) = (3, new Spread(4, 7));
        seeds.StartSizeX = seeds.StartSizeY = new Spread(5, 9);
        (seeds.StartColor, seeds.OtherStartColor) = (new Color(1, 1, 0.85f, 0.9f), new Color(1, 1, 1, 0.5f));
        seeds.ColorOverLife = FadeInAndOut;
    }

    /// <summary>Where a torch burns, from its foot.</summary>
    private static Vec2 TorchTip => new(0, 66);

    private static Gradient FadeInAndOut =>
        new((0, Color.White.WithAlpha(0)), (0.25f, Color.White), (0.75f, Color.White), (1, Color.White.WithAlpha(0)));

    private static ParticleEmitter AddParticles(SceneObject root, string name, string picture, Vec2 place)
    {
        var part = New(name, root.Transform);
        part.Transform.LocalPosition = place;
        var emitter = part.Add<ParticleEmitter>();
        emitter.PlaysWhenActive = false;
        emitter.Sprites.Add(Assets.BuiltIn<Sprite>("Art/" + picture)!);
        part.Add<ParticleDrawer>().SortingLayer = "Characters";
        part.Add<ParticleSystemVfx>();
        return emitter;
    }
}
