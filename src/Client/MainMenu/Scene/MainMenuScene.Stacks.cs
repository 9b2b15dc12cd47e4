using PanelId = Proto.MainMenuScene.Types.Panel;

public partial class MainMenuScene
{
    public MainMenuPanelBase PushStack(int requestingPanelIndex, MainMenuPanelBase animRoot) => PushStack(requestingPanelIndex, [animRoot]);

    /// <summary>Pushes the panels in one step and returns the last, which is the new top.</summary>
    public MainMenuPanelBase PushStack(int requestingPanelIndex, IEnumerable<MainMenuPanelBase> animRoots)
    {
        LeaveTop(requestingPanelIndex);
        _panelStack[requestingPanelIndex].Stack.AddRange(animRoots);
        var top = EnterTop(requestingPanelIndex);
        Init.ClientInterface.DismissReminder();
        return top;
    }

    /// <summary>Pushes a panel on the focused column. Returns null if no panel has the id.</summary>
    public MainMenuPanelBase? PushStack(PanelId panelId) => GetPanel(panelId) is { } panel ? PushStack(_focusPanel, panel) : null;

    /// <param name="popCount">Below 1 for all but the root. The root itself is never removed.</param>
    public void PopStack(int requestingPanelIndex, int popCount)
    {
        var stack = _panelStack[requestingPanelIndex].Stack;
        if (popCount < 0 && stack.Count == 1)
            return;

        ButtonBase.PlaySfx(ButtonBase.Sfx.Back);
        LeaveTop(requestingPanelIndex);
        var remaining = popCount < 1 ? 1 : Math.Max(1, stack.Count - popCount);
        stack.RemoveRange(remaining, stack.Count - remaining);
        EnterTop(requestingPanelIndex);
    }

    public void ResetCurrentPanelStack() => PopStack(_focusPanel, -1);

    public void ResetOtherPanelStacks()
    {
        for (var i = 0; i < _panelStack.Length; i++)
        {
            if (i != _focusPanel)
                PopStack(i, -1);
        }
    }

    public void RefreshTopBar() => ShowTopBarOf(GetCurrentPanel());

    private bool ShowsSubPanel(int index) => index == _focusPanel && _panelStack[index].Stack.Count > 1;

    private void LeaveTop(int index)
    {
        var top = GetCurrentPanel(index);
        top.OnSetCurrentInStack(false);
        top.OnLeave();
    }

    private MainMenuPanelBase EnterTop(int index)
    {
        var top = GetCurrentPanel(index);
        top.OnSetCurrentInStack(true);
        SetUpFullscreen(top);
        top.OnEnter();
        UpdateBackButton();
        StoreBookmark();
        ShowTopBarOf(GetCurrentPanel(index));
        SetTriggerChecksPending();
        return top;
    }

    // Every panel is already as large as the canvas, so only the bottom bar and the swiping have to give way.
    private void SetUpFullscreen(MainMenuPanelBase top)
    {
        BottomPanel.Object.SetActive(!top.Fullscreen);
        MainScroller.Enabled = !top.Fullscreen;
    }

    private void ShowTopBarOf(MainMenuPanelBase panel)
    {
        TopBar.SetVisibleBoxes(panel.VisibleResourceBoxes, panel.ShowsEnergyInUpperPosition());

        // Maps ask for a raised bar to bring up the energy box, which is in the first row already.
        TopBar.SetPosition(new Vec2(0, MathF.Min(panel.TopBarPosition.y, TopBar.RestingY)));
    }
}
