/*
 * Builds one form that serves both founding and editing a clan. The widgets land in fields of the
 * class's other half, whose Setup then shows or hides the parts each mode needs, so Build has to
 * run first.
 */
using Brightoak.UI;
using static ClanScreens;
using static LocalizationEntries;

public partial class CreateClanModal : ITemplate
{
    /// <summary>
    /// Applies to a new description. When editing, Setup raises it to the length of a longer
    /// existing text, say 260.
    /// </summary>
    private const int DescriptionCharacterLimit = 200;

    public void Build(UiRect root)
    {
        var body = Frame(UI_CLAN_CREATE_TITLE, out TitleText);
        var banner = body.PanelRow(PanelStyle.Inset, Theme.GapLarge);
        CurrentSelectedBanner = banner.Image(null, 150, 180);
        var choice = banner.Column(Theme.Gap, Anchor.Center).Grow();
        choice.Heading(UI_CLAN_BANNER);
        choice.Button(ButtonRole.Neutral, ClanText("browse"), OnBrowseClanBannerPressed, ButtonSize.Small);

        var name = body.Column(4);
        _clanNameLabel = name.Heading(UI_CLAN_NAME).FontSize(28).Left();
        NameInputField = name.Input(ClanText("name_hint")).Named("Name");
        // Starts hidden; editing shows it in place of the input, because the name cannot be
        // changed there.
        ClanNameOnEditText = name.PlayerText().FontSize(34).Left().Hidden();

        var description = body.Column(4);
        _clanDescriptionLabel = description.Heading(UI_CLAN_DESCRIPTION).FontSize(28).Left();
        DescriptionInputField = description.Input(ClanText("description_hint"), DescriptionCharacterLimit).Named("Description");

        var type = body.Row();
        type.Heading(UI_CLAN_TYPE).FontSize(28).Left().Grow();
        type.IconButton("icon_left", size: 68, onClick: OnPreviousClanTypePressed);
        CurrentSelectedTypeText = type.Heading(UI_CLAN_OPEN).Width(220);
        type.IconButton("icon_right", size: 68, onClick: OnNextClanTypePressed);
        body.Caption(ClanText("type_hint"));

        CreateClanButton = body.PriceButton(UI_CREATE_CLAN, null, out var price, OnCreateClanButtonPressed).Width(340);
        // The cost text set by Setup brings its own gold sprite, so the button's icon would be a
        // second one.
        price.Icon.SetShown(false);
        CreateClanCostText = price.Label;
        var buttons = body.Row(Theme.GapLarge);
        buttons.Button(ButtonRole.Neutral, UI_CANCEL, OnClosePressed);
        buttons.Button(ButtonRole.Confirm, ClanText("save"), OnSaveButtonPressed);
        // Setup switches the whole row, so Cancel and Save appear together and only when editing.
        SaveCancelButtonGroup = buttons.Object;
    }
}
