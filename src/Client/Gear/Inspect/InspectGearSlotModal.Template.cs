using Brightoak.UI;
using Proto;
using static LocalizationEntries;

public partial class InspectGearSlotModal : ITemplate
{
    public void Build(UiRect root)
    {
        var body = FullScreenFrame(null, out _title, tone: Tone.Blue);
        body.Object.Get<LinearLayout>()!.Spacing = Theme.Gap;
        var header = body.Row().Named("Hero");
        _heroPortrait = header.Image(null, 92, 110);
        _heroSlotsRoot = header.Row(Theme.Gap, Anchor.Left).Grow();
        UnequipAllButton = header.Button(ButtonRole.Neutral, UI_UNEQUIP_ALL, UnequipAll, ButtonSize.Small).Sized(116, 100);
        UnequipAllButton.Face().Padding(8, 4, 8, 12);
        UnequipAllButton.CaptionLabel().FontSize(22).Fitted();

        EquippedGear = body.Widget<GearInfoBar>("Equipped");
        _emptyGearSlotText = EquippedGear.Object.Rect.EmptyNote(MSG_EMPTY_GEAR_SLOT, "icon_vest");
        var worn = Buttons(EquippedGear, out SellEquippedButton, out LevelUpEquippedButton);
        UnequipButton = worn.Button(ButtonRole.Neutral, UI_UNEQUIP, Unequip, ButtonSize.Small).Sized(230, 80);

        // The list takes what the two panels leave, so that these are only as high as their texts and the buttons keep their places.
        GearInventoryScrollRect = body.ScrollGrid(out GearInventoryListRoot, 110, 110, 5, 22, PanelStyle.Shade);
        SelectedGear = body.Widget<GearInfoBar>("Selected");
        _noGearText = GearInventoryScrollRect.Object.Rect.EmptyNote(MSG_NO_GEAR_AVAILABLE, "icon_bag");
        var offered = Buttons(SelectedGear, out SellButton, out LevelUpSelectedButton);
        EquipButton = offered
            .Button(ButtonRole.Primary, UI_EQUIP, EquipSelected, ButtonSize.Small)
            .Sized(230, 80)
            .Marker(UIElementId.ElementInspectGearslotsEquip);
        // The next piece takes the place of the one that is worn now.
        EquipButton._clickPause = 0.6f;
        GearSlotTemplate = body.Widget<InspectGearSlot>().Hidden();

        // The buttons come and go, but their place stays, so that nothing jumps.
        UiRect Buttons(GearInfoBar bar, out ScalingButton sell, out ScalingButton levelUp)
        {
            var row = body.Box("Buttons").Height(80).Row();
            sell = row.Button(ButtonRole.Danger, UI_SALVAGE, () => SalvageGearModal.Open().Setup(bar.DisplayedGear!), ButtonSize.Small)
                .Sized(230, 80);
            levelUp = row.Button(ButtonRole.Confirm, UI_LEVEL_UP, () => LevelUpGearModal.Open().Setup(bar.DisplayedGear!), ButtonSize.Small)
                .Sized(230, 80);
            return row;
        }
    }
}
