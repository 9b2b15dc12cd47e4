namespace Brightoak.Content;

/// <summary>Many small sprites that fly, fall or rise.</summary>
internal sealed class ParticlePart : EffectPart<ParticlePart, ParticleSystemVfx>
{
    private readonly ParticleEmitter _emitter;

    public ParticlePart(SceneObject on, ParticleEmitter emitter, ParticleDrawer drawer)
        : base(on, drawer)
    {
        _emitter = emitter;
        emitter.PlaysWhenActive = false;
        emitter.RateOverTime = 0;
        emitter.Shape = EmitterShape.Circle;
        emitter.ShapeRadius = 1;
        emitter.Lifetime = new Spread(0.4f, 0.7f);
        emitter.StartSpeed = 0;
        emitter.MaxCount = 80;
        Fade((0, 1), (0.6f, 1), (1, 0));
        In(Depth.Front);
    }

    public ParticlePart Burst(int count, float at = 0)
    {
        (_emitter.Looping, _emitter.Duration) = (false, MathF.Max(_emitter.Looping ? 0 : _emitter.Duration, at + 0.05f));
        _emitter.Bursts.Add(new Burst(at, count));
        return this;
    }

    /// <summary>Emits at a rate per second, for a time or endlessly.</summary>
    public ParticlePart Stream(float perSecond, float seconds = 0)
    {
        _emitter.RateOverTime = perSecond;
        _emitter.Looping = seconds <= 0;
        _emitter.Duration = seconds > 0 ? seconds : 1;
        // Something should be visible from the first frame.
        _emitter.Bursts.Add(new Burst(0, 1, 1));
        return this;
    }

    public ParticlePart Life(float min, float max)
    {
        _emitter.Lifetime = new Spread(min, max);
        return this;
    }

    /// <summary>Units a second; negative speeds lead to the centre, or down.</summary>
    public ParticlePart Speed(float min, float max)
    {
        _emitter.StartSpeed = new Spread(min, max);
        return this;
    }

    public ParticlePart Size(float min, float max)
    {
        _emitter.StartSizeX = _emitter.StartSizeY = new Spread(min, max);
        return this;
    }

    /// <summary>Width and height, the same for all.</summary>
    public ParticlePart Wide(float width, float height)
    {
        _emitter.StartSizeX = width;
        _emitter.StartSizeY = height;
        return this;
    }

    public ParticlePart Tint(string hex, string? other = null)
    {
        _emitter.StartColor = Color.FromHex(hex);
        _emitter.OtherStartColor = other is null ? null : Color.FromHex(other);
        return this;
    }

    public ParticlePart Fade(params (float Time, float Alpha)[] alphas)
    {
        _emitter.ColorOverLife = Fading(Color.White, alphas);
        return this;
    }

    public ParticlePart Grow(params (float Time, float Factor)[] sizes)
    {
        _emitter.SizeOverLife = Curve.Lines(sizes);
        return this;
    }

    /// <summary>Spawned in a circle and flying outwards.</summary>
    public ParticlePart Around(float radius)
    {
        _emitter.Shape = EmitterShape.Circle;
        _emitter.ShapeRadius = radius;
        Vfx.BaseEmitterRadius = radius;
        return this;
    }

    /// <summary>Spawned on a line and flying to its upper side.</summary>
    public ParticlePart Up(float halfWidth, float spread = 0)
    {
        _emitter.Shape = EmitterShape.Cone;
        _emitter.ShapeRadius = halfWidth;
        _emitter.ShapeAngle = spread;
        Vfx.BaseEmitterRadius = halfWidth;
        return this;
    }

    public ParticlePart Turned(float min, float max, float spinMin = 0, float spinMax = 0)
    {
        _emitter.StartRotation = new Spread(min, max);
        _emitter.Spin = new Spread(spinMin, spinMax);
        return this;
    }

    public ParticlePart Fall(float gravity)
    {
        _emitter.Gravity = gravity;
        return this;
    }

    public ParticlePart Drag(float drag)
    {
        _emitter.Drag = drag;
        return this;
    }

    /// <summary>Particles stay behind when the effect moves.</summary>
    public ParticlePart LeftBehind()
    {
        _emitter.IsLocal = false;
        return this;
    }

    /// <summary>Scales the spawn area, but not the particles, to the effect's size.</summary>
    public ParticlePart Fits()
    {
        Vfx.AllowSetDiameter = true;
        Vfx.EmitterScaleRadius = true;
        return this;
    }
}
