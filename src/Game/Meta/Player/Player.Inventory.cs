using Proto.Api.Session;
using Proto.Player;
using Session;
using StickyBit = Proto.Player.Inventory.Types.ClientStickyBitsType;

// Replies arrive in the order of their calls, but one that waits in the sequencer may be handed over after later ones.
public sealed partial class Player
{
    private readonly List<(long CallNumber, Action<Inventory> Apply)> _unconfirmedChanges = [];
    private (long CallNumber, Inventory? Inventory) _newestInventory;

    /// <summary>
    /// Replaces the inventory by a copy of this one, or of a newer one that was handed over earlier. Either way, provisional credits go.
    /// </summary>
    public void UpdateInventoryByServer(Inventory? inventory, string debugReason)
    {
        if (!Accept(inventory, "local player inventory received", "local player inventory", debugReason))
            return;
        var callNumber = SessionClient.NumberOfCallThatBrought(inventory) ?? _newestInventory.CallNumber;
        if (callNumber >= _newestInventory.CallNumber)
            _newestInventory = (callNumber, inventory);
        else
            Log.Player.Log("Keeping the inventory of a later reply");

        Inventory = _newestInventory.Inventory!.Clone();
        _unconfirmedChanges.RemoveAll(change => change.CallNumber <= callNumber);
        foreach (var change in _unconfirmedChanges)
            change.Apply(Inventory);
        NoteShopVersion(Inventory.ShopInventoryVersion);
        InvokeInventoryChanged();
    }

    /// <summary>Makes at once the change that a call will make on the server, and repeats it on the inventories of earlier calls.</summary>
    public void AnticipateChange(ApiCallBase call, Action<Inventory> change)
    {
        _unconfirmedChanges.Add((call.Number, change));
        change(Inventory);
    }

    /// <summary>Sets the bit in the inventory at once, and on the server.</summary>
    public void SetStickyBit(StickyBit bit) =>
        AnticipateChange(
            SessionClient.StickyBits(new StickyBitsRequest { ClientBitsToSet = { bit } }),
            inventory => inventory.ClientStickyBits |= 1UL << (int)bit
        );
}
