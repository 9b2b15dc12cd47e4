/*
 * Moves the loadout between _currentLevelLoadout and the visible slots, in both directions, and
 * handles taps on slots and portraits. PopulatePanel writes the loadout into the slots and
 * ScrapeLoadout reads it back, so a refresh must scrape before it populates. Taps change only the
 * slots and set _changed; the loadout itself catches up at the next scrape. Every change of heroes
 * ends in SetLeader, which also recalculates synergies and power.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using PanelState = Proto.LoadoutModalState.Types.State;

// Filling the slots, by code and by taps.
public partial class LoadoutV2Modal
{
    /// <summary>
    /// Empty slots are left out, so the result can be shorter than the number of slots.
    /// </summary>
    private List<CharacterTypeId> GetHeroIds() =>
        [.. _heroes.Slots.Where(static slot => !slot.IsEmpty()).Select(static slot => slot.HeroId)];

    private CharacterTypeId GetLeader() => _leader?.HeroId ?? CharacterTypeId.None;

    private void RefreshVisuals()
    {
        _pendingInventoryUpdate = false;
        // Without this, PopulatePanel would fill the slots from the older loadout and lose the
        // picks made since.
        ScrapeLoadout();
        PopulatePanel();
    }

    private void ScrapeLoadout()
    {
        ScrapeHeroLoadout();
        ScrapeSpellLoadout();
    }

    private void ScrapeHeroLoadout()
    {
        _currentLevelLoadout.HeroLeader = (int)GetLeader();
        _heroes.WriteTo(_currentLevelLoadout.Heroes, static slot => slot.HeroId);
    }

    private void ScrapeSpellLoadout() => _spells.WriteTo(_currentLevelLoadout.SpellIds, static slot => slot.SpellId);

    /// <summary>Fills an editor that won't be opened, so that the next one takes less time for its first frame.</summary>
    internal void Rehearse()
    {
        SetLoadout(Player.GameProgress.GetLoadout(LoadoutId.CampaignEasy));
        PopulatePanel();
    }

    private void PopulatePanel()
    {
        PopulateHeroes();
        PopulateSpells();
    }

    /// <summary>
    /// Trims the loadout, fills the slots, then the portraits, and settles the leader last, because
    /// SetLeader computes synergies and power from the filled slots.
    /// </summary>
    private void PopulateHeroes()
    {
        var ids = _currentLevelLoadout.Heroes;
        Trim(ids, MaxHeroCount(), id => _loadoutFilter.IsHeroValid(id) && id.GetInventoryHero() is not null);
        _heroes.ShowSlots(MaxHeroCount(), [.. ids.Select(CreateHeroCard)]);
        foreach (var slot in _heroes.Slots)
            slot.SetPromoteLeaderCallback(SetLeader);

        var listed = ListHeroes();
        _heroes.SetPortraits(listed.Select(hero => CreateHeroCard(hero.Id)), portrait => _loadoutFilter.IsHeroValid(portrait.HeroId));
        // A list that is off gets its portraits from SetListsActive when it opens.
        if (HeroListContainer.Object.ActiveSelf)
            _heroes.FillPortraits();
        _noHeroesWithFilterText.Object.SetActive(listed.Count == 0);
        // The recorded leader stays if it's still in a slot; otherwise the first slot that can
        // lead takes over, or none.
        SetLeader(
            _heroes.Slots.Find(slot => !slot.IsEmpty() && slot.HeroId == (CharacterTypeId)_currentLevelLoadout.HeroLeader)
                ?? FirstLeaderCandidate()
        );
    }

    /// <summary>
    /// Same steps as for heroes, without a leader, so the power is updated directly.
    /// </summary>
    private void PopulateSpells()
    {
        var ids = _currentLevelLoadout.SpellIds;
        Trim(ids, MaxSpellCount(), id => _loadoutFilter.IsSpellValid(id) && id.GetInventorySpell() is not null);
        _spells.ShowSlots(MaxSpellCount(), CreateSpellCards(ids));
        _spells.SetPortraits(
            CreateSpellCards(ListSpells().Select(spell => spell.TypeId)),
            portrait => _loadoutFilter.IsSpellValid(portrait.SpellId)
        );
        if (SpellListContainer.Object.ActiveSelf)
            _spells.FillPortraits();
        UpdateSpellPower();
    }

    /// <summary>Drops what is not allowed, which also closes gaps, and what has no slot.</summary>
    private void Trim<T>(IList<T> ids, int slots, Func<T, bool> isAllowed)
    {
        // For A, B, C, D with B barred and 2 slots this keeps A and C, and 2 < 4 marks the loadout
        // as changed. ToList is needed because the query reads the very list that is cleared next.
        var kept = ids.Where(isAllowed).Take(slots).ToList();
        _changed |= kept.Count < ids.Count;
        ids.Clear();
        kept.ForEach(ids.Add);
    }

    private HeroCardSetup CreateHeroCard(CharacterTypeId id)
    {
        var card = CardSetup.CreateHeroCardFromInventory(id);
        // Looks up the favoured elements, so SetupElementalIcons must have filled them by now.
        card.ShowElementalColor = _elementalEnhancement.ContainsKey(card.ElementalType);
        return card;
    }

    /// <summary>
    /// OfType drops the nulls, so an id without a card leaves no gap.
    /// </summary>
    private static List<CardSetup> CreateSpellCards(IEnumerable<SpellTypeId> ids) =>
        [.. ids.Select(id => CardSetup.CreateSpellCardFromInventory(id)).OfType<CardSetup>()];

    private LoadoutCard? FirstLeaderCandidate() => _heroes.Slots.Find(static slot => slot.CanBeLeader);

    /// <summary>
    /// Passing the current leader again is useful: it changes no flag but still refreshes synergies
    /// and power, which the tap handlers count on. The old mark is removed before the new one is
    /// set, so the same card ends up marked. Null leaves the loadout without a leader.
    /// </summary>
    private void SetLeader(LoadoutCard? card)
    {
        _changed |= card is not null && card != _leader;
        _leader?.SetLeader(false);
        _leader = card;
        card?.SetLeader(true);
        OnHeroLoadoutChanged();
    }

    /// <summary>
    /// A tap on a hero who already has a slot takes them out again. If Assign finds no slot,
    /// nothing changes.
    /// </summary>
    private void OnHeroSelected(CardBasic card)
    {
        if (!AcceptsPortraitTap((LoadoutCard)card, PanelState.ShowingHeroes, MSG_CAN_NOT_SELECT_HERO))
            return;

        if (_heroes.SlotOf(card.CardSetup) is { } taken)
            OnHeroSlotSelected(taken);
        else if (_heroes.Assign((LoadoutCard)card) is { } slot)
        {
            _changed = true;
            // A leader already chosen stays; the newcomer gets the role only if there is none and
            // it can lead.
            SetLeader(_leader ?? (slot.CanBeLeader ? slot : null));
        }
    }

    /// <summary>
    /// Outside the hero list, or on an empty slot, a tap asks to open the list, which OpenList
    /// ignores unless the editor is at rest.
    /// </summary>
    private void OnHeroSlotSelected(CardBasic card)
    {
        var slot = (LoadoutCard)card;
        if (_state != PanelState.ShowingHeroes || slot.IsEmpty())
        {
            OnShowHeroesClicked();
            return;
        }

        // Cleared before SetLeader, whose recalculation leaves out empty slots.
        _heroes.Clear(slot);
        _changed = true;
        SetLeader(slot == _leader ? FirstLeaderCandidate() : _leader);
    }

    private void OnSpellSelected(CardBasic card)
    {
        if (!AcceptsPortraitTap((LoadoutCard)card, PanelState.ShowingSpells, MSG_CAN_NOT_SELECT_SPELL))
            return;

        if (_spells.SlotOf(card.CardSetup) is { } taken)
            OnSpellSlotSelect(taken);
        else if (_spells.Assign((LoadoutCard)card) is not null)
        {
            _changed = true;
            UpdateSpellPower();
        }
    }

    /// <summary>
    /// As with heroes, a filled slot is emptied only while its own list is open; other taps try to
    /// open the spell list.
    /// </summary>
    private void OnSpellSlotSelect(CardBasic card)
    {
        var slot = (LoadoutCard)card;
        if (_state != PanelState.ShowingSpells || slot.IsEmpty())
        {
            OnShowSpellsClicked();
            return;
        }

        _spells.Clear(slot);
        _changed = true;
        UpdateSpellPower();
    }

    /// <summary>
    /// A disabled portrait explains the refusal in a toast. Any other is accepted only when its
    /// list is fully open, so taps during a slide are dropped.
    /// </summary>
    private bool AcceptsPortraitTap(LoadoutCard portrait, PanelState listState, LocalizationGlobals.LocalizedKey refusal)
    {
        if (portrait.CurrentMode != LoadoutCard.Mode.Disabled)
            return _state == listState;
        ZQFloatingTextManager.ShowToastText("cant_assign", refusal);
        return false;
    }

    private static void OnHoldHeroCard(CardBasic card)
    {
        if (card.CardSetupNode is { } node && TutorialRunner.Instance.CanOnClickHold(UIElementId.ElementLoadoutCard))
            InspectHeroModal.OpenRespectingStickyFlags().SetHero(node);
    }

    /// <summary>
    /// Blocked during any tutorial, whereas OnHoldHeroCard asks the tutorial about the loadout card
    /// in particular.
    /// </summary>
    private static void OnHoldSpellCard(CardBasic card)
    {
        if (card.CardSetupNode is { } node && !Init.ClientInterface.TutorialInProgress())
            InspectSpellModal.Open().SetSpell(node);
    }
}
