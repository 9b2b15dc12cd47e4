using Brightoak.UI;
using Proto;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;

/// <summary>One gear slot, filled or empty, at any square size. Its owner decides what a tap does.</summary>
public class InspectGearSlot : Component, ITemplate
{
    public ScalingButton OpenModalButton = null!;
    public LocalizedRichText GearTypeText = null!;
    public Label GearLevelText = null!;
    public UiImage GearImage = null!;
    public UiImage GlowImage = null!;
    public UiImage OwnerImage = null!;
    public SceneObject NewSign = null!;

    private UiImage _tile = null!;
    private UiImage _rarityCard = null!;
    private UiImage _outline = null!;

    public Proto.GearPiece.Types.GearType GearType { get; private set; }

    /// <summary>Null for an empty slot.</summary>
    public GearPieceData? GearPiece { get; private set; }

    public CharacterTypeId Owner { get; private set; }

    public int OwnerGearSlotIndex { get; private set; } = -1;

    public GearInfo? GearInfo { get; private set; }

    public void Build(UiRect root)
    {
        OpenModalButton = root.Sized(110, 110).Tappable().Stretch();
        var face = OpenModalButton.Face();
        GlowImage = face.Image(null).Named("Glow").Stretch(-34);
        _tile = face.Background("button_red").Named("Tile");
        // As in the gear list: the rarity's card within a rim of the type's colour.
        _rarityCard = face.Background("card_common").Stretch(8, 7, 8, 12);
        GearImage = face.Image(null).Named("Gear").Stretch(14, 12, 14, 16);
        _outline = face.Background("outline").Tinted(Theme.Gold).Stretch(-6);
        GearLevelText = face.Number().FontSize(28).At(Anchor.BottomRight, -6, 2);
        GearTypeText = face.Text(TextRole.Number).FontSize(20).At(Anchor.Bottom, 0, -24);
        OwnerImage = face.Image(null, 42, 50).Named("Owner").At(Anchor.BottomLeft, -4, -4);
        NewSign = face.Image("dot_red", 34).At(Anchor.TopRight, 6, 6).Object;
        NewSign.Rect.Number("!").FontSize(22);
        HideGlow();
    }

    public void SetEmptySlot(Proto.GearPiece.Types.GearType gearType, bool displayGearTypeText)
    {
        GearPiece = null;
        GearInfo = GearInfo.CreateEmpty(gearType);
        GearLevelText.Text = "";
        Set(gearType, UiArt.Address("icon_add"), displayGearTypeText);
    }

    public void SetGear(GearPieceData gearPiece, bool displayGearTypeText)
    {
        if (World.GetGearDef(gearPiece.Id) is not { } def)
        {
            SetEmptySlot(GearType, displayGearTypeText);
            return;
        }

        GearPiece = gearPiece;
        _rarityCard.ShowRarity("card", def.Rarity);
        GearLevelText.Text = gearPiece.Level > 1 ? $"+{gearPiece.Level - 1}" : "";
        Set(def.Type, Globals.GetGearSpriteAddress(def), displayGearTypeText);
    }

    public void SetGear(GearInfo gearInfo, bool showHero, bool displayGearTypeText)
    {
        GearInfo = gearInfo;
        SetGear(gearInfo.GearPiece, displayGearTypeText);
        SetNewSignVisibility(gearInfo.IsNew);
        if (showHero)
            SetOwner(gearInfo.Owner, gearInfo.SlotIndex);
    }

    public void SetOwner(CharacterTypeId heroId, int slotId)
    {
        Owner = heroId;
        OwnerGearSlotIndex = slotId;
        OwnerImage.ShowOwner(heroId);
    }

    public void SetNewSignVisibility(bool show) => NewSign.SetActive(show);

    public void ShowGlow() => SetGlow(true);

    public void HideGlow() => SetGlow(false);

    public void SetGlow(bool on)
    {
        GlowImage.Enabled = on;
        _outline.Enabled = on;
    }

    public void Darken(bool setDark) => GearImage.Color = setDark ? new Color(0.5f, 0.5f, 0.5f, 1) : Color.White;

    private void Set(Proto.GearPiece.Types.GearType gearType, string imageAddress, bool displayGearTypeText)
    {
        GearType = gearType;
        _tile
            .SetArt(
                GearPiece is null ? Globals.GetGearBackgroundSpriteAddress(gearType) : Globals.GetGearCompactButtonSpriteAddress(gearType)
            )
            .Tinted(GearPiece is null ? new Color(0.6f, 0.6f, 0.66f, 1) : Color.White);
        _rarityCard.Enabled = GearPiece is not null;
        GearImage.Load(imageAddress);
        GearImage.Transform.LocalScale = Vec3.One * (GearPiece is null ? 0.5f : 1);
        GlowImage.SetArt(Globals.GetGearBackgroundGlowSpriteAddress(gearType)).Tinted(Color.White);
        GearTypeText.Show(GearDisplay.TypeKey(gearType)).Object.SetActive(displayGearTypeText);
        SetNewSignVisibility(false);
        SetOwner(CharacterTypeId.None, -1);
    }
}
