/*
 * Replaces the whole loadout at once, from the generator, the browser or a saved slot. These ways
 * meet in TakeLoadout, which copies the new loadout and fills the slots from it. StoreLoadout may
 * follow only after that, since it needs the _changed flag set there and reads the loadout back
 * from the slots. Replies and callbacks that can outlive the editor check Exists first or go
 * through Send.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using Proto.Api.Session.Campaign.V2;
using static LocalizationEntries;
using PanelState = Proto.LoadoutModalState.Types.State;

// Auto-fill, saved loadouts, and what other players use.
public partial class LoadoutV2Modal
{
    private void OnAutoSetLoadoutClicked()
    {
        var (loadout, equipTargets) = LevelLoadout.GenerateLoadoutWithGear(
            _loadoutFilter,
            _gameplayConfig!.ElementalEnhancement,
            _gameplayConfig.Mode
        );
        if (loadout is null)
            return;

        if (equipTargets?.Count > 0)
        {
            // Has to be decided before the request: once the reply is applied, the pieces are with
            // their new owners and the comparison would find nothing taken.
            var text = TakesGear(equipTargets) ? LoadoutTexts.FilledWithGear : MSG_LOADOUT_AUTO_SET;
            var call = Player.SessionClient.MultiEquipGearUid(new MultiEquipGearUidRequest { GearEquipTargets = { equipTargets } });
            this.Send(
                call,
                apply: reply => Player.UpdateInventoryByServer(reply.NewInventory, "MultiEquip successful"),
                show: _ =>
                {
                    // The cards were built with the old gear, so they are made again from the
                    // updated inventory.
                    RefreshVisuals();
                    SayFilled(text);
                },
                refused: reply => throw ErrorBroker.FatalServerError(reply.Error, call)
            );
        }
        else
        {
            SayFilled(MSG_LOADOUT_AUTO_SET);
        }
        // This doesn't depend on the reply about the gear; the slots show the new heroes first and
        // are refreshed when it arrives.
        TakeLoadout(loadout);
        StoreLoadout();
    }

    private static void SayFilled(LocalizationGlobals.LocalizedKey text) => ZQFloatingTextManager.ShowToastText("auto_set_loadout", text);

    /// <summary>
    /// True if at least one piece is now worn by a hero other than its new owner. A piece on hero A
    /// that is meant for B counts; one that nobody wears, or that B already has, doesn't.
    /// </summary>
    private static bool TakesGear(List<MultiEquipGearUidRequest.Types.EquipTarget> targets) =>
        targets.Exists(target =>
            Player.Inventory.Heroes.Any(hero => hero.Id != target.NewOwner && hero.Gear.Any(piece => piece.Uid == target.TargetUid))
        );

    private void OnBrowseLoadoutsClicked()
    {
        if (_state != PanelState.Normal)
            return;
        // The slots may hold picks that _currentLevelLoadout lacks, and the browser is given the
        // latter.
        ScrapeLoadout();
        LoadoutBrowserModal.Open().Setup(_currentLevelLoadout, _loadoutId, _loadoutFilter, OnSavedLoadoutEquipped);
    }

    private void OnSavedLoadoutEquipped(LevelLoadout loadout)
    {
        if (!Exists(this))
            return;
        UpdateLoadoutDropdown();
        TakeLoadout(loadout);
    }

    private void TakeLoadout(LevelLoadout loadout)
    {
        // A copy, because Trim and the scrapes change this loadout in place and must not alter the
        // caller's.
        _currentLevelLoadout = loadout.Clone();
        _stored = null;
        _changed = true;
        PopulatePanel();
    }

    /// <summary>
    /// The custom entry comes first, then the saved loadouts that have heroes. With none of those
    /// the options stay as they were.
    /// </summary>
    private void UpdateLoadoutDropdown()
    {
        var names = Player.SavedLoadouts.Where(saved => saved.Heroes.Count > 0).Select(saved => saved.GivenName).ToList();
        if (names.Count == 0)
            return;
        _browseLoadoutDropdown.ClearOptions();
        _browseLoadoutDropdown.AddOptions([UI_CUSTOM_LOADOUT.GetLocalizedString(), .. names]);
    }

    private void OnBrowserLoadoutDropdownValueChanged(int newIndex)
    {
        foreach (var (slot, saved) in Player.SavedLoadouts.Index())
        {
            // Matches by name because empty slots have no option: with only slots 0 and 3 filled,
            // option 2 stands for slot 3.
            if (saved.Heroes.Count == 0 || saved.GivenName != _browseLoadoutDropdown.Options[newIndex].Text)
                continue;
            this.Send(
                Player.SessionClient.LoadSavedLoadout(
                    new() { Slot = (SavedLoadout.Types.SavedLoadoutSlot)slot, LoadIntoLoadoutId = _loadoutId }
                ),
                apply: reply => LoadoutBrowserModal.ApplyLoaded(reply, _loadoutId),
                show: reply =>
                {
                    TakeLoadout(reply.RequestedLoadout);
                    StoreLoadout();
                }
            );
        }
    }

    /// <summary>
    /// The pattern also fails for a null response, so the button appears only with no error and at
    /// least one hero.
    /// </summary>
    private void OnLevelHeroStatReceived(CampaignGetHeroStatResponse response)
    {
        if (!Exists(this) || response is not { Error: null, Heroes.CharacterIds.Count: > 0 })
            return;
        ShowMostUsedHeroesButton.Object.SetActive(true);
        // Cleared first, so that a second response replaces the handler instead of opening two
        // modals.
        ShowMostUsedHeroesButton.OnClick.Clear();
        ShowMostUsedHeroesButton.OnClick.Add(() => MostUsedHeroesListModal.Open(response.Heroes));
    }
}
