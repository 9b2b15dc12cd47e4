/*
 * Keeps a private clone of an inventory and adds rewards to it, apart from the live one.
 * SetLocalInventory starts the copy, the apply methods advance it, and ClearLocalInventory drops
 * it; meanwhile the Inventory property serves the copy in place of the live data.
 * ApplyPrizeToLocalInventory spreads a prize over the methods for the single kinds, and a chest
 * reward is turned into a prize by ToPrize first. The state is static, so readers see the copy
 * until it is cleared.
 */
using Brightoak.Rules;
using Proto;
using Proto.Player;
using Owned = Proto.Player.Inventory.Types;

/// <summary>
/// A copy of the inventory from before a purchase. Each of the purchase's chests advances it as it opens, so the revealed cards count
/// up chest by chest although the live inventory already holds everything. Without a copy the apply methods do nothing.
/// </summary>
public static class RewardLocalInventory
{
    /// <summary>
    /// Null means that there is no copy, and the apply methods rely on that to do nothing.
    /// </summary>
    private static Inventory? _inventory;

    /// <summary>
    /// Runs once, before the first use of the class, so the handler is registered a single time and
    /// is in place before a copy can exist. It keeps one session's copy from being shown in the
    /// next.
    /// </summary>
    static RewardLocalInventory() => Init.OnSessionEnd(ClearLocalInventory);

    /// <summary>The copy, or else the player's inventory.</summary>
    public static Inventory? Inventory => _inventory ?? Init.Instance?.Player?.Inventory;

    /// <summary>
    /// Starts from the field, not from the Inventory property, so a gain can't reach the live
    /// inventory. A copy without a wallet gets an empty one, or the gain would be lost.
    /// </summary>
    private static Owned.Wallet? Wallet => _inventory is null ? null : _inventory.Wallet ??= new();

    private static Owned.Customizations? Customizations => _inventory is null ? null : _inventory.Customizations ??= new();

    /// <summary>
    /// The clone keeps later gains out of the object passed in. A second call replaces the copy
    /// along with what was applied to it. The value must not be null.
    /// </summary>
    public static void SetLocalInventory(Inventory value) => _inventory = value.Clone();

    public static void ClearLocalInventory() => _inventory = null;

    /// <summary>
    /// A null reward becomes a null prize, which the next method ignores.
    /// </summary>
    public static void ApplyChestRewardToLocalInventory(ChestReward? chestsRewards) => ApplyPrizeToLocalInventory(chestsRewards?.ToPrize());

    /// <summary>Experience, level boosts, unlocks, caps and multiples of the energy change nothing.</summary>
    public static void ApplyPrizeToLocalInventory(Prize? prize)
    {
        if (prize is null)
            return;
        ApplyGold(prize.Gold);
        ApplyGems(prize.Gems);
        ApplyHeroCards(prize.HeroCards);
        ApplySpellCards(prize.SpellCards);
        ApplyKeys(prize.Keys);
        ApplyEnergy(prize.Energy);
        ApplyHeroSouls(prize.HeroSouls);
        ApplyEventCurrency(prize.EventCurrency);
        ApplyStones(prize.Stones);
        ApplyElementalTokens(prize.ElementalTokens);
        ApplyGearMaterial(prize.GearMaterials);
        ApplyGearPieces(prize.GearPieces);
        ApplyHeroSkins(prize.HeroSkins);
        ApplyPlayerIcons(prize.PlayerIcons);
        ApplyPlayerIconFrames(prize.PlayerIconFrames);
    }

    /// <summary>
    /// Without a copy the whole assignment is skipped. With 100 gold in the copy and a count of 50,
    /// the copy holds 150.
    /// </summary>
    public static void ApplyGold(int count) => Wallet?.Gold += count;

    public static void ApplyGems(int count) => Wallet?.Gems += count;

    public static void ApplyEnergy(int count) => Wallet?.Energy += count;

    public static void ApplyKeys(int count)
    {
        // Keys are kept under Rewards and not in the wallet, so this method checks the copy itself
        // and creates the Rewards part if it is absent.
        if (_inventory is not null)
            (_inventory.Rewards ??= new()).DailyModeKeys += count;
    }

