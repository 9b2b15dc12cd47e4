using Brightoak.UI;
using Proto;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;

/// <summary>One piece in the gear list, as a wide bar or as a square.</summary>
public class MenuGearBar : Component, ITemplate
{
    public const float Height = 171;

    private const float CompactWidth = 171;
    private const float FullWidth = 702;

    private static readonly Color HeroElementalMatchColor = new(0.3f, 0.86f, 0.28f, 1);

    public ScalingButton Button = null!;
    public UiImage ButtonImage = null!;
    public UiImage SelectedOutlineImage = null!;
    public UiImage GearIcon = null!;
    public UiImage NoHeroOwnerImage = null!;
    public UiImage HeroOwnerImage = null!;
    public UiRect InfoParent = null!;
    public UiRect LargeParent = null!;
    public LocalizedRichText NoneText = null!;
    public LocalizedRichText LevelText = null!;

    private UiImage _rarityCard = null!;
    private UiImage _elementalTypeIcon = null!;
    private UiRect _newGearSign = null!;
    private Label _name = null!;
    private Label _statsText = null!;
    private LocalizedRichText _rarityText = null!;
    private LocalizedRichText _gearSetNameText = null!;

    public GearPiece.Types.GearType GearType { get; private set; }

    public GearPieceData? DisplayedGear { get; private set; }

    public CharacterTypeId Owner { get; private set; }

    public bool IsSelected { get; private set; }

    public bool IsCompactView { get; private set; }

    public void Build(UiRect root)
    {
        Button = root.Sized(FullWidth, Height).Tappable().Stretch(0, 4, 0, 4);
        var face = Button.Face();
        ButtonImage = face.Background("button_red");
        NoneText = face.Text(TextRole.Number, LocalizationEntries.MSG_EMPTY_GEAR_SLOT).Hidden();
        InfoParent = face.Box("Info");

        // The square at the left is all that the compact view shows: the rarity's card within a rim of the type's colour.
        var square = InfoParent.Box("Square").Sized(CompactWidth, Height - 8).At(Anchor.Left);
        _rarityCard = square.Background("card_common").Stretch(11, 10, 11, 17);
        GearIcon = square.Image(null, 100).At(Anchor.Center, 0, 19);
        _elementalTypeIcon = square.Image(null, 44).At(Anchor.TopLeft, 5, -4);
        LevelText = square.Text(TextRole.Number, GearDisplay.LevelKey).FontSize(23).At(Anchor.Bottom, 0, 22);
        HeroOwnerImage = InfoParent.Image(null, 48, 58).Named("Owner").At(Anchor.TopRight, -4, -4);

        LargeParent = InfoParent.Box("Details").Stretch(CompactWidth, 10, 16, 20);
        NoHeroOwnerImage = LargeParent.NoOwnerMark(38, 38).At(Anchor.TopRight);
        _name = LargeParent.Number().Left().FontSize(30).Stretch(0, 0, 52, 94);
        var stats = LargeParent.Box("Stats").Backed(PanelStyle.Shade).Stretch(0, 42, 0, 0);
        _statsText = stats.Literal(TextRole.Body).Left().FontSize(24).Fitted().Stretch(14, 3, 170, 3);
        _statsText.MinSize = 14;
        _rarityText = LargeParent.Text(TextRole.Number).Right().FontSize(26).Stretch(350, 92, 14, 4);
        _gearSetNameText = LargeParent.Text(TextRole.Number).Right().FontSize(20).Stretch(350, 62, 14, 38);

        SelectedOutlineImage = face.Background("outline").Tinted(Theme.GoodBright).Stretch(-4);
        SelectedOutlineImage.Object.Rect.Image("dot_green", 54).At(Anchor.BottomLeft, 0, 36).Object.Rect.Image("icon_check", 38);
        face.Tag(LocalizationEntries.UI_NEW, out _newGearSign, Tone.Green);
        _newGearSign.At(Anchor.TopLeft, 48, 2);
    }

    /// <param name="customLevel">-1 for the piece's own level.</param>
    public void SetGear(GearPieceData gear, int customLevel, bool showElementMatchBonus)
    {
        var def = gear.Def();
        var level = customLevel == -1 ? gear.Level : customLevel;
        DisplayedGear = gear;
        ShowType(def.Type, true);
        LevelText.SetArguments(level, gear.MaxLevel());
        _name.Text = GearTools.GetGearName(def, level, showElementMatchBonus);
        _name.Color = showElementMatchBonus ? HeroElementalMatchColor : Color.White;
        _rarityText.ShowRarity(def.Rarity);
        _rarityCard.ShowRarity("card", def.Rarity);
        _elementalTypeIcon.ShowElement(def.ElementalType);
        GearIcon.Load(Globals.GetGearSpriteAddress(def));
        _statsText.Text = string.Join(
            '\n',
            def.AllBonuses().Select(bonus => GearDisplay.StatText(bonus, level + (showElementMatchBonus ? 1 : 0))).Where(text => text != "")
        );
        _gearSetNameText.Show(World.GetGearSet(gear.Id)?.LocalizedName ?? LocalizationEntries.EMPTY);
        SetNewSignVisibility(false);
        SetOwner(CharacterTypeId.None);
    }

    public void SetEmpty(GearPiece.Types.GearType gearType) => ShowType(gearType, false);

    public void SetOwner(CharacterTypeId heroId)
    {
        Owner = heroId;
        HeroOwnerImage.ShowOwner(heroId);
        NoHeroOwnerImage.SetShown(heroId == CharacterTypeId.None);
    }

    public void SetSelected(bool selectedNow)
    {
        IsSelected = selectedNow;
        SelectedOutlineImage.Object.SetActive(selectedNow);
    }

    public void ToggleSelected() => SetSelected(!IsSelected);

    public void SetNewSignVisibility(bool show) => _newGearSign.Object.SetActive(show);

    public void SetSize(bool showCompact)
    {
        IsCompactView = showCompact;
        LargeParent.Object.SetActive(!showCompact);
        Object.Rect.Width(showCompact ? CompactWidth : FullWidth);
        ShowBackground();
    }

    private void ShowType(GearPiece.Types.GearType type, bool isFilled)
    {
        GearType = type;
        ShowBackground();
        NoneText.Object.SetActive(!isFilled);
        InfoParent.Object.SetActive(isFilled);
    }

    private void ShowBackground() =>
        ButtonImage.SetArt(
            IsCompactView ? Globals.GetGearCompactButtonSpriteAddress(GearType) : Globals.GetGearButtonSpriteAddress(GearType)
        );
}
