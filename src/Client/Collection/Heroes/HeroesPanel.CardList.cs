/*
 * Holds the cards of one tab in two grids, the owned ones above a headline and the others below
 * it. Build makes the scroll list, Create makes a card for each id, and Populate sets the cards up
 * and sorts them into the grids. SetOpen shows or hides the tab and restarts a staged reveal,
 * which Update carries on. The reveal goes by a card's position in its grid, and so by the order
 * that Populate has set.
 */
using Brightoak.UI;

public partial class HeroesPanel
{
    /// <summary>One tab's cards. Each is created once, and moves between the two grids as the player's collection changes.</summary>
    private sealed class CardList<TId>
        where TId : struct, Enum
    {
        private const float CardWidth = 165;
        private const int CardsAtOnce = 6;
        private const int FramesToFill = 3;

        private UiRect _collected = null!;
        private UiRect _uncollected = null!;
        private UiRect _headline = null!;
        /// <summary>
        /// Counts the Update calls since the tab was last opened. At FramesToFill the reveal is
        /// complete and Update does nothing more.
        /// </summary>
        private int _filledFrames;

        public ScrollView View { get; private set; } = null!;

        public Dictionary<TId, CardsPanelCard> Cards { get; } = [];

        public void Build(UiRect parent, LocalizationGlobals.LocalizedKey headline)
        {
            View = parent.ScrollList(out var content, Theme.GapLarge);
            content.Padding(0, 20, 0, 28);
            _collected = Grid();
            _headline = content.Ribbon(headline, Tone.Purple, 500);
            _uncollected = Grid();

            UiRect Grid() => content.Grid(CardWidth, CardBasic.HeightFor(CardWidth, CardParts.Collection), 4, 12);
        }

        /// <summary>The lower cards follow in the next frames, because unpacking all pictures at once would hold up the first.</summary>
        public void SetOpen(bool isOpen)
        {
            View.Object.SetActive(isOpen);
            _filledFrames = 0;
            ShowCards(CardsAtOnce);
        }

        public void Update()
        {
            // SetOpen has already shown 6 cards in each grid. The next three calls pass 6, 12 and
            // int.MaxValue, so the second adds a batch and the third reveals the rest.
            if (_filledFrames < FramesToFill)
                ShowCards(++_filledFrames < FramesToFill ? _filledFrames * CardsAtOnce : int.MaxValue);
        }

        public void Create(IEnumerable<TId> ids, CardsPanelCard template, Action<CardBasic> onClick, CardLayoutOption option)
        {
            foreach (var id in ids)
            {
                // Each card starts in the upper grid, and Populate moves it to where it belongs.
                var card = Cards[id] = Instantiate(template, _collected);
                card.SetOnClickCallback(onClick);
                card.SetLayoutOption(option);
            }
        }

        /// <summary>Cards that are in none of the lists are hidden. The inspectors page through the owned and obtainable ones.</summary>
        public void Populate(List<TId> owned, List<TId> obtainable, List<TId> locked, Func<TId, CardSetup> createSetup)
        {
            foreach (var (id, card) in Cards)
                card.Object.SetActive(owned.Contains(id) || obtainable.Contains(id) || locked.Contains(id));

            // The cards that the inspectors page through. Set fills it as a side effect, so it has
            // to run for the owned cards before the obtainable ones if the owned are to come
            // first. Locked cards are left out.
            LinkedList<CardSetup> sequence = [];
            Place(Set(owned, CardsPanelCard.Mode.Collected), _collected);
            var toFind = Set(obtainable, CardsPanelCard.Mode.Uncollected);
            var toUnlock = Set(locked, CardsPanelCard.Mode.Locked);
            // Sorting waits until Set has run, because the comparisons read what card.Setup
            // stores, including the unlock level.
            toFind.Sort(CompareUnlockedCardForSortOrder);
            toUnlock.Sort(CompareLockedCardForSortOrder);
            Place(toFind.Concat(toUnlock), _uncollected);
            _headline.Object.SetActive(obtainable.Count + locked.Count > 0);

            // Ids without a card are dropped. FindAll and ConvertAll work at once and not lazily,
            // so the cards are fully set up when this returns.
            List<CardsPanelCard> Set(List<TId> ids, CardsPanelCard.Mode mode) =>
                ids.FindAll(Cards.ContainsKey)
                    .ConvertAll(id =>
                    {
                        var card = Cards[id];
                        if (mode == CardsPanelCard.Mode.Locked)
                            card.Setup(createSetup(id));
                        else
                            card.Setup(sequence.AddLast(createSetup(id)));
                        card.SetMode(mode);
                        return card;
                    });
        }

        private void ShowCards(int count)
        {
            // Uses transparency because Populate already uses the active state to say whether a
            // card belongs in the list. The index counts within a card's own grid, so both grids
            // reveal their first cards together.
            foreach (var card in Cards.Values)
                card.Object.Rect.Group().Alpha = card.Transform.SiblingIndex < count ? 1 : 0;
        }

        private static int CompareUnlockedCardForSortOrder(CardsPanelCard a, CardsPanelCard b) =>
            StringComparer.InvariantCultureIgnoreCase.Compare(a.CardSetup.GetSortParameter(), b.CardSetup.GetSortParameter());

        /// <summary>
        /// Levels 3, 8 and int.MaxValue come in that order, so cards that no level unlocks stand
        /// last. Equal levels fall back to the sort parameter.
        /// </summary>
        private static int CompareLockedCardForSortOrder(CardsPanelCard a, CardsPanelCard b) =>
            a.UnlockedAtLevel == b.UnlockedAtLevel ? CompareUnlockedCardForSortOrder(a, b) : a.UnlockedAtLevel.CompareTo(b.UnlockedAtLevel);

        private static void Place(IEnumerable<CardsPanelCard> cards, UiRect grid)
        {
            // Counting up from 0 puts the cards at the front of the grid in the given order. Cards
            // that Populate has hidden keep their old grid and end up behind them.
            foreach (var (index, card) in cards.Index())
            {
                card.Transform.SetParent(grid, false);
                card.Transform.SiblingIndex = index;
            }
        }
    }
}
