/*
 * Runs the switch between the resting editor and an open hero or spell list. OpenList and
 * CloseList both go through StartSlide, which puts _state on Animating and keeps the goal in
 * _nextState. UpdateSlide has to be called repeatedly: it advances the slide and, once that has
 * ended, makes the goal the new _state. Taps and buttons are judged by _state, so opening a list
 * or sorting does nothing during a slide. Filter and sort changes end in RefreshVisuals, which
 * reads the slots back before it fills the panel anew.
 */
using Brightoak.UI;
using Proto;
using static LocalizationGlobals;
using static SortingTools;
using Hero = Proto.Player.Inventory.Types.Hero;
using PanelState = Proto.LoadoutModalState.Types.State;
using Spell = Proto.Player.Inventory.Types.Spell;

// The hero and spell lists: their filters, their order, and the slides that open and close them.
public partial class LoadoutV2Modal
{
    /// <summary>The tracks of a slide. The first three are distances from the top of the screen, the others horizontal offsets.</summary>
    private enum AnimSlot
    {
        /// <summary>
        /// Each value is cast to int as the key of its track, so StartSlide and ApplySlide must use
        /// the same one for the same element.
        /// </summary>
        GeneralAnim,
        HeroAnimRoot,
        SpellAnimRoot,
        ListAnimRoot,
        SortAnimRoot,
    }

    /// <summary>
    /// More than the height of the top area (372) and of either row (362 and 278), so a top of
    /// -TopSlide takes each of them wholly above the screen.
    /// </summary>
    private const float TopSlide = 400;
    private const float HeroesNormalTarget = 372;
    private const float SpellsNormalTarget = 748;
    private const float OpenRowY = 16;
    private const float OffScreenX = 900;

    /// <summary>Without elements to show, the rows move up into their place.</summary>
    private const float yOffsetAmount = 70;

    private static Options Options => Player.SaveGame.Options;

    /// <summary>
    /// The saved index is capped at the last sorter: a saved 7 with 4 sorters reads as 3.
    /// </summary>
    private static int HeroSortIndex => (int)Math.Min(Options.HeroSortIndex, DefaultHeroSorters.Count - 1);

    private static int SpellSortIndex => (int)Math.Min(Options.SpellSortIndex, DefaultSpellSorters.Count - 1);

    private ElementalType CurrentElementFilter => (ElementalType)_elementFilter.Value;

    private HeroRoleType CurrentHeroTypeFilter => (HeroRoleType)_heroTypeFilter.Value;

    /// <summary>
    /// With no modifiers the hero row rests at 372 - 70 = 302 and the spell row at 748 - 70 = 678.
    /// </summary>
    private float YOffset => HasElementalModifiers ? 0 : yOffsetAmount;

    /// <summary>An option's index is the value that it filters by; 0 lets all through.</summary>
    private void SetupFilterOptions()
    {
        // Enum.GetValues sorts by value, so index and value agree as long as the enum runs from 0
        // without gaps.
        _elementFilter.AddOptions(
            Enum.GetValues<ElementalType>()
                .Select(element => (element == 0 ? LoadoutTexts.AllElements : GetLocalizedKey(element)).GetLocalizedString())
        );
        _heroTypeFilter.AddOptions(
            Enum.GetValues<HeroRoleType>().Select(role => (role == 0 ? LoadoutTexts.AllRoles : GetLocalizedKey(role)).GetLocalizedString())
        );
        _elementFilter.ValueChanged.Add(_ => RefreshVisuals());
        _heroTypeFilter.ValueChanged.Add(_ => RefreshVisuals());
    }

    /// <summary>
    /// Heroes without a definition drop out, and the rest must pass both filters. Heroes that the
    /// loadout's own rules bar stay in the list; PopulateHeroes hands that rule on separately.
    /// </summary>
    private List<Hero> ListHeroes() =>
        [
            .. Player
                .Inventory.Heroes.Where(hero =>
                    World.GetHeroDef(hero.Id) is { } def
                    && (CurrentElementFilter == 0 || def.ElementalType == CurrentElementFilter)
                    && (CurrentHeroTypeFilter == 0 || def.RoleType == CurrentHeroTypeFilter)
                )
                .Order(Comparer<Hero>.Create(HeroSorters[DefaultHeroSorters[HeroSortIndex]])),
        ];

