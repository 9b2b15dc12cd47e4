/*
 * Draws one skin card in one of several looks: an empty slot, a normal card, or a grey one with a
 * lock, plus an outline when selected. Build creates the extra images hidden, and the setters
 * switch them afterwards.
 */
using Brightoak.UI;
using Proto;

/// <summary>A skin in the skin picker: grey and locked while the player does not own it.</summary>
public class SelectSkinCard : CardBasic
{
    /// <summary>
    /// Each card has its own material with the greyscale keyword set once in Build, so SetLock only
    /// has to swap it in or out.
    /// </summary>
    private readonly Material _greyedOutMaterial = new("Sprite");

    private SceneObject _emptyImage = null!;
    private SceneObject _lockImage = null!;
    private SceneObject _selectedOutline = null!;

    public HeroSkinId SkinId { get; set; }

    public override void Build(UiRect root)
    {
        _greyedOutMaterial.SetKeyword("GREYSCALE", true);
        var face = BuildCard(root, CardParts.Name, 132);
        _lockImage = face.Image("icon_lock", 110).At(Anchor.TopRight, 10, 10).Hidden().Object;
        _selectedOutline = face.Background("rounded").Tinted(Theme.GoodBright).Stretch(-12).Hidden().Object;
        // Moved to the first sibling so that the outline lies behind the rest of the face; it
        // reaches 12 beyond the edge.
        _selectedOutline.Transform.SiblingIndex = 0;
        _emptyImage = ((UiRect)face.Parent!).Background("slot").Hidden().Object;
    }

    /// <summary>
    /// Shows either the slot image or the card, never both, and an empty slot cannot be clicked.
    /// </summary>
    public void SetEmpty(bool empty)
    {
        _emptyImage.SetActive(empty);
        _cardRoot.SetActive(!empty);
        SetEnableButtons(!empty);
    }

    public void SetLock(bool locked)
    {
        _lockImage.SetActive(locked);
        // Null takes the grey material off again when a reused card becomes owned.
        _cardImage.Material = locked ? _greyedOutMaterial : null;
    }

    public void SetSelected(bool selected) => _selectedOutline.SetActive(selected);
}
