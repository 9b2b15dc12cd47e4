/// <summary>Lets a character flash, and shakes it along the direction of a blow.</summary>
internal sealed class HitReaction(SpriteDrawer? charRender)
{
    // Seconds.
    private const float HitImpactShakeTime = 0.2f,
        HitFlashTime = 0.3f;

    private static readonly Color s_hitImpactFlashColor = new(1, 1, 1, 0.6f);
    private static readonly int _flashShaderPropId = Shaders.PropertyId("_Flash");

    private TimelineAnim? _hitImpactAnim;
    private float _hitImpactShakeTimer,
        _hitImpactStrength,
        _flashTimer;
    private Vec2 _hitImpactAngle;

    public bool IsShaking => _hitImpactShakeTimer > 0;

    /// <summary>A second blow prolongs the shaking.</summary>
    public void Trigger(Vec2 angle, float impactStrength)
    {
        _flashTimer = HitFlashTime;
        if (!IsShaking)
        {
            if (angle.SqrLength < 1e-10f)
                return;
            _hitImpactAngle = angle;
            _hitImpactStrength = impactStrength;
        }
        _hitImpactAnim ??= MakeShake();
        _hitImpactAnim.Restart();
        _hitImpactShakeTimer = HitImpactShakeTime;
    }

    /// <summary>Returns how far the character is shaken from its place, or null while it isn't.</summary>
    public Vec2? Update()
    {
        UpdateFlash();
        if (!IsShaking)
            return null;
        _hitImpactShakeTimer = MathF.Max(0, _hitImpactShakeTimer - Clock.Delta);
        _hitImpactAnim!.Update();
        // The curve ends a little short of 0, and nothing would reset the character afterwards.
        return IsShaking ? _hitImpactAngle * (_hitImpactAnim.GetValue(0) * _hitImpactStrength) : Vec2.Zero;
    }

    /// <summary>From full to none; the strength of the blow stretches it.</summary>
    private static TimelineAnim MakeShake()
    {
        var shake = new TimelineAnim();
        shake.AddKey(0, 0, 1);
        shake.AddKey(0, 0.05f, 1);
        shake.AddKey(0, HitImpactShakeTime, 0, Easing.ExpoEaseOut);
        return shake;
    }

    private void UpdateFlash()
    {
        if (_flashTimer <= 0)
            return;
        _flashTimer = MathF.Max(0, _flashTimer - Clock.Delta);
        var gone = Easing.ExpoEaseIn(1 - _flashTimer / HitFlashTime);
        charRender?.Params.Set(_flashShaderPropId, s_hitImpactFlashColor.WithAlpha(s_hitImpactFlashColor.a * (1 - gone)));
    }
}
