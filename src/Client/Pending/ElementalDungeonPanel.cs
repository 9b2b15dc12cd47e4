/*
 * Registers a dungeon page in the menu's Home column that shows only the coming-soon message.
 */
using Brightoak;
using Brightoak.UI;

// TODO: the dungeon.
[Feature]
public partial class ElementalDungeonPanel : MainMenuPanelBase, ITemplate
{
    public static void Register() => MenuPanels.Add<ElementalDungeonPanel>(MenuColumn.Home);

    public void Build(UiRect root) => Page(LocalizationEntries.MSG_COMING_SOON);
}
