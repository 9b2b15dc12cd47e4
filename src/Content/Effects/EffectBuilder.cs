using Effects;

namespace Brightoak.Content;

/// <summary>
/// Builds an effect. Lengths are world units: a hero is 96 high and stands at the effect's origin. Directional effects are built pointing
/// up the screen.
/// </summary>
internal sealed class EffectBuilder(SceneObject root, EffectArt art)
{
    /// <summary>How much circles on the ground are foreshortened.</summary>
    private const float Slant = 0.55f;

    private static readonly Material s_lettering = new Lettering(
        0.09f,
        Color.FromHex("2B1D3D"),
        new Vec2(0, -0.05f),
        Color.FromHex("2B1D3D")
    ).ToMaterial("Effect names");

    internal static readonly Material Light = MakeLight();

    private RootVfx? _root;
    private QuadVfx? _quad;
    private Transform _place = root.Transform;

    public RootVfx Root => _root ??= Become<RootVfx>();

    /// <summary>Chooses another type of root component. Call it before anything else.</summary>
    public T Become<T>()
        where T : RootVfx, new()
    {
        var made = root.Add<T>();
        // Fits a character of usual width.
        made.FunctionalRadius = 52;
        // Most art stands on the ground, and must not tip over with the direction of the blow that starts it.
        made.NoRotation = true;
        _root = made;
        return made;
    }

    /// <summary>The radius that the effect shows without being asked for a size.</summary>
    public EffectBuilder Covers(float radius)
    {
        Root.FunctionalRadius = radius;
        return this;
    }

    /// <summary>Rotates the art's up axis to the effect's direction.</summary>
    public EffectBuilder Directed()
    {
        Root.NoRotation = false;
        return this;
    }

    /// <summary>Plays until its owner ends it.</summary>
    public EffectBuilder Endless()
    {
        Root.Playback = RootVfx.PlaybackType.Endless;
        return this;
    }

    public EffectBuilder For(float seconds)
    {
        Root.Playback = RootVfx.PlaybackType.Timed;
        Root.Duration = seconds;
        return this;
    }

    /// <summary>Raises all parts that follow over the ground, whatever direction the effect gets.</summary>
    public EffectBuilder Lifted(float height)
    {
        var lift = New("Lift", root.Transform).Add<Lift>();
        lift.Height = height;
        _place = lift.Transform;
        return this;
    }

    public SpritePart Sprite(string name, float width, Vec2? pivot = null) => Sprite(_place, name, width, pivot);

    /// <summary>A sprite that lies on the ground, foreshortened like it.</summary>
    public SpritePart Lying(string name, float width, float height = 0)
    {
        var ground = New("Ground", _place);
        ground.Transform.LocalPosition = new Vec3(0, height, 0);
        ground.Transform.LocalScale = new Vec3(1, Slant, 1);
        return Sprite(ground.Transform, name, width, null).In(Depth.Ground);
    }

    public ParticlePart Particles(string name)
    {
        var on = New(name, _place);
        var emitter = on.Add<ParticleEmitter>();
        art.Show(name, null, emitter.Sprites.Add);
        return new ParticlePart(on, emitter, on.Add<ParticleDrawer>());
    }

    /// <summary>A drawn sequence of so many sprites.</summary>
    public FramesPart Frames(string name, int count, float width, string? only = null)
    {
        var on = New(name, _place);
        var part = new FramesPart(on, on.Add<SpriteDrawer>(), width);
        part.Vfx.Count = count;
        for (var i = 0; i < count; i++)
        {
            var index = i;
            art.Show(count == 1 ? only ?? name : $"{name}_{i}", null, sprite => part.Vfx.Put(index, sprite));
        }
        return part;
    }

    public void Shake(Shock.Magnitude magnitude, float delay = 0)
    {
        var shock = New("Shock", root.Transform).Add<HapticShockVfx>();
        shock.ShockMagnitude = magnitude;
        shock.Delay = delay;
    }

