using Brightoak.UI;
using Morrowen.Utils.Runtime.Extensions;

/// <summary>
/// The base of developer menus: tabs above generated controls, with a tag filter and a fuzzy search. A menu declares its pages in
/// <see cref="SetupPages"/>; the widgets that show their elements are pooled.
/// </summary>
public abstract partial class DebugModalBase<TPage> : Modal
    where TPage : struct, Enum
{
    public enum TemplateType
    {
        Invalid,
        NormalButton,
        CheckBox,
        Slider,
        Title,
    }

    private static readonly Border s_layoutPadding = new(4, 4, 4, 4);
    private static readonly Vec2 s_layoutElementsOffset = new(10, 10);

    private readonly Dictionary<TemplateType, List<SceneObject>> _templates = new()
    {
        [TemplateType.NormalButton] = [],
        [TemplateType.CheckBox] = [],
        [TemplateType.Slider] = [],
        [TemplateType.Title] = [],
    };
    private readonly Dictionary<TPage, DebugPage> _pages = [];
    private readonly Dictionary<TPage, ScalingButton> _pageTabs = [];
    private readonly List<SceneObject> _shownElements = [];
    private TPage _currentPage;
    private bool _pagesSetup;
    private bool _pendingRelayout;
    private float _tabsScrollPosition = -1;

    protected static Proto.SaveGame SaveGame => Init.Instance.Player.SaveGame;

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnWake()
    {
        base.OnWake();
        _useDefaultFade = false;
        BindSearchControls();
    }

    protected override void OnStart()
    {
        base.OnStart();
        BuildFilteringTags();
        SetupPages();
        FilterTabs();
        Rebuild();
        _pageTabs[_currentPage].SetDimmed(true);
        _filterToggle.SetToggle(_useFilters);
        SetFilterText();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The area has no width until the canvas was laid out once.
        if (!_pendingRelayout || _buttonGroup.Rect.width < TitleWidth)
            return;
        LayoutTools.LayoutMixedElementsHorizontally(
            _buttonGroup,
            s_layoutPadding,
            s_layoutElementsOffset,
            LayoutTools.LayoutElementsAlignment.Center
        );
        _pendingRelayout = false;
    }

    /// <summary>Adds and selects the page of the modal below, or else of the scene's root, if that offers one. Overrides add their pages.</summary>
    protected virtual void SetupPages()
    {
        _pagesSetup = true;
        if (ModalBelow() is IDebugModalContext<TPage> modal and Modal { ModalName: var name })
            AddContextPage(modal, name);
        else if (Scenes.Active.FindFirstRootComponent<SceneRoot>() is IDebugModalContext<TPage> context and SceneRoot root)
            AddContextPage(context, root.Object.Name);
    }

    /// <summary>A menu that can meet a context must override this.</summary>
    protected virtual TPage GetContextEnumValue() => throw new NotImplementedException($"{GetType().Name} names no context page");

    protected DebugPage AddPage(string title, TPage page, bool showOptions = false)
    {
        var added = new DebugPage(page, title, showOptions);
        AddPageTab(added, title);
        return added;
    }

    protected void AddPageTab(DebugPage page, string title)
    {
        var tab = Instantiate(_tabButtonTemplate, _tabGroup);
        tab.Object.SetActive(true);
        SetCaption(tab, title);
        tab.OnClick.Add(() =>
        {
            SetPage(page.PageId, true);
            tab.SetDimmed(true);
        });
        _pageTabs.Add(page.PageId, tab);
        _pages.Add(page.PageId, page);
    }

    protected virtual void SetPage(TPage newPage, bool build)
    {
        if (newPage.Equals(_currentPage))
            return;
        if (_pagesSetup)
            _pageTabs.GetValueOrDefault(_currentPage)?.SetDimmed(false);
        _currentPage = newPage;
        if (_pagesSetup && build)
            Rebuild();
    }

    protected virtual void Rebuild()
    {
        _tabsScrollPosition = _tabsScrollPosition == -1 ? 0 : _tabScroll.HorizontalPosition;
        _optionText.Enabled = _pages[_currentPage].ShowOptionText;
        ShowElements(_pages[_currentPage].Elements);
        _tabScroll.HorizontalPosition = _tabsScrollPosition;
    }

    private Modal? ModalBelow() => Init.Instance.GetTopModal(true, [ModalName]);

    private void AddContextPage(IDebugModalContext<TPage> context, string title)
    {
        var page = new DebugPage(GetContextEnumValue(), title, false);
        if (!context.AddElements(page))
            return;
        AddPageTab(page, title);
        _currentPage = page.PageId;
    }

    private void ShowElements(List<DebugPage.DebugElement> elements)
    {
        foreach (var shown in _shownElements)
            shown.SetActive(false);
        foreach (var element in _pages[_currentPage].Elements)
            element.Reset();
        _shownElements.Clear();
        foreach (var element in elements.Where(IsAllowed))
        {
            var widget = GetTemplate(element.TemplateType);
            widget.Transform.SiblingIndex = _shownElements.Count;
            _shownElements.Add(widget);
            Bind(element, widget);
        }
        _pendingRelayout = true;
    }

    private SceneObject GetTemplate(TemplateType type)
    {
        var pool = _templates[type];
        var widget = pool.FindLast(static pooled => !pooled.ActiveSelf);
        if (widget is null)
        {
            widget = type switch
            {
                TemplateType.NormalButton => Instantiate(_buttonTemplate, _buttonGroup).Object,
                TemplateType.CheckBox => Instantiate(_toggleButtonTemplate, _buttonGroup).Object,
                TemplateType.Slider => Instantiate(_sliderTemplate, _buttonGroup).Object,
                _ => Instantiate(_titleTemplate, _buttonGroup).Object,
            };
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

    /// <summary>A toggle button has a caption for each of its two looks.</summary>
    private static void SetCaption(ScalingButton button, string text)
    {
        var captions = button.Object.AllInChildren<LocalizedRichText>(inactive: true);
        foreach (var caption in captions)
            caption.SetNonLocalizedText(text);
    }
}
