namespace Proto.Player;

/// <summary>
/// Look-ups in stored order; the first match counts. What they return is the inventory's own entry, to be changed in place.
/// </summary>
public sealed partial class Inventory
{
    public Types.Hero? FindHero(CharacterTypeId id)
    {
        for (var i = 0; i < Heroes.Count; i++)
            if (Heroes[i].Id == id)
                return Heroes[i];
        return null;
    }

    public Types.Spell? FindSpell(SpellTypeId id)
    {
        for (var i = 0; i < Spells.Count; i++)
            if (Spells[i].TypeId == id)
                return Spells[i];
        return null;
    }

    public Types.HeroSoul? FindHeroSoul(HeroSoulId id)
    {
        var souls = HeroSouls?.SoulsOwned;
        for (var i = 0; i < souls?.Count; i++)
            if (souls[i].Id == id)
                return souls[i];
        return null;
    }

    public int GetSoulFragmentCount(HeroSoulId id) => FindHeroSoul(id)?.CollectionCount ?? 0;

    /// <summary>1 when a soul waits for the player to do something with it, else 0.</summary>
    public int HeroSoulInfoCount(Types.HeroSoul? soul) => soul?.State is SoulState.Captured or SoulState.ReadyToCapture ? 1 : 0;

    public int HeroSoulInfoCount(HeroSoulId id) => HeroSoulInfoCount(FindHeroSoul(id));

    public Types.Stone? GetStoneByType(StoneType stoneType)
    {
        for (var i = 0; i < Stones.Count; i++)
            if (Stones[i].Type == stoneType)
                return Stones[i];
        return null;
    }

    public int GetStoneCountByType(StoneType stoneType) => GetStoneByType(stoneType)?.NumberOwned ?? 0;

    /// <summary>True for a listed stone, even when none of it is left.</summary>
    public bool OwnsStoneByType(StoneType stoneType) => GetStoneByType(stoneType) is not null;

    public int GetTokensCountByType(ElementalType elementalType, TokenType tokenType)
    {
        for (var i = 0; i < ElementalTokens.Count; i++)
        {
            var token = ElementalTokens[i];
            if (token.TokenType == tokenType && token.ElementalType == elementalType)
                return token.NumberOwned;
        }
        return 0;
    }

    public EventCurrency? GetEventCurrency(EventCurrencyType currencyType)
    {
        var currencies = Wallet?.EventCurrency;
        for (var i = 0; i < currencies?.Count; i++)
            if (currencies[i].Type == currencyType)
                return currencies[i];
        return null;
    }

    public int GetEventCurrencyOwned(EventCurrencyType currencyType) => GetEventCurrency(currencyType)?.Amount ?? 0;

    public bool OwnsPlayerIcon(PlayerIconId icon) => Customizations?.PlayerIcons.Contains(icon) ?? false;

    public bool OwnsPlayerIconFrame(PlayerIconFrameId frameId) => Customizations?.PlayerIconFrames.Contains(frameId) ?? false;

    public bool OwnsHeroSkin(HeroSkinId heroSkin) => Customizations?.HeroSkinIds.Contains(heroSkin) ?? false;

    /// <summary>The first boost of the hero that still runs at the given Unix second.</summary>
    public Types.UnlockHeroBoost? GetUnlockHeroBoost(CharacterTypeId id, long now)
    {
        for (var i = 0; i < UnlockHeroBoosts.Count; i++)
            if (UnlockHeroBoosts[i].HeroId == id && now < UnlockHeroBoosts[i].ExpireAt)
                return UnlockHeroBoosts[i];
        return null;
    }

    /// <summary>The first boost of the spell that still runs at the given Unix second.</summary>
    public Types.UnlockSpellBoost? GetUnlockSpellBoost(SpellTypeId id, long now)
    {
        for (var i = 0; i < UnlockSpellBoosts.Count; i++)
            if (UnlockSpellBoosts[i].SpellId == id && now < UnlockSpellBoosts[i].ExpireAt)
                return UnlockSpellBoosts[i];
        return null;
    }
}
