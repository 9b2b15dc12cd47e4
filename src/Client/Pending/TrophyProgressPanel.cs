/*
 * Registers a trophy road page in the menu's Home column that shows only the coming-soon message.
 */
using Brightoak;
using Brightoak.UI;

// TODO: the trophy road.
[Feature]
public partial class TrophyProgressPanel : MainMenuPanelBase, ITemplate
{
    public static void Register() => MenuPanels.Add<TrophyProgressPanel>(MenuColumn.Home);

    public void Build(UiRect root) => Page(LocalizationEntries.MSG_COMING_SOON);
}
