/*
 * Lays out the heroes page: a row of tabs, a row with two filters and a sort button, then one area
 * per tab. Build fills the fields that OnInit, SetTab and the populate methods read, so it has to
 * run before them. The local functions Tab and Filter wire taps to SetTab and filter changes to
 * PopulateHeroes.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using static Proto.MainMenuScene.Types;

public partial class HeroesPanel : ITemplate
{
    public void Build(UiRect root)
    {
        var body = Page(null).Stretch(16, Theme.TopBarHeight, 16, Theme.BottomBarHeight);
        var tabs = body.Row(6).Named("Tabs");
        HeroesTabButton = Tab(UI_HEROES, "icon_helmet", CardsPanelTabs.TabHeroes).Marker(UIElementId.ElementMainmenuHeroespanelHeroesTab);
        SpellsTabButton = Tab(UI_SPELLS, "icon_book", CardsPanelTabs.TabSpells).Marker(UIElementId.ElementMainmenuHeroespanelSpellsTab);

        var controls = body.Row(Theme.Gap, Anchor.BottomRight).Named("Controls").Padding(0, 22, 0, 0);
        _elementFilter = Filter(UI_ELEMENT_FILTER);
        _heroTypeFilter = Filter(UI_ROLE_FILTER);
        _sortButton = controls.CycleButton(UI_SORT_BY, OnSortClicked, 236);

        _heroesCards.Build(body, UI_UNCOLLECTED_HEROES);
        _noHeroesText = _heroesCards.View.Content!.EmptyNote(new("GeneralTexts", "ui:no_heroes_match"), "icon_helmet").Object;
        // Index 0 puts the note ahead of the list's other content, so it comes before the cards of
        // uncollected heroes.
        _noHeroesText.Transform.SiblingIndex = 0;
        _spellCards.Build(body, new("GeneralTexts", "ui:uncollected_spells"));
        EnemiesGroupParent = body.Box("Enemies").Hidden().Object;
        // Stays hidden, because both card lists take it as the template for their cards.
        _cardTemplate = root.Widget<CardsPanelCard>().Hidden();

        UiTab Tab(LocalizationGlobals.LocalizedKey caption, string icon, CardsPanelTabs id)
        {
            var tab = tabs.Tab(caption, icon).Height(80);
            tab.OnClick.Add(() => SetTab(id));
            return tab;
        }

        DropDown Filter(LocalizationGlobals.LocalizedKey title)
        {
            var filter = controls.DropDown(236);
            filter.Object.Rect.TitleAbove(title);
            // The new value can be ignored, since PopulateHeroes reads both filters again through
            // PassesFilters.
            filter.ValueChanged.Add(_ => PopulateHeroes());
            return filter;
        }
    }
}
