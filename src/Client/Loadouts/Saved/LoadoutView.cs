/*
 * Fills two rows of cards, heroes and spells, from one of three kinds of loadout, and puts each
 * row's total power in its header. Build lays out the rows and a hidden card template, so it has
 * to run before anything else. Each Setup overload begins with Reset, which makes missing cards,
 * forgets the previous source and empties the cards, and then fills cards by position. Level and
 * saved loadouts are drawn from the player's inventory through ShowOwnHeroes and ShowOwnSpells,
 * while a LoadoutInstance is drawn from the levels and gear it carries.
 */
using Brightoak.UI;
using Google.Protobuf.Collections;
using Proto;
using Proto.Config;
using static LocalizationEntries;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;

/// <summary>Shows a loadout as a row of heroes and a row of spells with their power. It takes the width of its column, at least 520.</summary>
public class LoadoutView : Component, ITemplate
{
    private const int PowerFontSize = 36;

    /// <summary>
    /// Both lists only grow. A card stays for the life of the view and is emptied by Reset, so
    /// index i is the same card in each Setup.
    /// </summary>
    private readonly List<LoadoutBrowserCard> _heroCards = [];
    private readonly List<LoadoutBrowserCard> _spellCards = [];

    private LocalizedRichText _titleText = null!;
    private LoadoutBrowserCard _cardTemplate = null!;
    private UiRect _heroesParent = null!;
    private UiRect _spellsParent = null!;
    private LocalizedRichText _heroPowerText = null!;
    private LocalizedRichText _spellPowerText = null!;

    public LevelLoadout? LevelLoadoutDisplayed { get; private set; }

    /// <summary>
    /// Reset clears SavedLoadout, LevelLoadout and LoadoutInstance before a Setup stores its own
    /// argument, so afterwards at most one of the three is set and tells which kind is on show.
    /// </summary>
    public SavedLoadout? SavedLoadout { get; private set; }

    public LevelLoadout? LevelLoadout { get; private set; }

    public LoadoutInstance? LoadoutInstance { get; private set; }

    public string DisplayedName => _titleText.Text;

    public void Build(UiRect root)
    {
        root.AsColumn(6).Backed(PanelStyle.Inset).Padding(12, 8, 12, 14);
        _titleText = root.Heading().Height(44);
        _heroesParent = BuildRow(UI_HEROES, out _heroPowerText);
        _spellsParent = BuildRow(UI_SPELLS, out _spellPowerText);
        // CardAt clones this hidden card, so it has to exist before the first Setup or OnStart.
        _cardTemplate = root.Box("Templates").Stretch().Hidden().Widget<LoadoutBrowserCard>();

        UiRect BuildRow(LocalizationGlobals.LocalizedKey title, out LocalizedRichText power)
        {
            var header = root.Row().Height(36).Padding(12, 0, 12, 0);
            header.Heading(title).FontSize(26).Left().Grow();
            // The text key is set once here with a power of 0. ShowPower later replaces only the
            // argument.
            power = header.Heading().Show(UI_POWER_NUMBER, 0).FontSize(22).Right();
            power.AutoSize = false;
            return root.Row(Theme.GapSmall);
        }
    }

    /// <summary>
    /// Sets no title, so the caller gives one with SetTitle or SetLocalizedTitle. Passing null for
    /// the gear leaves the cards without gear overrides.
    /// </summary>
    public void Setup(LevelLoadout levelLoadout)
    {
        Reset();
        LevelLoadout = levelLoadout;
        LevelLoadoutDisplayed = levelLoadout;
        ShowOwnHeroes(levelLoadout.Heroes, (CharacterTypeId)levelLoadout.HeroLeader, null);
        ShowOwnSpells(levelLoadout.SpellIds);
    }

    public void Setup(SavedLoadout savedLoadout)
    {
        Reset();
        SavedLoadout = savedLoadout;
        SetTitle(savedLoadout.GivenName);
        // The ids and the gear lists are projected from the same sequence, so gear[i] belongs to
        // ids[i], which ShowOwnHeroes relies on.
        ShowOwnHeroes(
            [.. savedLoadout.Heroes.Select(hero => hero.HeroId)],
            savedLoadout.HeroLeader,
            [.. savedLoadout.Heroes.Select(hero => FindGear(hero.GearPieces))]
        );
        ShowOwnSpells(savedLoadout.Spells);
    }

    /// <summary>Shows a loadout that carries its own levels and gear, such as one shared by another player.</summary>
    public void Setup(LoadoutInstance loadoutInstance)
    {
        Reset();
        LoadoutInstance = loadoutInstance;
        // A hero whose id has no definition is skipped but still uses up its index, so the card
        // there stays empty and later heroes keep their places. CardAt adds cards if there are
        // more heroes than the nominal count.
        foreach (var (index, hero) in loadoutInstance.Heroes.Index())
            if (hero.HeroId.GetHeroDef() is not null)
                ShowHero(CardAt(_heroCards, _heroesParent, index), hero);
        // Zip stops at the shorter side, so unlike heroes, spells beyond the existing cards are
        // not shown.
        foreach (var (card, spell) in _spellCards.Zip(loadoutInstance.Spells))
            if (CardSetup.CreateSpellCard(spell.SpellId, spell.Level, 0) is { } setup)
                card.Setup(setup);

        var (heroes, spells) = MetaGameTools.CalcLoadoutPower(loadoutInstance);
        ShowPower(_heroPowerText, heroes);
        ShowPower(_spellPowerText, spells);
    }

