/*
 * Registers a quests page in the menu's Home column that shows only the coming-soon message.
 */
using Brightoak;
using Brightoak.UI;

// TODO: the quests.
[Feature]
public partial class QuestsPanel : MainMenuPanelBase, ITemplate
{
    public static void Register() => MenuPanels.Add<QuestsPanel>(MenuColumn.Home);

    public void Build(UiRect root) => Page(LocalizationEntries.MSG_COMING_SOON);
}
