public sealed partial class HealthBar
{
    private static bool HidesSideEffects => Proto.SaveGame.Load().Options.HideSideEffectIconOnHeroHealthBar;

    /// <summary>Everything, whatever else is asked for.</summary>
    public void SetVisible(bool visible) => Show(ref _globalVisibleFlag, visible, _hasBeenSetup);

    /// <summary>
    /// Works before Setup, but Setup then overwrites the flag with healthProgressStartsEnabled.
    /// </summary>
    public void ShowActualHealthBar(bool show) => Show(ref _healthProgressVisibleFlag, show, true);

    /// <summary>
    /// Holds only until the next UpdateProgress, which sets the flag again from the maximum armour.
    /// </summary>
    public void ShowArmorBar(bool show) => Show(ref _armorProgressVisibleFlag, show, true);

    public void SetSpecialReadyGlowVisible(bool visible) => Show(ref _readyGlowVisibleFlag, visible, _hasBeenSetup);

    /// <summary>
    /// Stores the flag if allowed, but touches the parts only after Setup, when the config is
    /// known. Setup applies flags stored earlier.
    /// </summary>
    private void Show(ref bool flag, bool value, bool isAllowed)
    {
        if (!isAllowed)
            return;
        flag = value;
        if (_hasBeenSetup)
            ApplyVisibility();
    }

    private void ApplyVisibility()
    {
        _bossCrownRenderer.Enabled = _config.enableCrown && _globalVisibleFlag;
        _levelBoxRenderer.Object.SetActive(_config.enableLevelBox && _globalVisibleFlag);
        // Without the health progress beside it, the level box moves to the middle.
        LevelBoxTransform.LocalPosition = _healthProgressVisibleFlag ? _levelBoxPositionWithHealthBar : s_levelBoxPositionInCenter;
        _specialReadyGlow.Enabled = _readyGlowVisibleFlag && _globalVisibleFlag;
        // The player's option is read here too, so icons already showing disappear at the next
        // change of visibility.
        _sideEffectsParent.SetActive(_config.enableSideEffectIndicator && _globalVisibleFlag && !HidesSideEffects);
        _teamFrame.Enabled = _config.teamColor is not null && _healthProgressVisibleFlag && _globalVisibleFlag;
        _healthProgress.PropagateVisibility(_healthProgressVisibleFlag && _globalVisibleFlag);
        // Comes before the charge bar, whose visibility depends on this bar's IsVisible.
        _armorProgress.PropagateVisibility(_armorProgressVisibleFlag && _globalVisibleFlag);
        // Armour replaces the charge.
        _specialProgress.PropagateVisibility(!_armorProgress.IsVisible && _globalVisibleFlag);
    }
}
