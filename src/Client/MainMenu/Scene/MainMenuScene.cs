/*
 * Holds the menu's shared state and runs its life cycle. OnStart turns PanelRoots into
 * _panelStack, applies the bookmark and comes to rest on the focused column. OnUpdate moves the
 * row and the bottom bar, and calls TryInitialize until the assets are ready and InitAll has
 * initialised the panels. Page buttons, the back key and drags all end in PopStack or
 * SetStateFocusPanel, which change the stacks, _focusPanel and _animState that the next update
 * draws from.
 */
using Brightoak;
using Brightoak.ZelPooling;
using CharacterAssets;
using PanelId = Proto.MainMenuScene.Types.Panel;

/// <summary>The frame of the main menu: a swipeable row of columns, each a stack of panels, between the top bar and the page buttons.</summary>
public partial class MainMenuScene : SceneRoot
{
    public sealed record PanelStackEntry(MainMenuPageButton ButtonRoot, MainMenuPanelBase AnimRoot);

    /// <summary>
    /// One column of the row. Stack keeps at least its root, because PopStack never removes it and
    /// LoadBookmark does not put in an empty list; GetCurrentPanel relies on that when it takes the
    /// last entry.
    /// </summary>
    private sealed class PanelBaseEntry(MainMenuPanelBase root)
    {
        public MainMenuPanelBase AnimRoot { get; } = root;

        /// <summary>The root first, the shown panel last.</summary>
        public List<MainMenuPanelBase> Stack { get; } = [root];

        /// <summary>
        /// The column's panels whether open or not, root included. SetUpColumn fills it, and
        /// bookmarks and panel ids are looked up in it.
        /// </summary>
        public List<MainMenuPanelBase> All { get; } = [];
    }

    private enum AnimState
    {
        Idle = 0,
        HorizontalFocusChange = 1,
        Dragging = 2,
    }

    private const int PAGE_FLICKING_SPEED_THRESHOLD = 400;

    /// <summary>
    /// In seconds of unscaled time. The page buttons finish in half of it.
    /// </summary>
    public float FocusAnimTime = 0.5f;
    public float BottomIconMaxScale = 1.2f;
    public float BottomIconMaxMoveUp = 26;
    public Sprite? BackSprite;
    public LocalizationGlobals.LocalizedKey BackText = LocalizationEntries.UI_BACK;
    public RoutingScrollRect MainScroller = null!;
    public PanelStackEntry[] PanelRoots = [];
    public UiRect OutsidePanelLeft = null!;
    public UiRect OutsidePanelRight = null!;
    public UiImage BottomSelectorIndicator = null!;
    public UiImage BottomPanel = null!;
    public UiGraphic[] BottomDividers = [];
    public TopBar TopBar = null!;

    private static MainMenuScene? _instance;
    /// <summary>
    /// Becomes null when LoadBookmark cannot find a stored panel; InitAll then restores nothing and
    /// stores a fresh one.
    /// </summary>
    private static MainMenuBookmark? _bookmark = new();

    /// <summary>
    /// Columns the row has touched since it began to move. At position 1.4 it gains 1 and 2, and
    /// both stay active until the row is idle again.
    /// </summary>
    private readonly HashSet<int> _panelsActiveInDrag = [];
    private MultiSalvageBottomPanel _multiSalvageBottomPanel = null!;
    private int _focusPanel;
    /// <summary>
    /// Equals _focusPanel at rest; PoseOf compares the two to find the direction of a change.
    /// </summary>
    private int _prevFocusPanel;
    private float _focusAnim;
    private float _focusTotalTime;
    private float _fromNormPos;
    private AnimState _animState;
    private int _middleFocusPanel;
    private PanelBaseEntry[] _panelStack = [];
    private int _initFrameTicker;
    private bool _isInitialized;
    private bool _asyncInitComplete;
    private MenuWarmUp? _warmUp;

