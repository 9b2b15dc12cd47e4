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
        AppSamples.Add("area-map", static () => ShowArea("last_free_city"), "AfterIntro");
        AppSamples.Add("area-map-woods", static () => ShowArea("blasted_woods"));
        AppSamples.Add("area-map-side-quest", static () => ShowArea("goblin_horde"), "Veteran");
    }

    private static void AddPooled<T>(string address, int count)
        where T : Component, ITemplate, new()
    {
        UiTemplates.Add<T>(address);
        UiTemplates.AddPool(address, count);
    }

    private static void ShowArea(string id)
    {
        var world = MenuPanels.Show<CampaignPanel>();
        world.PushStack(world.PreparePoiPanel(world.AreaButtons.First(button => button.Poi!.Id == id).Poi!));
    }
}
