/*
 * Edits one of two developer loadouts through a list of toggles. RebuildLayout makes the rows from
 * _loadout, and each click goes the other way: ScrapeLoadout reads the rows back into _loadout and
 * ShowLoadout updates the summary. SetLoadout has to come before OnStart, which builds the rows.
 * OnClosing sends the loadout to the server, while the element overrides live in the save game and
 * don't depend on the loadout.
 */
using Brightoak.UI;
using CharacterAssets;
using Proto;
using Proto.Api.Session;

/// <summary>Edits a developer's loadout from all heroes and spells, owned or not, and the elements that developers' battles enhance.</summary>
public sealed partial class DevLoadoutModal : Modal
{
    private const int SquadSize = 5;

    private readonly List<DevLoadoutEntry> _rows = [];
    private LevelLoadout _loadout = new();
    /// <summary>
    /// Tells the server which of the two loadouts to replace, so it has to change together with
    /// _loadout.
    /// </summary>
    private LoadoutStoreMethod _loadoutStoreMethod = LoadoutStoreMethod.Dev;

    private static Player Player => Init.Instance.Player;
    /// <summary>
    /// Created on first access, so the handlers can read and write overrides without a null check.
    /// </summary>
    private static DevOptions.Types.LevelBrowser Overrides => Player.SaveGame.Dev.LevelBrowser ??= new();
    private static IEnumerable<SpellTypeId> AllSpells => Player.GameConfiguration!.Spells.Spells_.Select(static spell => spell.TypeId);

    public static DevLoadoutModal Open() => OpenModal<DevLoadoutModal>();

    /// <summary>Call it right after opening. False edits the alternative loadout.</summary>
    public DevLoadoutModal SetLoadout(bool editDevLoadout)
    {
        var progress = Player.GameProgress.DevProgress;
        // Missing progress or a missing loadout starts the editor empty.
        _loadout = (editDevLoadout ? progress?.LoadoutDev : progress?.LoadoutDevAlt) ?? new LevelLoadout();
        _loadoutStoreMethod = editDevLoadout ? LoadoutStoreMethod.Dev : LoadoutStoreMethod.AltDev;
        return this;
    }

    public void OnStrongElementButtonClicked()
    {
        // The other override is passed along so that both can't end up on the same element.
        // Neutral is exempt, as it stands for no override.
        Overrides.StrongElementOverride = CycleNext(Overrides.StrongElementOverride, Overrides.SuperiorElementOverride);
        ShowOverrides();
    }

    public void OnSuperiorElementButtonClicked()
    {
        Overrides.SuperiorElementOverride = CycleNext(Overrides.SuperiorElementOverride, Overrides.StrongElementOverride);
        ShowOverrides();
    }

    public override void OnClosePressed()
    {
        ScrapeLoadout();
        // None or six heroes keep the modal open with a toast; one to five pass. The number of
        // spells isn't checked.
        if (_loadout.Heroes.Count is < 1 or > SquadSize)
        {
            ZQFloatingTextManager.ShowToastText("need_assign", LocalizationEntries.MSG_MUST_SELECT_HEROES, $"1-{SquadSize}");
            return;
        }
        // Keeps the element overrides. The loadout itself goes out in OnClosing.
        Player.SaveGame.Save();
        Close();
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        RebuildLayout();
    }

    protected override void OnClosing()
    {
        base.OnClosing();
        // Reads the rows again, so a close that didn't come through OnClosePressed also sends what
        // the toggles show.
        ScrapeLoadout();
        var call = Player.SessionClient.StoreLoadout(new StoreLoadoutRequest { Loadout = _loadout, StoreMethod = _loadoutStoreMethod });
        // Waiting for the answer is left to the action queue; the modal closes meanwhile.
        Init.Instance.GameActions.Queue(new GameActionWaitForServer2<StoreLoadoutResponse>(call, null, null));
        Init.Instance.GameActions.Start(false);
    }

