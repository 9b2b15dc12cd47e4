/*
 * Shows a blow on the character as a fading flash and a short shake, each with its own countdown
 * in seconds. TriggerHitImpact starts the timers; UpdateHitFlash and UpdateHitShake run them down
 * by Clock.Delta. The step that reaches 0 still writes its values, since later calls return at
 * once.
 */
using Morrowen.Utils.Runtime.Extensions;

public sealed partial class CharacterRenderer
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
    private Color _flashColor;

    /// <summary>Lets the character flash and shakes it along the direction of a blow. A second blow prolongs the shaking.</summary>
    public void TriggerHitImpact(Vec2 angle, float impactStrength)
    {
        _flashTimer = HitFlashTime;
        _flashColor = s_hitImpactFlashColor;
        // While a shake runs, a new blow keeps the old direction and strength and only restarts
        // the curve and the timer. If nothing shakes, a blow with almost no direction flashes
        // without shaking.
        if (_hitImpactShakeTimer <= 0)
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

    /// <summary>From full to none; the strength of the blow stretches it.</summary>
    private static TimelineAnim MakeShake()
    {
        var shake = new TimelineAnim();
        shake.AddKey(0, 0, 1);
        shake.AddKey(0, 0.05f, 1);
        shake.AddKey(0, HitImpactShakeTime, 0, Easing.ExpoEaseOut);
        return shake;
    }

    private void UpdateHitFlash()
    {
        if (_flashTimer <= 0)
            return;
        _flashTimer = MathF.Max(0, _flashTimer - Clock.Delta);
        // With 0.15 s left the easing gets 0.5; at 0 it gets 1, which leaves the flash fully
        // transparent.
        var gone = Easing.ExpoEaseIn(1 - _flashTimer / HitFlashTime);
        _charRender?.Params.Set(_flashShaderPropId, _flashColor.WithAlpha(_flashColor.a * (1 - gone)));
    }

    private void UpdateHitShake()
    {
        if (_hitImpactShakeTimer <= 0)
            return;
        _hitImpactShakeTimer = MathF.Max(0, _hitImpactShakeTimer - Clock.Delta);
        // Not null here: the timer rises above 0 only after TriggerHitImpact has made the curve.
        _hitImpactAnim!.Update();
        if (!_allowTransformChanges)
            return;
        // The curve ends a little short of 0, and nothing would reset the character afterwards.
        var away = _hitImpactShakeTimer <= 0 ? Vec2.Zero : _hitImpactAngle * (_hitImpactAnim.GetValue(0) * _hitImpactStrength);
        if (_charRender is not null)
            _charRender.Transform.SetLocalXY(away.x, away.y + _charOffsetY);
        if (_shadowRender is not null)
            _shadowRender.Transform.LocalPosition = new Vec3(away.x, away.y + _shadowOffsetY, 0);
    }
}
