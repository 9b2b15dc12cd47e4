using Brightoak.UI;
using CharacterAssets;
using static Proto.CharacterTypeId;

/// <summary>Lays out every formation of heroes in a grid.</summary>
public sealed class FormationTestScene : Component
{
    private const int Columns = 5;

    /// <summary>In hundreds of world units.</summary>
    public Vec2 Spacing = new(5.5f, 6.5f);

    public string Errors { get; private set; } = "";

    public static void Open()
    {
        var controls = TestStage.Open(new Vec2(1100, -2100), 2900);
        controls.DevButton("Reset", New("Formation test").Add<FormationTestScene>().Reset);
    }

    public void Reset()
    {
        while (Transform.ChildCount > 0)
            DestroyNow(Transform.Child(0).Object);
        Errors = "";
        try
        {
            World.LoadJsonTextResource("World/formations", out FormationsRoot root);
            var formations = new Formations(root.Configurations, root.Patterns);
            Errors = formations.Errors;
            if (Errors != "")
            {
                Log.Squad.Error($"Errors parsing hero formation setup, some formations ignored:\n{Errors}");
                return;
            }
            foreach (var (index, pattern) in formations.AllFormations.Index())
                Show(pattern, new Vec2(index % Columns * Spacing.x, -(index / Columns) * Spacing.y) * 100);
        }
        catch (Exception failure)
        {
            Errors = failure.GetBaseException().Message;
            Log.Squad.Error(failure.ToString());
        }
    }

    protected override void OnStart() => Reset();

    private static Proto.CharacterTypeId[] SampleHeroes(Formations.SlotType type) =>
        type switch
        {
            Formations.SlotType.Front => [Otho, Lyang, Khaare],
            Formations.SlotType.Middle => [Dagmyr, Raebert, Carmyn],
            _ => [Raol, Adaline, Montez],
        };

    private static void AddSprite(Transform parent, Sprite? sprite, float size, Color color, float z)
    {
        var drawer = New("Sprite", parent).Add<SpriteDrawer>();
        drawer.Sprite = sprite;
        drawer.Color = color;
        drawer.Transform.LocalScale = Vec3.One * (size / (sprite?.Rect.width ?? size));
        drawer.Transform.LocalPosition = new Vec3(0, 0, z);
    }

    private static void AddText(Transform parent, string text, float size, float y, Color color)
    {
        var label = New("Text", parent).Add<WorldLabel>();
        label.Text = text;
        label.FontSize = size;
        label.Color = color;
        label.Align = TextAlign.Center;
        label.Size = new Vec2(540, 3 * size);
        label.Transform.LocalPosition = new Vec3(0, y, -3);
    }

    private void Show(Formations.PatternSetup pattern, Vec2 place)
    {
        var cell = New(pattern.Config, Transform).Transform;
        cell.LocalPosition = new Vec3(place.x, place.y, 0);
        AddText(cell, $"{pattern.Config}\n<size=60%>{pattern.Pattern}</size>", 64, 170, Color.White);
        foreach (var (index, slot) in FormationSlot.AllOf(pattern).Index())
        {
            var marker = New("Slot", cell).Transform;
            marker.LocalPosition = new Vec3(slot.Offset.x * HeroSquad.CellSize, slot.Offset.y * HeroSquad.CellSize, 0);
            var heroes = SampleHeroes(slot.Type);
            AddSprite(marker, UiArt.Get("circle"), 110, slot.Color, 0);
            AddSprite(marker, NewCharacterAssets.Instance?.GetCharacterPortrait(heroes[index % heroes.Length], false), 76, Color.White, -1);
            AddText(marker, $"{slot.Type.ToString()[0]}{slot.Ordinal}", 40, -72, slot.Color);
        }
    }
}
