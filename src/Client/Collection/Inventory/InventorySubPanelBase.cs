/// <summary>A tab of the inventory. It redraws after the inventory has changed, but not before it is in focus.</summary>
public abstract class InventorySubPanelBase : MainMenuPanelBase
{
    private Player? _player;
    /// <summary>
    /// Starts as true, so the page is drawn on its first focus without waiting for an inventory
    /// event.
    /// </summary>
    private bool _pendingUpdate = true;

    protected static Proto.Player.Inventory Inventory => Init.Instance.Player.Inventory;

    public void SetPlayerInventoryUpdatePending() => _pendingUpdate = true;

    public abstract void OnPlayerInventoryChanged();

    protected override void OnStart()
    {
        base.OnStart();
        _player = Init.Instance?.Player;
        _player?.InventoryChangedEvent += SetPlayerInventoryUpdatePending;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // The flag stays set while any of these conditions holds, so a redraw is put off rather
        // than lost.
        if (_menuScene is null || !_pendingUpdate || CharacterAssets.NewCharacterAssets.Instance is null || !IsCurrentlyInFocus)
            return;
        // Cleared before the redraw, so a change raised during it leads to another one.
        _pendingUpdate = false;
        OnPlayerInventoryChanged();
    }

    protected override void OnDestroyed()
    {
        _player?.InventoryChangedEvent -= SetPlayerInventoryUpdatePending;
        base.OnDestroyed();
    }
}
