namespace Brightoak.Content;

/// <summary>A single sprite with animated size, colour and angle.</summary>
internal sealed class SpritePart : EffectPart<SpritePart, SpriteVfx>
{
    private readonly SpriteDrawer _drawer;

    public SpritePart(SceneObject on, SpriteDrawer drawer, float width)
        : base(on, drawer)
    {
        _drawer = drawer;
        Vfx.BaseScale = new Vec2(width, width);
        on.Transform.LocalScale = new Vec3(width, width, 1);
        In(Depth.Front);
    }

    public SpriteDrawer Drawer => _drawer;

    public SpritePart Wide(float width, float height)
    {
        Vfx.BaseScale = new Vec2(width, height);
        On.Transform.LocalScale = new Vec3(width, height, 1);
        return this;
    }

    public SpritePart For(float seconds)
    {
        Vfx.Duration = seconds;
        return this;
    }

    /// <summary>Loops with the given period.</summary>
    public SpritePart Every(float seconds)
    {
        Vfx.Looping = true;
        return For(seconds);
    }

    /// <summary>Factors of the width over the time from 0 to 1.</summary>
    public SpritePart Size(params (float Time, float Factor)[] sizes)
    {
        Vfx.AnimateSize = true;
        Vfx.SizeAnim = Curve.Lines(sizes);
        Vfx.SizeMax = Vfx.BaseScale.x;
        return this;
    }

    /// <summary>A colour with its strength over the time from 0 to 1.</summary>
    public SpritePart Tint(string hex, params (float Time, float Alpha)[] alphas)
    {
        var color = Color.FromHex(hex);
        _drawer.Color = color;
        if (alphas.Length > 0)
        {
            Vfx.AnimateColor = true;
            Vfx.ColorAnim = Fading(color, alphas);
        }
        return this;
    }

    public SpritePart Tint(string hex, float alpha)
    {
        _drawer.Color = Color.FromHex(hex).WithAlpha(alpha);
        return this;
    }

    /// <summary>Degrees, clockwise.</summary>
    public SpritePart Turn(float from, float to)
    {
        Vfx.AnimateRotation = true;
        Vfx.RotationAnim = Curve.Lines((0, 0), (1, 1));
        Vfx.RotationMin = from;
        Vfx.RotationMax = to;
        return this;
    }

    /// <summary>Scales with the effect's size.</summary>
    public SpritePart Fits()
    {
        Vfx.AllowSetDiameter = true;
        return this;
    }
}