    /// <summary>
    /// Static state outlives the scene, so an engine reset has to put it back to its initial
    /// values.
    /// </summary>
    static MainMenuScene() =>
        EngineHost.OnReset(static () =>
        {
            _instance = null;
            _bookmark = new();
            FirstVisitToMainMenu = true;
        });

    /// <summary>
    /// Searches the scene again when the cached instance is unset or destroyed, and can still
    /// return null.
    /// </summary>
    public static MainMenuScene? Instance => Exists(_instance) ? _instance : _instance = FindFirst<MainMenuScene>();

    /// <summary>True until the first main menu of the process is destroyed.</summary>
    public static bool FirstVisitToMainMenu { get; private set; } = true;

    public override InitCompleteResult IsAsyncInitComplete() =>
        _isInitialized && Init.Instance.IsModalsPreloadingDone ? InitCompleteResult.Ready : InitCompleteResult.NotReady;

    public MainMenuPanelBase GetCurrentPanel(int panelIndex) => _panelStack[panelIndex].Stack[^1];

    public MainMenuPanelBase GetCurrentPanel() => GetCurrentPanel(_focusPanel);

    public MainMenuPanelBase? GetPanel(PanelId panelId) =>
        _panelStack.SelectMany(static column => column.All).FirstOrDefault(panel => panel.TutorialPanelId == panelId);

    public Vec2 GetPanelRootPos(int panelIndex) => _panelStack[panelIndex].AnimRoot.Root.AnchoredPosition;

    /// <summary>Swaps the page buttons for the multi-salvage bar, or back.</summary>
    public MultiSalvageBottomPanel ShowMultiSalvageBottomPanel(bool shouldShow)
    {
        _multiSalvageBottomPanel.Object.SetActive(shouldShow);
        BottomPanel.Object.SetActive(!shouldShow);
        return _multiSalvageBottomPanel;
    }

    public void OnMultiSalvageBottomPanelClosed() => ShowMultiSalvageBottomPanel(false);

    public bool IsMultiSalvageBottomPanelActive() => Exists(_multiSalvageBottomPanel) && _multiSalvageBottomPanel.ActiveAndEnabled;

    /// <summary>
    /// Undoes one level per press. With a sub-panel open in the shop and nothing for the panel to
    /// close itself, the first press pops it, the second goes to the middle column and the third
    /// asks about leaving the game.
    /// </summary>
    public override void OnBackPressed()
    {
        if (GetCurrentPanel().CloseInnermost())
            return;
        if (ShowsSubPanel(_focusPanel))
            PopStack(_focusPanel, 1);
        else if (_focusPanel == _middleFocusPanel)
            ShowExitGameModal();
        else
            SetStateFocusPanel(_middleFocusPanel);
    }

    protected override void OnWake()
    {
        _instance = this;
        DebugGlobals.DevLaunchMechanism = default;
    }

    protected override void OnStart()
    {
        _panelStack = [.. PanelRoots.Select(static entry => new PanelBaseEntry(entry.AnimRoot))];
        _middleFocusPanel = _focusPanel = _prevFocusPanel = PanelRoots.Length / 2;
        MainScroller.ValueChanged.Add(OnScrolled);
        // SetUpColumn has to run before LoadBookmark, which searches the lists it fills. The
        // bookmark in turn may replace the middle column as the focus.
        for (var i = 0; i < _panelStack.Length; i++)
            SetUpColumn(i);

        LoadBookmark();
        foreach (var column in _panelStack)
        {
            foreach (var panel in column.All)
                panel.OnSetCurrentInStack(panel == column.Stack[^1]);
        }

        SetUpFullscreen(GetCurrentPanel());
        // Activates the focused column and calls OnEnter on its top panel, before InitAll has
        // called that panel's OnInit.
        SetStateIdle();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // IsAsyncInitComplete needs _isInitialized, which is set further down, so this branch is
        // taken a frame after InitAll at the earliest.
        if (!_asyncInitComplete && IsAsyncInitComplete() != InitCompleteResult.NotReady)
        {
            _asyncInitComplete = true;
            OnAsyncInitComplete();
            Init.Instance.Player.RegisterAdPlacements();
        }

        // Motion goes first, because the bottom bar is drawn from the scroll position and
        // animation time it leaves.
        UpdateHorizontalMotion();
        UpdateBottomBar();
        // Initialisation is attempted even without UI focus; only the checks below wait for it.
        if (!_isInitialized && !TryInitialize() || !HasUiFocus)
            return;

        CheckDebugKeys();
        CheckNotifications();
        CheckSeasonEnd();
        if (_animState == AnimState.Idle)
            _warmUp?.Step();
    }

