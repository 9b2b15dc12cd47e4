using Proto;
using PanelId = Proto.MainMenuScene.Types.Panel;

public partial class MainMenuScene
{
    public bool IsDragging => _animState == AnimState.Dragging;

    private float FocusPosition => (float)_focusPanel / (_panelStack.Length - 1);

    /// <summary>The scroll position in columns.</summary>
    private float ColumnPosition => Math.Clamp(MainScroller.HorizontalPosition, 0, 1) * (_panelStack.Length - 1);

    /// <summary>Focuses the column that holds the panel, if there is one.</summary>
    public void SetStateFocusPanel(PanelId panelId)
    {
        if (GetPanel(panelId) is { } panel)
            SetStateFocusPanel(Array.FindIndex(_panelStack, column => column.All.Contains(panel)));
    }

    public void SetStateFocusPanel(int newPanel)
    {
        _prevFocusPanel = _focusPanel;
        _focusPanel = Math.Clamp(newPanel, 0, _panelStack.Length - 1);
        _focusAnim = 0;
        _focusTotalTime = _focusPanel != _prevFocusPanel ? FocusAnimTime : 0;
        _animState = AnimState.HorizontalFocusChange;
        _fromNormPos = MainScroller.HorizontalPosition;

        // The top bar can lead away from a full-screen panel, which would otherwise leave the player without page buttons.
        if (GetCurrentPanel().Fullscreen != GetCurrentPanel(_prevFocusPanel).Fullscreen)
            SetUpFullscreen(GetCurrentPanel());
        StoreBookmark();
        UpdateBackButton();
        RefreshTopBar();
        SetTriggerChecksPending();
    }

    /// <summary>Presses the page button with the marker and asks its root panel to bring an element into view.</summary>
    public void ForceFocusToPanel(UIElementId panelButtonElementId, UIElementId centerElementId)
    {
        if (Array.Find(PanelRoots, entry => entry.ButtonRoot.Get<TutorialUiElement>()?.Id == panelButtonElementId) is not { } found)
            return;

        found.ButtonRoot.OnClick.Raise();
        found.AnimRoot.CenterToElementId = centerElementId;
    }

    public void LockToCurrentPanel(bool setLocked) => MainScroller.Enabled = !setLocked;

    private void OnScrolled(Vec2 position)
    {
        // A press catches the row as it glides. During a tutorial that would undo the step's change of panel.
        var isCaught = Pointer.Held && !PointerModule.IgnoredPress;
        if (_isInitialized && isCaught && !GetCurrentPanel().Fullscreen && !Init.ClientInterface.TutorialInProgress())
            _animState = AnimState.Dragging;
    }

    private void UpdateHorizontalMotion()
    {
        if (_animState == AnimState.HorizontalFocusChange)
            AnimateFocus();
        else if (_animState == AnimState.Dragging && !(Pointer.Held && HasUiFocus))
            EndDrag();

        if (_animState == AnimState.Idle)
        {
            _panelsActiveInDrag.Clear();
            return;
        }

        _panelsActiveInDrag.Add((int)MathF.Floor(ColumnPosition));
        _panelsActiveInDrag.Add((int)MathF.Ceiling(ColumnPosition));
        for (var i = 0; i < _panelStack.Length; i++)
            ShowColumn(i, _panelsActiveInDrag.Contains(i));
        ShowEdges(true);
    }

    private void AnimateFocus()
    {
        _focusAnim += Clock.UnscaledDelta;
        if (_focusAnim < _focusTotalTime)
        {
            PageSnap.Glide(MainScroller, _fromNormPos, FocusPosition, _focusAnim / _focusTotalTime);
            return;
        }

        _focusAnim = _focusTotalTime;
        RestAtFocus();
    }

    private void EndDrag()
    {
        var (column, glides) = PageSnap.FindRest(MainScroller, ColumnPosition, PAGE_FLICKING_SPEED_THRESHOLD);
        SetStateFocusPanel(column);
        // The row is off its place even if the focus stays, and would jump back.
        if (glides)
            _focusTotalTime = FocusAnimTime;
        else
            RestAtFocus();
    }

    private void RestAtFocus()
    {
        MainScroller.HorizontalPosition = FocusPosition;
        MainScroller.Stop();
        SetStateIdle();
    }

    private void SetStateIdle()
    {
        _animState = AnimState.Idle;
        for (var i = 0; i < _panelStack.Length; i++)
            ShowColumn(i, i == _focusPanel);
        _prevFocusPanel = _focusPanel;
        ShowEdges(false);
        GetCurrentPanel().OnLeave();
        GetCurrentPanel().OnEnter();
        SetTriggerChecksPending();
    }

    private void ShowColumn(int index, bool show)
    {
        foreach (var panel in _panelStack[index].All)
            panel.OnSetStackActive(show);
    }

    private void ShowEdges(bool show)
    {
        OutsidePanelLeft.Object.SetActive(show);
        OutsidePanelRight.Object.SetActive(show);
    }
}
