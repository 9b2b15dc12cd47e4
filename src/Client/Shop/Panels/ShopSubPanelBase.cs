/// <summary>Turns shop updates, billing and visibility changes into at most one refresh a frame, and none before billing is ready.</summary>
public abstract class ShopSubPanelBase : MainMenuPanelBase
{
    /// <summary>
    /// Stays set until OnUpdate can act on it, so an update that comes before billing is ready is
    /// delayed and not lost.
    /// </summary>
    private bool _shopUpdated;
    private bool _iapUpdated;
    /// <summary>
    /// True only if the latest refresh took place while the panel was visible.
    /// </summary>
    private bool _hasBeenShownAfterUpdate;

    protected static Player Player => Init.Instance.Player;

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        HandleShopUpdated();
    }

    public override void OnVisibilityChanged(bool visible)
    {
        base.OnVisibilityChanged(visible);
        // Showing the panel forces a refresh, which is what lets the visit count as seen. If the
        // panel is hidden before that refresh, the new items stay marked.
        HandleShopUpdated();
        if (!visible && _hasBeenShownAfterUpdate)
            OnClearNewItemsAfterVisit();
        _hasBeenShownAfterUpdate = false;
    }

    protected void HandleShopUpdated() => _shopUpdated = true;

    protected abstract void OnUpdateProducts();

    /// <summary>Runs when the player leaves the panel after having seen its products.</summary>
    protected virtual void OnClearNewItemsAfterVisit() { }

    protected override void OnStart()
    {
        Init.Instance?.Player?.ShopUpdated += HandleShopUpdated;
        Init.Vantor?.BillingInitializedEvent += HandleIapUpdated;
    }

    protected override void OnUpdate()
    {
        if (_menuScene is null || !(_shopUpdated || _iapUpdated) || !Init.Vantor.BillingReady)
            return;
        // Both flags are cleared before the call, so an update raised by OnUpdateProducts is
        // handled in the next frame.
        _shopUpdated = false;
        _iapUpdated = false;
        _hasBeenShownAfterUpdate = IsVisible;
        OnUpdateProducts();
    }

    protected override void OnDestroyed()
    {
        // Mirrors OnStart, since the events would otherwise keep the destroyed panel reachable.
        Init.Instance?.Player?.ShopUpdated -= HandleShopUpdated;
        Init.Vantor?.BillingInitializedEvent -= HandleIapUpdated;
        base.OnDestroyed();
    }

    private void HandleIapUpdated() => _iapUpdated = true;
}
