/*
 * Builds the editor's element tree and ties its buttons to the handlers of this class. Build goes
 * from top to bottom of the screen and finishes with the two LoadoutRow objects, which need the
 * slot and portrait roots that BuildRows and BuildLists have set. Many parts start hidden and are
 * shown later from data or state. The rows and the sort bar get no final height position here;
 * PlaceAtRest and SetListsActive give them one.
 */
using Brightoak.UI;
using static LocalizationEntries;
using static LocalizationGlobals;
using static Proto.UIElementId;

public partial class LoadoutV2Modal : ITemplate
{
    private const float BlockWidth = 752;
    /// <summary>
    /// An open hero row begins at 16 and is 362 tall, so it ends at 378; 10 more gives 388. A
    /// change of OpenRowY or of the row's height has to be followed here.
    /// </summary>
    private const float HeroControlsY = 388;
    /// <summary>
    /// The same sum for the spell row: 16 + 278 + 10 = 304.
    /// </summary>
    private const float SpellControlsY = 304;
    private const float ControlsHeight = 76;
    private const float ListBottom = 196;
    /// <summary>
    /// The width that the cards of one line fill together with their gaps; BuildList divides it.
    /// </summary>
    private const float ListRowWidth = 710;

    public void Build(UiRect root)
    {
        _useDefaultFade = false;
        var page = BareFrame();
        page.Background("bg_meadow").CatchesPointer = true;
        // Spans 296 to 736 from the top, which takes in the element strip (306 to 366) and the
        // hero row at rest (372 to 734), so one marker covers both.
        page.Box("Elements and heroes").Sized(BlockWidth, 440).At(Anchor.Top, 0, -296).Marker(ElementLoadoutElementsAndHeroes);

        BuildTop(page);
        BuildRows(page);
        BuildLists(page);
        BuildButtons(page);

        // One hidden card serves as the template for heroes and spells alike, in the slots and in
        // the lists.
        var loadoutCardTemplate = page.Box("Templates").Hidden().Widget<LoadoutCard>();
        _heroes = new LoadoutRow(loadoutCardTemplate, HeroSlotsRoot, HeroPortraitsRoot)
        {
            SlotTapped = OnHeroSlotSelected,
            PortraitTapped = OnHeroSelected,
            CardHeld = OnHoldHeroCard,
        };
        _spells = new LoadoutRow(loadoutCardTemplate, SpellSlotsRoot, SpellPortraitsRoot)
        {
            SlotTapped = OnSpellSlotSelect,
            PortraitTapped = OnSpellSelected,
            CardHeld = OnHoldSpellCard,
        };
        // The read-outs wrap texts that BuildRows has created, so they can't be made earlier.
        _heroPower = new PowerReadOut(HeroesPowerText);
        _spellPower = new PowerReadOut(SpellsPowerText);
    }