    /// <summary>Steps by two, and skips the element that the other override has.</summary>
    private static ElementalType CycleNext(ElementalType value, ElementalType taken)
    {
        // The remainder wraps around the end: with, say, seven values, 5 leads to 0 and 6 to 1, so
        // an odd count reaches them all. If 3 is taken, 1 goes on to 5.
        var next = (ElementalType)(((int)value + 2) % Enum.GetValues<ElementalType>().Length);
        return next != ElementalType.Neutral && next == taken ? CycleNext(next, taken) : next;
    }

    /// <summary>
    /// A hero or passive without a definition counts as having no leader passive, because the
    /// comparison with true turns null into false.
    /// </summary>
    private static bool HasLeaderPassives(CharacterTypeId hero) =>
        World.GetHeroDef(hero)?.Passives.Any(static passive => World.GetPassiveDef(passive)?.EnableWhen == PassiveDef.EnableType.Leader)
        == true;

    private static void SetElementalImage(ElementalType type, UiImage image)
    {
        // For Neutral the image is only hidden, and no sprite is loaded.
        image.Enabled = type != ElementalType.Neutral;
        if (image.Enabled)
            Init.Instance.LoadSpriteFromAddress(
                image,
                Globals.GetElementSpriteAddressByType(type, TokenType.Essence),
                releaseAfterLoad: true
            );
    }

    private void RebuildLayout()
    {
        // Builds from _loadout alone, so a caller that wants other rows has to change _loadout
        // first, as OnRandomize and OnReset do with Fill.
        _contentRoot.ClearChildren();
        _rows.Clear();
        var assets = NewCharacterAssets.Instance!;
        // A hero without an asset gets no row. As scraping knows only the rows, such a hero drops
        // out of the loadout at the next scrape; the same goes for spells below.
        foreach (
            var hero in Init.Instance.MetaGame.KnownHeroes.Where(hero => assets.GetCharacterAsset(hero, logIfNotFound: true) is not null)
        )
            AddRow($"{hero}", assets.GetCharacterPortrait(hero, false), _loadout.Heroes.Contains(hero), hero, 0);
        _contentRoot.Divider();
        foreach (var spell in AllSpells)
        {
            if (assets.GetSpellAsset(spell) is { } asset)
                AddRow(
                    asset.LocalizedName.GetLocalizedString(),
                    assets.GetSpellCardFront(spell, false),
                    _loadout.SpellIds.Contains(spell),
                    0,
                    spell
                );
        }
        ShowOverrides();
        ShowLoadout();
    }

    /// <summary>
    /// One of hero and spell is 0, which marks the row as being of the other kind.
    /// </summary>
    private void AddRow(string title, Sprite? portrait, bool isChosen, CharacterTypeId hero, SpellTypeId spell)
    {
        var row = Instantiate(_checkboxTemplate, _contentRoot);
        row.Object.SetActive(true);
        row.Hero = hero;
        row.Spell = spell;
        row.Title.Text = title;
        Init.SetSprite(row.Portrait, portrait);
        row.Toggle.SetSilently(isChosen);
        // HeroLeader is 0 without a leader, and spell rows have hero 0. Without the first test
        // every spell row would then match and be crowned.
        row.DecoratorCrown.SetSilently(hero != 0 && (int)hero == _loadout.HeroLeader);
        row.DecoratorCrown.Group = _leaderToggles;
        // Attached after the toggles are set. A change reported during the rebuild would scrape
        // the few rows made so far and overwrite _loadout with them.
        row.Toggle.ValueChanged.Add(OnClickSomething);
        row.DecoratorCrown.ValueChanged.Add(OnClickSomething);
        _rows.Add(row);
    }

    private void OnClickSomething(bool _)
    {
        // Has to come first, as ShowLoadout reads _loadout and not the toggles.
        ScrapeLoadout();
        ShowLoadout();
    }

    private void ScrapeLoadout()
    {
        var chosen = _rows.FindAll(static row => row.Toggle.IsOn);
        // A crown can stay on after ShowLoadout has hidden it, for instance when its hero is
        // deselected. Only a visible one makes a leader.
        var leader = chosen.Find(static row => row.DecoratorCrown is { IsOn: true, Object.ActiveInHierarchy: true });
        Fill(
            chosen.Select(static row => row.Hero).Where(static id => id != 0),
            chosen.Select(static row => row.Spell).Where(static id => id != 0),
            leader?.Hero ?? 0
        );
    }

