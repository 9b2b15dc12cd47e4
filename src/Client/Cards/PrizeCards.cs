namespace Brightoak.UI;

internal static class PrizeCards
{
    /// <summary>Shows a prize's first card and returns it. Without one the widget is hidden.</summary>
    public static CardSetup? ShowFirstCardOf(this CardBasic widget, Proto.Prize? prize, params CardLayoutOption[] options)
    {
        List<CardSetup> cards = [];
        CardUtils.GenerateCardsFromPrize(prize, CardSpriteSettings.Default, cards);
        widget.SetShown(cards.Count > 0);
        if (cards is not [var first, ..])
            return null;

        widget.ResetLayoutOptions();
        widget.Setup(first, CardUtils.GetDefaultCardLayoutOption(first.CardType, options));
        return first;
    }
}
