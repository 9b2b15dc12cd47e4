/*
 * Registers the hero and inventory panels with their menu columns, the stone inspector as a modal,
 * and named samples that open these screens, some of them on a particular tab. The samples are
 * passed as delegates, so registering them opens nothing.
 */
using Brightoak.UI;
using Proto;
using static InventoryPanel;

namespace Brightoak;

[Feature]
public static class CollectionFeature
{
    public static void Register()
    {
        MenuPanels.AddRoot<HeroesPanel>(MenuColumn.Heroes);
        MenuPanels.AddRoot<InventoryPanel>(MenuColumn.Inventory);
        UiTemplates.AddModal<InspectStoneModal>();

        AppSamples.Add("collection-heroes", static () => MenuPanels.Show<HeroesPanel>());
        AppSamples.Add(
            "collection-spells",
            static () => MenuPanels.Show<HeroesPanel>().SetTab(Proto.MainMenuScene.Types.CardsPanelTabs.TabSpells),
            "AfterIntro"
        );
        AppSamples.Add("inventory-essences", static () => MenuPanels.Show<InventoryPanel>().SetTab(InventoryPanelTab.Essences), "Veteran");
        AppSamples.Add("inventory-stones", static () => MenuPanels.Show<InventoryPanel>().SetTab(InventoryPanelTab.Stones), "Veteran");
        AppSamples.Add("inventory-souls", static () => MenuPanels.Show<InventoryPanel>().SetTab(InventoryPanelTab.HeroSouls), "Veteran");
        // This sample needs the stone's definition to exist: the exclamation mark does not check
        // that at run time.
        AppSamples.Add(
            "inventory-stone",
            static () => InspectStoneModal.Open().Setup(World.GetStoneDef(StoneType.StoneEnergy5)!, null, true),
            "Veteran"
        );
    }
}
