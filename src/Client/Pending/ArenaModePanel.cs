/*
 * Registers a Home column page with the coming-soon message and holds a key display that may be
 * null.
 */
using Brightoak;
using Brightoak.UI;

// TODO: the arena.
[Feature]
public partial class ArenaModePanel : MainMenuPanelBase, ITemplate
{
    public ArenaKeysAvaliableInfo? ArenaKeysAvaliable { get; set; }

    public static void Register() => MenuPanels.Add<ArenaModePanel>(MenuColumn.Home);

    public void Build(UiRect root) => Page(LocalizationEntries.MSG_COMING_SOON);
}
