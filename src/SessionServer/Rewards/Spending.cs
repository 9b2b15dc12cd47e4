using ConversionCurrency = Proto.SpecialEvents.Types.Event.Types.ConversionCurrency;

namespace Brightoak.Server;

/// <summary>The one way by which anything is paid. Each method refuses the call if the player can't pay.</summary>
internal static class Spending
{
    public static void SpendGold(this PlayerRecord player, int price)
    {
        player.Wallet.Gold = Less(player.Wallet.Gold, price);
        player.Count(QuestType.GoldSpent, price);
        EventRecords.AdvanceMeter(player, ConversionCurrency.Gold, price);
    }

    public static void SpendGems(this PlayerRecord player, int price)
    {
        player.Wallet.Gems = Less(player.Wallet.Gems, price);
        player.Count(QuestType.GemsSpent, price);
        EventRecords.AdvanceMeter(player, ConversionCurrency.Gems, price);
    }

    public static void SpendEnergy(this PlayerRecord player, int price)
    {
        player.Wallet.Energy = Less(player.Wallet.Energy, price);
        player.Count(QuestType.EnergySpent, price);
    }

    public static void Spend(this PlayerRecord player, EventCurrency price)
    {
        var balance = player.Inventory.GetEventCurrency(price.Type) ?? throw new Refusal(Error.NotEnoughFunds);
        balance.Amount = Less(balance.Amount, price.Amount);
        EventRecords.AdvanceMeter(player, price.Type, price.Amount);
    }

    public static void Spend(this PlayerRecord player, TimedCurrency price)
    {
        var balance = player.Rules.GetTimedCurrency(price.Type) ?? throw new Refusal(Error.NotEnoughFunds);
        balance.Amount = Less(balance.Amount, price.Amount);
    }

    public static void Spend(this PlayerRecord player, GearUpgradeMaterial price)
    {
        var owned = player.Wallet.GearUpgradeMaterial;
        owned.Common = Less(owned.Common, price.Common);
        owned.Rare = Less(owned.Rare, price.Rare);
        owned.Epic = Less(owned.Epic, price.Epic);
    }

    public static void SpendEssence(this PlayerRecord player, ElementalType element, TokenType type, int price)
    {
        if (price == 0)
            return;
        var owned = player.Inventory.Essence(element, type);
        owned.NumberOwned = Less(owned.NumberOwned, price);
    }

    /// <summary>Returns what is left after paying.</summary>
    public static int Less(int owned, int price)
    {
        Refusal.Unless(price != PlayerRules.Impossible && owned >= price, Error.NotEnoughFunds);
        return owned - price;
    }
}
