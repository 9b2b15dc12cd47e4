using static CharacterGo;

/// <summary>
/// An arrow that shoots from an attacker to its target, in the colour of the attacker's side. In a crowd, where weapons and shots cross, it
/// tells who fights whom.
/// </summary>
public sealed class AttackStreak : Drawer
{
    // Seconds.
    private const float ShootTime = 0.1f,
        ShortestFade = 0.75f,
        LongestFade = 1.3f;

    // Units.
    private const float TailWidth = 34,
        HeadSize = 54,
        InFront = 0.001f;

    /// <summary>The height of the chest, in radii of the body.</summary>
    private const float Chest = 0.8f;

    private const float Alpha = 0.85f;

    private static readonly Color s_friend = new(0.25f, 0.7f, 1),
        s_foe = new(1, 0.28f, 0.2f);

    private CharacterGo _attacker = null!;
    private CharacterGo? _target;
    private Sprite? _tail,
        _head;
    private Color _color;
    private float _time,
        _fadeTime,
        _length;

    public static AttackStreak Make(CharacterGo attacker)
    {
        var streak = New("Attack streak", attacker.Transform).Add<AttackStreak>();
        streak.SortingLayer = "Characters";
        streak._attacker = attacker;
        streak._tail = Assets.BuiltIn<Sprite>("Art/fx_aim_tail");
        streak._head = Assets.BuiltIn<Sprite>("Art/fx_aim_head");
        // Who strikes rarely is read just as easily when the arrow stays for longer.
        streak._fadeTime = Math.Clamp((attacker.Def.RegularAttack?.RecoveryTime ?? 0) / 2, ShortestFade, LongestFade);
        streak.Object.SetActive(false);
        return streak;
    }

    /// <summary>Once a frame, also while no arrow is shown. Help for friends has none.</summary>
    public void Follow(UiOwnerAttitude side)
    {
        var isShown = Object.ActiveSelf;
        if (
            _attacker.CurrentAct is AttackActBase { TimeToPower: > 0, AimedCharacter: { } aimed }
            && Exists(aimed)
            && aimed.Team != _attacker.Team
        )
        {
            _time = isShown && _target == aimed ? MathF.Min(_time + Clock.Delta, ShootTime) : 0;
            _target = aimed;
        }
        else if (isShown)
            _time += Clock.Delta;
        else
            return;

        var isOver = _time >= ShootTime + _fadeTime || !Exists(_target) || _attacker.IsDead();
        if (isOver == isShown)
            Object.SetActive(!isOver);
        if (isOver)
            return;
        var fade = MathF.Min(1, 2 * (ShootTime + _fadeTime - _time) / _fadeTime);
        _color = (side == UiOwnerAttitude.Friendly ? s_friend : s_foe).WithAlpha(Alpha * fade);
        Place(_target!);
    }

    protected override void Paint(Painter painter)
    {
        if (_tail is null || _head is null)
            return;
        var head = MathF.Min(HeadSize, _length * 0.55f);
        painter.DrawSprite(_tail, new Rect(0, -TailWidth / 2, _length - head * 0.7f, TailWidth), _color);
        painter.DrawSprite(_head, new Rect(_length - head, -head / 2, head, head), _color);
    }

    /// <summary>From chest to chest, just in front of the target: whoever stands nearer hides the shaft but not where it ends.</summary>
    private void Place(CharacterGo target)
    {
        var offset = target.Transform.LocalPosition - _attacker.Transform.LocalPosition;
        float ownRadius = _attacker.SizeComponent.Body.InscribedCircleRadius(),
            radius = target.SizeComponent.Body.InscribedCircleRadius();
        var path = new Vec2(offset.x, offset.y + (radius - ownRadius) * Chest);
        Transform.LocalPosition = new Vec3(0, ownRadius * Chest, offset.z - InFront);
        Transform.LocalRotation = Rotation.FromDegrees(MathTools.AngleTowardsX(path) * MathTools.RadToDeg);
        // It leaves the attacker at once, so that no head is seen without a shaft.
        var reach = MathF.Max(HeadSize, path.Length - 0.7f * radius);
        _length = reach * (0.75f + 0.25f * Easing.QuadEaseOut(MathF.Min(_time / ShootTime, 1)));
    }
}
