/*
 * Replaces a set of card widgets with those of a new reward source. The public Fill overloads
 * share one private path: clear the old widgets, return 0 for a null source, otherwise choose an
 * option table and call the CreateCards overload for that type of source. An override of
 * CreateCards must add its widgets to _cardObjects, because the path then walks that list to
 * attach click handlers. The base versions of CreateCards throw, so a subclass supports just the
 * sources that it overrides.
 */
using Proto;
using static CardLayoutOption;
using ChestContents = Proto.Chest.Types.ChestContents;

/// <summary>Fills itself with the cards of a reward. Subclasses create the widgets, for the sources that they support.</summary>
public class CardCollection : Component
{
    /// <summary>
    /// Both tables are built once and shared by all collections, so a change to one would show up
    /// in every later fill.
    /// </summary>
    public static readonly CardUtils.CardTemplateSettings CardSettings = CreateSettings(withToast: false);
    public static readonly CardUtils.CardTemplateSettings CardSettingsWithToast = CreateSettings(withToast: true);

    protected CardSpriteSettings _cardSettings = CardSpriteSettings.Default;
    protected List<CardBasic> _cardObjects = [];

    /// <summary>Replaces the cards and returns their number.</summary>
    public int Fill(Prize? prize, bool showToastOnClick) => Fill(prize, showToastOnClick, CreateCards);

    /// <inheritdoc cref="Fill(Prize?, bool)"/>
    public int Fill(ChestContents? chestContents, bool showToastOnClick) => Fill(chestContents, showToastOnClick, CreateCards);

    /// <inheritdoc cref="Fill(Prize?, bool)"/>
    public int Fill(ChestReward? chestReward, bool showToastOnClick) => Fill(chestReward, showToastOnClick, CreateCards);

    /// <summary>Adds the widgets to <see cref="_cardObjects"/> and returns their number.</summary>
    protected virtual int CreateCards(Prize prize, CardUtils.CardTemplateSettings settings) => throw Unsupported(prize);

    protected virtual int CreateCards(ChestContents chestContents, CardUtils.CardTemplateSettings settings) =>
        throw Unsupported(chestContents);

    protected virtual int CreateCards(ChestReward chestReward, CardUtils.CardTemplateSettings settings) => throw Unsupported(chestReward);

    protected virtual void ClearCardObjects()
    {
        foreach (var card in _cardObjects)
        {
            // Detached before it is destroyed, so the old parent no longer counts it as a child
            // when the new cards arrive, whenever the destruction itself takes effect.
            card.Transform.SetParent(null, false);
            Destroy(card.Object);
        }
        _cardObjects = [];
    }

    protected void OnCardClickCallback(CardBasic card) => card.CardSetup.OpenInspectModalInExamineMode();

    private static CardUtils.CardTemplateSettings CreateSettings(bool withToast)
    {
        // Spread into the entries below, an empty array adds nothing: Gold has one option without
        // the toast and two with it.
        CardLayoutOption[] toast = withToast ? [ShowToastOnClick(true)] : [];
        var playerIcon = SpecialGraphicsMode(SpecialGraphics.PlayerIcon);
        // Hero skins, player icons and their frames set the name option only in the table without
        // toasts. Energy has no options in either table.
        return new()
        {
            OptionsByCardType = new()
            {
                [CardType.Gold] = [ShowCardName(false), .. toast],
                [CardType.Gems] = [ShowCardName(false), .. toast],
                [CardType.EventCurrency] = [ShowCardName(false), .. toast],
                [CardType.Stone] = toast,
                [CardType.Hero] = toast,
                [CardType.Spell] = toast,
                [CardType.Gear] = [ShowCardName(true), ShowAmount(true), .. toast],
                [CardType.GearMaterial] = [ShowAmount(true), ShowCardName(false), .. toast],
                [CardType.Elemental] = [ShowAmount(true), ShowCardName(false), .. toast],
                [CardType.Chest] = [ShowAmount(false), .. toast],
                [CardType.Keys] = toast,
                [CardType.HeroSkin] = withToast ? toast : [ShowCardName(true)],
                [CardType.PlayerIcon] = withToast ? [.. toast, playerIcon] : [ShowCardName(true), playerIcon],
                [CardType.PlayerIconFrame] = withToast ? toast : [ShowCardName(false)],
                [CardType.Energy] = [],
                [CardType.HeroSoul] = toast,
                [CardType.Unknown] = toast,
            },
        };
    }

    private int Fill<T>(T? source, bool showToastOnClick, Func<T, CardUtils.CardTemplateSettings, int> createCards)
        where T : class
    {
        // Clearing comes before the null check, so a null source empties the collection.
        ClearCardObjects();
        if (source is null)
            return 0;

        var count = createCards(source, showToastOnClick ? CardSettingsWithToast : CardSettings);
        // Runs after CreateCards because the test reads each widget's CardSetup, which must be in
        // place by then. A Hero card opens its inspect modal on a click, while a Gold card gets no
        // handler here.
        foreach (var card in _cardObjects)
            if (card.CardSetup.CardType is CardType.Hero or CardType.Spell or CardType.Gear or CardType.Chest)
                card.SetOnClickCallback(OnCardClickCallback);
        return count;
    }

    /// <summary>
    /// GetType gives the runtime type, so the message names the subclass that lacks the override
    /// and not this base class.
    /// </summary>
    private NotImplementedException Unsupported(object source) => new($"{GetType().Name} cannot show a {source.GetType().Name}");
}