    private void BuildTop(UiRect page)
    {
        // As tall as the hero row's resting distance, so the top area ends just where that row
        // begins.
        TopElementsRoot = page.Box("Top").Sized(Theme.ScreenWidth, HeroesNormalTarget).At(Anchor.Top);
        TopElementsRoot.Object.Add<SlidesOutOfView>();
        var energy = TopElementsRoot.Box("Energy").Stretch(-412, 0, 0, 0);
        TopBarPanel = energy.Widget<TopBar>();
        TopBarPanel.ShownBoxesOnStart = TopBar.Boxes.Energy;
        TopBarPanel.SetOnRedirectAction(OnClosePressed);
        TopElementsRoot.Ribbon(UI_BATTLE, out ArenaName, width: 660).At(Anchor.Top, 0, -106);

        var info = TopElementsRoot.Column(2).Stretch(16, 204, 16, 0);
        var advice = info.Row();
        var recommended = advice.Row(Theme.GapSmall).Height(56).Hug().Padding(18, 0, 18, 0);
        recommended.Background("panel_violet");
        recommended.Image("icon_fist", 44);
        recommended.Text(TextRole.Number, LoadoutTexts.Recommended).FontSize(24);
        _recommendedPowerValueText = recommended.Number().Tinted(Theme.Gold);
        recommended.Text(TextRole.Number, LoadoutTexts.Yours).FontSize(24);
        _totalPowerText = recommended.Number();
        // Only the parent is kept for this panel, as it's shown or hidden as a whole.
        _recommendedPowerParent = recommended.Hidden().Object;
        // Stays hidden until OnLevelHeroStatReceived has heroes to show, and gets its click
        // handler there too.
        ShowMostUsedHeroesButton = advice
            .Button(ButtonRole.Neutral, UI_MOST_USED, size: ButtonSize.Small)
            .Sized(190, 58)
            .Marker(ElementLoadoutUsedHeroes)
            .Hidden();
        _loadoutFilterText = info.Caption().Outlined().Fitted().Height(26).Hidden();
        var rules = info.Row().Height(44).Hug().Padding(22, 0, 22, 0);
        rules.Background("panel_violet");
        _gameRulesText = rules.Text(TextRole.Number).FontSize(24);
        _gameRulesRoot = rules.Hidden();

        var elements = TopElementsRoot.Row().Sized(BlockWidth, 60).At(Anchor.Bottom, 0, 6);
        // The strip for both presences; SetupElementalIcons turns it off when the battle favours
        // no element.
        _elementalLevelInfoRoot = elements.Object;
        _elementalStrongLayout = Presence(ElementLoadoutStrongElement, out _elementalStrongText);
        _elementalSuperiorLayout = Presence(ElementLoadoutSuperiorElement, out _elementalSuperiorText);

        // Returns the inner row of icons, not the strip around it. ShowElements clears the icons
        // without touching the text, and reaches the strip as their parent.
        UiRect Presence(Proto.UIElementId marker, out LocalizedRichText text)
        {
            var row = elements.Row(Theme.GapSmall).Height(60).Hug().Padding(12, 0, 18, 0).Marker(marker);
            row.Background("panel_violet");
            var icons = row.Row(2);
            text = row.Text(TextRole.Number).FontSize(24).Tinted(Theme.GoodBright);
            return icons;
        }
    }

    private void BuildRows(UiRect page)
    {
        // At rest the row covers 372 to 372 + 362 = 734, which leaves 14 before the spell row at
        // 748. A taller row needs a new SpellsNormalTarget and HeroControlsY.
        HeroesAnimRoot = BuildRow(page, UI_HEROES, 362, OnShowHeroesClicked, out HeroesPowerText, out ShowHeroes, out HeroSlotsRoot);
        HeroSlotsRoot.Marker(ElementLoadoutHeroSlots);
        // Three cells of 232 with two gaps of 5 take 706, which fits into the 752 - 40 = 712 of
        // this area.
        var synergies = HeroesAnimRoot.Tappable(OnSynergiesClicked, "Synergies").Sized(BlockWidth - 40, 80).Face();
        _noSynergiesText = synergies.Caption(LoadoutTexts.NoSynergies);
        _synergyTexts = synergies.Grid(232, 38, 3, 5);
        _synergyTexts.Object.Get<GridLayout>()!.Align = ChildAlign.MiddleCenter;

        SpellsAnimRoot = BuildRow(page, UI_SPELLS, 278, OnShowSpellsClicked, out SpellsPowerText, out ShowSpells, out SpellSlotsRoot);
        SpellSlotsRoot.Marker(ElementLoadoutSpellSlots);
    }

    /// <summary>
    /// Both rows share this frame and differ in title, height and handler. The out parameters hand
    /// back the parts that are updated later, while the returned block is what the slides move.
    /// </summary>
    private static UiRect BuildRow(
        UiRect page,
        LocalizedKey title,
        float height,
        Action change,
        out LocalizedRichText power,
        out ScalingButton changeButton,
        out UiRect slots
    )
    {
        var block = page.Panel(PanelStyle.Violet, 10).Named(title.Entry).Sized(BlockWidth, height).Padding(14, 14, 14, 14).At(Anchor.Top);
        block.Object.Get<LayoutGroup>()!.Align = ChildAlign.UpperCenter;
        block.Object.Add<SlidesOutOfView>();
        var header = block.Box("Header").Height(70);
        header.Title(title).Left().Stretch(12, 0, 520, 0);
        // The padding leaves the header 752 - 28 = 724 wide; 200 off each side keeps 324 in the
        // middle for the power, between title and button.
        var score = header.Row(Theme.GapSmall).Stretch(200, 0, 200, 0);
        score.Image("icon_fist", 52);
        power = score.Text(TextRole.Number).Show(UI_POWER_NUMBER, 0).FontSize(26).Tinted(Theme.Gold);
        power.AutoSize = false;
        changeButton = header.Button(ButtonRole.Neutral, LoadoutTexts.Change, change, ButtonSize.Small).At(Anchor.Right, -4);
        slots = block.Row(10);
        return block;
    }

