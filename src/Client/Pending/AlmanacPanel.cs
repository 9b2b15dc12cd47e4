/*
 * Registers a page in the menu's Home column that shows only the coming-soon message.
 */
using Brightoak;
using Brightoak.UI;

// TODO: the almanac.
[Feature]
public partial class AlmanacPanel : MainMenuPanelBase, ITemplate
{
    public static void Register() => MenuPanels.Add<AlmanacPanel>(MenuColumn.Home);

    public void Build(UiRect root) => Page(LocalizationEntries.MSG_COMING_SOON);
}
