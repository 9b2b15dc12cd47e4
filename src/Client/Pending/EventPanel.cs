using Brightoak;
using Brightoak.UI;

// TODO: the map of a special event.
[Feature]
public partial class EventPanel : MainMenuPanelBase, ITemplate
{
    public static void Register() => MenuPanels.Add<EventPanel>(MenuColumn.Home);

    public void Build(UiRect root) => Page(LocalizationEntries.MSG_COMING_SOON);

    public void Setup(Proto.SpecialEvents.Types.Event eventItem) { }
}