    private void BuildLists(UiRect page)
    {
        // Both lists are built in the place where they stand when open; the slides shift only
        // their x, from 900 to 0 and back.
        HeroListContainer = BuildList(page, HeroControlsY, columns: 5, out HeroPortraitsRoot)
            .Named("Hero list")
            .Marker(ElementLoadoutHeroList);
        _noHeroesWithFilterText = HeroListContainer.EmptyNote(LoadoutTexts.NoMatch, "icon_helmet");
        SpellListContainer = BuildList(page, SpellControlsY, columns: 4, out SpellPortraitsRoot)
            .Named("Spell list")
            .Marker(ElementLoadoutSpellList);

        // One bar serves both lists. SetListsActive moves it under the open row and hides the two
        // filters for spells. It's 8 lower than ControlsHeight, which leaves a gap above the list.
        SortAnimRoot = page.Row(Theme.GapSmall).Named("Order").Sized(BlockWidth, ControlsHeight - 8).At(Anchor.Top);
        SortButton = SortAnimRoot
            .Button(ButtonRole.Neutral, UI_SORT_BY, OnSortClicked, ButtonSize.Small)
            .WithCycleSign()
            .Width(230)
            .Marker(ElementLoadoutSorting);
        SortText = SortButton.CaptionLabel();
        _elementFilter = SortAnimRoot.DropDown(260);
        _heroTypeFilter = SortAnimRoot.DropDown(240);
    }

    private static UiRect BuildList(UiRect page, float controlsY, int columns, out UiRect portraits)
    {
        const float Gap = 10;
        // Each card is counted with one gap, so a gap is added to the line first. With 5 columns
        // that is 720 / 5 - 10 = 134, and 5 * 134 + 4 * 10 = 710; with 4 columns it's 170.
        var cardWidth = (ListRowWidth + Gap) / columns - Gap;
        // The list starts below its controls, at 388 + 76 = 464 for heroes and 304 + 76 = 380 for
        // spells.
        var list = page.Box().Stretch(8, controlsY + ControlsHeight, 8, ListBottom).Backed(PanelStyle.Dark);
        list.ScrollGrid(out portraits, cardWidth, CardBasic.HeightFor(cardWidth), columns, Gap).Stretch(0, 6, 0, 6);
        return list;
    }

    private void BuildButtons(UiRect page)
    {
        // This lies 226 above the bottom, inside the area that an open list covers, so
        // EnableLoadoutButtons shows it only at rest.
        var shortcuts = page.Row(Theme.GapLarge).At(Anchor.Bottom, 0, 226);
        _loadoutButtonsParent = shortcuts.Object;
        shortcuts.Button(ButtonRole.Neutral, UI_AUTO_SET_LOADOUT, OnAutoSetLoadoutClicked, icon: "icon_stars").Width(320);
        shortcuts
            .Button(ButtonRole.Neutral, LoadoutTexts.Saved, OnBrowseLoadoutsClicked, icon: "icon_cards")
            .Width(320)
            .Marker(ElementLoadoutLoadoutStorage);
        _browseLoadoutDropdown = shortcuts.DropDown().Hidden();
        _browseLoadoutDropdown.ValueChanged.Add(OnBrowserLoadoutDropdownValueChanged);

        // The same button plays and confirms: UpdatePlayButtonTexts changes its caption and
        // OnPlayLevel chooses by _state.
        PlayLevelButton = page.Button(ButtonRole.Primary, UI_PLAY, OnPlayLevel, ButtonSize.Large)
            .At(Anchor.Bottom, 0, 62)
            .Marker(ElementLoadoutDone);
        PlayButtonText = PlayLevelButton.CaptionLabel();
        PlayButtonEnergyCostText = PlayLevelButton.Face().Number().FontSize(42).Named("Cost");
        PlayButtonEnergyCostText.Margins = new Border(14, 0, 0, 0);
        // Only the starting text; UpdatePlayButtonTexts swaps it while a list is open or sliding.
        _hint = page.Caption(LoadoutTexts.ChangeHint).Outlined().Sized(BlockWidth, 36).At(Anchor.Bottom, 0, 16);
        CloseButton = page.IconButton("icon_close", ButtonRole.Danger, 76)
            .Named("Close")
            .At(Anchor.TopRight, -16, -20)
            .Marker(ElementModalGenericClose);
    }
}
