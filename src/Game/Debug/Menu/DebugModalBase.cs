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

    public const string MainMenuSceneTag = "MainMenu";
    public const string LevelSceneTag = "Level";

    private readonly Dictionary<TPage, DebugPage> _pages = [];
    private readonly Dictionary<TPage, ScalingButton> _pageTabs = [];
    private UiRect _tabGroup = null!;
    private RoutingScrollRect _tabScroll = null!;
    private ScalingButton _tabButtonTemplate = null!;
    private Label _optionText = null!;
    private Label _searchInProgressText = null!;
    private SearchBar _search = null!;
    private ElementArea _elements = null!;
    private TPage _currentPage;
    private bool _pagesSetup;
    private float _tabsScrollPosition = -1;

    protected static Proto.SaveGame SaveGame => Init.Instance.Player.SaveGame;

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnWake()
    {
        base.OnWake();
        _useDefaultFade = false;
        _search.Bind(ShowSelection, OnFilterToggled);
    }

    protected override void OnStart()
    {
        base.OnStart();
        _search.SetTags(ModalBelow() is { } modal ? [Scenes.Active.Name, modal.ModalName] : [Scenes.Active.Name]);
        SetupPages();
        FilterTabs();
        Rebuild();
        _pageTabs[_currentPage].SetDimmed(true);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _elements.Update();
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

    private void OnFilterToggled()
    {
        FilterTabs();
        Rebuild();
    }

    /// <summary>Hides the tabs that the filter leaves empty. If the current one is among them, the next shown tab is selected, if there is one.</summary>
    private void FilterTabs()
    {
        foreach (var (id, tab) in _pageTabs)
            tab.Object.SetActive(_search.HasAllowedElements(_pages[id]));

        var pages = Enum.GetValues<TPage>();
        var current = Math.Max(Array.IndexOf(pages, _currentPage), 0);
        foreach (var page in pages[current..].Concat(pages[..current]))
        {
            if (_pageTabs.GetValueOrDefault(page)?.Object.ActiveSelf != true)
                continue;
            SetPage(page, true);
            return;
        }
    }

    /// <summary>What the query finds, or else the current page.</summary>
    private void ShowSelection()
    {
        _tabGroup.Object.SetActive(!_search.IsSearching);
        _searchInProgressText.Object.SetActive(_search.IsSearching);
        if (_search.IsSearching)
            ShowElements(_search.Search(_pages.Values));
        else
            Rebuild();
    }

    private void ShowElements(List<DebugPage.DebugElement> elements)
    {
        foreach (var element in _pages[_currentPage].Elements)
            element.Reset();
        _elements.Show(elements.Where(_search.IsAllowed));
    }

    /// <summary>A toggle button has a caption for each of its two looks.</summary>
    private static void SetCaption(ScalingButton button, string text)
    {
        var captions = button.Object.AllInChildren<LocalizedRichText>(inactive: true);
        foreach (var caption in captions)
            caption.SetNonLocalizedText(text);
    }
}
