using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class CampaignFeature
{
    public static void Register()
    {
        MenuPanels.Add<CampaignPanel>(MenuColumn.Home);
        MenuPanels.Add<MapPanel>(MenuColumn.Home);
        AddPooled<ProgressionDot>(Globals.UI_PROGRESSION_DOT_ASSET_ID, 40);
        AddPooled<PoiButton>(Globals.UI_AREA_BUTTON_ASSET_ID, 2);

        AppSamples.Add("world-map", static () => MenuPanels.Show<CampaignPanel>());
        AppSamples.Add("area-map", static () => ShowArea(0), "AfterIntro");
        AppSamples.Add("area-map-woods", static () => ShowArea(1));
        AppSamples.Add("area-map-side-quest", static () => ShowArea(3), "Veteran");
    }

    private static void AddPooled<T>(string address, int count)
        where T : Component, ITemplate, new()
    {
        UiTemplates.Add<T>(address);
        UiTemplates.AddPool(address, count);
    }

    private static void ShowArea(int index)
    {
        var world = MenuPanels.Show<CampaignPanel>();
        world.PushStack(world.PreparePoiPanel(world.AreaButtons[index].Poi!));
    }
}