    protected override void OnDestroyed()
    {
        GlobalAudioHandler.Instance?.SetTransitionState(false, isFullscreen: true, cleanUp: true);
        MainScroller.ValueChanged.Remove(OnScrolled);
        // Another scene may have taken the field in its OnWake already, and must keep it.
        if (_instance == this)
            _instance = null;
        FirstVisitToMainMenu = false;
    }

    private static void SetTriggerChecksPending()
    {
        Init.ClientInterface.SetTutorialCheckPending();
        Init.ClientInterface.SetDialoguesCheckPending();
    }

    private void SetUpColumn(int index)
    {
        var (button, root) = PanelRoots[index];
        var all = _panelStack[index].All;
        root.Transform.Parent!.Object.AllInChildren(all, true);
        foreach (var panel in all)
        {
            panel.Object.SetActive(false);
            // The root is left out, as it cannot be popped. The index is this call's own, so the
            // button pops its own column.
            if (panel != root)
                panel.CloseButton?.OnClick.Add(() => PopStack(index, 1));
        }

        button.Setup();
        button.OnClick.Add(() => OnPageButton(index));
        button.AddBadgeCondition(root.GetBadgeNewCount, root.GetBadgeInfoCount);
    }

    /// <summary>
    /// ShowsSubPanel holds only for the focused column, so a press on another button changes the
    /// focus and leaves that column's stack as it was.
    /// </summary>
    private void OnPageButton(int index)
    {
        if (ShowsSubPanel(index))
            PopStack(index, 1);
        else
            SetStateFocusPanel(index);
    }

    private bool TryInitialize()
    {
        // The counter comes first so that it rises on each attempt, which puts success at the
        // second call or later. A missing pool manager does not hold things up, but missing
        // character assets do.
        if (
            ++_initFrameTicker < 2
            || ZQPoolManager.Instance is { IsPreloadingDone: false }
            || NewCharacterAssets.Instance?.HasInitCompleted() != true
        )
            return false;

        InitAll();
        return _isInitialized = true;
    }

    private void InitAll()
    {
        // A panel may push or pop while it is initialised, which stores a new bookmark.
        var bookmark = _bookmark;
        for (var index = 0; index < _panelStack.Length; index++)
        {
            // Copied because OnInit may change the live stack during the loop. A new bookmark has
            // root -1 and matches no column.
            List<MainMenuPanelBase> restored = bookmark?.CurrentPanelRoot == index ? [.. _panelStack[index].Stack] : [];
            // Open panels are initialised from the root up, with the entry stored at their depth,
            // or null where there is none. The rest follow without one, so no panel is initialised
            // twice here.
            for (var depth = 0; depth < restored.Count; depth++)
                restored[depth].OnInit(index, this, bookmark!.CurrentPanelStackBookmarks.ElementAtOrDefault(depth));
            foreach (var panel in _panelStack[index].All.Except(restored))
                panel.OnInit(index, this, null);
        }

        if (EngineHost.Device.IsVisible)
            _warmUp = new MenuWarmUp([
                .. _panelStack[(int)MenuColumn.Shop].All,
                .. _panelStack[(int)MenuColumn.Heroes].All,
                .. _panelStack[(int)MenuColumn.Home].All,
            ]);
        UpdateBackButton();
        // Puts the row on the focused column, which the bookmark or a panel's OnInit may have
        // changed.
        MainScroller.HorizontalPosition = FocusPosition;
        StoreBookmark();
        RefreshTopBar();
    }
}
