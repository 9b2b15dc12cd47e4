/*
 * Creates the card models for currencies and materials. The factories call Create with a type,
 * name and amount, some add a sprite address, and all end in WithBalance, which stores the config,
 * a caption and the player's stock. The stock goes into CardsOwned and the caption into LevelText,
 * the same members that hero and spell cards use for their copies and level. A stock that is not
 * available counts as 0.
 */
using Proto;
using static LocalizationEntries;
using static LocalizationGlobals;

public partial class CardSetup
{
    /// <summary>
    /// With amountRangeMax given, amount is the lower end of a range; NoAmount leaves it a single
    /// amount.
    /// </summary>
    public static CardSetup CreateGoldCard(
        int amount,
        CardConfig? cardConfig,
        PrefixType prefix = PrefixType.Empty,
        int amountRangeMax = NoAmount
    )
    {
        var card = Create(CardType.Gold, UI_COINS, amount, prefix, amountRangeMax);
        // The toast has its own text, UI_GOLD, while the card's name is UI_COINS.
        card.ToastLocalizedText = UI_GOLD;
        return card.WithBalance(cardConfig, UI_YOUR_GOLD, Owned?.Wallet?.Gold);
    }

    public static CardSetup CreateGemsCard(
        int amount,
        CardConfig? cardConfig,
        PrefixType prefix = PrefixType.Empty,
        int amountRangeMax = NoAmount
    ) => Create(CardType.Gems, UI_GEMS, amount, prefix, amountRangeMax).WithBalance(cardConfig, UI_YOUR_GEMS, Owned?.Wallet?.Gems);

    /// <summary>
    /// Init.Instance is touched only if CanAccessSingletons allows it; otherwise the balance is 0.
    /// </summary>
    public static CardSetup CreateEnergyCard(int amount, CardConfig? cardConfig, PrefixType prefix = PrefixType.Empty) =>
        Create(CardType.Energy, UI_ENERGY, amount, prefix)
            .WithBalance(cardConfig, UI_YOUR_ENERGY, CanAccessSingletons() ? Init.Instance.Player.Energy() : 0);

    public static CardSetup CreateKeyCard(int amount, CardConfig? cardConfig) =>
        Create(CardType.Keys, UI_KEYS, amount, PrefixType.Cross)
            .WithBalance(cardConfig, LocalizationEntries.EMPTY, Owned?.Rewards?.DailyModeKeys);

    /// <summary>
    /// A currency that the rules don't define still gets a card, with the generic name and icon.
    /// Its stock is looked up under the type that was asked for.
    /// </summary>
    public static CardSetup CreateEventCurrencyCard(
        int amount,
        EventCurrencyType currencyType,
        PrefixType prefix = PrefixType.Empty,
        int amountRangeMax = NoAmount
    ) =>
        CreateEventCurrencyCard(
            Rules.GetEventCurrencyDefinition(currencyType) ?? GenericEventCurrency(),
            amount,
            prefix,
            amountRangeMax,
            Owned?.GetEventCurrencyOwned(currencyType)
        );

    /// <summary>
    /// Needs neither rules nor a player, since the definition is built here and the balance is
    /// fixed at 0.
    /// </summary>
    public static CardSetup CreateEventCurrencyCardPlaceholder(int amount) =>
        CreateEventCurrencyCard(GenericEventCurrency(), amount, PrefixType.Plus, NoAmount, 0);

    public static CardSetup CreateTimedCurrencyCard(int amount, TimedCurrencyType type, PrefixType prefix = PrefixType.Empty)
    {
        // Without a definition the name is empty, both as the title and inside the balance
        // caption.
        var name = Rules.GetTimedCurrencyDefinition(type)?.GetNameLocalizedKey() ?? LocalizationEntries.EMPTY;
        var card = Create(CardType.TimedCurrency, name, amount, prefix);
        card.SpriteAddress = Globals.GetTimedCurrencyImageAddress(type);
        card.SpriteReleaseAfterLoad = false;
        return card.WithBalance(null, BalanceText(name), Rules.GetTimedCurrencyAmount(type));
    }

    public static CardSetup CreateStoneCard(StoneType id, CardConfig? cardConfig, int amount, PrefixType prefix = PrefixType.Empty)
    {
        // An unknown stone still yields a card, with a null name and an empty sprite address,
        // instead of throwing.
        var stone = World.GetStoneDef(id);
        var card = Create(CardType.Stone, stone?.GetNameLocalizedKey(), amount, prefix);
        card.SpriteAddress = stone is null ? "" : Globals.GetStoneSpriteAddress(stone);
        return card.WithBalance(cardConfig, UI_YOUR_STONES, Owned?.GetStoneCountByType(id));
    }

