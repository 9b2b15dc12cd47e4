/// <summary>Shows those who stand behind a boss, a building or another large body: their sprites shine through it.</summary>
public sealed class HiddenFighters(Transform parent)
{
    /// <summary>The sprite that shines through. It lies exactly on the character's own, so that only what is hidden changes.</summary>
    private sealed class Glimpse(SpriteDrawer drawer)
    {
        public readonly SpriteDrawer Drawer = drawer;
        public CharacterGo? Character;
        public bool IsHidden;
        public float Depth,
            Alpha;
    }

    private const float LargeRadius = 60,
        MostAlpha = 0.75f,
        AlphaPerSecond = 4,
        BeforeCover = 0.0005f;

    /// <summary>Heights above the ground. Whoever has both covered can't be made out.</summary>
    private const float Chest = 35,
        Head = 85;

    /// <summary>Bodies are rounded: the share of their width and height, at each edge, that covers nobody.</summary>
    private const float Edge = 0.14f;

    private readonly List<CharacterGo> _large = [],
        _others = [];
    private readonly List<Glimpse> _glimpses = [];

    /// <summary>Whether the character hides those behind it, and isn't hidden by those before it.</summary>
    public static bool IsLarge(CharacterGo character) =>
        character.IsBoss
        || character.Def.ArcheType == ArcheType.Building
        || character.SizeComponent.Body.InscribedCircleRadius() >= LargeRadius;

    /// <summary>Once a frame for each living character, before <see cref="Update"/>.</summary>
    public void Watch(CharacterGo character)
    {
        if (character.Visuals is not { Sprite: not null, IsVisible: true })
            return;
        (IsLarge(character) ? _large : _others).Add(character);
    }

    /// <summary>Once a frame, after the characters.</summary>
    public void Update()
    {
        foreach (var glimpse in _glimpses)
            glimpse.IsHidden = false;
        foreach (var large in _large)
        {
            if (large.Visuals.Sprite is { } cover && Exists(cover.Sprite))
                FindHiddenBy(cover, cover.Sprite);
        }
        _large.Clear();
        _others.Clear();
        foreach (var glimpse in _glimpses)
            Show(glimpse);
    }

    private void FindHiddenBy(SpriteDrawer cover, Sprite sprite)
    {
        var place = cover.Transform.Position;
        var scale = cover.Transform.WorldScale.x;
        var middle = sprite.OutlineBounds.Center;
        if (cover.FlipX)
            middle.x = -middle.x;
        middle = (Vec2)place + middle * scale;
        var reach = sprite.OutlineBounds.Size * ((0.5f - Edge) * scale);
        Vec2 from = middle - reach,
            to = middle + reach;
        foreach (var other in _others)
        {
            var foot = other.Transform.Position;
            var isBehind = foot.z > place.z && foot.x > from.x && foot.x < to.x && foot.y + Chest > from.y && foot.y + Head < to.y;
            if (!isBehind)
                continue;
            var glimpse = GlimpseOf(other);
            glimpse.Depth = glimpse.IsHidden ? MathF.Min(glimpse.Depth, place.z - BeforeCover) : place.z - BeforeCover;
            glimpse.IsHidden = true;
        }
    }

    private Glimpse GlimpseOf(CharacterGo character)
    {
        Glimpse? free = null;
        foreach (var glimpse in _glimpses)
        {
            if (glimpse.Character == character)
                return glimpse;
            if (glimpse.Character is null)
                free = glimpse;
        }
        if (free is null)
        {
            free = new Glimpse(New("Hidden fighter", parent).Add<SpriteDrawer>());
            _glimpses.Add(free);
        }
        free.Character = character;
        return free;
    }

    private static void Show(Glimpse glimpse)
    {
        var goal = glimpse.IsHidden ? MostAlpha : 0;
        var step = AlphaPerSecond * Clock.Delta;
        glimpse.Alpha += Math.Clamp(goal - glimpse.Alpha, -step, step);
        var source = Exists(glimpse.Character) && !glimpse.Character.IsDead() ? glimpse.Character.Visuals.Sprite : null;
        var drawer = glimpse.Drawer;
        if (glimpse.Alpha <= 0 || source is null || !glimpse.Character!.Visuals.IsVisible)
        {
            glimpse.Character = null;
            glimpse.Alpha = 0;
            drawer.Object.SetActive(false);
            return;
        }
        drawer.Object.SetActive(true);
        drawer.Sprite = source.Sprite;
        drawer.FlipX = source.FlipX;
        drawer.SortingLayer = source.SortingLayer;
        drawer.Material = source.Material;
        drawer.Params.CopyFrom(source.Params);
        drawer.Color = Color.White.WithAlpha(glimpse.Alpha);
        var place = source.Transform.Position;
        drawer.Transform.Position = place with { z = glimpse.Depth };
        drawer.Transform.LocalScale = source.Transform.WorldScale;
    }
}