    /// <summary>A wave that runs over the ground.</summary>
    public void Wave(string hex, float width, float seconds = 0.45f) =>
        Lying("fx_ring", width).For(seconds).Size((0, 0.25f), (0.35f, 0.75f), (1, 1)).Tint(hex, (0, 1), (0.5f, 0.9f), (1, 0)).Fits();

    /// <summary>A sign under the feet that breathes.</summary>
    public void Sign(string spriteName, string hex, float width, float seconds = 1.2f, float alpha = 0.9f) =>
        Lying(spriteName, width)
            .Every(seconds)
            .Size((0, 0.94f), (0.5f, 1.04f), (1, 0.94f))
            .Tint(hex, (0, alpha), (0.5f, alpha * 0.7f), (1, alpha))
            .Fits();

    /// <summary>A ball of fire that bursts and leaves smoke.</summary>
    public void Explosion(float width)
    {
        Particles("fx_puff")
            .At(0, width * 0.2f)
            .Burst(9, 0.16f)
            .Burst(5, 0.24f)
            .Around(width * 0.26f)
            .Speed(25, 80)
            .Drag(2)
            .Fall(-90)
            .Size(width * 0.22f, width * 0.38f)
            .Life(0.5f, 0.95f)
            .Tint("5E5670", "8F88A0")
            .Turned(0, 360, -50, 50)
            .Grow((0, 0.4f), (0.2f, 1), (0.6f, 0.8f), (1, 0.1f))
            .Fits()
            .In(Depth.Behind);
        // Under all characters, so that one sees whom it strikes.
        Frames("fx_explosion", 5, width).At(0, 4).Speed(16).Fits().In(Depth.Ground);
    }

    /// <summary>A bright star that comes at once and goes. A large one stands behind the character, so that one sees who was hit.</summary>
    public void Flash(string hex, float width, float height, float seconds = 0.3f)
    {
        const float LargestInFront = 40;
        var depth = width > LargestInFront ? Depth.Behind : Depth.Front;
        Sprite("fx_glow", width * 2)
            .At(0, height)
            .For(seconds * 1.3f)
            .Size((0, 0.7f), (0.3f, 1), (1, 0.8f))
            .Tint(hex, (0, 0.9f), (0.4f, 0.7f), (1, 0))
            .In(depth);
        Sprite("fx_burst", width * 1.3f)
            .At(0, height)
            .For(seconds)
            .Size((0, 0.5f), (0.25f, 1), (1, 0.85f))
            .Turn(20, 0)
            .Tint(hex, (0, 1), (0.6f, 1), (1, 0))
            .In(depth);
        Sprite("fx_burst", width * 0.75f)
            .At(0, height)
            .For(seconds)
            .Size((0, 0.6f), (0.25f, 1), (1, 0.5f))
            .Turn(0, 25)
            .Tint("FFFFFF", (0, 1), (0.7f, 1), (1, 0))
            .In(depth);
    }

    /// <summary>A line whose ends the game places, made of repeated sprites.</summary>
    /// <param name="own">Gives the line an object of its own, for effects with several.</param>
    public LineVfx Line(string spriteName, float width, string hex = "FFFFFF", bool own = false)
    {
        var on = own ? New("Line", root.Transform) : root;
        var line = on.Add<LineVfx>();
        line.Line = New("Middle", on.Transform).Add<SpriteDrawer>();
        line.Line.Transform.LocalScale = new Vec3(width, width, 1);
        line.Line.Mode = DrawMode.Tiled;
        line.Line.SortingLayer = "World UI Below Characters";
        line.Line.Color = Color.FromHex(hex);
        art.Show(
            spriteName,
            null,
            sprite =>
            {
                line.Line.Sprite = sprite;
                line.Line.Size = new Vec2(line.Line.Size.x, sprite.Rect.height / sprite.Rect.width);
            }
        );
        return line;
    }

