using System.Globalization;
using DamageTextType = CharacterGo.DamageTextType;
using UiOwnerAttitude = CharacterGo.UiOwnerAttitude;

/// <summary>A damage number that needs neither pool nor preset. It sits on a label and deactivates itself when it has played.</summary>
public sealed class DamageFloatingText : Component
{
    private const float JitterStep = 5;
    private const float Lift = 60;
    private const float MaxDelay = 0.35f;

    private static readonly FloatingTextAnim s_default = new();

    private FloatingTextAnim _currentAnim = s_default;
    private FloatingTextAnim _fallbackAnim = s_default;
    private IngameUiAnimationSetup? _setup;
    private Vec3 _position;
    private Color _color;
    private float _displayTimer;
    private float _speed = 1;

    public UiRect RectTransformCache => Object.Rect;
    public Label RichText => field ??= Get<Label>()!;

    private IngameUiAnimationSetup Look => _setup ?? throw new InvalidOperationException("Call Setup before Display");

    public void Setup(IngameUiAnimationSetup setup) => _setup = setup;

    /// <summary>Shows a number near a local position, after a short random delay. The caller activates the object.</summary>
    public void Display(Vec2 position, int value, UiOwnerAttitude uiOwnerAttitude, DamageTextType dtt)
    {
        var (color, isSpecial) = dtt switch
        {
            DamageTextType.Damage => (uiOwnerAttitude == UiOwnerAttitude.Hostile ? Look.EnemyDamageColor : Look.HeroDamageColor, false),
            DamageTextType.Healing => (Look.HealingColor, false),
            DamageTextType.CritDamage => (Look.CriticalDamageColor, true),
            DamageTextType.CritHeal => (Look.CriticalHealColor, true),
            DamageTextType.PassiveBonusHealing => (Look.PassiveBonusHealingColor, true),
            _ => throw new ArgumentOutOfRangeException(nameof(dtt), dtt, null),
        };
        _fallbackAnim = isSpecial ? Look.NormalAnim : s_default;
        var jitter = Rng.PointInCircle() * JitterStep;
        _position = new Vec3(position.x + JitterStep * MathF.Floor(jitter.x), position.y + Lift + JitterStep * MathF.Floor(jitter.y), 0);
        Transform.LocalPosition = new Vec3(position.x, position.y, 0);
        Begin(
            value.ToString(CultureInfo.InvariantCulture) + (dtt == DamageTextType.CritDamage ? "!" : ""),
            color,
            isSpecial,
            Rng.Range(0, MaxDelay)
        );
    }

    /// <summary>Shows a text at a world position.</summary>
    public void Display(Vec3 position, string text, bool special)
    {
        _fallbackAnim = s_default;
        Transform.Position = position;
        _position = Transform.LocalPosition;
        Begin(text, special ? Look.CriticalDamageColor : Look.EnemyDamageColor, special, 0);
        Object.SetActive(true);
    }

    protected override void OnUpdate()
    {
        if (_displayTimer <= _currentAnim.Duration)
            Animate(1 - _displayTimer / _currentAnim.Duration);
        _displayTimer -= Clock.Delta * _speed;
        if (_displayTimer <= 0)
            Object.SetActive(false);
    }

    private void Begin(string text, Color color, bool isSpecial, float delay)
    {
        _currentAnim = isSpecial ? Look.SpecialAnim : Look.NormalAnim;
        _displayTimer = _currentAnim.Duration + delay;
        _speed = Rng.Range(0.9f, 1.2f);
        RichText.Color = _color = color;
        RichText.Text = text;
        RichText.Enabled = false;
    }

    private void Animate(float progress)
    {
        RichText.Enabled = true;
        Transform.LocalPosition = _position + new Vec3(ValueOf(static anim => anim.PositionX), ValueOf(static anim => anim.PositionY), 0);
        Transform.LocalRotation = Rotation.About(Vec3.Up, ValueOf(static anim => anim.RotationY));
        Transform.LocalScale = Vec3.One * ValueOf(static anim => anim.ScaleAnim);
        RichText.Color = Color
            .Lerp(_color, Color.White, ValueOf(static anim => anim.ColorLerp))
            .WithAlpha(ValueOf(static anim => anim.AlphaAnim));

        float ValueOf(Func<FloatingTextAnim, AnimationCurveEx> curve) =>
            curve(curve(_currentAnim).Enabled ? _currentAnim : _fallbackAnim).Evaluate(progress);
    }
}
