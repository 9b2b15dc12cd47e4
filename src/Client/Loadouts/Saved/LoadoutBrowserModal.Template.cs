/*
 * Builds the browser's widgets from top to bottom: the current loadout, the slot tabs, the saved
 * loadout and the buttons, then the gear box with its blocker. The handlers read the modal's
 * fields when clicked, so Build can run before Setup has set them.
 */
using Brightoak.UI;
using static LocalizationEntries;
using Slot = Proto.SavedLoadout.Types.SavedLoadoutSlot;

public partial class LoadoutBrowserModal : ITemplate
{
    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(LoadoutTexts.Saved, tone: Tone.Blue);
        body.Object.Get<LinearLayout>()!.Spacing = Theme.Gap;
        _currentLoadoutView = body.Widget<LoadoutView>("Current");
        _currentLoadoutView.SetLocalizedTitle(LoadoutTexts.Current);

        var tabs = body.Row(4);
        // Tabs are added in slot order, on which SlotToIndex relies. The copy in the loop is
        // needed because a for variable is shared by its lambdas: without it each tab would open
        // the slot after Eight.
        for (var number = Slot.One; number <= Slot.Eight; number++)
        {
            var slot = number;
            var tab = tabs.Tab(null);
            tab.Caption.SetNonLocalizedText(GetDefaultSlotName(slot));
            tab.OnClick.Add(() => OnTabClick(slot));
            _loadoutTabs.Add(tab);
        }

        _viewedLoadoutView = body.Widget<LoadoutView>("Saved");
        var view = _viewedLoadoutView.Object.Rect;
        // A clone is renamed, so cancelling leaves the saved loadout as it was.
        _editNameButton = view.IconButton("icon_edit", size: 58, onClick: () => SetSavedLoadoutName(Viewed.Clone()))
            .At(Anchor.TopRight, 6, 8);

        var buttons = body.Row(Theme.GapLarge);
        buttons.Button(ButtonRole.Neutral, UI_SAVE_TO_SLOT, () => StoreLoadoutWithValidation(_currentLevelLoadout));
        _loadLoadoutButton = buttons.Button(ButtonRole.Confirm, UI_USE_LOADOUT, () => UseLoadout(_loadoutId));

        _inspectGearWindow = view.Box("Gear").Sized(600, 156).At(Anchor.Bottom, 0, 6).Backed(PanelStyle.Dark);
        _inspectGearArrow = _inspectGearWindow.Image("arrow_up_blue", 48).At(Anchor.Top, 0, 36).Object.Rect;
        _gearRow = _inspectGearWindow.Row();
        _closeGearInspectBlocker = root.Tappable(() => SetActiveGearView(false), "Close gear").Stretch();
    }
}