    /// <summary>
    /// A stack has one exact count, hence NoAmount for the range. The overload for chest rewards
    /// passes MinTokens and MaxTokens as the two ends.
    /// </summary>
    public static CardSetup CreateElementalCard(ElementalTokenStack stack, CardConfig? cardConfig, PrefixType prefix = PrefixType.Empty) =>
        CreateElementalCard(stack.ElementalType, stack.TokenType, stack.Count, NoAmount, cardConfig, prefix);

    public static CardSetup CreateElementalCard(
        Chest.Types.ElementalTokensReward reward,
        CardConfig? cardConfig,
        PrefixType prefix = PrefixType.Empty
    ) => CreateElementalCard(reward.ElementalType, reward.TokenType, reward.MinTokens, reward.MaxTokens, cardConfig, prefix);

    public static CardSetup CreateGearMaterialCard(
        int amount,
        Rarity rarity,
        CardConfig? cardConfig,
        PrefixType prefix = PrefixType.Empty,
        int amountMax = NoAmount
    )
    {
        var card = Create(CardType.GearMaterial, UI_RARITY_SHARDS.CopyWithArguments(Word(rarity)), amount, prefix, amountMax);
        card.ToastLocalizedText = UI_RARITY_GEAR_SHARDS.CopyWithArguments(Word(rarity));
        // A missing wallet or material gives 0, but a rarity outside these three gives -1, which
        // WithBalance keeps because it replaces only null.
        var owned = Owned?.Wallet?.GearUpgradeMaterial is not { } material
            ? 0
            : rarity switch
            {
                Rarity.Common => material.Common,
                Rarity.Rare => material.Rare,
                Rarity.Epic => material.Epic,
                _ => -1,
            };
        return card.WithBalance(cardConfig, UI_YOUR_SHARDS, owned);
    }

    private static EventCurrencyDefinition GenericEventCurrency() =>
        new()
        {
            Type = EventCurrencyType.Generic,
            IconAddress = "eventpoint_icon",
            TextIconAddress = "warpoints",
            DisplayedName = "cur:event",
        };

    /// <summary>
    /// Both public event currency factories end here. The config is null because the icon comes
    /// from the definition's address.
    /// </summary>
    private static CardSetup CreateEventCurrencyCard(
        EventCurrencyDefinition currency,
        int amount,
        PrefixType prefix,
        int amountRangeMax,
        int? owned
    )
    {
        var name = currency.GetNameLocalizedKey();
        var card = Create(CardType.EventCurrency, name, amount, prefix, amountRangeMax);
        card.SpriteAddress = Globals.GetEventCurrencyIcon(currency.IconAddress);
        return card.WithBalance(null, BalanceText(name), owned);
    }

    private static CardSetup CreateElementalCard(
        ElementalType element,
        TokenType token,
        int amount,
        int amountRangeMax,
        CardConfig? cardConfig,
        PrefixType prefix
    )
    {
        // The element and token names are turned into strings before they are inserted, so they
        // keep the language that was active when the card was created.
        var name = UI_ELEMENT_ESSENCE.CopyWithArguments(
            GetLocalizedKey(element).GetLocalizedString(),
            GetLocalizedKey(token).GetLocalizedString()
        );
        var card = Create(CardType.Elemental, name, amount, prefix, amountRangeMax);
        // For Neutral the picture depends on the token type alone, so the element is not passed
        // on.
        card.SpriteAddress =
            element == ElementalType.Neutral
                ? Globals.GetAnyElementSpriteAddress(token)
                : Globals.GetElementSpriteAddressByType(element, token);
        card.EssenceType = token;
        return card.WithBalance(cardConfig, null, Owned?.GetTokensCountByType(element, token));
    }

    private static LocalizedKey BalanceText(LocalizedKey currencyName) =>
        UI_YOUR_TIMED_CURRENCY.CopyWithArguments(currencyName.GetLocalizedString());

    /// <summary>
    /// Returns the card itself, so that a factory can end with this call.
    /// </summary>
    private CardSetup WithBalance(CardConfig? config, LocalizedKey? text, int? owned)
    {
        Config = config;
        LevelText = text;
        CardsOwned = owned ?? 0;
        return this;
    }
}
