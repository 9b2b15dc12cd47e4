using OwnedSoul = Proto.Player.Inventory.Types.HeroSoul;

namespace Brightoak.Rules;

// Which souls the fragments that a player wins can go to.
public partial class PlayerRules
{
    /// <summary>Activated and special souls take no slot.</summary>
    public int FreeSoulSlots =>
        (Inventory.HeroSouls?.SoulSlotCap ?? 0) - OwnedSouls.Count(soul => soul.State != SoulState.Activated && !soul.IsSpecial);

    protected IEnumerable<OwnedSoul> OwnedSouls => Inventory.HeroSouls?.SoulsOwned ?? [];

    /// <summary>Returns how many souls could get fragments at once. If there is none, the fragments turn into essence.</summary>
    public int CountSoulsToCollect() => GetSoulsBeingCollected().Count + Math.Clamp(FreeSoulSlots, 0, GetSoulsToBegin().Count);

    public List<HeroSoulId> GetSoulsBeingCollected() =>
        [.. OwnedSouls.Where(soul => soul.State == SoulState.Collecting).Select(soul => soul.Id)];

    /// <summary>Returns the souls of the player's tier that are neither being collected nor waiting to be captured.</summary>
    public List<HeroSoulId> GetSoulsToBegin()
    {
        var begun = OwnedSouls.Where(soul => soul.State is SoulState.Collecting or SoulState.ReadyToCapture).Select(soul => soul.Id);
        var tier = Config.SoulTiers.Tiers.Clamped((Progress.SoulTier?.CurrentTier ?? 1) - 1, new());
        return [.. tier.AvailableSouls.Except(begun)];
    }
}
