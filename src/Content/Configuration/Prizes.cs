using Proto;

namespace Brightoak.Content.Configuration;

/// <summary>Short forms for the prizes in tables.</summary>
internal static class Prizes
{
    public static Prize Gold(int amount) => new() { Gold = amount };

    public static Prize Gems(int amount) => new() { Gems = amount };

    public static Prize Energy(int amount) => new() { Energy = amount };

    public static Prize Keys(int amount) => new() { Keys = amount };

    public static Prize Chest(string id) => new() { ChestPrizes = { new ChestPrize { Id = id } } };

    public static Prize Shards(int common, int rare = 0, int epic = 0) =>
        new()
        {
            GearMaterials = new()
            {
                Common = common,
                Rare = rare,
                Epic = epic,
            },
        };

    public static Prize Cards(CharacterTypeId hero, int count) =>
        new()
        {
            HeroCards =
            {
                new HeroCardStack { Id = hero, Count = count },
            },
        };

    public static Prize Stones(StoneType type, int count) =>
        new()
        {
            Stones =
            {
                new StoneStack { Type = type, Count = count },
            },
        };

    public static Prize Skin(HeroSkinId skin) => new() { HeroSkins = { new HeroSkinUnlock { Id = skin } } };

    public static Prize Icon(PlayerIconId icon) => new() { PlayerIcons = { icon } };

    public static Prize Frame(PlayerIconFrameId frame) => new() { PlayerIconFrames = { frame } };

    public static Prize EventCoins(int count) =>
        new()
        {
            EventCurrency =
            {
                new EventCurrencyStack { CurrencyType = EventCurrencyType.Generic, Count = count },
            },
        };

    public static Prize EssenceOfAllElements(int count, TokenType type = TokenType.Essence) =>
        new()
        {
            ElementalTokens =
            {
                Elements.All.Select(element => new ElementalTokenStack
                {
                    ElementalType = element,
                    TokenType = type,
                    Count = count,
                }),
            },
        };

    /// <summary>Lists are joined. A number must stand in only one of the two.</summary>
    public static Prize And(this Prize prize, Prize more)
    {
        prize.MergeFrom(more);
        return prize;
    }
}
