/*
 * Builds the widget tree from top to bottom and fills the fields that the rest of the menu relies
 * on, so it must run before OnWake binds the search.
 */
using Brightoak.UI;

public abstract partial class DebugModalBase<TPage> : ITemplate
{
    public void Build(UiRect root)
    {
        var body = Frame(DevText.Of("Developer menu"), height: 1180);
        _search = new SearchBar(body);
        _tabScroll = body.ScrollRow(out _tabGroup, 84);
        _searchInProgressText = body.Literal(TextRole.Caption, "Search results").Hidden();
        _optionText = body.Literal(TextRole.Caption, "These options are kept in the save game.");
        body.ScrollList(out var buttonGroup, style: PanelStyle.Inset);

        // The templates stay hidden and are only cloned; a cloned tab or control is activated by
        // the code that creates it.
        var templates = body.Box("Templates").Hidden();
        _tabButtonTemplate = templates.Widget<ScalingButton>(
            static (tab, _) => tab.Styled(ButtonRole.Neutral, DevText.Of(""), ButtonSize.Small)
        );
        _elements = new ElementArea(buttonGroup, templates);
    }
}
