using Google.Protobuf.Collections;
using Proto;
using Proto.Player;
using Owned = Proto.Player.Inventory.Types;

/// <summary>
/// A copy of the inventory from before a purchase. Each of the purchase's chests advances it as it opens, so the revealed cards count
/// up chest by chest although the live inventory already holds everything. Without a copy the apply methods do nothing.
/// </summary>
public static class RewardLocalInventory
{
    private static Inventory? _inventory;

    static RewardLocalInventory() => Init.OnSessionEnd(ClearLocalInventory);

    /// <summary>The copy, or else the player's inventory.</summary>
    public static Inventory? Inventory => _inventory ?? Init.Instance?.Player?.Inventory;

    private static Owned.Wallet? Wallet => _inventory is null ? null : _inventory.Wallet ??= new();

    private static Owned.Customizations? Customizations => _inventory is null ? null : _inventory.Customizations ??= new();

    public static void SetLocalInventory(Inventory value) => _inventory = value.Clone();

    public static void ClearLocalInventory() => _inventory = null;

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

    public static void ApplyGold(int count) => Wallet?.Gold += count;

    public static void ApplyGems(int count) => Wallet?.Gems += count;

    public static void ApplyEnergy(int count) => Wallet?.Energy += count;

    public static void ApplyKeys(int count)
    {
        if (_inventory is not null)
            (_inventory.Rewards ??= new()).DailyModeKeys += count;
    }

    public static void ApplyHeroCards(IEnumerable<HeroCardStack> heroCards)
    {
        foreach (var stack in heroCards)
            Entry(_inventory?.Heroes, hero => hero.Id == stack.Id, new() { Id = stack.Id, Level = 1 })?.CardsOwned += stack.Count;
    }

    public static void ApplySpellCards(IEnumerable<SpellCardStack> spellCards)
    {
        foreach (var stack in spellCards)
            Entry(_inventory?.Spells, spell => spell.TypeId == stack.TypeId, new() { TypeId = stack.TypeId, Level = 1 })?.CardsOwned +=
                stack.Count;
    }

    /// <summary>Only adds souls that are not owned yet; fragments are not counted.</summary>
    public static void ApplyHeroSouls(IEnumerable<HeroSoulsStack> heroSouls)
    {
        if (_inventory is null)
            return;
        foreach (var stack in heroSouls)
            Entry((_inventory.HeroSouls ??= new()).SoulsOwned, soul => soul.Id == stack.Id, new() { Id = stack.Id });
    }

    public static void ApplyEventCurrency(IEnumerable<EventCurrencyStack> eventCurrencies)
    {
        foreach (var stack in eventCurrencies)
            Entry(Wallet?.EventCurrency, owned => owned.Type == stack.CurrencyType, new() { Type = stack.CurrencyType })?.Amount +=
                stack.Count;
    }

    public static void ApplyStones(IEnumerable<StoneStack> stones)
    {
        foreach (var stack in stones)
            Entry(_inventory?.Stones, stone => stone.Type == stack.Type, new() { Type = stack.Type })?.NumberOwned += stack.Count;
    }

    public static void ApplyElementalTokens(IEnumerable<ElementalTokenStack> elementalTokens)
    {
        foreach (var stack in elementalTokens)
            Entry(
                _inventory?.ElementalTokens,
                token => token.TokenType == stack.TokenType && token.ElementalType == stack.ElementalType,
                new() { TokenType = stack.TokenType, ElementalType = stack.ElementalType }
            )?.NumberOwned += stack.Count;
    }

    public static void ApplyGearMaterial(GearUpgradeMaterial? gearMaterial)
    {
        if (gearMaterial is null || Wallet is not { } wallet)
            return;
        var owned = wallet.GearUpgradeMaterial ??= new();
        owned.Common += gearMaterial.Common;
        owned.Rare += gearMaterial.Rare;
        owned.Epic += gearMaterial.Epic;
    }

    public static void ApplyGearPieces(IEnumerable<GearPiece> gearPieces)
    {
        foreach (var piece in gearPieces)
            _inventory?.GearOwned.Add(
                new Owned.GearPieceData
                {
                    Id = piece.Id,
                    Level = piece.Level,
                    Uid = _inventory.GearUidCounter++,
                }
            );
    }

    public static void ApplyHeroSkins(IEnumerable<HeroSkinUnlock> heroSkins) =>
        AddMissing(Customizations?.HeroSkinIds, heroSkins.Select(skin => skin.Id));

    public static void ApplyPlayerIcons(IEnumerable<PlayerIconId> playerIcons) => AddMissing(Customizations?.PlayerIcons, playerIcons);

    public static void ApplyPlayerIconFrames(IEnumerable<PlayerIconFrameId> playerIconFrames) =>
        AddMissing(Customizations?.PlayerIconFrames, playerIconFrames);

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

    /// <summary>Returns the first matching entry; if there is none, the blank one is appended.</summary>
    private static T? Entry<T>(RepeatedField<T>? list, Func<T, bool> matches, T blank)
        where T : class
    {
        if (list is null)
            return null;
        if (list.FirstOrDefault(matches) is { } found)
            return found;
        list.Add(blank);
        return blank;
    }

    private static void AddMissing<T>(RepeatedField<T>? owned, IEnumerable<T> ids) => owned?.AddRange(ids.Except(owned).ToList());
}
