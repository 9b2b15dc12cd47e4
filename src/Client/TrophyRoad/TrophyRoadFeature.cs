/*
 * Adds the trophy road to the menu's home column and to the app samples.
 */
namespace Brightoak;

[Feature]
public static class TrophyRoadFeature
{
    public static void Register()
    {
        MenuPanels.Add<TrophyProgressPanel>(MenuColumn.Home);
        AppSamples.Add("trophy-road", static () => MenuPanels.Show<TrophyProgressPanel>(), "Veteran");
    }
}
