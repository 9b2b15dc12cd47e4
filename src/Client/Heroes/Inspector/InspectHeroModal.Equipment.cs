/*
 * Fills the passives, the gear slots and the soul button of the hero inspector, and handles their
 * clicks. The three setup methods run on each refill by SetHero; SetupHeroSoul also stores the
 * soul in _heroSoulActive, which the click handler and the per-frame timer read later. Modals
 * opened from here to change something call RefreshVisuals when they close, so that the change
 * shows up. Auto-equip instead sends a request and takes the new inventory from the reply.
 */
using AudioWrappers.Core;
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using Hero = Proto.Player.Inventory.Types.Hero;

// Passives, gear and the soul.
public partial class InspectHeroModal
{
    private void SetupPassives(Hero hero, Proto.Config.Hero def)
    {
        // The hero's own list and the game rules both limit the count. With three passives and a
        // rule of four, buttons 0 to 2 are filled and the fourth is hidden.
        var count = Math.Min(def.Passives.Count, Player.MetaGameSetup.PassiveRules.PassivesPerHero);
        for (var i = 0; i < PassivesButtons.Count; i++)
        {
            var button = PassivesButtons[i];
            if (i >= count)
            {
                button.Object.SetActive(false);
                continue;
            }

            // The click handler needs its own copy: a for loop shares one variable between its
            // rounds, so a captured i would hold the final value by the time of the click.
            var index = i;
            var level = PassiveRanks.Owned(hero, def.Passives[i]);
            // Passives unlock in order. The first has no predecessor, and each later one needs the
            // one before it at rank 1 or higher.
            var followsUnlocked = i == 0 || PassiveRanks.Owned(hero, def.Passives[i - 1]) > 0;
            button.Setup(def.Passives[i], level, followsUnlocked && IsOwned, i, hero.Level, def.ElementalType);
            button.Button.Enabled = IsOwned;
            // The buttons outlive a refill, so the old handler must go first; otherwise one click
            // would open a modal for each refill so far.
            button.Button.OnClick.Clear();
            button.Button.OnClick.Add(() =>
                InspectPassiveAbilityModal.Open().Setup(index, level, followsUnlocked, hero).OnClosedCallback = RefreshVisuals
            );
        }
    }

    private void SetupGear(Hero hero, Proto.Config.Hero def)
    {
        AutoEquipButton.Object.SetActive(IsOwned && Player.Inventory.HasUnlockedFeature(FeatureId.AutoEquip));
        // Slots are created on the first refill and reused afterwards. A slot's place in the list
        // is its gear index.
        while (_gearSlots.Count < Player.MetaGameSetup.GearRules.GearSlotsCount)
            _gearSlots.Add(CreateGearSlot(_gearSlots.Count));

        foreach (var (index, slot) in _gearSlots.Index())
        {
            // A gear list shorter than the slot count yields null here, and a piece with the Empty
            // id also counts as no gear; both lead to an empty slot.
            if (hero.Gear.ElementAtOrDefault(index) is { Id: not GearPiece.Types.GearId.Empty } piece)
                slot.SetGear(piece, true);
            else
                slot.SetEmptySlot(def.GearSlots.ElementAtOrDefault(index), true);
            slot.OpenModalButton.Enabled = IsOwned;
        }
    }

    private InspectGearSlot CreateGearSlot(int index)
    {
        var size = IsCompact ? 104 : 132;
        var slot = GearSlotParent.Widget<InspectGearSlot>($"Slot {index}").Sized(size, size);
        // Reads _stats at the time of the click, so a reused slot acts on the hero now shown.
        slot.OpenModalButton.OnClick.Add(() =>
        {
            var modal = InspectGearSlotModal.Open();
            modal.Setup(_stats!.Id, index, false);
            modal.OnClosedCallback = RefreshVisuals;
        });
        return slot;
    }

