using Brightoak.UI;

public abstract partial class DebugModalBase<TPage> : ITemplate
{
    private const float TitleWidth = 570;

    private static readonly Vec2 s_buttonSize = new(276, 68);

    private UiRect _buttonGroup = null!;
    private UiRect _tabGroup = null!;
    private RoutingScrollRect _tabScroll = null!;
    private Label _optionText = null!;
    private ScalingButton _buttonTemplate = null!;
    private UiGroup _toggleButtonTemplate = null!;
    private ScalingButton _tabButtonTemplate = null!;
    private DebugSliderRow _sliderTemplate = null!;
    private UiGroup _titleTemplate = null!;
    private InputField _searchField = null!;
    private Label _searchInProgressText = null!;
    private Slider _searchToleranceSlider = null!;
    private Label _searchToleranceText = null!;
    private ScalingButton _filterToggle = null!;
    private Label _filterStringText = null!;

    public void Build(UiRect root)
    {
        var body = Frame(DevText.Of("Developer menu"), height: 1180);
        _searchField = body.Input(DevText.Of("Search"));
        var tolerance = body.Row();
        _searchToleranceText = tolerance.Literal(TextRole.Caption, "").Width(240);
        _searchToleranceSlider = tolerance.Slider().Grow();
        var filter = body.Row();
        _filterToggle = filter.ToggleButton(DevText.Of("Filter on"), DevText.Of("Filter off"));
        _filterStringText = filter.Literal(TextRole.Caption, "").Grow();
        _tabScroll = body.ScrollRow(out _tabGroup, 84);
        _searchInProgressText = body.Literal(TextRole.Caption, "Search results").Hidden();
        _optionText = body.Literal(TextRole.Caption, "These options are kept in the save game.");
        body.ScrollList(out _buttonGroup, style: PanelStyle.Inset);
        // The flow layout places the elements and sets the height.
        _buttonGroup.Object.Get<LayoutGroup>()!.Enabled = false;
        _buttonGroup.Object.Get<SizeFitter>()!.Enabled = false;

        var templates = body.Box("Templates").Hidden();
        _tabButtonTemplate = templates.Widget<ScalingButton>(
            static (tab, _) => tab.Styled(ButtonRole.Neutral, DevText.Of(""), ButtonSize.Small)
        );
        _buttonTemplate = templates.Widget<ScalingButton>(
            static (button, rect) => Size(button.Styled(ButtonRole.Confirm, DevText.Of(""), ButtonSize.Small), s_buttonSize)
        );
        _toggleButtonTemplate = templates.Widget<UiGroup>(
            static (group, rect) =>
            {
                Size(group, s_buttonSize);
                rect.ToggleButton(DevText.Of(""), DevText.Of("")).Stretch();
            }
        );
        _sliderTemplate = templates.Widget<DebugSliderRow>(
            static (row, rect) =>
            {
                row.Build(rect);
                Size(row, new Vec2(TitleWidth, 96));
            }
        );
        _titleTemplate = templates.Widget<UiGroup>(
            static (group, rect) =>
            {
                Size(group, new Vec2(TitleWidth, 52));
                rect.Literal(TextRole.Heading);
            }
        );
    }

    private static void Size(Component widget, Vec2 size) => widget.Object.Rect.Place(Vec2.Up, Vec2.Zero, size);
}
