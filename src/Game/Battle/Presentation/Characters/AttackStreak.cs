using static CharacterGo;

/// <summary>
/// An arrow on the ground that shoots from an attacker to its target, in the colour of the attacker's side. In a crowd, where weapons and
/// shots cross, it tells who fights whom.
/// </summary>
public sealed class AttackStreak
{
    // Seconds.
    private const float ShootTime = 0.2f,
        FadeTime = 0.6f;

    private const float TailWidth = 34,
        HeadSize = 54,
        Alpha = 0.85f;

    /// <summary>Nearer than this, bodies cover the ground between the two, so the arrow flies at the height of their chests.</summary>
    private const float CloseDistance = 190;

    private const float ChestHeight = 44,
        InFront = 0.001f;

    private static readonly Color s_friend = new(0.25f, 0.7f, 1),
        s_foe = new(1, 0.28f, 0.2f),
        s_help = new(0.35f, 0.95f, 0.3f, 0.6f);

    private readonly CharacterGo _attacker;
    private readonly Transform _pivot;
    private readonly SpriteDrawer _tail,
        _head;
    private CharacterGo? _target;
    private float _time;

    public AttackStreak(CharacterGo attacker)
    {
        _attacker = attacker;
        _pivot = New("Attack streak", attacker.Transform).Transform;
        _tail = Part("Tail", "Art/fx_aim_tail");
        _head = Part("Head", "Art/fx_aim_head");
        _head.Transform.LocalScale = Vec3.One * (HeadSize / _head.Sprite!.Rect.width);
        _pivot.Object.SetActive(false);
    }

    /// <summary>Once a frame.</summary>
    public void Update(UiOwnerAttitude side)
    {
        var isShown = _pivot.Object.ActiveSelf;
        if (_attacker.CurrentAct is AttackActBase { TimeToPower: > 0, AimedCharacter: { } aimed } && Exists(aimed) && aimed != _attacker)
        {
            _time = isShown && _target == aimed ? MathF.Min(_time + Clock.Delta, ShootTime) : 0;
            _target = aimed;
        }
        else if (isShown)
        {
            _time += Clock.Delta;
        }
        else
        {
            return;
        }

        var isOver = _time >= ShootTime + FadeTime || !Exists(_target) || _attacker.IsDead();
        if (isOver == isShown)
            _pivot.Object.SetActive(!isOver);
        if (!isOver)
            Place(
                _target!.Team == _attacker.Team ? s_help
                : side == UiOwnerAttitude.Friendly ? s_friend
                : s_foe
            );
    }

    private SpriteDrawer Part(string name, string sprite)
    {
        var part = New(name, _pivot).Add<SpriteDrawer>();
        part.Sprite = Assets.BuiltIn<Sprite>(sprite);
        return part;
    }

    private void Place(Color color)
    {
        var offset = _target!.Transform.LocalPosition - _attacker.Transform.LocalPosition;
        Vec2 way = offset;
        var isClose = way.Length < CloseDistance;
        _tail.SortingLayer = _head.SortingLayer = isClose ? "Characters" : "World UI Below Characters";
        _pivot.LocalPosition = isClose ? new Vec3(0, ChestHeight, offset.z - InFront) : new Vec3(0, 0, 0.5f);
        var reach = MathF.Max(HeadSize, way.Length - 0.4f * _target.SizeComponent.GetCharacterAreaDiameter());
        var tip = reach * Easing.QuadEaseOut(MathF.Min(_time / ShootTime, 1));
        _pivot.LocalRotation = Rotation.FromDegrees(MathTools.AngleTowardsX(way) * MathTools.RadToDeg);
        _head.Transform.LocalPosition = new Vec3(tip - HeadSize / 2, 0, 0);
        var length = MathF.Max(1, tip - HeadSize * 0.7f);
        _tail.Transform.LocalPosition = new Vec3(length / 2, 0, 0);
        var sprite = _tail.Sprite!.Rect;
        _tail.Transform.LocalScale = new Vec3(length / sprite.width, TailWidth / sprite.height, 1);
        _head.Color = _tail.Color = color.WithAlpha(color.a * Alpha * MathF.Min(1, 2 * (ShootTime + FadeTime - _time) / FadeTime));
    }
}
