/*
 * Builds the standard shop's widgets: one scrolling column of section ribbons, each followed by a
 * grid of tiles. Build makes the daily section itself, because its header shares a row with the
 * refresh timer, and leaves the others to AddHeader and AddTiles. The tiles and section markers
 * are stored in the dictionaries that the rest of the class uses to place products and to scroll.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

public partial class PlainShopPanel : ITemplate
{
    public void Build(UiRect root)
    {
        _scrollView = root.ScrollList(out _scrollContentRoot, 6);
        _scrollContentRoot.Padding(12, 14, 12, 40);

        var header = _scrollContentRoot.Row();
        header.Ribbon(UI_DAILY_DEALS, Tone.Red, 470);
        _dailyDealsTimer = header.Timer(UI_NEW_DEALS_IN, width: 230);
        AddTiles("daily", 6, "violet", hasOwnArt: false);
        // ElementInvalid leaves this section out of _uiElements, so CenterToElement can't scroll
        // to it.
        AddHeader(UI_CHESTS, Tone.Blue, UIElementId.ElementInvalid);
        AddTiles("chest", 3, "blue", hasOwnArt: false);
        AddHeader(UI_GEMS, Tone.Purple, UIElementId.ElementMainmenuShoppanelGems);
        _scrollContentRoot.NothingCharged();
        AddTiles("gems", 6, "pink", hasOwnArt: true);
        AddHeader(UI_GOLD, Tone.Gold, UIElementId.ElementMainmenuShoppanelGold);
        AddTiles("gold", 3, "gold", hasOwnArt: true);
        AddHeader(UI_ENERGY, Tone.Green, UIElementId.ElementMainmenuShoppanelEnergy);
        AddTiles("energy", 3, "teal", hasOwnArt: true);
    }

    private void AddHeader(LocalizationGlobals.LocalizedKey title, Tone tone, UIElementId marker)
    {
        _scrollContentRoot.Spacer(Theme.Gap);
        var ribbon = _scrollContentRoot.Ribbon(title, tone, 470);
        if (marker != UIElementId.ElementInvalid)
            _uiElements.Add(marker, ribbon.Marker(marker));
    }

    private void AddTiles(string group, int count, string color, bool hasOwnArt)
    {
        var grid = _scrollContentRoot.Grid(MenuShopItem.Width, MenuShopItem.Height, 3, 12);
        // The numbers start at 1, so "chest" with 3 gives chest_1, chest_2 and chest_3.
        // UpdateButtons finds a tile only if a product's UiId equals such an id. Add throws on a
        // duplicate, so group names must differ.
        foreach (var id in Enumerable.Range(1, count).Select(number => $"{group}_{number}"))
            _shopItemButtons.Add(id, grid.Widget<MenuShopItem>((tile, root) => tile.Build(root, id, color, hasOwnArt), id));
    }
}
