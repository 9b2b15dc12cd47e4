namespace Brightoak.Content;

/// <summary>A flipbook animation.</summary>
internal sealed class FramesPart : EffectPart<FramesPart, FramesVfx>
{
    private readonly SpriteDrawer _drawer;

    public FramesPart(SceneObject on, SpriteDrawer drawer, float width)
        : base(on, drawer)
    {
        _drawer = drawer;
        Vfx.Width = width;
        In(Depth.Front);
    }

    public FramesPart Speed(float framesPerSecond)
    {
        Vfx.FramesPerSecond = framesPerSecond;
        return this;
    }

    public FramesPart Looping()
    {
        Vfx.Looping = true;
        return this;
    }

    public FramesPart Faint(float alpha)
    {
        _drawer.Color = Color.White.WithAlpha(alpha);
        return this;
    }

    public FramesPart Fits()
    {
        Vfx.AllowSetDiameter = true;
        return this;
    }
}
