using Proto;
using static Brightoak.UI.FlyingObjectManager;

namespace Brightoak.UI;

/// <summary>Sends a prize's currencies flying to their counters. It doesn't wait for them to arrive.</summary>
/// <param name="consumeActionWasCalled">False credits the player model provisionally, until the server's inventory replaces it.</param>
public sealed class GameActionNonChestReward(Prize price, IApplyRewardHandler sender, TopBar? topBar, bool consumeActionWasCalled)
    : GameActionBase
{
    // Taken now, because the inventory that the server sends may make its list destroy the widget.
    private readonly Vec3 _source = sender.RewardWorldPoint;
    private readonly List<uint> _flights = [];
    private Proto.Player.Inventory? _credited;
    private bool _syncStarter;

    public override void OnStart()
    {
        if (!Exists(topBar))
        {
            EngineLog.Write(LogLevel.Log, "TopBar is null");
            return;
        }

        if (FlyingObjectManager.Instance is not { } flying)
        {
            EngineLog.Write(LogLevel.Log, "FlyingObjectManager.Instance is null");
            return;
        }

        if (!consumeActionWasCalled)
        {
            _credited = Init.Instance.Player.Inventory;
            Credit(1);
        }

        Fly(EObjectType.Gold, price.Gold, topBar.CurrencyHook, SyncTopBarOnce);
        Fly(EObjectType.Gems, price.Gems, topBar.GemsHook, SyncTopBarOnce);
        Fly(EObjectType.Energy, price.Energy, topBar.EnergyHook, SyncTopBarOnce);
        if (MainMenuScene.Instance?.GetPanel(Proto.MainMenuScene.Types.Panel.Arena) is ArenaModePanel { ArenaKeysAvaliable: { } keys })
            Fly(EObjectType.Key, price.ArenaKeyPool, keys, duration => keys.AddKeys(price.ArenaKeyPool, duration));

        void Fly(EObjectType type, int amount, Component counter, FirstObjectArrivedCallback onArrival)
        {
            if (amount > 0)
                _flights.Add(flying.PlayEffect(type, _source, counter.Transform.Position, amount, onArrival));
        }
    }

    public override bool OnTick() => false;

    /// <summary>Undoes the provisional credit, unless the server's inventory has replaced it already. What still flies is gone.</summary>
    public void TakeCreditBack()
    {
        foreach (var flight in _flights)
            FlyingObjectManager.Instance?.StopEffect(flight, false);
        if (!ReferenceEquals(_credited, Init.Instance.Player.Inventory))
            return;

        Credit(-1);
        _credited = null;
        Init.Instance.Player.InvokeInventoryChanged();
    }

    private void Credit(int sign)
    {
        _credited!.Wallet.Gold += sign * Math.Max(price.Gold, 0);
        _credited.Wallet.Gems += sign * Math.Max(price.Gems, 0);
        _credited.Rewards.ArenaModeKeyPool += sign * Math.Max(price.ArenaKeyPool, 0);
        Init.Instance.Player.TentativelyAddEnergy(sign * Math.Max(price.Energy, 0));
    }

    private void SyncTopBarOnce(float duration)
    {
        if (!_syncStarter && Exists(topBar))
            topBar.SyncFromSave(true);
        _syncStarter = true;
    }
}
