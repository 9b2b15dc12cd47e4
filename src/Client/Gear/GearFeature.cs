/*
 * Registers the templates of the gear modals and a set of samples, each opening a gear screen in a
 * given state under one named account. Many samples find their data through Owned and Worn, so the
 * account needs worn gear for those that show a worn piece. The lambdas look it up when a sample
 * runs, not during Register.
 */
using Brightoak.UI;
using Proto;

namespace Brightoak;

[Feature]
public static class GearFeature
{
    private const string Account = "Veteran";

    private static List<GearInfo> Owned => GearTools.CreatePlayerGearInfo(null, true);

    /// <summary>
    /// True ranks above false, so MaxBy prefers a worn piece that belongs to a set and falls back
    /// to the first worn piece. The result is null if nothing is worn. Each access builds the list
    /// again.
    /// </summary>
    private static GearInfo Worn =>
        Owned.Where(entry => entry.Owner != CharacterTypeId.None).MaxBy(entry => World.GetGearSet(entry.GearPiece.Id) is not null)!;

    public static void Register()
    {
        UiTemplates.AddModal<InspectCompactGearBarModal>();
        UiTemplates.AddModal<InspectRandomPowerTriggerModal>();
        UiTemplates.AddModal<InspectGearSlotModal>();
        UiTemplates.AddModal<SalvageGearModal>();
        UiTemplates.AddModal<LevelUpGearModal>();
        UiTemplates.AddModal<EquipGearModal>();

        AppSamples.Add("gear-list", static () => MenuPanels.Show<InventoryPanel>(), Account);
        AppSamples.Add(
            "gear-grid",
            static () => MenuPanels.Show<InventoryPanel>().Object.GetInChildren<GearPanel>(true)!.GearViewButtonPressed(true),
            Account
        );
        AppSamples.Add(
            "gear-piece",
            static () => InspectCompactGearBarModal.Open().Setup(Worn.GearPiece, Worn.Owner, Modal.InspectModalViewMode.Owned),
            Account
        );
        // Raises the click of the equip button, so the hero choice opens by the same path as after
        // a real press.
        AppSamples.Add(
            "gear-choose-hero",
            static () =>
                InspectCompactGearBarModal
                    .Open()
                    .Setup(Worn.GearPiece, Worn.Owner, Modal.InspectModalViewMode.Owned)
                    .EquipGearButton.OnClick.Raise(),
            Account
        );
        AppSamples.Add("gear-chance-effect", ShowChanceEffect, Account);
        AppSamples.Add("gear-selection", SelectAllForSalvage, Account);
        AppSamples.Add("gear-slot", static () => InspectGearSlotModal.Open().Setup(Worn.Owner, Worn.SlotIndex, true), Account);
        AppSamples.Add("gear-salvage", static () => SalvageGearModal.Open().Setup(Owned.Take(8)), Account);
        AppSamples.Add("gear-level-up", static () => LevelUpGearModal.Open().Setup(Worn.GearPiece), Account);
        AppSamples.Add("gear-editor", static () => EquipGearModal.Open().Setup(Worn.Owner, 0), Account);
    }

    private static void SelectAllForSalvage()
    {
        var panel = MenuPanels.Show<InventoryPanel>().Object.GetInChildren<GearPanel>(true)!;
        panel.StartMultiSalvage();
        panel.OnPlayerInventoryChanged();
        panel.SelectAll();
    }

    private static void ShowChanceEffect()
    {
        var gear = Worn.GearPiece;
        var def = gear.Def();
        var bonuses = new[] { def.Bonuses, def.SecondaryBonuses, def.TertiaryBonuses };
        // Takes the first trigger, going through the three bonuses in order; First throws if the
        // worn piece has none.
        InspectRandomPowerTriggerModal.Open().Setup(bonuses.SelectMany(static bonus => bonus.RandomPowerTriggers).First());
    }
}
