using Proto.Api.Session;
using StickyBit = Proto.Player.Inventory.Types.ClientStickyBitsType;

public sealed partial class Player
{
    /// <summary>Sets the bit in the inventory at once, and on the server.</summary>
    public void SetStickyBit(StickyBit bit)
    {
        SetLocally();
        // The reply to an earlier call may replace the inventory meanwhile, and this one brings none.
        SessionClient.StickyBits(new StickyBitsRequest { ClientBitsToSet = { bit } }).OnSuccess = _ => SetLocally();

        void SetLocally() => Inventory.ClientStickyBits |= 1UL << (int)bit;
    }
}
