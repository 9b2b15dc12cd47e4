using Morrowen.Utils.Runtime.Extensions;

/// <summary>A coloured line around a character, who also steps before those that stand on almost the same spot.</summary>
public sealed class CharacterOutline : Drawer
{
    /// <summary>In units of the world.</summary>
    private const float Width = 5;

    private const float Behind = 0.0005f;

    /// <summary>Enough to pass others in the same melee, but not the effects on the character itself.</summary>
    private const float StepForward = -0.009f;

    /// <summary>Leaves out what is half transparent, such as the trail of a weapon.</summary>
    private static readonly Vec2 s_solid = new(0.55f, 2.5f);

    private static readonly Vec2[] s_around =
    [
        new(1, 0),
        new(-1, 0),
        new(0, 1),
        new(0, -1),
        new(0.7f, 0.7f),
        new(-0.7f, 0.7f),
        new(0.7f, -0.7f),
        new(-0.7f, -0.7f),
    ];

    private SpriteDrawer? _character;
    private Color _color;

    public static CharacterOutline Make(Transform parent)
    {
        var outline = New("Outline", parent).Add<CharacterOutline>();
        outline.SortingLayer = "Characters";
        outline.Material = new Material("Spot");
        outline.Material.Set("_MinMaxDist", new Color(s_solid.x, s_solid.y, 0, 0));
        return outline;
    }

    public void Hide() => Object.SetActive(false);

    /// <summary>Before anybody is followed in a frame, since two outlines may be around the same character.</summary>
    public void StepBack()
    {
        if (Exists(_character))
            _character.Transform.SetLocalZ(0);
        _character = null;
    }

    public void Follow(CharacterGo character, Color color)
    {
        _character = character.Visuals.Sprite;
        var isShown = Exists(_character) && _character.Enabled;
        Object.SetActive(isShown);
        if (!isShown)
            return;
        // A boss would hide those who fight before it.
        if (!character.IsBoss)
            _character!.Transform.SetLocalZ(StepForward);
        Transform.Position = _character!.Transform.Position + new Vec3(0, 0, Behind);
        Transform.LocalScale = _character.Transform.WorldScale;
        SortingLayer = _character.SortingLayer;
        _color = color;
    }

    protected override void Paint(Painter painter)
    {
        if (!Exists(_character) || !Exists(_character.Sprite))
            return;
        var sprite = _character.Sprite;
        var bounds = sprite.Bounds;
        var width = Width / MathF.Max(0.01f, MathF.Abs(Transform.LocalScale.x));
        if (_character.FlipX || _character.FlipY)
            painter.Mirror(_character.FlipX, _character.FlipY);
        foreach (var side in s_around)
        {
            var place = new Rect(bounds.Min + side * width, bounds.Size);
            if (sprite.HasOutline)
                painter.Shape(sprite, place, _color);
            else
                painter.DrawSprite(sprite, place, _color);
        }
    }
}
