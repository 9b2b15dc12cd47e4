/*
 * Builds the bar's widgets in two layers: a column with the piece, its set and a row of buttons,
 * and a popup that covers the bar and lists the set's members. BuildPiece and BuildSet fill the
 * fields that SetGear later writes to, so the gear, element and owner images start without a
 * sprite. The popup, the button row and the card template begin hidden.
 */
using Brightoak.UI;

public partial class GearInfoBar : ITemplate
{
    public void Build(UiRect root)
    {
        var all = root.AsColumn(Theme.GapSmall, Anchor.Center).Backed(PanelStyle.Dark).MinHeight(220).Column(6);
        AllComponentsParent = all.Object;
        BuildPiece(all.Row(Theme.Gap, Anchor.TopLeft));
        BuildSet(all.Row(Theme.Gap, Anchor.Left));
        ButtonParent = all.Row().Named("Buttons").Hidden();

        // The popup hangs on the root, not on the column, so hiding AllComponentsParent does not
        // hide it. Its tap handler is the same toggle that opens it, so a tap closes it.
        var popup = root.Tappable(ToggleGearSetInfoPopup, "SetPopup").Stretch();
        var face = popup.Face().AsColumn(4, Anchor.Center).Backed(PanelStyle.Violet);
        SetPopupNameText = face.Heading();
        SetGearList = face.Row(Theme.GapSmall);
        _setGearPieceTemplate = SetGearList.Card(120, CardParts.Name).Hidden();
        SetInfoPopupParent = popup.Hidden().Object;
    }

    private void BuildPiece(UiRect row)
    {
        _tile = row.Image("button_red", 140);
        _rarityCard = _tile.Object.Rect.Background("card_common").Stretch(9, 8, 9, 14);
        GearIconImage = _tile.Object.Rect.Image(null).Stretch(15, 13, 15, 19);
        ElementalIconButton = _tile.Object.Rect.Tappable(ExplainElement, "Element").Sized(56, 56).At(Anchor.TopLeft, -12, 12);
        ElementalTypeImage = ElementalIconButton.Face().Image(null, 52);

        var texts = row.Column(0, Anchor.TopLeft).Grow();
        GearNameText = texts.Number().Left();
        var subtitle = texts.Row(Theme.Gap, Anchor.Left);
        RarityText = subtitle.Text(TextRole.Number).FontSize(24);
        GearLevelText = subtitle.Text(TextRole.Number, GearDisplay.LevelKey).FontSize(24).Tinted(Theme.MutedOnDark);
        PrimaryStatText = Stat();
        SecondaryStatText = Stat();
        TertiaryStatText = Stat();
        NoAreaText = texts.Caption().Left().FontSize(22);

        // This mark and the owner button have the same size, and SetGear shows one of them at a
        // time, so the row keeps its width.
        NoOwnerImage = row.NoOwnerMark(75, 90);
        HeroOwnerButton = row.Tappable(name: "Owner").Sized(75, 90);
        HeroOwnerImage = HeroOwnerButton.Face().Image(null, 75, 90);

        Label Stat() => texts.Literal(TextRole.Body).Left().FontSize(27);
    }

    private void BuildSet(UiRect row)
    {
        SetInfoParent = row.Object;
        var button = row.Tappable(ToggleGearSetInfoPopup, "Set").Sized(140, 72);
        button.Face().Background("tag_purple");
        SetNameText = button.Face().Text(TextRole.Number).FontSize(22).Fitted().Stretch(8, 4, 8, 4);
        SetNameText.MinSize = 14;

        var lines = row.Column(0, Anchor.Left).Grow();
        // ShowSet fills these by index, so a set shows at most three bonuses.
        _setBonusLines = [Line(), Line(), Line()];

        (LocalizedRichText, Label) Line()
        {
            // Each line needs a row of its own, since ShowSet hides an unused line through the
            // text's parent.
            var line = lines.Row(Theme.GapSmall, Anchor.TopLeft);
            return (
                line.Caption(LocalizationEntries.UI_NUMBER_SET.CopyWithArguments(0)).FontSize(22).Left().Width(104),
                line.Literal(TextRole.Caption).FontSize(22).Left().Grow()
            );
        }
    }
}
