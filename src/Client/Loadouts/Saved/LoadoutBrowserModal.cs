/*
 * Stores the loadout being edited in one of eight slots on the server and loads a saved one back.
 * Setup passes in the current loadout and opens the first slot; after that, _currentLoadoutSlot
 * decides which slot the view, the name and the buttons refer to. Server replies first update the
 * player's data, from which RefreshCurrentTab then redraws. Clicking a saved hero opens a box with
 * its gear, tracked by _inspectedGearOfHero.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using Slot = Proto.SavedLoadout.Types.SavedLoadoutSlot;

/// <summary>Saves the loadout that is being edited into named slots, and loads them back with their gear.</summary>
public partial class LoadoutBrowserModal : Modal
{
    private const int NameLimit = 15;

    /// <summary>The slots into which the current loadout has been stored during this visit.</summary>
    private readonly HashSet<Slot> _loadoutSlotsIdenticalToLoadout = [];
    private readonly List<UiTab> _loadoutTabs = [];

    private LoadoutView _currentLoadoutView = null!;
    private LoadoutView _viewedLoadoutView = null!;
    private ScalingButton _loadLoadoutButton = null!;
    private ScalingButton _editNameButton = null!;
    private UiRect _inspectGearWindow = null!;
    private UiRect _gearRow = null!;
    private UiRect _inspectGearArrow = null!;
    private ScalingButton _closeGearInspectBlocker = null!;

    private Action<LevelLoadout>? _equipCallback;
    private Slot _currentLoadoutSlot;
    private LoadoutId _loadoutId;
    private LevelLoadout _currentLevelLoadout = new();
    /// <summary>
    /// Null means no restriction: every hero and spell counts as valid.
    /// </summary>
    private LevelLoadoutFilter? _loadoutFilter;
    /// <summary>
    /// None while the gear box is closed.
    /// </summary>
    private CharacterTypeId _inspectedGearOfHero;

    private static Player Player => Init.Instance.Player;

    /// <summary>The list is addressed by slot number; its first entry is unused.</summary>
    private SavedLoadout Viewed =>
        Player.SavedLoadouts.ElementAtOrDefault((int)_currentLoadoutSlot) ?? new() { GivenName = GetDefaultSlotName(_currentLoadoutSlot) };

    public static LoadoutBrowserModal Open() => OpenModal<LoadoutBrowserModal>();

    /// <summary>
    /// Doubles as the mark of an unnamed slot: a slot three called "3" gets a localized title and
    /// asks for a name when stored into.
    /// </summary>
    public static string GetDefaultSlotName(Slot slot) => ((int)slot).ToString();

    /// <summary>
    /// Tabs count from 0, so slot One is tab 0. The saved list is addressed by the slot number
    /// itself, without this shift.
    /// </summary>
    public static int SlotToIndex(Slot slot) => (int)slot - 1;

    /// <summary>
    /// Must follow Build, whose widgets it fills. The loadout is kept by reference, not cloned.
    /// </summary>
    public void Setup(LevelLoadout current, LoadoutId loadoutId, LevelLoadoutFilter? filter, Action<LevelLoadout>? equipCallback)
    {
        _currentLevelLoadout = current;
        _loadoutId = loadoutId;
        _loadoutFilter = filter;
        _equipCallback = equipCallback;
        _currentLoadoutView.Setup(current);
        OnTabClick(Slot.One);
    }

    public override void OnBackPressed() => Close();

    /// <summary>
    /// Static, so a saved loadout can be applied without an open browser. The inventory is updated
    /// along with the loadout because loading can change what heroes wear.
    /// </summary>
    internal static void ApplyLoaded(LoadSavedLoadoutResponse reply, LoadoutId loadoutId)
    {
        Player.GameProgress.LoadoutsById[(int)loadoutId] = reply.RequestedLoadout;
        Player.UpdateInventoryByServer(reply.Inventory, "SavedLoadout applied");
    }

    private void OnTabClick(Slot slot)
    {
        _currentLoadoutSlot = slot;
        RefreshCurrentTab();
    }

    private void RefreshCurrentTab()
    {
        foreach (var (index, tab) in _loadoutTabs.Index())
            tab.SetSelected(index == SlotToIndex(_currentLoadoutSlot));

        var hasHeroes = Viewed.Heroes.Count > 0;
        _viewedLoadoutView.Setup(Viewed);
        // Only unnamed slots get this title; otherwise the one set by the view's Setup stays.
        if (Viewed.GivenName == GetDefaultSlotName(_currentLoadoutSlot))
            _viewedLoadoutView.SetLocalizedTitle(LoadoutTexts.SlotNumber, Viewed.GivenName);
        _viewedLoadoutView.EnableHeroCardButtons(hasHeroes, OnHeroClicked);
        _loadLoadoutButton.Object.SetActive(hasHeroes);
        _editNameButton.Object.SetActive(hasHeroes);
        // The inspected hero belonged to the cards that were just replaced.
        SetActiveGearView(false);
    }

    private void StoreLoadoutWithValidation(LevelLoadout levelLoadout)
    {
        // Taking over the slot's name means that overwriting a named slot does not ask for one
        // again.
        var constructed = new SavedLoadout { GivenName = Viewed.GivenName, HeroLeader = (CharacterTypeId)levelLoadout.HeroLeader };
        // Empty positions are dropped, so a loadout with heroes in slots 1 and 3 is saved as a
        // list of two. A hero missing from the inventory is saved without gear.
        foreach (var id in levelLoadout.Heroes.Where(id => id != CharacterTypeId.None))
            constructed.Heroes.Add(
                new SavedLoadout.Types.SavedLoadoutHero
                {
                    HeroId = id,
                    GearPieces = { id.GetInventoryHero()?.Gear.Select(gear => gear.Uid) ?? [] },
                }
            );
        constructed.Spells.AddRange(levelLoadout.SpellIds.Where(id => id != SpellTypeId.SpellsInvalidType));

        // Either a hero or a spell is enough to store. An unnamed slot goes through the name box
        // first, and a slot already marked as holding this loadout gets the message without
        // another request.
        if (constructed.Heroes.Count == 0 && constructed.Spells.Count == 0)
            ZQFloatingTextManager.ShowToastText("no_heroes_spells", MSG_NO_HEROES_SPELLS);
        else if (constructed.GivenName == GetDefaultSlotName(_currentLoadoutSlot))
            SetSavedLoadoutName(constructed);
        else if (_loadoutSlotsIdenticalToLoadout.Contains(_currentLoadoutSlot))
            ZQFloatingTextManager.ShowToastText("loadout_stored", MSG_LOADOUT_STORED);
        else
            SendStoreLoadoutRequest(constructed, onlyChangingName: false);
    }

    private void SetSavedLoadoutName(SavedLoadout constructed)
    {
        var input = DevInputBoxModal
            .Open()
            .SetLocalizedMessage(MSG_LOADOUT_NAME_TITLE, MSG_LOADOUT_NAME_DESC)
            .SetInputCharacterLimit(NameLimit);
        input.SetOnClick(name =>
        {
            // A blank name resets the slot to unnamed.
            constructed.GivenName = string.IsNullOrWhiteSpace(name) ? GetDefaultSlotName(_currentLoadoutSlot) : name;
            input.Close();
            SendStoreLoadoutRequest(constructed, onlyChangingName: true);
        });
    }

    private void SendStoreLoadoutRequest(SavedLoadout constructed, bool onlyChangingName)
    {
        // Remembered because the player may change tabs before the reply arrives; the mark below
        // must go to the slot that was sent.
        var slot = _currentLoadoutSlot;
        this.Send(
            Player.SessionClient.StoreSavedLoadout(new StoreSavedLoadoutRequest { Loadout = constructed, Slot = slot }),
            apply: reply => Player.UpdateSavedLoadoutsByServer(reply.SavedLoadouts, "SavedLoadout stored"),
            show: _ =>
            {
                ZQFloatingTextManager.ShowToastText("loadout_stored", MSG_LOADOUT_STORED);
                // Requests that come through the name box leave the slot unmarked, so the next
                // store into it is sent again.
                if (!onlyChangingName)
                    _loadoutSlotsIdenticalToLoadout.Add(slot);
                RefreshCurrentTab();
            }
        );
    }

    private void UseLoadout(LoadoutId loadIntoId)
    {
        // Refuses only if nothing at all passes the filter: with five barred heroes and one
        // allowed spell the request is still sent. Comparing with "!= false" lets a null filter
        // pass everything.
        if (
            !Viewed.Heroes.Any(hero => _loadoutFilter?.IsHeroValid(hero.HeroId) != false)
            && !Viewed.Spells.Any(spell => _loadoutFilter?.IsSpellValid(spell) != false)
        )
        {
            ZQFloatingTextManager.ShowToastText("no_heroes_spells_filtered", MSG_NO_HEROES_SPELLS_FILTERED);
            return;
        }

        this.Send(
            Player.SessionClient.LoadSavedLoadout(
                new LoadSavedLoadoutRequest { Slot = _currentLoadoutSlot, LoadIntoLoadoutId = loadIntoId }
            ),
            apply: reply =>
            {
                // Comes before the callback, so the receiver already finds the new gear in the
                // inventory.
                ApplyLoaded(reply, loadIntoId);
                _equipCallback?.Invoke(reply.RequestedLoadout);
            },
            show: _ =>
            {
                // With "== false" a null filter counts like the default one, and the hint about
                // left-out cards does not appear.
                if (_loadoutFilter?.IsDefaultFilter() == false)
                    ZQFloatingTextManager.ShowToastText("applied_respect_filter", MSG_APPLIED_RESPECT_FILTER);
                Close();
            }
        );
    }

    private void OnHeroClicked(LoadoutBrowserCard heroCard)
    {
        // An empty card or a second click on the inspected hero closes the box.
        if (heroCard is not { IsEmpty: false, CardSetup: HeroCardSetup { HeroId: var id } } || id == _inspectedGearOfHero)
        {
            SetActiveGearView(false);
            return;
        }
        if (id.GetInventoryHero() is not { } hero)
        {
            EngineLog.Write(LogLevel.Error, $"Hero not found: {id}");
            return;
        }

        _inspectedGearOfHero = id;
        SetActiveGearView(true);
        // Only x follows the clicked card, so the arrow keeps its height in the box.
        _inspectGearArrow.Position = _inspectGearArrow.Position with { x = heroCard.Transform.Position.x };
        _gearRow.ClearChildren();
        // Walks the hero's slot types and takes the piece at the same index. With three types and
        // two pieces the third slot is drawn empty, as is one whose piece has Uid 0. Gear saved
        // with the card takes precedence over what the hero wears now.
        foreach (var (index, type) in (World.GetHeroDef(id)?.GearSlots ?? []).Index())
        {
            var slot = _gearRow.Widget<InspectGearSlot>().Sized(110, 110);
            if ((heroCard.gearOverrides ?? hero.Gear).ElementAtOrDefault(index) is { Uid: not 0 } gear)
                slot.SetGear(gear, false);
            else
                slot.SetEmptySlot(type, false);
            // The slots are for viewing here; a click must not open the gear modal.
            slot.OpenModalButton.Enabled = false;
        }
    }

    private void SetActiveGearView(bool active)
    {
        _closeGearInspectBlocker.Object.SetActive(active);
        _inspectGearWindow.Object.SetActive(active);
        // Forgetting the hero lets the next click on the same card open the box again, where it
        // would otherwise count as a second click.
        if (!active)
            _inspectedGearOfHero = CharacterTypeId.None;
    }
}