    private void OnAutoEquipClicked()
    {
        var targets = GearTools.GetAutoEquipTargets(_stats!, includeEquipped: false, onlyEmptySlots: true);
        // With nothing to equip, the player gets a toast and no request is sent.
        if (targets.Count == 0)
        {
            ZQFloatingTextManager.ShowToastText("equip_failed", MSG_NO_GEAR_ASSIGNABLE);
            return;
        }

        AudioWrapper.Instance?.PostEvent("play_ui_progress_gear_equip");
        var call = Player.SessionClient.MultiEquipGearUid(new MultiEquipGearUidRequest { GearEquipTargets = { targets } });
        this.Send(
            call,
            apply: reply => Player.UpdateInventoryByServer(reply.NewInventory, "MultiEquip successful"),
            show: _ => ZQFloatingTextManager.ShowToastText("equip_success", MSG_NEW_EQUIPMENT),
            refused: reply => throw ErrorBroker.FatalServerError(reply.Error, call)
        );
    }

    /// <summary>Returns the soul's stats if they count in the stat table.</summary>
    private Proto.StatBonusDef? SetupHeroSoul(Hero hero)
    {
        var examines = _modalViewMode == InspectModalViewMode.Examine;
        // An examined hero brings its own soul; otherwise the bound soul is looked up and dropped
        // once expired. A soul expiring exactly now still counts, which agrees with the zero case
        // in UpdateSoulTimer.
        _heroSoulActive =
            examines ? hero.ActivatedSoul
            : Rules.GetSoulBoundToHero(hero.Id) is { } bound && bound.ExpiresAt >= Player.ServerTimeRaw ? bound
            : null;
        var shown = examines || Player.Inventory.HasUnlockedFeature(FeatureId.SpecialSouls) ? _heroSoulActive : null;

        // For a hero that is not owned, the button works only while a soul is shown.
        // OnHeroSoulClicked relies on this when it passes _heroSoulActive on as non-null.
        _heroSoulButton.Interactable = IsOwned || shown is not null;
        _heroSoulTimer.Object.SetActive(shown is not null && !examines);
        _heroSoulEquippedImage.Object.SetActive(shown is not null);
        if (shown is not null)
            _heroSoulEquippedImage.LoadSpriteByAddress(Globals.GetHeroSoulIcon(shown.Id));
        // An examined hero's soul is drawn on the button but kept out of the stat table.
        return examines ? null : shown?.Stats;
    }

    /// <summary>
    /// The order of the checks matters: ownership first, then the feature unlock, and only then
    /// whether a soul is already bound.
    /// </summary>
    private void OnHeroSoulClicked()
    {
        if (!IsOwned)
            InspectHeroSoulModal.Open().Setup(_heroSoulActive!, InspectModalViewMode.Examine);
        else if (!Player.Inventory.HasUnlockedFeature(FeatureId.SpecialSouls))
            ZQFloatingTextManager.ShowToastText("soul_toast", UI_UNLOCK_SOULS_AT, Rules.GetLevelToUnlockFeature(FeatureId.SpecialSouls));
        else if (_heroSoulActive is not null)
            InspectCapturedSoulModal.Open().Setup(_heroSoulActive, false);
        else
            ActivateSoulInHeroModal.Open().Setup(_stats!).OnClosedCallback = RefreshVisuals;
    }

    private void UpdateSoulTimer()
    {
        // Runs every frame. The timer is hidden for examined heroes and while no soul is shown, so
        // those cases end here.
        if (_heroSoulActive is null || !_heroSoulTimer.Object.ActiveSelf)
            return;

        var secondsLeft = _heroSoulActive.ExpiresAt - Player.ServerTimeRaw;
        // At 0 the timer is still drawn; at -1 the refill finds the soul expired and hides the
        // timer, so the refresh does not repeat on every frame.
        if (secondsLeft >= 0)
            _heroSoulTimer.UpdateTimer(secondsLeft);
        else
            RefreshVisuals();
    }
}
