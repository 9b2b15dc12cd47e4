using Brightoak.UI;
using Proto;

/// <summary>A hero or a spell in the developer's loadout editor.</summary>
public sealed class DevLoadoutEntry : Component, ITemplate
{
    public Toggle DecoratorCrown = null!;
    public Toggle Toggle = null!;
    public Label Title = null!;
    public UiImage Portrait = null!;

    // One of the two is set.
    public CharacterTypeId Hero { get; set; }
    public SpellTypeId Spell { get; set; }

    public void Build(UiRect root)
    {
        root.AsRow().Backed(PanelStyle.Paper);
        Toggle = root.Toggle(null);
        Portrait = root.Image(null, 60, 60);
        Title = root.Literal(TextRole.Body, "").Left().Grow();
        DecoratorCrown = root.Toggle(DevText.Of("Leader")).Width(190);
    }
}
