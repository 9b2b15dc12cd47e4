/*
 * Registers an expeditions page in the menu's Home column that shows only the coming-soon message.
 */
using Brightoak;
using Brightoak.UI;

// TODO: the expeditions.
[Feature]
public partial class ExpeditionPanel : MainMenuPanelBase, ITemplate
{
    public static void Register() => MenuPanels.Add<ExpeditionPanel>(MenuColumn.Home);

    public void Build(UiRect root) => Page(LocalizationEntries.MSG_COMING_SOON);
}
