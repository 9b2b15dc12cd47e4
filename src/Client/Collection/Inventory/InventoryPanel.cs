/*
 * Hosts the four inventory pages and shows one at a time. Build creates the tab controller and the
 * pages, OnWake registers the pages and hands the controller its callback, and OnInit links the
 * badges and opens the controller's current tab. A switch runs from SetTab through the controller
 * to SetInventoryTab, which selects the page by number.
 */
using Brightoak.UI;
using static LocalizationEntries;

/// <summary>The page with the player's gear, essences, stones and souls, one tab each.</summary>
public class InventoryPanel : MainMenuPanelBase, ITemplate
{
    /// <summary>
    /// The values serve as indices into _subPanels. A new tab therefore needs the next value here,
    /// a caption in BuildTabs and a page, each at the same position.
    /// </summary>
    public enum InventoryPanelTab
    {
        Gear = 0,
        Essences = 1,
        Stones = 2,
        HeroSouls = 3,
    }

    private InventoryPanelTabController _tabController = null!;
    private InventorySubPanelBase[] _subPanels = [];

    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Gear;

    public void Build(UiRect root)
    {
        var body = Page(null).Stretch(16, Theme.TopBarHeight, 16, Theme.BottomBarHeight + 20);
        _tabController = body.Box("Tabs").Object.Add<InventoryPanelTabController>();
        _tabController.BuildTabs([(UI_GEAR, null), (UI_ESSENCES, null), (UI_STONES, null), (UI_CHEST_SOULS, null)]);
        var pages = body.Box("Pages").Grow();
        _subPanels =
        [
            pages.Widget<GearPanel>().Stretch(),
            pages.Widget<EssencesPanel>().Stretch(),
            pages.Widget<StonesPanel>().Stretch(),
            pages.Widget<HeroSoulsPanel>().Stretch(),
        ];
    }

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        foreach (var tab in Enum.GetValues<InventoryPanelTab>())
            _tabController.LinkBadgeCounters(_subPanels[(int)tab], tab);
        SetTab(_tabController.CurrentTab);
    }

    public void SetTab(InventoryPanelTab newTab) => _tabController.SwitchTab(newTab);

    protected override void OnWake()
    {
        base.OnWake();
        // Registers the pages in array order, so that the number SetInventoryTab passes, such as 1
        // for Essences, selects the page at that index.
        Array.ForEach(_subPanels, panel => AddPanelBaseAsTab(panel));
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems;
        _tabController.OnInit(SetInventoryTab, InventoryPanelTab.Gear);
    }

    private void SetInventoryTab(InventoryPanelTab newTab) => SetCurrentPanelBaseTab((int)newTab);
}
