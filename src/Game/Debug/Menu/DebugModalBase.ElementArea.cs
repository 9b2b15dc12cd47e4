/*
 * Turns a list of elements into placed widgets. The constructor builds one template for each
 * usable TemplateType and an empty pool beside it. Show puts the old widgets back by deactivating
 * them, then takes, orders and binds one widget for each element, and asks for a new layout.
 * Update carries out that layout once the group is wide enough, so it has to be called regularly
 * after Show.
 */
using Brightoak.UI;

public abstract partial class DebugModalBase<TPage>
{
    /// <summary>The generated controls. Their widgets are pooled.</summary>
    private sealed class ElementArea
    {
        /// <summary>
        /// Equals two buttons with the gap between them and the padding at both sides: 276 + 10 +
        /// 276 + 4 + 4 = 570.
        /// </summary>
        private const float TitleWidth = 570;

        private static readonly Vec2 s_buttonSize = new(276, 68);
        private static readonly Border s_layoutPadding = new(4, 4, 4, 4);
        private static readonly Vec2 s_layoutElementsOffset = new(10, 10);

        private readonly UiRect _buttonGroup;
        private readonly Dictionary<TemplateType, Component> _templates = [];
        private readonly Dictionary<TemplateType, List<SceneObject>> _pools;
        private readonly List<SceneObject> _shownElements = [];
        private bool _pendingRelayout;

        public ElementArea(UiRect buttonGroup, UiRect templates)
        {
            _buttonGroup = buttonGroup;
            // The flow layout places the elements and sets the height.
            buttonGroup.Object.Get<LayoutGroup>()!.Enabled = false;
            buttonGroup.Object.Get<SizeFitter>()!.Enabled = false;

            _templates[TemplateType.NormalButton] = templates.Widget<ScalingButton>(
                static (button, rect) => Size(button.Styled(ButtonRole.Confirm, DevText.Of(""), ButtonSize.Small), s_buttonSize)
            );
            _templates[TemplateType.CheckBox] = templates.Widget<UiGroup>(
                static (group, rect) =>
                {
                    Size(group, s_buttonSize);
                    rect.ToggleButton(DevText.Of(""), DevText.Of("")).Stretch();
                }
            );
            _templates[TemplateType.Slider] = templates.Widget<DebugSliderRow>(
                static (row, rect) =>
                {
                    row.Build(rect);
                    Size(row, new Vec2(TitleWidth, 96));
                }
            );
            _templates[TemplateType.Title] = templates.Widget<UiGroup>(
                static (group, rect) =>
                {
                    Size(group, new Vec2(TitleWidth, 52));
                    rect.Literal(TextRole.Heading);
                }
            );
            // The pools get their keys from the templates, so a new template type needs only a
            // template above and a case in Bind.
            _pools = _templates.Keys.ToDictionary(static type => type, static _ => new List<SceneObject>());
        }

        public void Show(IEnumerable<DebugPage.DebugElement> elements)
        {
            // Deactivating is what frees a widget, since GetTemplate takes inactive ones. This
            // must happen before the loop below, or each call would create new widgets.
            foreach (var shown in _shownElements)
                shown.SetActive(false);
            _shownElements.Clear();
            foreach (var element in elements)
            {
                var widget = GetTemplate(element.TemplateType);
                // A pooled widget keeps its old place among the children, so its index is set
                // anew. Count is read before the widget is added: the first element gets 0, the
                // second 1.
                widget.Transform.SiblingIndex = _shownElements.Count;
                _shownElements.Add(widget);
                Bind(element, widget);
            }
            _pendingRelayout = true;
        }

        public void Update()
        {
            // The area has no width until the canvas was laid out once.
            if (!_pendingRelayout || _buttonGroup.Rect.width < TitleWidth)
                return;
            LayoutTools.LayoutMixedElementsHorizontally(
                _buttonGroup,
                s_layoutPadding,
                s_layoutElementsOffset,
                LayoutTools.LayoutElementsAlignment.Center
            );
            // Cleared only after a layout was done, so a request made while the group is too
            // narrow waits for a later call.
            _pendingRelayout = false;
        }

        private SceneObject GetTemplate(TemplateType type)
        {
            // TemplateType.Invalid has no pool, so an element that doesn't override TemplateType
            // throws here.
            var pool = _pools[type];
            var widget = pool.FindLast(static pooled => !pooled.ActiveSelf);
            if (widget is null)
            {
                // Created only when all widgets of this type are in use. The clone stays in the
                // pool, which therefore grows to the largest number shown at once.
                widget = Instantiate(_templates[type].Object, _buttonGroup);
                pool.Add(widget);
            }
            widget.SetActive(true);
            return widget;
        }

        private static void Bind(DebugPage.DebugElement element, SceneObject widget)
        {
            switch (element.TemplateType)
            {
                case TemplateType.NormalButton:
                    element.SetupButton(widget.Get<ScalingButton>()!);
                    break;
                case TemplateType.CheckBox:
                    // The toggle button sits on a child of the template's group, so it is looked
                    // up among the children, unlike the normal button. The same holds for the
                    // title's label.
                    element.SetupButtonCheck(widget.GetInChildren<ScalingButton>()!);
                    break;
                case TemplateType.Slider:
                    element.SetupSlider(widget.Get<DebugSliderRow>()!);
                    break;
                default:
                    element.SetupTitle(widget.GetInChildren<Label>()!);
                    break;
            }
        }

        private static void Size(Component widget, Vec2 size) => widget.Object.Rect.Place(Vec2.Up, Vec2.Zero, size);
    }
}
