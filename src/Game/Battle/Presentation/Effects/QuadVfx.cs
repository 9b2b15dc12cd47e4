namespace Effects;

/// <summary>Stretches and rotates an effect from one point to another. Its sprite hangs down from the object's position.</summary>
public sealed class QuadVfx : ScriptedVfx
{
    private Transform _transform = null!;
    private float _spriteHeight;
    private bool _hasBeenInitialized;

    public float ScaleYMultiplier { get; set; } = 1;

    /// <summary>The width for each height, both as factors.</summary>
    public Curve ScaleYAnimationCurve { get; set; } = Curve.Lines((0, 1));

    public void SetEnds(Vec2 a, Vec2 b)
    {
        if (!_hasBeenInitialized)
            Initialize();
        Play();
        var span = b - a;
        var length = span.Length;
        if (length == 0 || _spriteHeight <= 0)
            return;

        var stretch = length * ScaleYMultiplier / _spriteHeight;
        _transform.LocalScale = new Vec3(ScaleYAnimationCurve.At(stretch), stretch, 1);
        _transform.Position = a;
        var angle = Vec2.SignedAngle(Vec2.Down, span);
        _transform.LocalRotation = Rotation.FromDegrees(angle < 0 ? angle + 360 : angle);
    }

    private void Initialize()
    {
        _transform = Transform;
        // The sprite may still be loading.
        if (Get<ParticleEmitter>() is not { Sprites: [var sprite, ..] })
            return;
        _spriteHeight = sprite.Rect.height;
        _hasBeenInitialized = true;
    }
}
