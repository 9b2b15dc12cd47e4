/*
 * Shows the player's stones in a grid, or a note if there are none. Each inventory change runs
 * PopulateStonesList, which fills the tiles it has and adds more from the hidden template.
 */
using Brightoak.UI;

public class StonesPanel : InventorySubPanelBase, ITemplate
{
    private readonly List<MenuStoneItem> _stonesOwned = [];
    private MenuStoneItem _stoneTemplate = null!;
    private UiRect _stonesRootList = null!;
    private UiRect _emptyNote = null!;

    public void Build(UiRect root)
    {
        root.AsColumn().Panel(PanelStyle.Shade).Body(LocalizationEntries.UI_STONES_DESCRIPTION);
        _stonesRootList = root.Grid(560, 420, 1, Theme.Gap);
        _stoneTemplate = _stonesRootList.Widget<MenuStoneItem>().Hidden();
        _emptyNote = root.EmptyNote(new("GeneralTexts", "ui:no_stones"), "icon_stone");
    }

    public override void OnPlayerInventoryChanged() => PopulateStonesList();

    private void PopulateStonesList()
    {
        // Stones without a definition go first, as MenuStoneItem.Setup would leave their tiles
        // unfilled.
        var stones = Inventory.Stones.Where(stone => World.GetStoneDef(stone.Type) is not null).ToList();
        foreach (var (index, stone) in stones.Index())
            _stonesOwned.Reuse(index, _stoneTemplate, _stonesRootList).Setup(stone.Type, stone.NumberOwned);
        // With 5 tiles from before and 3 stones now, the tiles at 3 and 4 are hidden.
        _stonesOwned.HideFrom(stones.Count);
        _emptyNote.Object.SetActive(stones.Count == 0);
    }
}
