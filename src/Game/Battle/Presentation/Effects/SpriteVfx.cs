using Morrowen.Utils.Runtime.Extensions;

/// <summary>Animates the size, colour and angle of the sprite on its object.</summary>
public sealed class SpriteVfx : Effects.ScriptedVfx
{
    private SpriteDrawer? _sprite;
    private Vec2 _requestedDiameter;
    private bool _requestedDiameterSet,
        _playing;
    private float _timer,
        _authoredAlpha = 1;

    /// <summary>In texels; all of the sprite unless it is set.</summary>
    public Vec2 VisiblePartOfTexture { get; set; }

    public bool Looping { get; set; }

    /// <summary>Seconds that one run of the animation takes.</summary>
    public float Duration { get; set; } = 1;

    /// <summary>Whether the sprite can be fitted to a size.</summary>
    public bool AllowSetDiameter { get; set; }

    /// <summary>Counts while the size is not animated.</summary>
    public Vec2 BaseScale { get; set; } = Vec2.One;

    public bool AnimateSize { get; set; }
    public Curve SizeAnim { get; set; } = new();
    public float SizeMin { get; set; }
    public float SizeMax { get; set; } = 1;

    public bool AnimateColor { get; set; }
    public Gradient? ColorAnim { get; set; }

    public bool AnimateRotation { get; set; }
    public Curve? RotationAnim { get; set; }

    // Degrees.
    public float RotationMin { get; set; }
    public float RotationMax { get; set; } = 360;

    public override bool IsPlaying() => _playing;

    public override void Play()
    {
        base.Play();
        _timer = 0;
        _playing = true;
        FindSprite();
        if (_sprite is { Sprite: { } image } && VisiblePartOfTexture is { x: <= 0, y: <= 0 })
            VisiblePartOfTexture = image.Rect.Size;
        SetAlpha(_authoredAlpha);
        UpdateAnimation(0);
    }

    public override void Stop()
    {
        // The rest of the effect may go on without it.
        if (IsRunningToEnd())
            SetAlpha(0);
        base.Stop();
        _playing = false;
    }

    public override void SetDiameter(float diameter) => Request(new Vec2(diameter, diameter), diameter >= 0);

    public override void SetSize(Vec2 size) => Request(size, size is { x: >= 0, y: >= 0 });

    public float GetScaleFactor() => FunctionalRadius > 0 ? _requestedDiameter.x / (2 * FunctionalRadius) : 1;

    /// <summary>Rotates the sprite's up axis to the direction.</summary>
    public void SetDirection(Vec3 forward) => Transform.LocalRotation = Rotation.FromDegrees(Vec2.SignedAngle(Vec2.Up, forward));

    protected override void OnWake() => FindSprite();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!_playing)
            return;
        if (Duration <= 0 && (AnimateSize || AnimateColor || AnimateRotation))
        {
            EngineLog.Write(LogLevel.Warning, "Invalid Duration", Object);
            return;
        }
        _timer += Clock.Delta;
        var isOver = !Looping && _timer >= Duration;
        if (Looping && _timer >= Duration)
            _timer -= Duration;
        UpdateAnimation(Duration > 0 ? _timer / Duration : 1);
        if (isOver)
            Stop();
    }

    private void Request(Vec2 size, bool isSet)
    {
        _requestedDiameter = size;
        _requestedDiameterSet = isSet;
        if (_playing)
            return;
        FindSprite();
        UpdateAnimation(0);
    }

    private void FindSprite()
    {
        if (_sprite is not null || Get<SpriteDrawer>() is not { } sprite)
            return;
        _sprite = sprite;
        _authoredAlpha = sprite.Color.a;
    }

    private void UpdateAnimation(float time)
    {
        if (AllowSetDiameter || AnimateSize)
            UpdateScale(time);
        if (AnimateRotation && RotationAnim is not null)
            Transform.SetLocalRotation(RotationMin + (RotationMax - RotationMin) * RotationAnim.At(time));
        if (_sprite is null)
            return;
        if (AnimateColor)
            _sprite.Color = ColorAnim?.At(time) ?? Color.White;
        if (IsRunningToEnd())
            SetAlpha((AnimateColor ? _sprite.Color.a : _authoredAlpha) * (1 - RunToEndProgress));
    }

    private void UpdateScale(float time)
    {
        var scale = BaseScale;
        if (AnimateSize)
        {
            var size = SizeMin + (SizeMax - SizeMin) * SizeAnim.At(time);
            scale = new Vec2(size, size);
        }
        if (AllowSetDiameter && _requestedDiameterSet)
            scale *= _requestedDiameter / (2 * FunctionalRadius);
        Transform.LocalScale = new Vec3(scale.x, scale.y, 1);
    }

    private void SetAlpha(float alpha)
    {
        if (_sprite is not null)
            _sprite.Color = _sprite.Color.WithAlpha(alpha);
    }
}
