using Brightoak.UI;
using Proto;
using static LocalizationGlobals;

/// <summary>
/// A page of the main menu, as large as the screen. The top panel of every column stays active; out of view only its canvas is off.
/// The focused panel gets <see cref="OnLeave"/> and <see cref="OnEnter"/> once before its <see cref="OnInit"/>.
/// </summary>
public class MainMenuPanelBase : Component
{
    /// <summary>The frames in which a panel that is prepared builds its content and lays it out.</summary>
    private const int FramesToFill = 4;

    /// <summary>Hides the page buttons and stops the swiping while the panel is shown.</summary>
    public bool Fullscreen;

    /// <summary>Pops the panel, unless that is a column's root.</summary>
    public ScalingButton? CloseButton;

    protected bool _isCurrentInStack;
    protected bool _shouldShowPanelStack;
    protected bool _isCurrentTab = true;
    protected MainMenuScene? _menuScene;
    protected int _myMenuRootIndex;
    protected TopBar.Boxes _visibleResourceBoxes;
    protected Vec2 _topBarPosition = new(20, -20);
    protected readonly List<MainMenuPanelBase> _tabPanels = [];
    protected int _currentTabIdx = -1;

    private UiCanvas? _canvas;
    private int _unseenFrames;

    public UiRect Root => Object.Rect;
    public TopBar.Boxes VisibleResourceBoxes => _visibleResourceBoxes;
    public Vec2 TopBarPosition => _topBarPosition;
    public int MenuRootIndex => _myMenuRootIndex;
    public bool IsVisible => _canvas is { Enabled: true };
    public bool IsCurrentlyInFocus => _isCurrentInStack && _shouldShowPanelStack && _isCurrentTab;

    /// <summary>The id by which the scene and tutorials find the panel.</summary>
    public virtual Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Invalid;

    /// <summary>An element that the panel is asked to bring into view.</summary>
    public virtual UIElementId CenterToElementId { get; set; }

    /// <summary>Another panel of this column. It can be asked for as soon as this one wakes.</summary>
    public T Sibling<T>()
        where T : MainMenuPanelBase
    {
        for (var parent = Transform.Parent; parent is not null; parent = parent.Parent)
        {
            if (parent.Object.GetInChildren<T>(true) is { } panel)
                return panel;
        }

        throw new InvalidOperationException($"No feature has added a {typeof(T).Name} to the main menu");
    }

    public void PushStack(MainMenuPanelBase animRoot) => _menuScene!.PushStack(_myMenuRootIndex, animRoot);

    public void PushStack(IEnumerable<MainMenuPanelBase> animRoots) => _menuScene!.PushStack(_myMenuRootIndex, animRoots);

    public void PopStack() => _menuScene!.PopStack(_myMenuRootIndex, 1);

    public void OnSetCurrentInStack(bool current)
    {
        _isCurrentInStack = current;
        UpdateActiveState();
    }

    public void OnSetStackActive(bool active)
    {
        _shouldShowPanelStack = active;
        UpdateActiveState();
    }

    public void OnSetTabActive(bool active)
    {
        _isCurrentTab = _isCurrentInStack = active;
        UpdateActiveState();
    }

    public void UpdateActiveState()
    {
        var active = _isCurrentInStack && _isCurrentTab;
        var visible = active && _shouldShowPanelStack;
        if (!active)
            Object.SetActive(false);
        if (_canvas is not null && visible != _canvas.Enabled)
        {
            _canvas.Enabled = visible;
            OnVisibilityChanged(visible);
        }

        if (active)
            Object.SetActive(true);
    }

    /// <summary>Does once, on a panel that never wakes, what would take long when the menu opens.</summary>
    internal virtual void Rehearse() { }

    /// <summary>Readies the panel while it isn't shown. Returns false if the time doesn't suffice.</summary>
    internal bool PrepareUnseen(TimeSpan time)
    {
        if (_canvas is not { Enabled: false } || _unseenFrames == 0 && !FillUnseen())
            return true;
        Object.SetActive(true);
        if (++_unseenFrames < FramesToFill || Object.ActiveInHierarchy && !_canvas.Prepare(time))
            return false;
        UpdateActiveState();
        return true;
    }

    public void AddPanelBaseAsTab(MainMenuPanelBase tab, UiRect? parent = null)
    {
        _tabPanels.Add(tab);
        if (parent is not null && tab.Transform.Parent != parent)
            tab.Transform.SetParent(parent, false);
    }

    /// <param name="idx">-1 for no tab.</param>
    public void SetCurrentPanelBaseTab(int idx)
    {
        if (_currentTabIdx >= 0)
            _tabPanels[_currentTabIdx].OnLeave();
        if (idx >= 0)
            _tabPanels[idx].OnEnter();

        _currentTabIdx = idx;
        for (var i = 0; i < _tabPanels.Count; i++)
            _tabPanels[i].OnSetTabActive(i == idx);
    }

    /// <param name="bookmark">What <see cref="StoreBookmark"/> returned, if the menu comes back with this panel in its stack.</param>
    public virtual void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        _menuScene = menuScene;
        _myMenuRootIndex = animRootIndex;
    }

    public virtual void OnVisibilityChanged(bool visible) { }

    public virtual void OnEnter() { }

    public virtual void OnLeave() { }

    /// <summary>Null keeps this panel, and those above it, from being restored.</summary>
    public virtual MainMenuScene.MainMenuSubPanelBookmark? StoreBookmark() => new();

    /// <summary>Closes what lies open on the panel when the back key is pressed. Returns false if there is nothing.</summary>
    public virtual bool CloseInnermost() => _currentTabIdx >= 0 && _tabPanels[_currentTabIdx].CloseInnermost();

    public virtual int GetBadgeNewCount() => _tabPanels.Sum(static tab => tab.GetBadgeNewCount());

    public virtual int GetBadgeInfoCount() => _tabPanels.Sum(static tab => tab.GetBadgeInfoCount());

    public virtual bool ShowsEnergyInUpperPosition() => false;

    public virtual void CenterOnTutorialElement(Proto.Tutorial.UIElement element) { }

    /// <summary>Begins a template: a background and, with a title, a ribbon. Returns the column between that and the bottom bar.</summary>
    protected UiRect Page(LocalizedKey? title, string background = "bg_menu", Tone tone = Tone.Red)
    {
        Root.Stretch().Background(background);
        var body = Root.Column()
            .Stretch(16, Theme.TopBarHeight + (title is null ? 0 : 112), 16, Fullscreen ? 24 : Theme.BottomBarHeight + 20);
        if (title is not null)
            Root.Ribbon(title, tone).At(Anchor.Top, 0, -Theme.TopBarHeight);
        return body;
    }

    /// <summary>
    /// Begins to fill the panel before it is opened. Returns true to have its sprites uploaded too, which takes room on the texture pages.
    /// </summary>
    protected virtual bool FillUnseen() => Object.ActiveSelf;

    protected override void OnWake()
    {
        _canvas = Object.Add<UiCanvas>();
        Object.Add<UiRaycaster>();
    }

    protected override void OnDestroyed() => _menuScene = null;
}
