namespace Brightoak.Rules;

// Energy, currencies and timed modifiers. Nothing ticks: amounts are computed from the stored timers when asked for.
public partial class PlayerRules
{
    public Modifier? EnergyTimeScaleModifier => GetActiveModifierByType(ModifierType.EnergyTimeScale);

    /// <summary>Seconds per recharge period; at least 1.</summary>
    public long EnergyRechargeTime
    {
        get
        {
            var scale = EnergyTimeScaleModifier is { Value: > 0 } modifier ? modifier.Value : 1;
            return Math.Max(1, (long)(Setup.Campaign.EnergyRechargeTimeMinutes * 60 / scale));
        }
    }

    /// <summary>Energy gained per recharge period.</summary>
    public float EnergyRechargeRate => GetActiveModifierByType(ModifierType.EnergyRechargeRate)?.Value ?? 1;

    /// <summary>Returns the stored energy plus what has recharged since.</summary>
    public int Energy()
    {
        var wallet = Inventory.Wallet;
        if (Inventory.EnergyTimerStarted != 1 || wallet.Energy >= wallet.MaxEnergy)
            return wallet.Energy;
        var periods = (Now - Inventory.EnergyRefillTimer) / EnergyRechargeTime;
        return wallet.Energy + Math.Clamp((int)MathF.Floor(EnergyRechargeRate * periods), 0, wallet.MaxEnergy - wallet.Energy);
    }

    public long SecondsToNextEnergy()
    {
        if (Inventory.Wallet.Energy >= Inventory.Wallet.MaxEnergy)
            return 0;
        var period = EnergyRechargeTime;
        return period - (Now - Inventory.EnergyRefillTimer) % period;
    }

    /// <summary>Returns the first running modifier of a type. If transaction types are given, it must apply to one of them.</summary>
    public Modifier? GetActiveModifierByType(ModifierType modifierType, IReadOnlyList<InventoryTransactionType>? transactionTypes = null)
    {
        var modifiers = State.Modifiers;
        for (var i = 0; i < modifiers.Count; i++)
        {
            var modifier = modifiers[i];
            if (
                modifier.ModifierType == modifierType
                && Now < modifier.ExpireAt
                && (transactionTypes is null || AppliesToAny(modifier, transactionTypes))
            )
                return modifier;
        }
        return null;
    }

    public int GetEventCurrencyOwned(EventCurrencyType currencyType) => Inventory.GetEventCurrencyOwned(currencyType);

    public EventCurrencyDefinition? GetEventCurrencyDefinition(EventCurrencyType currencyType) =>
        Config.EventCurrencies.CurrencyDefinitions.FindBy(static definition => definition.Type, currencyType);

    /// <summary>Returns the stored amount, without refills that are due.</summary>
    public int GetTimedCurrencyAmount(TimedCurrencyType timedCurrencyType) => FindTimedCurrency(timedCurrencyType)?.Amount ?? 0;

    public TimedCurrencyDefinition? GetTimedCurrencyDefinition(TimedCurrencyType timedCurrencyType) =>
        Config.TimedCurrencies.CurrencyDefinitions.FindBy(static definition => definition.Type, timedCurrencyType);

    /// <summary>Returns a balance of the wallet, after applying the first of its scheduled refills whose time has passed.</summary>
    public TimedCurrency? GetTimedCurrency(TimedCurrencyType timedCurrencyType)
    {
        var balance = FindTimedCurrency(timedCurrencyType);
        if (balance is null || Config.FindTimedCurrencyRules(balance.RulesUsed) is not { } rules || balance.Amount >= rules.MaxCanOwn)
            return balance;
        for (var i = 0; i < balance.ScheduledRefills.Count; i++)
        {
            if (balance.ScheduledRefills[i] >= Now)
                continue;
            balance.RefillTimer = balance.ScheduledRefills[i];
            balance.Amount = rules.MaxCanOwn;
            balance.TimerStarted = 0;
            balance.TimeDelta = 0;
            balance.ScheduledRefills.RemoveAt(i);
            break;
        }
        return balance;
    }

    /// <summary>Tests a product's price against the wallet. A price in real money always counts as affordable.</summary>
    public bool CanAfford(ShopProductV2 product) =>
        product.PriceCase switch
        {
            ShopProductV2.PriceOneofCase.GoldPrice => Inventory.Wallet.Gold >= product.GoldPrice,
            ShopProductV2.PriceOneofCase.GemPrice => Inventory.Wallet.Gems >= product.GemPrice,
            ShopProductV2.PriceOneofCase.EventCurrencyPrice => GetEventCurrencyOwned(product.EventCurrencyPrice.Type)
                >= product.EventCurrencyPrice.Amount,
            ShopProductV2.PriceOneofCase.Free or ShopProductV2.PriceOneofCase.IapId or ShopProductV2.PriceOneofCase.CatalogTag => true,
            _ => Missing($"product {product.AnalyticsId} is missing price!", false),
        };

    public ProductPackClientInfo? FindProductInfo(string productId) =>
        (State.ShopInventoryInfo?.PackOffers).FindBy(static offer => offer.Product?.ProductId, productId);

    private static bool AppliesToAny(Modifier modifier, IReadOnlyList<InventoryTransactionType> transactionTypes) =>
        transactionTypes.Any(modifier.IncludeIn.Contains);

    private TimedCurrency? FindTimedCurrency(TimedCurrencyType type) =>
        Inventory.Wallet.TimedCurrency.FindBy(static balance => balance.Type, type);
}
