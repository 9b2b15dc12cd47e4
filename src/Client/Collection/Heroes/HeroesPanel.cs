/*
 * Shows the player's heroes and spells as cards on separate tabs, with filters for heroes and a
 * sort order for each kind. OnInit restores the saved sort orders, fills the filters, draws both
 * lists and opens the current tab. After that SetTab switches what is visible, while
 * RefreshVisuals redraws the cards. An inventory event merely sets a flag, which OnUpdate turns
 * into a redraw once the panel is current and no modal is open. The tab and the sort indices are
 * static, so they outlive a panel instance until a reset.
 */
using Brightoak.UI;
using Proto;
using static LocalizationGlobals;
using static Proto.MainMenuScene.Types;
using static SortingTools;

/// <summary>The player's heroes and spells, followed by those that are still to be found.</summary>
public partial class HeroesPanel : MainMenuPanelBase
{
    /// <summary>
    /// A position in DefaultHeroSorters; the entry found there is the key into HeroSorters and also
    /// names the order on the button.
    /// </summary>
    private static int _heroSortIndex;
    private static int _spellSortIndex;

    public UiTab HeroesTabButton = null!;
    public UiTab SpellsTabButton = null!;
    public SceneObject EnemiesGroupParent = null!;

    private readonly CardList<CharacterTypeId> _heroesCards = new();
    private readonly CardList<SpellTypeId> _spellCards = new();

    private ScalingButton _sortButton = null!;
    private DropDown _elementFilter = null!;
    private DropDown _heroTypeFilter = null!;
    private SceneObject _noHeroesText = null!;
    private CardsPanelCard _cardTemplate = null!;
    private Player? _player;
    /// <summary>
    /// Cleared by RefreshVisuals, so several changes before the next redraw cost just one.
    /// </summary>
    private bool _pendingInventoryUpdate;

    static HeroesPanel() =>
        EngineHost.OnReset(static () =>
        {
            CurrentTab = CardsPanelTabs.TabHeroes;
            _heroSortIndex = 0;
            _spellSortIndex = 0;
        });

    public static CardsPanelTabs CurrentTab { get; private set; } = CardsPanelTabs.TabHeroes;

    public override Panel TutorialPanelId => Panel.Heroes;

    private static MetaGameTools MetaGame => Init.Instance.MetaGame;

    private ElementalType CurrentElementFilter => (ElementalType)_elementFilter.Value;

    private HeroRoleType CurrentHeroTypeFilter => (HeroRoleType)_heroTypeFilter.Value;

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        _player = Init.Instance.Player;
        _player.InventoryChangedEvent += OnInventoryChanged;
        var options = _player.SaveGame.Options;
        // A saved index can lie beyond the list: with 4 sorters, a saved 7 becomes Math.Min(7, 3)
        // = 3. Without saved options the index is 0.
        _heroSortIndex = (int)Math.Min(options?.HeroSortIndex ?? 0, DefaultHeroSorters.Count - 1);
        _spellSortIndex = (int)Math.Min(options?.SpellSortIndex ?? 0, DefaultSpellSorters.Count - 1);
        // Comes before the first draw, because PassesFilters reads the values of both dropdowns.
        SetupFilterOptions();
        RefreshVisuals();