    /// <summary>
    /// The sorter is picked at the call, but the sorting itself waits until the result is
    /// enumerated.
    /// </summary>
    private static IEnumerable<Spell> ListSpells() =>
        Player.Inventory.Spells.Order(Comparer<Spell>.Create(SpellSorters[DefaultSpellSorters[SpellSortIndex]]));

    /// <summary>
    /// Steps to the next sorter and wraps around: with 4 sorters, index 3 goes to (3 + 1) % 4 = 0.
    /// In any other state no list is open, so nothing is changed or saved.
    /// </summary>
    private void OnSortClicked()
    {
        if (_state == PanelState.ShowingHeroes)
            Options.HeroSortIndex = (uint)((HeroSortIndex + 1) % DefaultHeroSorters.Count);
        else if (_state == PanelState.ShowingSpells)
            Options.SpellSortIndex = (uint)((SpellSortIndex + 1) % DefaultSpellSorters.Count);
        else
            return;

        Player.SaveGame.Save();
        ShowSortOrder(_state);
        RefreshVisuals();
    }

    private void ShowSortOrder(PanelState list) =>
        SortText.Show(
            list == PanelState.ShowingHeroes
                ? GetLocalizedKey(DefaultHeroSorters[HeroSortIndex])
                : GetLocalizedKey(DefaultSpellSorters[SpellSortIndex])
        );

    private void OnShowHeroesClicked() => OpenList(PanelState.ShowingHeroes);

    private void OnShowSpellsClicked()
    {
        if (CanSelectSpell)
            OpenList(PanelState.ShowingSpells);
    }

    private void OpenList(PanelState list)
    {
        if (_state != PanelState.Normal)
            return;

        // The list has to be active, filled and placed before the slide brings it into view.
        SetListsActive(list);
        ShowSortOrder(list);
        StartSlide(list, opens: true);
    }

    /// <summary>
    /// Needs an open list: _state is read here as the list to close, before StartSlide overwrites
    /// it with Animating.
    /// </summary>
    private void CloseList()
    {
        EnableHeroLeaderButtons(false);
        StartSlide(_state, opens: false);
    }

    /// <summary>
    /// Normal turns off both lists and the sort bar. Portraits are filled here because
    /// PopulateHeroes and PopulateSpells skip that step while their list is inactive.
    /// </summary>
    private void SetListsActive(PanelState list)
    {
        if (list == PanelState.ShowingHeroes)
            _heroes.FillPortraits();
        else if (list == PanelState.ShowingSpells)
            _spells.FillPortraits();
        HeroListContainer.Object.SetActive(list == PanelState.ShowingHeroes);
        SpellListContainer.Object.SetActive(list == PanelState.ShowingSpells);
        _elementFilter.Object.SetActive(list == PanelState.ShowingHeroes);
        _heroTypeFilter.Object.SetActive(list == PanelState.ShowingHeroes);
        SortAnimRoot.Object.SetActive(list != PanelState.Normal);
        SetTop(SortAnimRoot, list == PanelState.ShowingHeroes ? HeroControlsY : SpellControlsY);
    }

    private void EnableHeroLeaderButtons(bool enable) => _heroes.Slots.ForEach(slot => slot.SetEnableLeaderButton(enable));

    private void PlaceAtRest()
    {
        SetTop(HeroesAnimRoot, HeroesNormalTarget - YOffset);
        SetTop(SpellsAnimRoot, SpellsNormalTarget - YOffset);
        SpellsAnimRoot.Object.SetActive(CanSelectSpell);
        SetListsActive(PanelState.Normal);
    }

