namespace Brightoak;

[Feature]
public static class LiveEventsFeature
{
    public static void Register()
    {
        MenuPanels.Add<EventPanel>(MenuColumn.Home);
        AppSamples.Add("event-map", static () => ShowMap(), "Veteran");
        AppSamples.Add("event-missions", static () => ShowMap().OnDailyMissionsPanelButtonClicked(), "Veteran");
    }

    private static EventPanel ShowMap()
    {
        var hub = MenuPanels.Show<GameModePanel>();
        hub.OpenEventPanel(Init.Instance.Player.CurrentSpecialEvents[0]);
        return hub.Sibling<EventPanel>();
    }
}
