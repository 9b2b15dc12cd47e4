/*
 * Shows one soul as a tappable icon with a ring for the selection. It does not handle taps or
 * deselect its neighbours itself: the owning modal adds the click handler and calls Select and
 * Deselect.
 */
using Brightoak.UI;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

/// <summary>A captured soul that the player can pick for a hero.</summary>
public class OwnedSoulItem : Component, ITemplate
{
    private AsyncImageLoader _soulImage = null!;
    private UiImage _selectedRing = null!;

    public ScalingButton Button { get; private set; } = null!;

    /// <summary>
    /// Kept so that the modal can read the soul back from the picked item; an empty message until
    /// Setup.
    /// </summary>
    public HeroSoul AttachedHeroSoul { get; private set; } = new();

    public void Build(UiRect root)
    {
        Button = root.Object.Add<ScalingButton>();
        var face = Button.Face().Backed(PanelStyle.Dark);
        _soulImage = face.AsyncImage(80);
        _selectedRing = face.Background("outline").Tinted(Theme.Gold).Stretch(-5);
        // The ring is created visible, so a new item has to be deselected here.
        Deselect();
    }

    public void Setup(HeroSoul heroSoul)
    {
        AttachedHeroSoul = heroSoul;
        _soulImage.LoadSpriteByAddress(Globals.GetHeroSoulIcon(heroSoul.Id));
    }

    public void Select() => _selectedRing.Enabled = true;

    public void Deselect() => _selectedRing.Enabled = false;
}
