/*
 * Shows how much of one event currency the player owns and keeps the number current. Build only
 * makes the empty box; the first SetEventCurrencyType connects it to the player and starts
 * listening to inventory changes. After that each change runs SyncFromSave with animation.
 */
using Brightoak.UI;
using Proto;

/// <summary>The player's event currency, in the look of the top bar.</summary>
public class EventPointsBox : Component, ITemplate
{
    private TopBarBoxHook _topBarHook = null!;
    private TopBarBoxInstance? _boxInstance;
    private EventCurrencyType _eventCurrencyType;
    private Player? _player;

    public void Build(UiRect root)
    {
        _topBarHook = root.Sized(190, TopBarBoxHook.BoxHeight).Object.Add<TopBarBoxHook>();
        _topBarHook.BuildPurse("icon_token");
    }

    public void SetEventCurrencyType(EventCurrencyType type)
    {
        // Runs once, so that later changes of currency reuse the box and do not subscribe a second
        // time.
        if (_boxInstance is null)
        {
            _boxInstance = new TopBarBoxInstance(_topBarHook);
            _player = Init.Instance.Player;
            _player.InventoryChangedEvent += OnInventoryChanged;
        }

        _eventCurrencyType = type;
        if (_player!.MetaGame.GetEventCurrencyDefinition(type) is { } currency)
            _boxInstance.SetIcon(Globals.GetEventCurrencyIcon(currency.IconAddress));
        // The new type has to be stored before this, as SyncFromSave reads it. The count jumps,
        // since counting up from another currency would mislead.
        SyncFromSave(false);
    }

    public void SyncFromSave(bool animate)
    {
        // A type of zero shows nothing new. It also covers calls before SetEventCurrencyType, when
        // box and player are still null.
        if (_eventCurrencyType != 0)
            _boxInstance!.SetPrimaryCount(_player!.MetaGame.GetEventCurrencyOwned(_eventCurrencyType), animate);
    }

    protected override void OnUpdate() => _boxInstance?.Update();

    protected override void OnDestroyed() => _player?.InventoryChangedEvent -= OnInventoryChanged;

    private void OnInventoryChanged() => SyncFromSave(true);
}
