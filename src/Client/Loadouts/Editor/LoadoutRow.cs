namespace Brightoak.UI;

/// <summary>The hero or the spell half of the loadout editor: a row of slots, and the list of cards that fill them.</summary>
internal sealed class LoadoutRow(LoadoutCard template, UiRect slotsRoot, UiRect portraitsRoot)
{
    private const float RowWidth = 720;

    /// <summary>The cards in the slots, in slot order, for the inspectors to page through.</summary>
    private readonly LinkedList<CardSetup> _slotted = [];
    private readonly List<LoadoutCard> _portraits = [];
    private LinkedListNode<CardSetup>? _nextPortrait;
    private int _portraitCount;
    private Func<LoadoutCard, bool> _isAllowed = static _ => true;

    public List<LoadoutCard> Slots { get; } = [];

    public required Action<CardBasic> SlotTapped { get; init; }

    public required Action<CardBasic> PortraitTapped { get; init; }

    public required Action<CardBasic> CardHeld { get; init; }

    public bool IsFull => !Slots.Exists(static slot => slot.IsEmpty());

    /// <summary>Fills the slots from the left.</summary>
    public void ShowSlots(int count, IReadOnlyList<CardSetup> cards)
    {
        while (Slots.Count < count)
            Slots.Add(InstantiateLoadoutCard(slotsRoot, SlotTapped).Width(MathF.Min(LoadoutCard.Width, RowWidth / count - Theme.GapSmall)));

        _slotted.Clear();
        for (var i = 0; i < Slots.Count; i++)
        {
            Slots[i].SetIndex(i + 1);
            Slots[i].SetMode(LoadoutCard.Mode.Empty);
            if (i < cards.Count)
                Slots[i].Setup(_slotted.AddLast(cards[i]));
        }
    }

    /// <summary>Lists cards to choose from. Each appears when <see cref="FillPortraits"/> comes to it.</summary>
    public void SetPortraits(IEnumerable<CardSetup> cards, Func<LoadoutCard, bool> isAllowed)
    {
        var list = new LinkedList<CardSetup>(cards);
        _nextPortrait = list.First;
        _portraitCount = 0;
        _isAllowed = isAllowed;
        for (var i = list.Count; i < _portraits.Count; i++)
            _portraits[i].Object.SetActive(false);
    }

    /// <summary>Builds the next cards of the list. Returns false if there are none left.</summary>
    public bool FillPortraits(int most = int.MaxValue)
    {
        if (_nextPortrait is null)
            return false;
        for (; most > 0 && _nextPortrait is { } card; most--)
        {
            if (_portraits.Count == _portraitCount)
                _portraits.Add(InstantiateLoadoutCard(portraitsRoot, PortraitTapped));
            var portrait = _portraits[_portraitCount++];
            portrait.Object.SetActive(true);
            portrait.Setup(card);
            portrait.SetMode(
                !_isAllowed(portrait) ? LoadoutCard.Mode.Disabled
                : _slotted.Contains(card.Value) ? LoadoutCard.Mode.SelectableTicked
                : LoadoutCard.Mode.Normal
            );
            _nextPortrait = card.Next;
        }
        return true;
    }

    public LoadoutCard? SlotOf(CardSetup card) => Slots.Find(slot => card.Equals(slot.CardSetup));

    /// <summary>Puts a portrait's card into the first empty slot and returns that, or null if the row is full.</summary>
    public LoadoutCard? Assign(LoadoutCard portrait)
    {
        var index = Slots.FindIndex(static slot => slot.IsEmpty());
        if (index < 0)
            return null;

        var next = Slots.Skip(index).FirstOrDefault(static slot => !slot.IsEmpty())?.CardSetupNode;
        Slots[index].Setup(next is null ? _slotted.AddLast(portrait.CardSetup) : _slotted.AddBefore(next, portrait.CardSetup));
        portrait.SetMode(LoadoutCard.Mode.SelectableTicked);
        return Slots[index];
    }

    public void Clear(LoadoutCard slot)
    {
        foreach (var portrait in _portraits)
            if (slot.CardSetup.Equals(portrait.CardSetup))
                portrait.SetMode(LoadoutCard.Mode.Normal);
        _slotted.Remove(slot.CardSetupNode!);
        slot.SetMode(LoadoutCard.Mode.Empty);
    }

    /// <summary>Writes an id for each slot, also for empty ones. Entries past the slots stay.</summary>
    public void WriteTo<T>(IList<T> ids, Func<LoadoutCard, T> idOf)
    {
        for (var i = 0; i < Slots.Count; i++)
        {
            if (i < ids.Count)
                ids[i] = idOf(Slots[i]);
            else
                ids.Add(idOf(Slots[i]));
        }
    }

    private LoadoutCard InstantiateLoadoutCard(UiRect parent, Action<CardBasic> tapped)
    {
        var card = Instantiate(template, parent);
        card.SetOnClickCallback(tapped);
        card.SetOnHoldCallback(CardHeld);
        card.SetEnableLeaderButton(false);
        return card;
    }
}