    public static void ApplyHeroCards(IEnumerable<HeroCardStack> heroCards)
    {
        foreach (var stack in heroCards)
            _inventory?.Gain(stack);
    }

    public static void ApplySpellCards(IEnumerable<SpellCardStack> spellCards)
    {
        foreach (var stack in spellCards)
            _inventory?.Gain(stack);
    }

    /// <summary>Only adds souls that are not owned yet; fragments are not counted.</summary>
    public static void ApplyHeroSouls(IEnumerable<HeroSoulsStack> heroSouls)
    {
        if (_inventory is null)
            return;
        // Matches by id, so two stacks of the same soul add one entry. The HeroSouls part is
        // created on the first stack; an empty list leaves the copy as it was.
        foreach (var stack in heroSouls)
            (_inventory.HeroSouls ??= new()).SoulsOwned.GetOrAdd(soul => soul.Id == stack.Id, () => new() { Id = stack.Id });
    }

    public static void ApplyEventCurrency(IEnumerable<EventCurrencyStack> eventCurrencies)
    {
        // Amounts are kept per currency type. With 50 owned, a stack of 20 makes 70; a type not
        // owned yet gets a new entry that starts at 0 and ends at 20.
        foreach (var stack in eventCurrencies)
            Wallet?.EventCurrency.GetOrAdd(owned => owned.Type == stack.CurrencyType, () => new() { Type = stack.CurrencyType }).Amount +=
                stack.Count;
    }

    public static void ApplyStones(IEnumerable<StoneStack> stones)
    {
        foreach (var stack in stones)
            _inventory?.Gain(stack);
    }

    public static void ApplyElementalTokens(IEnumerable<ElementalTokenStack> elementalTokens)
    {
        foreach (var stack in elementalTokens)
            _inventory?.Gain(stack);
    }

    public static void ApplyGearMaterial(GearUpgradeMaterial? gearMaterial)
    {
        // Creates the material balance if the wallet has none, since Add needs an object to add
        // to. The gearMaterial argument is passed on even when it is null.
        if (Wallet is { } wallet)
            (wallet.GearUpgradeMaterial ??= new()).Add(gearMaterial);
    }

    public static void ApplyGearPieces(IEnumerable<GearPiece> gearPieces)
    {
        foreach (var piece in gearPieces)
            _inventory?.Gain(piece);
    }

    /// <summary>
    /// Gain takes skins, icons and frames together. This method and the two below fill one place
    /// each and leave the others empty.
    /// </summary>
    public static void ApplyHeroSkins(IEnumerable<HeroSkinUnlock> heroSkins) => Customizations?.Gain(heroSkins, [], []);

    public static void ApplyPlayerIcons(IEnumerable<PlayerIconId> playerIcons) => Customizations?.Gain([], playerIcons, []);

    public static void ApplyPlayerIconFrames(IEnumerable<PlayerIconFrameId> playerIconFrames) =>
        Customizations?.Gain([], [], playerIconFrames);

    /// <summary>
    /// Lets chest rewards share the path of prizes. The lists are filled by adding the reward's
    /// items to the new prize's lists. A kind of reward left out here would never reach the copy,
    /// so a new one needs a line here and a call in ApplyPrizeToLocalInventory.
    /// </summary>
    private static Prize ToPrize(this ChestReward reward) =>
        new()
        {
            Gold = reward.Gold,
            Gems = reward.Gems,
            Keys = reward.Keys,
            Energy = reward.Energy,
            GearMaterials = reward.GearMaterial,
            HeroCards = { reward.HeroCards },
            SpellCards = { reward.SpellCards },
            HeroSouls = { reward.HeroSouls },
            EventCurrency = { reward.EventCurrency },
            Stones = { reward.Stones },
            ElementalTokens = { reward.ElementalTokens },
            GearPieces = { reward.GearPieces },
            HeroSkins = { reward.HeroSkins },
            PlayerIcons = { reward.PlayerIcons },
            PlayerIconFrames = { reward.PlayerIconFrames },
        };
}