    /// <summary>The rows make way before the list comes in, and return after it has gone.</summary>
    private void StartSlide(PanelState list, bool opens)
    {
        var slide = _slide = new TimelineAnim(ApplySlide);
        var showsHeroes = list == PanelState.ShowingHeroes;
        // Fractions of AnimTime. On opening, the rows move from 0 to 1 and the list from 0.3 to 1;
        // on closing, the list leaves from 0 to 0.7 and the rows return from 0.4 to 1.
        var (rowsStart, listStart, listEnd) = opens ? (0, 0.3f, 1) : (0.4f, 0f, 0.7f);
        AddTrack(AnimSlot.GeneralAnim, rowsStart, 1, 0, -TopSlide);
        AddTrack(AnimSlot.HeroAnimRoot, rowsStart, 1, HeroesNormalTarget - YOffset, showsHeroes ? OpenRowY : -TopSlide);
        // The spell row lies below the hero row, so it makes way for the hero list downwards, to
        // 40 past the panel's height. For the spell list it rises to 16 while the hero row leaves
        // at the top.
        AddTrack(AnimSlot.SpellAnimRoot, rowsStart, 1, SpellsNormalTarget - YOffset, showsHeroes ? Object.Rect.Size.y + 40 : OpenRowY);
        AddTrack(AnimSlot.ListAnimRoot, listStart, listEnd, OffScreenX, 0);
        AddTrack(AnimSlot.SortAnimRoot, listStart, MathF.Min(listEnd, 0.9f), OffScreenX, 0);
        slide.Start();

        // Must come before UpdateButtons, which reads _state to hide the buttons while the slide
        // runs.
        _state = PanelState.Animating;
        _nextState = opens ? list : PanelState.Normal;
        UpdateButtons();

        // Callers give the closed and the open value once, and the direction decides which comes
        // first. On closing, the list's track holds 0 at time 0 and 900 at 0.7 * AnimTime.
        void AddTrack(AnimSlot track, float start, float end, float closed, float open)
        {
            slide.AddKey((int)track, start * AnimTime, opens ? closed : open);
            slide.AddKey((int)track, end * AnimTime, opens ? open : closed, EaseOut);
        }
    }

    private void ApplySlide(TimelineAnim slide)
    {
        SetTop(TopElementsRoot, slide.GetValue((int)AnimSlot.GeneralAnim));
        SetTop(HeroesAnimRoot, slide.GetValue((int)AnimSlot.HeroAnimRoot));
        SetTop(SpellsAnimRoot, slide.GetValue((int)AnimSlot.SpellAnimRoot));
        SetX(HeroListContainer, slide.GetValue((int)AnimSlot.ListAnimRoot));
        // Both lists can share one track, since at most one of them is active.
        SetX(SpellListContainer, slide.GetValue((int)AnimSlot.ListAnimRoot));
        SetX(SortAnimRoot, slide.GetValue((int)AnimSlot.SortAnimRoot));
    }

    private void UpdateSlide()
    {
        if (_slide is null)
            return;
        if (_slide.Animating)
        {
            _slide.Update();
            return;
        }

        // Reached on the first call after the slide has ended. _state must be settled before the
        // calls below, which derive from it what is shown; after a closing slide they turn the
        // list off.
        _slide = null;
        _state = _nextState;
        _nextState = PanelState.Normal;
        SetListsActive(_state);
        EnableHeroLeaderButtons(_state == PanelState.ShowingHeroes);
        UpdateButtons();
    }

    // The exponential curve alone stops just short of 1.
    private static float EaseOut(float t) => Easing.ExpoEaseOut(t) / Easing.ExpoEaseOut(1);

    /// <summary>
    /// y grows upwards, so a distance down from the top is stored negated.
    /// </summary>
    private static void SetTop(UiRect rect, float top) => rect.AnchoredPosition = rect.AnchoredPosition with { y = -top };

    private static void SetX(UiRect rect, float x) => rect.AnchoredPosition = rect.AnchoredPosition with { x = x };
}
