/*
 * Carries the values from which a level bar draws itself, taken from a card model or given as bare
 * numbers. The counts are copied at construction, while CanLevelUp and IsMaxLevel are delegates
 * that give their answer when the bar calls them.
 */
using static CardLayoutOption;

public partial class LevelOfCardBar
{
    /// <param name="CardsRequired">-1 if there is no next level.</param>
    /// <param name="Amount">The cards that were just added, or <see cref="CardSetup.NoAmount"/>.</param>
    public readonly record struct BarConfig(
        int CardsOwned,
        int CardsRequired,
        int Amount,
        bool IsNew,
        CardType CardType,
        ELevelUpArrowMode LevelUpArrowMode,
        Func<bool> CanLevelUp,
        Func<bool> IsMaxLevel
    )
    {
        /// <summary>
        /// The arrow mode comes from the widget and the rest from the model.
        /// </summary>
        public BarConfig(CardBasic card, CardSetup cardModel)
            : this(
                cardModel.CardsOwned,
                cardModel.CardsRequired,
                cardModel.Amount,
                cardModel.IsItNewCard,
                cardModel.CardType,
                card.LevelUpArrowMode,
                cardModel.CanLevelUpCard,
                cardModel.IsMaxLevel
            ) { }

        /// <summary>
        /// With NoAmount there is no count-up, and the level never counts as the maximum.
        /// </summary>
        public BarConfig(int numOwned, int numRequired, bool canLevelUp, ELevelUpArrowMode levelUpArrowMode)
            : this(
                numOwned,
                numRequired,
                CardSetup.NoAmount,
                false,
                CardType.Unknown,
                levelUpArrowMode,
                () => canLevelUp,
                static () => false
            ) { }
    }
}
