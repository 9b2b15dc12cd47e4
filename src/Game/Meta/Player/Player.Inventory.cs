using Proto;
using Proto.Api.Session;
using Proto.Player;
using Session;
using StickyBit = Proto.Player.Inventory.Types.ClientStickyBitsType;

public sealed partial class Player
{
    /// <summary>
    /// Replaces the inventory by a copy of this one, or of a newer one that was handed over earlier. Either way, provisional credits go.
    /// </summary>
    public void UpdateInventoryByServer(Inventory? inventory, string debugReason)
    {
        if (!Accept(inventory, "local player inventory received", "local player inventory", debugReason))
            return;
        Inventory = _inventories.Take(inventory, SessionClient.NumberOfCallThatBrought(inventory));
        FollowArenaWins();
        NoteShopVersion(Inventory.ShopInventoryVersion);
        InvokeInventoryChanged();
    }

    /// <summary>Makes at once the change that a call will make on the server, and repeats it on the inventories of earlier calls.</summary>
    public void AnticipateChange(ApiCallBase call, Action<Inventory> change)
    {
        _inventories.Anticipate(call.Number, change);
        change(Inventory);
    }

    /// <summary>Sets the bit in the inventory at once, and on the server.</summary>
    public void SetStickyBit(StickyBit bit) =>
        AnticipateChange(
            SessionClient.StickyBits(new StickyBitsRequest { ClientBitsToSet = { bit } }),
            inventory => inventory.ClientStickyBits |= 1UL << (int)bit
        );

    /// <summary>Only a login brings the number of wins itself, but the quests that ask for it carry it, too.</summary>
    private void FollowArenaWins()
    {
        var pvp = GameProgress.Pvp ??= new();
        foreach (var info in Inventory.QuestInfo)
        foreach (var quest in info.Quests)
            if (quest.Progress?.Type == QuestType.TotalArenaMatchesWon)
                pvp.Wins = Math.Max(pvp.Wins, quest.Progress.IntValue);
    }
}
