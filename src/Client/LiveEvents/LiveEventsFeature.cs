/*
 * Registers the event panel in the home column of the menu and adds samples that open the event
 * screens directly. The samples go through the same panels and Setup calls as the app, and they
 * read the current player's data, so that data must already hold a special event or a mini event.
 */
using Brightoak.UI;

namespace Brightoak;

[Feature]
public static class LiveEventsFeature
{
    public static void Register()
    {
        MenuPanels.Add<EventPanel>(MenuColumn.Home);
        AppSamples.Add("event-map", static () => ShowMap(), "Veteran");
        AppSamples.Add("event-missions", static () => ShowMap().OnDailyMissionsPanelButtonClicked(), "Veteran");
        AppSamples.Add("event-info", static () => EventInfoModal.Open().Setup(Init.Instance.Player.CurrentSpecialEvents[0]), "Veteran");
        AppSamples.Add("event-totalizer", ShowTotalizer, "Veteran");
        AppSamples.Add(
            "event-totalizer-collected",
            static () =>
            {
                // Has to come before ShowTotalizer, because the totalizer looks for its quest
                // during setup and hides when it finds none.
                Init.Instance.MetaGame.GetQuestInfo(Proto.QuestCategory.MiniEvent)!.Quests.Clear();
                ShowTotalizer();
            },
            "Veteran"
        );
    }

    private static void ShowTotalizer()
    {
        // First throws if the player has no mini event of this category.
        var progress = Init.Instance.Player.GameProgress.MiniEvent.First(static item =>
            item.Category == Proto.Player.Progress.MiniEventCategory.NewPlayer
        );
        MenuPanels.Show<GameModePanel>().Root.Widget<MiniEventTimedBanner>().At(Anchor.Center).Setup(progress);
    }

    private static EventPanel ShowMap()
    {
        var hub = MenuPanels.Show<GameModePanel>();
        // Opens the map through the hub, as the hub passes the event on. The panel is returned so
        // that a sample can go on to press its missions button.
        hub.OpenEventPanel(Init.Instance.Player.CurrentSpecialEvents[0]);
        return hub.Sibling<EventPanel>();
    }
}
