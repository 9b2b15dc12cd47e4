using Proto;
using Proto.Player;

public static class InventoryExtensions
{
    extension(Inventory inventory)
    {
        /// <summary>Returns the hero's boost that still runs by this machine's clock.</summary>
        public Inventory.Types.UnlockHeroBoost? GetUnlockHeroBoost(CharacterTypeId id) =>
            inventory.GetUnlockHeroBoost(id, Init.Instance.GetUnixTime());

        /// <summary>Returns the spell's boost that still runs by this machine's clock.</summary>
        public Inventory.Types.UnlockSpellBoost? GetUnlockSpellBoost(SpellTypeId id) =>
            inventory.GetUnlockSpellBoost(id, Init.Instance.GetUnixTime());

        /// <summary>If the feature is locked, a toast tells the player at which level it unlocks.</summary>
        public bool HasUnlockedFeatureWithToastText(FeatureId feature, string toastId)
        {
            if (inventory.HasUnlockedFeature(feature))
                return true;
            LocalizationGlobals.ShowLockedToast(feature, toastId);
            return false;
        }
    }
}
