/*
 * Displays one formation in the world. Create makes the title and a fixed set of hidden slots, and
 * ShowSlot then fills and reveals them one by one. A slot is an object with a marker, a hero
 * sprite and a name as children, and the same index reaches all three through parallel lists.
 */
using Brightoak.UI;

/// <summary>Shows one formation: its title and, for each slot, a labelled marker with a sample hero on it.</summary>
public sealed class FormationTemplate : Component
{
    /// <summary>
    /// Slots aren't added later, so ShowSlot accepts indexes 0 to 4 and throws beyond that.
    /// </summary>
    private const int SlotCount = 5;
    private const float MarkerSize = 110;
    private const float CharacterSize = 76;

    private readonly List<WorldLabel> _slotNames = [];

    public List<SpriteDrawer> Positions { get; } = [];
    public List<SpriteDrawer> Characters { get; } = [];
    public WorldLabel Title { get; private set; } = null!;

    /// <summary>All slots start hidden.</summary>
    public static FormationTemplate Create(string name, Transform parent)
    {
        var template = New(name, parent).Add<FormationTemplate>();
        template.Title = AddText(template.Transform, 64, 250);
        for (var i = 0; i < SlotCount; i++)
            template.AddSlot();
        return template;
    }

    /// <summary>
    /// The position is relative to the template, and the colour goes to both marker and name. A
    /// null character leaves the marker without a hero.
    /// </summary>
    public void ShowSlot(int index, Vec2 position, string name, Color color, Sprite? character)
    {
        // The marker's parent is the slot, so switching it on reveals marker, hero and name
        // together.
        var slot = Positions[index].Transform.Parent!;
        slot.Object.SetActive(true);
        slot.LocalPosition = position;
        Positions[index].Color = color;
        _slotNames[index].Text = name;
        _slotNames[index].Color = color;
        Show(Positions[index], UiArt.Get("circle"), MarkerSize);
        Show(Characters[index], character, CharacterSize);
    }

    private void AddSlot()
    {
        var slot = New("Slot", Transform);
        Positions.Add(New("Marker", slot.Transform).Add<SpriteDrawer>());
        Characters.Add(New("Character", slot.Transform).Add<SpriteDrawer>());
        // The hero at z -1 and the texts at z -3 are kept apart from the marker at 0, so the
        // layers don't share a depth.
        Characters[^1].Transform.LocalPosition = new Vec3(0, 0, -1);
        _slotNames.Add(AddText(slot.Transform, 40, -72));
        slot.SetActive(false);
    }

    private static WorldLabel AddText(Transform parent, float size, float y)
    {
        var label = New("Text", parent).Add<WorldLabel>();
        label.FontSize = size;
        label.Color = Color.White;
        label.Align = TextAlign.Center;
        label.Size = new Vec2(540, 3 * size);
        label.Transform.LocalPosition = new Vec3(0, y, -3);
        return label;
    }

    private static void Show(SpriteDrawer drawer, Sprite? sprite, float size)
    {
        drawer.Sprite = sprite;
        // Scales by width, so sprites of any resolution come out equally wide: a marker sprite 220
        // wide gets 110 / 220 = 0.5. Height uses the same factor, which keeps the proportions.
        // Without a sprite the scale is 1.
        drawer.Transform.LocalScale = Vec3.One * (size / (sprite?.Rect.width ?? size));
    }
}
