using Proto.Player;

/// <summary>
/// Keeps the player's inventory up to date. Replies arrive in the order of their calls, but one that waits in the sequencer may be handed
/// over after later ones.
/// </summary>
internal sealed class InventoryHistory
{
    private readonly List<(long CallNumber, Action<Inventory> Apply)> _unconfirmedChanges = [];
    private (long CallNumber, Inventory? Inventory) _newestInventory;

    /// <summary>Returns a copy of the newest inventory so far, with the changes of the calls that it doesn't know of.</summary>
    /// <param name="call">The number of the call that brought the inventory, if that is known.</param>
    public Inventory Take(Inventory inventory, long? call)
    {
        var callNumber = call ?? _newestInventory.CallNumber;
        if (callNumber >= _newestInventory.CallNumber)
            _newestInventory = (callNumber, inventory);
        else
            Log.Player.Log("Keeping the inventory of a later reply");

        var copy = _newestInventory.Inventory!.Clone();
        _unconfirmedChanges.RemoveAll(change => change.CallNumber <= callNumber);
        foreach (var change in _unconfirmedChanges)
            change.Apply(copy);
        return copy;
    }

    /// <summary>Repeats the change on the inventories of earlier calls.</summary>
    public void Anticipate(long callNumber, Action<Inventory> change) => _unconfirmedChanges.Add((callNumber, change));
}
