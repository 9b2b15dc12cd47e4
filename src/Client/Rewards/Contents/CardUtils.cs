/*
 * Pairs cards with layout options by card type and applies both to widgets. DefaultCardSettings is
 * the ready-made option table, and OptionsOf does the lookup, falling back to no options with a
 * warning. GenerateCardTemplates creates a widget per card and sets it up through
 * ConfigureCardTemplates; the overload for two lists fills widgets that exist already.
 */
using Proto;
using static CardLayoutOption;

/// <summary>Turns rewards into lists of cards, in the order in which they are revealed, and cards into widgets.</summary>
public static partial class CardUtils
{
    public sealed class CardTemplateSettings
    {
        public Dictionary<CardType, CardLayoutOption[]> OptionsByCardType = [];
    }

    /// <summary>
    /// An empty list is still an entry: such a type gets no options and no warning, while a type
    /// missing from the table is logged. The table is shared and can be changed, so an edit at run
    /// time reaches all users of the defaults.
    /// </summary>
    public static readonly CardTemplateSettings DefaultCardSettings = new()
    {
        OptionsByCardType = new()
        {
            [CardType.Gold] = [ShowCardName(false)],
            [CardType.Gems] = [ShowCardName(false)],
            [CardType.Stone] = [],
            [CardType.Hero] = [],
            [CardType.Spell] = [],
            [CardType.Gear] = [ShowCardName(true), ShowAmount(false)],
            [CardType.GearMaterial] = [ShowAmount(true), ShowCardName(false)],
            [CardType.Elemental] = [ShowAmount(true), ShowCardName(false)],
            [CardType.EventCurrency] = [ShowCardName(false)],
            [CardType.Chest] = [ShowAmount(false)],
            [CardType.Energy] = [],
            [CardType.HeroSkin] = [ShowCardName(true)],
            [CardType.PlayerIcon] = [ShowCardName(true), ShowAmount(false), SpecialGraphicsMode(SpecialGraphics.PlayerIcon)],
            [CardType.PlayerIconFrame] = [ShowCardName(true), ShowAmount(false)],
            [CardType.Keys] = [],
            [CardType.HeroSoul] = [ShowCardName(true), ShowAmount(true), CardNameFormat(NameFormat.Normal)],
            [CardType.Unknown] = [],
        },
    };

    /// <summary>The default options of a kind of card, followed by the additional ones.</summary>
    public static CardLayoutOption[] GetDefaultCardLayoutOption(CardType cardType, params CardLayoutOption[] additional) =>
        [.. OptionsOf(DefaultCardSettings, cardType), .. additional];

    public static void ConfigureCardTemplates(
        CardSetup card,
        CardTemplateSettings settings,
        CardBasic widget,
        CardArrangement? arrangement
    ) => widget.Setup(card, arrangement, OptionsOf(settings, card.CardType));

    /// <summary>Stops at the end of the shorter list.</summary>
    public static void ConfigureCardTemplates(IEnumerable<CardSetup> cards, CardTemplateSettings settings, IEnumerable<CardBasic> widgets)
    {
        // Widgets left over are not cleared. With two cards and three widgets, the third keeps
        // what it showed before.
        foreach (var (card, widget) in cards.Zip(widgets))
            widget.Setup(card, OptionsOf(settings, card.CardType));
    }

    /// <summary>
    /// Adds to the output without clearing it, so widgets from an earlier call stay in front of the
    /// new ones.
    /// </summary>
    public static void GenerateCardTemplates<T>(
        IEnumerable<CardSetup> cards,
        CardTemplateSettings settings,
        Func<T> createWidget,
        ICollection<T> output
    )
        where T : CardBasic
    {
        foreach (var card in cards)
        {
            var widget = createWidget();
            ConfigureCardTemplates(card, settings, widget, null);
            output.Add(widget);
        }
    }

    private static CardLayoutOption[] OptionsOf(CardTemplateSettings settings, CardType cardType)
    {
        // A missing key gives null and fails this test, but an empty array passes it.
        if (settings.OptionsByCardType.GetValueOrDefault(cardType) is { } options)
            return options;
        EngineLog.Write(LogLevel.Warning, $"Missing card options for {cardType}");
        return [];
    }
}