    /// <summary>Tags in the text are shown, not obeyed: players write these names and share them.</summary>
    public void SetTitle(string text) => _titleText.SetNonLocalizedText(text.EscapeRichText());

    public void SetLocalizedTitle(LocalizationGlobals.LocalizedKey key, params object[] arguments) => _titleText.Show(key, arguments);

    public void EnableHeroCardButtons(bool enable, Action<LoadoutBrowserCard>? callback) => EnableButtons(_heroCards, enable, callback);

    public void EnableSpellCardButtons(bool enable, Action<LoadoutBrowserCard>? callback) => EnableButtons(_spellCards, enable, callback);

    /// <summary>
    /// Safe to repeat, since CardAt adds only what is missing. Reset calls it too, so a Setup that
    /// comes before OnStart finds its cards.
    /// </summary>
    public void TryInitialize()
    {
        CardAt(_spellCards, _spellsParent, Globals.NOMINAL_SPELL_COUNT - 1);
        CardAt(_heroCards, _heroesParent, Globals.NOMINAL_HERO_COUNT - 1);
    }

    protected override void OnStart() => TryInitialize();

    /// <summary>Gear that has been salvaged since leaves an empty slot.</summary>
    private static RepeatedField<GearPieceData> FindGear(IEnumerable<uint> uids) =>
        [.. uids.Select(uid => (uid == 0 ? null : Init.Instance.Player.Inventory.FindGear(uid)) ?? new GearPieceData())];

    /// <summary>
    /// Converts the instance's own gear, passive and soul messages into the inventory types that
    /// the card holds.
    /// </summary>
    private static void ShowHero(LoadoutBrowserCard card, LoadoutInstance.Types.Hero hero)
    {
        card.Setup(CardSetup.CreateHeroCard(hero.HeroId, hero.Level, 0, hero.SpecialAbilityLevel));
        card.gearOverrides = [.. hero.GearPieces.Select(gear => new GearPieceData { Id = gear.GearId, Level = gear.Level })];
        card.passivesOwned.AddRange(
            hero.Passives.Select(passive => new Proto.Player.Inventory.Types.Passive { Id = passive.PassiveId, Level = passive.Level })
        );
        card.heroSoul = hero.HeroSoul is { } soul ? new() { Id = soul.Id, Stats = soul.Stats } : null;
    }

    /// <summary>
    /// The fraction is cut off, not rounded: 1234.9 shows as 1234, and 0.9 becomes 0, which hides
    /// the label.
    /// </summary>
    private static void ShowPower(LocalizedRichText label, float power)
    {
        label.Object.SetActive((int)power != 0);
        label.SetArguments(TextTools.Size(((int)power).ToString(), PowerFontSize));
    }

    private static void EnableButtons(List<LoadoutBrowserCard> cards, bool enable, Action<LoadoutBrowserCard>? callback)
    {
        foreach (var card in cards)
        {
            enable &= !card.IsEmpty;
            card.SetEnableButtons(enable);
            // The lambda captures the card of this pass, so a click reports the card that was hit.
            // With a null callback the click does nothing.
            card.SetOnClickCallback(enable ? _ => callback?.Invoke(card) : null);
        }
    }

    private void Reset()
    {
        TryInitialize();
        SavedLoadout = null;
        LevelLoadout = null;
        LoadoutInstance = null;
        foreach (var card in _heroCards.Concat(_spellCards))
            card.SetEmpty();
    }

    /// <summary>
    /// Expects Reset to have run: it indexes cards that must exist, and a None id leaves its card
    /// as empty as Reset made it. Ids past the nominal hero count get no card.
    /// </summary>
    private void ShowOwnHeroes(IList<CharacterTypeId> ids, CharacterTypeId leader, List<RepeatedField<GearPieceData>>? gear)
    {
        for (var i = 0; i < ids.Count && i < Globals.NOMINAL_HERO_COUNT; i++)
        {
            if (ids[i] == CharacterTypeId.None)
                continue;
            _heroCards[i].Setup(CardSetup.CreateHeroCardFromInventory(ids[i]));
            _heroCards[i].gearOverrides = gear?[i];
        }
        // Drops the gear lists of empty hero slots. For ids A, None, B the lists at 0 and 2
        // remain.
        var gearOfFilled = gear?.Where((_, i) => ids[i] != CharacterTypeId.None).ToList();
        ShowPower(_heroPowerText, MetaGameTools.CalcHeroesPower([.. ids], leader, heroGearOverrides: gearOfFilled));
    }

    private void ShowOwnSpells(IList<SpellTypeId> ids)
    {
        // Cards and ids are paired by position. An id for which no setup can be created leaves its
        // card empty without moving the next ones.
        foreach (var (card, id) in _spellCards.Zip(ids))
            if (CardSetup.CreateSpellCardFromInventory(id) is { } setup)
                card.Setup(setup);
        ShowPower(_spellPowerText, MetaGameTools.CalcSpellsPower([.. ids]));
    }

    /// <summary>
    /// Returns the card at the index, first adding cards until the list reaches it: with 2 cards
    /// and index 4 it makes 3 more. New cards start empty and with their buttons off.
    /// </summary>
    private LoadoutBrowserCard CardAt(List<LoadoutBrowserCard> cards, UiRect parent, int index)
    {
        while (cards.Count <= index)
        {
            var card = Instantiate(_cardTemplate, parent).Wide();
            card.SetEmpty();
            card.SetEnableButtons(false);
            cards.Add(card);
        }
        return cards[index];
    }
}
