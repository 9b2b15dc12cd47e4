/*
 * Hands cards to their widgets; both creation methods return null, so callers must cope with
 * having no card.
 */
using Proto;

// TODO: turn rewards into cards.
public static partial class CardUtils
{
    public sealed class CardTemplateSettings
    {
        public Dictionary<CardType, CardLayoutOption[]> OptionsByCardType = [];
    }

    public static CardSetup? CreatePlaceholderCard(RewardResourceRef resource, CardSpriteSettings settings) => null;

    public static CardSetup? CreateCard(RewardResourceRef resource, CardSpriteSettings settings, Chest.Types.ChestContents contents) =>
        null;

    /// <summary>
    /// A card type without an entry in the settings yields null layout options, which go to the
    /// widget as they are.
    /// </summary>
    public static void ConfigureCardTemplates(
        CardSetup card,
        CardTemplateSettings settings,
        CardBasic widget,
        CardArrangement? arrangement
    ) => widget.Setup(card, arrangement, settings.OptionsByCardType.GetValueOrDefault(card.CardType));
}
