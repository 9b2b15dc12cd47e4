/*
 * Shows either a hero or spell card or an empty slot, and carries the gear, passives and soul that
 * go with it. Setup and SetEmpty switch between the two faces through ShowFace.
 */
using Brightoak.UI;
using static Proto.Player.Inventory.Types;

/// <summary>A card of a <see cref="LoadoutView"/>, with what its hero carries in that loadout.</summary>
public class LoadoutBrowserCard : CardBasic
{
    public readonly List<Passive> passivesOwned = [];

    /// <summary>Null if the hero wears its present gear.</summary>
    public Google.Protobuf.Collections.RepeatedField<GearPieceData>? gearOverrides;
    public HeroSoul? heroSoul;

    private SceneObject _emptyPortrait = null!;
    private UiImage _infoImage = null!;

    public bool IsEmpty { get; private set; } = true;

    public override void Build(UiRect root)
    {
        var face = BuildCard(root, CardParts.Unit, 104);
        _infoImage = face.Image("icon_info", 64).At(Anchor.TopRight, 6, 6).Hidden();
        _emptyPortrait = ((UiRect)face.Parent!).Background("slot").Object;
    }

    public override void Setup(CardSetup card, params CardLayoutOption[]? options)
    {
        // The carried data is not touched here, so whoever reuses a card must renew it as well.
        ShowFace(true);
        base.Setup(card, options);
    }

    public void SetEmpty()
    {
        ShowFace(false);
        // Cleared so that a reused card cannot show the gear of its former hero.
        gearOverrides = null;
        passivesOwned.Clear();
        heroSoul = null;
    }

    public void SetInfoActive(bool active) => _infoImage.Object.SetActive(active);

    private void ShowFace(bool show)
    {
        // The flag and both objects change together, so IsEmpty matches what is visible.
        IsEmpty = !show;
        _emptyPortrait.SetActive(!show);
        _cardRoot.SetActive(show);
    }
}
