/// <summary>
/// Points from an attacker to its target, in the colour of the attacker's side, and outlines each of them in the colour of its own. It lies
/// over the fight, so that no heap of fighters hides where it begins and ends.
/// </summary>
public sealed class AttackArrow : Drawer
{
    // Seconds.
    private const float ShootTime = 0.12f,
        FadeTime = 0.25f;

    // Units.
    private const float TailWidth = 34,
        HeadSize = 62,
        SideStep = 8,
        SideStepOfTwo = 34;

    /// <summary>An arrow between two who stand close together is small, so that both can be seen.</summary>
    private const float FullLength = 190,
        SmallestScale = 0.7f;

    /// <summary>In heads. Without a shaft an arrow shows no direction.</summary>
    private const float ShortestLength = 1.9f;

    /// <summary>The height of the chest, in radii of the body.</summary>
    private const float Chest = 0.8f;

    private CharacterOutline _attackerOutline = null!,
        _targetOutline = null!;
    private Sprite? _tail,
        _head;
    private Color _color;
    private float _alpha,
        _length,
        _scale = 1,
        _sideStep;

    public static AttackArrow Make(Transform parent, Color color)
    {
        var arrow = New("Attack arrow", parent).Add<AttackArrow>();
        arrow.SortingLayer = "Projectiles";
        arrow.SortingOrder = 1;
        arrow._color = color;
        arrow._tail = Assets.BuiltIn<Sprite>("Art/fx_aim_tail");
        arrow._head = Assets.BuiltIn<Sprite>("Art/fx_aim_head");
        arrow._attackerOutline = CharacterOutline.Make(parent);
        arrow._targetOutline = CharacterOutline.Make(parent);
        arrow.Hide();
        return arrow;
    }

    public void Hide()
    {
        Object.SetActive(false);
        _attackerOutline.Hide();
        _targetOutline.Hide();
    }

    /// <summary>Once a frame for all arrows, before any of them is shown.</summary>
    public void Release()
    {
        _attackerOutline.StepBack();
        _targetOutline.StepBack();
    }

    /// <param name="attacker">Where it begins.</param>
    /// <param name="target">Where it ends.</param>
    /// <param name="age">Seconds since it appeared.</param>
    /// <param name="left">Seconds until it is gone.</param>
    /// <param name="isReturned">Whether another arrow points back. Then the two lie side by side.</param>
    public void Show(CharacterGo attacker, CharacterGo target, float age, float left, bool isReturned)
    {
        Object.SetActive(true);
        var sideStep = isReturned ? SideStepOfTwo : SideStep;
        _sideStep = age <= 0 ? sideStep : _sideStep + (sideStep - _sideStep) * MathF.Min(1, Clock.Delta / ShootTime);
        _alpha = Math.Clamp(left / FadeTime, 0, 1);
        Place(attacker, target, age);
        _attackerOutline.Follow(attacker, SideColors.Of(attacker).WithAlpha(_alpha));
        _targetOutline.Follow(target, SideColors.Of(target).WithAlpha(_alpha));
    }

    protected override void Paint(Painter painter)
    {
        if (_tail is null || _head is null)
            return;
        var color = _color.WithAlpha(_alpha);
        float head = MathF.Min(HeadSize * _scale, _length * 0.7f),
            tail = TailWidth * _scale;
        painter.DrawSprite(_tail, new Rect(0, -tail / 2, _length - head * 0.7f, tail), color);
        painter.DrawSprite(_head, new Rect(_length - head, -head / 2, head, head), color);
    }

    /// <summary>From chest to chest.</summary>
    private void Place(CharacterGo attacker, CharacterGo target, float age)
    {
        float ownRadius = attacker.SizeComponent.Body.InscribedCircleRadius(),
            radius = target.SizeComponent.Body.InscribedCircleRadius();
        Vec2 from = ChestOf(attacker),
            to = ChestOf(target);
        var direction = (to - from).Normalized;
        from += direction * (0.5f * ownRadius);
        to -= direction * (0.4f * radius);
        _scale = Math.Clamp(Vec2.Distance(from, to) / FullLength, SmallestScale, 1);
        // When the two stand close it begins further back, so that it still ends in the target.
        var reach = MathF.Max(HeadSize * _scale * ShortestLength, Vec2.Dot(to - from, direction));
        from = to - direction * reach + new Vec2(direction.y, -direction.x) * (_sideStep * _scale);
        Transform.Position = new Vec3(from.x, from.y, 0);
        Transform.LocalRotation = Rotation.FromDegrees(MathTools.AngleTowardsX(direction) * MathTools.RadToDeg);
        // It leaves the attacker at once, so that no head is seen without a shaft.
        _length = reach * (0.85f + 0.15f * Easing.QuadEaseOut(MathF.Min(age / ShootTime, 1)));
    }

    /// <summary>Follows the sprite, which is above the ground during a leap. The sprites of a boss lean far aside when it strikes.</summary>
    private static Vec3 ChestOf(CharacterGo character)
    {
        var size = character.SizeComponent;
        var height = Chest * size.Body.InscribedCircleRadius() * MathF.Max(1, size.GetRenderedScale());
        if (character.Visuals.Sprite is not { } drawer)
            return character.Transform.Position + new Vec3(0, height, 0);
        var aside = character.IsBoss && Exists(drawer.Sprite) ? drawer.Sprite.OutlineBounds.Center.x * drawer.Transform.WorldScale.x : 0;
        return drawer.Transform.Position + new Vec3(drawer.FlipX ? -aside : aside, height, 0);
    }
}
