/*
 * Hooks the clan screens into the client: the panel as root of its menu column, each modal by its
 * type, and the samples that open them.
 */
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class ClansFeature
{
    public static void Register()
    {
        MenuPanels.AddRoot<ClanPanel>(MenuColumn.Clan);
        UiTemplates.AddModal<ClanSearchModal>();
        UiTemplates.AddModal<CreateClanModal>();
        UiTemplates.AddModal<SelectBannerModal>();
        UiTemplates.AddModal<InspectClanModal>();
        UiTemplates.AddModal<ClanRequestsModal>();
        UiTemplates.AddModal<ChangeClanRoleModal>();
        UiTemplates.AddModal<ShareInChatModal>();
        UiTemplates.AddModal<InspectClanTotalizerChestModal>();
        ClanSamples.Register();
    }
}