    /// <summary>The round end of a sweep, which is laid out again once its sprite is there.</summary>
    public SpriteDrawer Cap(string spriteName, Action layOut)
    {
        var cap = New("Cap", root.Transform).Add<SpriteDrawer>();
        cap.SortingLayer = "World UI Below Characters";
        art.Show(
            spriteName,
            null,
            sprite =>
            {
                // The sweep scales its cap for a sprite of this many texels a unit.
                cap.Sprite = new Sprite
                {
                    Texture = sprite.Texture,
                    Rect = sprite.Rect,
                    Pivot = new Vec2(0.5f, 0),
                    PixelsPerUnit = 2.1f,
                };
                layOut();
            }
        );
        return cap;
    }

    /// <summary>A path of any length, with circles where something happens.</summary>
    public void Path(string lineSprite, string circleSprite, float circleWidth)
    {
        var path = root.Add<PathVfx>();
        path.LineSegmentTemplate = root.Row(
            "Segment",
            row =>
            {
                var segment = row.Add<SpriteDrawer>();
                segment.SortingLayer = "World UI Below Characters";
                art.Show(lineSprite, null, sprite => segment.Sprite = sprite);
            }
        ).Transform;
        path.SpriteCircleTemplate = root.Row(
                "Circle",
                row =>
                {
                    var circle = row.Add<SpriteDrawer>();
                    art.Show(circleSprite, null, sprite => circle.Sprite = sprite);
                    // The path plays its circles itself.
                    new SpritePart(row, circle, circleWidth)
                        .Every(1)
                        .Fits()
                        .In(Depth.Ground)
                        .During(0);
                }
            )
            .Get<SpriteVfx>()!;
        path.AbilityName = Label(0);
        path.LineSegmentTemplate.Object.SetActive(false);
        path.SpriteCircleTemplate.Object.SetActive(false);
    }

    /// <summary>A flickering sprite that the game stretches between two points; for a time, or without end.</summary>
    public void Stretched(string spriteName, float width, string hex, float flicker = 0.12f, float seconds = 0, Depth depth = Depth.Air)
    {
        const float Length = 256;
        var part = Particles(spriteName)
            .In(depth)
            .Wide(width, Length)
            .Life(flicker * 1.5f, flicker * 1.5f)
            .Up(0)
            .Tint(hex)
            .Fade((0, 1), (0.5f, 0.9f), (1, 0.3f));
        var emitter = part.Vfx.Get<ParticleEmitter>()!;
        emitter.Pivot = new Vec2(0.5f, 1);
        emitter.Looping = seconds <= 0;
        emitter.Duration = MathF.Max(seconds, flicker);
        emitter.Bursts.Add(new Burst(0, 1, (int)MathF.Max(1, seconds / flicker), flicker));
        // The game aims one quad; further layers ride on it.
        if (_quad is null)
            _quad = part.Vfx.Object.Add<QuadVfx>();
        else
            part.Vfx.Transform.SetParent(_quad.Transform, false);
    }

    /// <summary>The name of what is aimed, written by the game. It stands where the fight is, so in front of everybody.</summary>
    public WorldLabel Label(float height)
    {
        var label = New("Name", root.Transform).Add<WorldLabel>();
        label.Transform.LocalPosition = new Vec3(0, height, 0);
        label.Font = Font.Title;
        label.FontSize = 28;
        label.Material = s_lettering;
        label.SortingLayer = "Projectiles";
        label.SortingOrder = 2;
        label.Size = new Vec2(400, 44);
        return label;
    }

    internal SpritePart Sprite(Transform parent, string name, float width, Vec2? pivot)
    {
        var drawer = New(name, parent).Add<SpriteDrawer>();
        art.Show(name, pivot, sprite => drawer.Sprite = sprite);
        return new SpritePart(drawer.Object, drawer, width);
    }

    private static Material MakeLight()
    {
        var material = new Material("ScrollParticle") { Name = "Light" };
        material.Set("_DstBlend", 1f);
        return material;
    }
}
