public partial class MainMenuScene
{
    /// <summary>
    /// Runs over all the buttons because a column that lost the focus may still show the back arrow
    /// and needs its own look restored.
    /// </summary>
    private void UpdateBackButton()
    {
        for (var i = 0; i < PanelRoots.Length; i++)
        {
            var button = PanelRoots[i].ButtonRoot;
            if (!ShowsSubPanel(i))
            {
                button.SetOriginal();
                continue;
            }

            button.Image.Sprite = BackSprite;
            button.Caption.SetLocalizationReference(BackText);
        }
    }

    /// <summary>
    /// One slot is as wide as the selector and the rest share what is left. With five pages, a
    /// selector of 208 and a bar of 1008, travel is 800 and narrow is 200, so 208 + 4 * 200 fills
    /// the bar. The division needs at least two pages.
    /// </summary>
    private void UpdateBottomBar()
    {
        var selector = BottomSelectorIndicator.Object.Rect;
        var wide = selector.Size.x;
        var travel = BottomPanel.Object.Rect.Size.x - wide;
        var narrow = travel / (PanelRoots.Length - 1);
        selector.AnchoredPosition = selector.AnchoredPosition with
        {
            x = wide / 2 + travel * Math.Clamp(MainScroller.HorizontalPosition, 0, 1),
        };

        var x = 0f;
        for (var i = 0; i < PanelRoots.Length; i++)
        {
            var button = PanelRoots[i].ButtonRoot;
            var slot = i == _focusPanel ? wide : narrow;
            var (widening, selection) = PoseOf(i);
            if (i < BottomDividers.Length)
                BottomDividers[i].Object.Rect.AnchoredPosition = new Vec2(x + slot, 0);

            button.Hitbox.SizeDelta = new Vec2(slot, selector.Size.y);
            button.RectTransform.AnchoredPosition = button.RectTransform.AnchoredPosition with
            {
                x = x + float.Lerp(narrow, wide, widening) / 2,
            };
            button.Caption.Color = button.Caption.Color.WithAlpha(i == _focusPanel ? selection : 0);
            button.SetSelectionScale(float.Lerp(1, BottomIconMaxScale, selection));
            button.SetSelectionOffset(selection * BottomIconMaxMoveUp);
            // At rest on its root panel the focused button has nothing to do; with a sub-panel
            // open it has to take the press that goes back.
            button.Interactable = i != _focusPanel || _animState != AnimState.Idle || ShowsSubPanel(i);
            x += slot;
        }
    }

    /// <summary>
    /// How far a button's slot counts as widened, and how far the button is selected. The slots change width at once, so the widening of
    /// the two buttons that trade the focus runs beyond 0 and 1 to let each set out from where it stood.
    /// </summary>
    private (float Widening, float Selection) PoseOf(int index)
    {
        if (_animState != AnimState.HorizontalFocusChange || _focusPanel == _prevFocusPanel)
            return index == _focusPanel ? (1, 1) : (0, 0);

        // Doubling the time lets the buttons settle halfway through the glide. A focus that stays
        // can have a total time of zero, but it has returned above.
        var blend = Easing.ExpoEaseOut(MathF.Min(2 * _focusAnim / _focusTotalTime, 1));
        var movesRight = _focusPanel > _prevFocusPanel;
        // From page 0 to 1, with slots of 208 and 200, button 1 now starts at 200. A widening of 2
        // centres it at 200 + 216 / 2 = 308, exactly where it stood.
        if (index == _focusPanel)
            return (movesRight ? 2 - blend : blend, blend);

        return index == _prevFocusPanel ? (movesRight ? 1 - blend : blend - 1, 1 - blend) : (0, 0);
    }
}