        HeroesTabButton.Badge.AddNewGetter(MetaGame.HeroesNewCount);
        HeroesTabButton.Badge.AddInfoGetter(MetaGame.HeroesCountToUpgrade);
        SpellsTabButton.Badge.AddNewGetter(NewSpellsCount);
        SpellsTabButton.Badge.AddInfoGetter(MetaGame.SpellsCountToUpgrade);
        SetTab(CurrentTab);
    }

    internal override void Rehearse() => RefreshVisuals();

    public void SetTab(CardsPanelTabs newTab)
    {
        // Any other value would match no comparison below and leave all three areas closed. The
        // check stands before CurrentTab changes, so a refused value leaves the panel as it was.
        if (newTab is not (CardsPanelTabs.TabHeroes or CardsPanelTabs.TabSpells or CardsPanelTabs.TabEnemies))
            throw new ArgumentOutOfRangeException(nameof(newTab), newTab, "The heroes panel has no such tab");
        CurrentTab = newTab;
        ShowTab(HeroesTabButton, _heroesCards.SetOpen, newTab == CardsPanelTabs.TabHeroes);
        ShowTab(SpellsTabButton, _spellCards.SetOpen, newTab == CardsPanelTabs.TabSpells);
        EnemiesGroupParent.SetActive(newTab == CardsPanelTabs.TabEnemies);
        _sortButton.Object.SetActive(newTab != CardsPanelTabs.TabEnemies);
        _elementFilter.Object.SetActive(newTab == CardsPanelTabs.TabHeroes);
        _heroTypeFilter.Object.SetActive(newTab == CardsPanelTabs.TabHeroes);
        ShowSortOrder();

        static void ShowTab(UiTab tab, Action<bool> setOpen, bool isOpen)
        {
            tab.SetSelected(isOpen);
            // The open tab's own button is switched off, which leaves just the closed tabs to tap.
            tab.Interactable = !isOpen;
            setOpen(isOpen);
        }
    }

    public void ClearFilters()
    {
        // 0 is the option for all, which PassesFilters lets through. The list is not populated
        // here; that is left to the ValueChanged handlers that Build adds.
        _elementFilter.Value = 0;
        _heroTypeFilter.Value = 0;
    }

    public void RefreshVisuals()
    {
        _pendingInventoryUpdate = false;
        PopulateHeroes();
        PopulateSpells();
    }

    public override int GetBadgeNewCount() => NewSpellsCount() + MetaGame.HeroesNewCount();

    public override int GetBadgeInfoCount() => MetaGame.HeroesCountToUpgrade() + MetaGame.SpellsCountToUpgrade();

    public override void CenterOnTutorialElement(Proto.Tutorial.UIElement element)
    {
        SetTab(CardsPanelTabs.TabHeroes);
        // A missing portrait is looked up as id 0. When no card has the id, the heroes tab is open
        // but the list does not scroll.
        if (!_heroesCards.Cards.TryGetValue(element.HeroPortrait?.HeroId ?? 0, out var card))
            return;
        var (content, viewport) = (_heroesCards.View.Content!, _heroesCards.View.Viewport);
        // Distance from the top of the content down to the card's upper edge, for a card with a
        // centred pivot. With yMax 0, the card at y -900 and a height of 300 it is 900 - 150 =
        // 750.
        var depth = content.Rect.yMax - content.ToLocal.MultiplyPoint(card.Transform.Position).y - card.Object.Rect.Size.y / 2;
        // Leaves 100 units above the card, so a depth of 750 scrolls to 650, but not past the end
        // of the content. MathF.Max keeps the upper bound at 0 when the content is shorter than
        // the viewport; Math.Clamp throws if its maximum is below its minimum.
        Tween.AnchoredPosition(content, new Vec2(0, Math.Clamp(depth - 100, 0, MathF.Max(0, content.Size.y - viewport.Size.y))), 0.5f);
    }

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        _heroesCards.Update();
        _spellCards.Update();
        if (_pendingInventoryUpdate && _menuScene?.GetCurrentPanel() == this && !Init.Instance.IsModalOpen())
            RefreshVisuals();
    }

    protected override void OnDestroyed()
    {
        // Unsubscribes from the very player that OnInit subscribed to, not from the one Init holds
        // now. The field is null if OnInit has not run.
        _player?.InventoryChangedEvent -= OnInventoryChanged;
        base.OnDestroyed();
    }

    private static int NewSpellsCount() => Init.Instance.Player.Inventory.NewItems?.Spells.Count ?? 0;

    private void OnInventoryChanged() => _pendingInventoryUpdate = true;

    // Option i stands for the value i, and 0 for all.
    private void SetupFilterOptions()
    {
        _elementFilter.ClearOptions();
        // Enum.GetValues returns the values in ascending order, so position and value agree as
        // long as the enum runs from 0 without gaps. The casts in CurrentElementFilter and
        // CurrentHeroTypeFilter depend on that.
        _elementFilter.AddOptions(
            Enum.GetValues<ElementalType>()
                .Select(element => (element == 0 ? LocalizationEntries.UI_ALL : GetLocalizedKey(element)).GetLocalizedString())
        );
        _heroTypeFilter.ClearOptions();
        _heroTypeFilter.AddOptions(
            Enum.GetValues<HeroRoleType>()
                .Select(role => (role == 0 ? LocalizationEntries.UI_ALL : GetLocalizedKey(role)).GetLocalizedString())
        );
    }

    private void OnSortClicked()
    {
        // The index wraps around: with 3 sorters it goes 0, 1, 2, 0. On the enemies tab neither
        // index moves.
        if (CurrentTab == CardsPanelTabs.TabHeroes)
            _heroSortIndex = (_heroSortIndex + 1) % DefaultHeroSorters.Count;
        else if (CurrentTab == CardsPanelTabs.TabSpells)
            _spellSortIndex = (_spellSortIndex + 1) % DefaultSpellSorters.Count;
        ShowSortOrder();
        RefreshVisuals();

        var save = Init.Instance.Player.SaveGame;
        // A save without options gets them here. Both indices are written, whichever tab was
        // sorted, so that OnInit can restore the two together.
        save.Options ??= new();
        save.Options.HeroSortIndex = (uint)_heroSortIndex;
        save.Options.SpellSortIndex = (uint)_spellSortIndex;
        save.Save();
    }

    /// <summary>
    /// Each tab but spells takes the hero caption. That does no harm on the enemies tab, where
    /// SetTab hides the button.
    /// </summary>
    private void ShowSortOrder() =>
        _sortButton
            .CaptionLabel()
            .Show(
                CurrentTab == CardsPanelTabs.TabSpells
                    ? GetLocalizedKey(DefaultSpellSorters[_spellSortIndex])
                    : GetLocalizedKey(DefaultHeroSorters[_heroSortIndex])
            );

    private void PopulateHeroes()
    {
        // Cards are created when the list has none, one for each hero that has an asset. Later
        // calls hand the same cards to Populate in a new order.
        if (_heroesCards.Cards.Count == 0)
            _heroesCards.Create(
                World.GetAllHeroIds().Where(id => id.GetHeroCharacterAsset() is not null),
                _cardTemplate,
                OnHeroClick,
                CardLayoutOption.ShowCardName(DebugGlobals.ShowHeroesNames)
            );

        // Order is a stable sort, so heroes that the sorter rates as equal keep their order from
        // the inventory.
        var owned = Init
            .Instance.Player.Inventory.Heroes.Order(
                Comparer<Proto.Player.Inventory.Types.Hero>.Create(HeroSorters[DefaultHeroSorters[_heroSortIndex]])
            )
            .Select(hero => hero.Id)
            .Where(PassesFilters)
            .ToList();
        // These two groups do not pass through PassesFilters: the filters narrow the owned heroes
        // alone.
        MetaGame.GetUncollectedHeroIds(out var obtainable);
        MetaGame.GetLockedHeroIds(out var locked);
        _heroesCards.Populate(
            owned,
            obtainable,
            locked,
            id => CardSetup.CreateHeroCardFromInventory(id, CardSetup.NoAmount, CardSetup.PrefixType.Cross, CardSpriteSettings.Default)
        );
        // Depends on owned heroes only, so the note can show while uncollected heroes are still
        // listed after it.
        _noHeroesText.SetActive(owned.Count == 0);
    }

    /// <summary>
    /// A hero without a definition is dropped even if both filters are 0. Otherwise both filters
    /// must agree, and one that is 0 agrees with each hero.
    /// </summary>
    private bool PassesFilters(CharacterTypeId id) =>
        id.GetHeroDef() is { } def
        && (CurrentElementFilter == 0 || def.ElementalType == CurrentElementFilter)
        && (CurrentHeroTypeFilter == 0 || def.RoleType == CurrentHeroTypeFilter);

    private void PopulateSpells()
    {
        if (_spellCards.Cards.Count == 0)
            _spellCards.Create(
                World.GetAllSpellIds().Where(id => id.GetSpellAsset() is not null),
                _cardTemplate,
                OnSpellClick,
                CardLayoutOption.CardNameFormat(CardLayoutOption.NameFormat.Normal)
            );

        // Takes the same path as the heroes but without filters, so each spell in the inventory is
        // passed on.
        var owned = Init
            .Instance.Player.Inventory.Spells.Order(
                Comparer<Proto.Player.Inventory.Types.Spell>.Create(SpellSorters[DefaultSpellSorters[_spellSortIndex]])
            )
            .Select(spell => spell.TypeId)
            .ToList();
        MetaGame.GetUncollectedSpellIds(out var obtainable);
        MetaGame.GetLockedSpellIds(out var locked);
        _spellCards.Populate(
            owned,
            obtainable,
            locked,
            id => CardSetup.CreateSpellCardFromInventory(id, CardSetup.NoAmount, CardSetup.PrefixType.Cross, CardSpriteSettings.Default)!
        );
    }

    private static void OnHeroClick(CardBasic card)
    {
        if (!RefuseLocked(card, LocalizationEntries.MSG_REACH_LEVEL_TO_UNLOCK_HERO))
            InspectHeroModal.OpenRespectingStickyFlags()?.SetHero(card.CardSetupNode);
    }

    private static void OnSpellClick(CardBasic card)
    {
        if (!RefuseLocked(card, LocalizationEntries.MSG_REACH_LEVEL_TO_UNLOCK_SPELL))
            InspectSpellModal.Open()?.SetSpell(card.CardSetupNode);
    }

    /// <summary>
    /// Returns true if the tap ends here, and the callers open their modal only on false. A card
    /// that is not a locked CardsPanelCard goes through. A level of int.MaxValue still refuses the
    /// tap but shows no toast, as there is no real level to name.
    /// </summary>
    private static bool RefuseLocked(CardBasic card, LocalizedKey message)
    {
        if (card is not CardsPanelCard { CurrentMode: CardsPanelCard.Mode.Locked, UnlockedAtLevel: var level })
            return false;
        if (level != int.MaxValue)
            ZQFloatingTextManager.ShowToastText("reach_level", message, level);
        return true;
    }
}
