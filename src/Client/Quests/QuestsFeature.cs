/*
 * Puts the quests panel in the home column of the menu and adds two samples, which open it on the
 * daily and campaign tabs.
 */
using Brightoak.UI;
using Proto;

namespace Brightoak;

[Feature]
public static class QuestsFeature
{
    public static void Register()
    {
        MenuPanels.Add<QuestsPanel>(MenuColumn.Home);
        AppSamples.Add("quests-daily", static () => MenuPanels.Show<QuestsPanel>().SetTab(QuestCategory.Daily, false), "Veteran");
        AppSamples.Add("quests-campaign", static () => MenuPanels.Show<QuestsPanel>().SetTab(QuestCategory.Campaign, false), "AfterIntro");
    }
}