    /// <summary>
    /// The lists are cleared before the sequences are read, so a lazy sequence must not draw from
    /// _loadout itself: it would come out empty.
    /// </summary>
    private void Fill(IEnumerable<CharacterTypeId> heroes, IEnumerable<SpellTypeId> spells, CharacterTypeId leader)
    {
        _loadout.Heroes.Clear();
        _loadout.Heroes.Add(heroes);
        _loadout.SpellIds.Clear();
        _loadout.SpellIds.Add(spells);
        _loadout.HeroLeader = (int)leader;
    }

    private void OnRandomize()
    {
        // Draws without a leader, so any crown is gone after the rebuild.
        Fill(DevRandom.Draw(Init.Instance.MetaGame.KnownHeroes, SquadSize), DevRandom.Draw(AllSpells, SquadSize), 0);
        RebuildLayout();
    }

    private void OnReset()
    {
        Fill(
            [CharacterTypeId.Raebert, CharacterTypeId.Otho, CharacterTypeId.Dagmyr, CharacterTypeId.Adaline, CharacterTypeId.Raol],
            [SpellTypeId.Fireball, SpellTypeId.Freeze, SpellTypeId.Heal, SpellTypeId.Rage, SpellTypeId.Protect],
            CharacterTypeId.Raebert
        );
        RebuildLayout();
    }

    private void OnResetElementalOverrides()
    {
        Overrides.StrongElementOverride = Overrides.SuperiorElementOverride = ElementalType.Neutral;
        ShowOverrides();
        // Saves at once, whereas a change by the two element buttons waits for OnClosePressed.
        Player.SaveGame.Save();
    }

    private void ShowOverrides()
    {
        SetElementalImage(Overrides.StrongElementOverride, _strongElementImage);
        SetElementalImage(Overrides.SuperiorElementOverride, _superiorElementImage);
    }

    private void ShowLoadout()
    {
        // Only a chosen hero with a leader passive can be crowned. Spell rows fail at the first
        // test.
        foreach (var row in _rows)
            row.DecoratorCrown.Object.SetActive(row.Hero != 0 && row.Toggle.IsOn && HasLeaderPassives(row.Hero));
        _statsText.Text = $"{_loadout.Heroes.Count} heroes, {_loadout.SpellIds.Count} spells";
        ConfigFormationSlotUi();
    }

    private void ConfigFormationSlotUi()
    {
        // Heroes without formation data count as front. Three front heroes, one middle and one
        // back ask for the formation 3, 1, 1.
        int Count(Formations.SlotType type) =>
            _loadout.Heroes.Count(hero =>
                (NewCharacterAssets.Instance!.GetCharacterDef(hero, "").HeroFormation?.SlotType ?? Formations.SlotType.Front) == type
            );

        var pattern = World.Formations.GetFormation(
            Count(Formations.SlotType.Front),
            Count(Formations.SlotType.Middle),
            Count(Formations.SlotType.Back)
        );
        _formationText.Text = pattern is null ? "No matching formation" : $"Formation: {pattern.Config}";
        _formationSlotArea.Object.SetActive(pattern is not null);
        var slots = pattern is null ? [] : FormationSlot.AllOf(pattern);
        // With three slots, markers 0 to 2 are placed and 3 and 4 hidden. Without a pattern there
        // are no slots, and all are hidden.
        foreach (var (index, marker) in _formationSlots.Index())
        {
            marker.Object.SetActive(index < slots.Count);
            if (index >= slots.Count)
                continue;
            // Offsets are scaled to the preview and shifted by 150 * 0.3 = 45 in y. An offset of
            // (2, -4) lands at (18.75, 7.5) from the center.
            marker.At(
                Anchor.Center,
                slots[index].Offset.x * FormationScale,
                slots[index].Offset.y * FormationScale + FormationAreaSize * 0.3f
            );
            marker.Color = slots[index].Color;
        }
    }
}
