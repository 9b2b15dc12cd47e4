/// <summary>
/// Points from an attacker to its target, in the colour of the attacker's side, marks the ground under the target, and outlines each of them
/// in the colour of its own side. It lies over the fight, so that no heap of fighters hides where it begins and ends.
/// </summary>
public sealed class AttackArrow : Drawer
{
    /// <summary>The seconds in which it comes, and those in which it goes.</summary>
    public const float FadeTime = 0.1f;

    // Units.
    private const float TailWidth = 34,
        HeadSize = 58;

    /// <summary>A short arrow is small, so that both fighters can be seen.</summary>
    private const float FullLength = 170,
        SmallestScale = 0.84f;

    /// <summary>The share of the shaft's sprite that is left out, since it fades there. So one sees where the arrow begins.</summary>
    private const float Faded = 0.25f;

    private const int Segments = 9;

    private CharacterOutline _attackerOutline = null!,
        _targetOutline = null!;
    private SpriteDrawer _mark = null!;
    private Sprite? _tail,
        _head;
    private Color _color;
    private float _alpha;
    private AttackPath _path;

    public static AttackArrow Make(Transform parent, Color color)
    {
        var arrow = New("Attack arrow", parent).Add<AttackArrow>();
        arrow.SortingLayer = "Projectiles";
        arrow.SortingOrder = 1;
        arrow._color = color;
        arrow._tail = Assets.BuiltIn<Sprite>("Art/fx_aim_tail");
        arrow._head = Assets.BuiltIn<Sprite>("Art/fx_aim_head");
        arrow._mark = New("Attack mark", parent).Add<SpriteDrawer>();
        arrow._mark.SortingLayer = "World UI Below Characters";
        arrow._mark.SortingOrder = 1;
        arrow._mark.Sprite = Assets.BuiltIn<Sprite>("Art/fx_aim_mark");
        arrow._attackerOutline = CharacterOutline.Make(parent);
        arrow._targetOutline = CharacterOutline.Make(parent);
        arrow.Hide();
        return arrow;
    }

    public void Hide()
    {
        Object.SetActive(false);
        _mark.Object.SetActive(false);
        _attackerOutline.Hide();
        _targetOutline.Hide();
    }

    /// <summary>Once a frame for all arrows, before any of them is shown.</summary>
    public void Release()
    {
        _attackerOutline.StepBack();
        _targetOutline.StepBack();
    }

    /// <param name="path">From the attacker to the target.</param>
    /// <param name="age">Seconds since it appeared.</param>
    /// <param name="left">Seconds until it is gone.</param>
    public void Show(CharacterGo attacker, CharacterGo target, in AttackPath path, float age, float left)
    {
        Object.SetActive(true);
        _alpha = Math.Clamp(MathF.Min(age, left) / FadeTime, 0, 1);
        Transform.Position = new Vec3(path.Start.x, path.Start.y, 0);
        _path = new AttackPath(Vec2.Zero, path.Control - path.Start, path.End - path.Start);
        MarkGround(target);
        _attackerOutline.Follow(attacker, SideColors.Of(attacker).WithAlpha(_alpha));
        _targetOutline.Follow(target, SideColors.Of(target).WithAlpha(_alpha));
    }

    protected override void Paint(Painter painter)
    {
        if (_tail is null || _head is null)
            return;
        var color = _color.WithAlpha(_alpha);
        Span<Vec2> corners = stackalloc Vec2[4],
            uv = stackalloc Vec2[4];
        var scale = Math.Clamp(_path.Length / FullLength, SmallestScale, 1);
        float halfTail = TailWidth * scale / 2,
            head = HeadSize * scale;
        // The shaft ends within the head.
        var neck = 1 - 0.7f * head / MathF.Max(head, 2 * Vec2.Distance(_path.Control, _path.End));
        var ahead = (_path.End - _path.At(neck)).Normalized;

        var texels = _tail.UvRect;
        for (var i = 0; i < Segments; i++)
        {
            float from = i / (float)Segments,
                to = (i + 1f) / Segments;
            Vec2 a = _path.At(from * neck),
                b = _path.At(to * neck),
                aside = _path.SideAt(from * neck) * halfTail,
                beside = _path.SideAt(to * neck) * halfTail;
            (corners[0], corners[1], corners[2], corners[3]) = (a - aside, a + aside, b + beside, b - beside);
            float left = texels.xMin + texels.width * (Faded + (1 - Faded) * from),
                right = texels.xMin + texels.width * (Faded + (1 - Faded) * to);
            (uv[0], uv[1], uv[2], uv[3]) = (
                new(left, texels.yMin),
                new(left, texels.yMax),
                new(right, texels.yMax),
                new(right, texels.yMin)
            );
            painter.Quad(_tail.Texture, corners, uv, color);
        }

        var end = _path.End;
        var back = end - ahead * head;
        var width = new Vec2(-ahead.y, ahead.x) * (head / 2);
        (corners[0], corners[1], corners[2], corners[3]) = (back - width, back + width, end + width, end - width);
        texels = _head.UvRect;
        (uv[0], uv[1], uv[2], uv[3]) = (texels.Min, new(texels.xMin, texels.yMax), texels.Max, new(texels.xMax, texels.yMin));
        painter.Quad(_head.Texture, corners, uv, color);
    }

    /// <summary>Tells whom the arrow means where fighters stand close together.</summary>
    private void MarkGround(CharacterGo target)
    {
        const float SpriteWidth = 128,
            Slant = 0.55f,
            Margin = 1.35f;
        var isSmall = !AttackArrows.IsLarge(target);
        _mark.Object.SetActive(isSmall);
        if (!isSmall)
            return;
        _mark.Color = SideColors.Of(target).WithAlpha(_alpha);
        // During a leap it flies along, so that no ring lies around nobody.
        _mark.Transform.Position = BodyInView.FeetOf(target);
        _mark.Transform.LocalScale = new Vec3(1, Slant, 1) * (target.SizeComponent.GetCharacterAreaDiameter() * Margin / SpriteWidth);
    }
}
