/*
 * Lays out the gear editor: hero card, stat rows, equipped slots, filter and sort controls, gear
 * grid, action buttons and two info bars. Build fills the fields that Setup, Redraw and Inspect
 * work on, so it must have run before them. What it makes holds no hero's data yet; Setup and
 * Redraw bring that in.
 */
using Brightoak.UI;
using static LocalizationEntries;
using static StatsOutputTools.StatsOutputData;

public partial class EquipGearModal : ITemplate
{
    public void Build(UiRect root)
    {
        _useDefaultFade = false;
        var body = FullScreenFrame(UI_GEAR_TITLE, tone: Tone.Blue);
        var hero = body.Row().Named("Hero");
        _heroOwnerCard = hero.Card(210, CardParts.Unit);
        var stats = hero.Panel(PanelStyle.Dark, 0).Grow();
        _statRows = Array.ConvertAll(
            [StatType.Health, StatType.Defense, StatType.Protection, StatType.Damage, StatType.CriticalChance, StatType.CriticalDamage],
            type =>
            {
                var row = stats.Row(Theme.GapSmall).Height(38);
                row.Caption(LocalizationGlobals.GetLocalizedKey(type)).Left().Grow();
                var benefit = row.Number().FontSize(24).Right();
                return new StatRow(type, row.Text(TextRole.Number).FontSize(26).Right().Width(96), benefit);
            }
        );
        _slotsRoot = body.Row(Theme.GapLarge).Named("Slots");

        var controls = body.Row(Theme.GapSmall).Named("Controls").Padding(0, 22, 0, 0);
        BuildStatFilter(controls);
        _selectRarityButton = controls.CycleButton(UI_SORT_BY_RARITY, RarityButtonPressed, 165);
        _sortButton = controls.CycleButton(UI_SORT_BY, SortButtonPressed, 165);
        _noGearText = body.ScrollGrid(out _listRoot, 120, 120, 5, 18, PanelStyle.Shade)
            .Object.Rect.EmptyNote(MSG_NO_GEAR_AVAILABLE, "icon_bag");
        // Stays hidden; Redraw hands it to Reuse as the template for the equipped slots.
        _gearSlotTemplate = body.Widget<InspectGearSlot>().Hidden();

        var buttons = body.Row().Named("Buttons");
        buttons.Button(ButtonRole.Danger, UI_CANCEL, Close).Width(220);
        buttons.Button(ButtonRole.Neutral, UI_AUTO_EQUIP, AutoSetGear).Width(250);
        buttons.Button(ButtonRole.Primary, new("GeneralTexts", "ui:apply"), ApplyGear).Width(220);
        _topGearInfoBar = BuildInfoBar(body, Anchor.Top);
        _bottomGearInfoBar = BuildInfoBar(body, Anchor.Bottom);
    }

    /// <summary>A split button: the cycling button covers all of the drop-down but its arrow.</summary>
    private void BuildStatFilter(UiRect controls)
    {
        const float Width = 370;
        var split = controls.Box("Stat filter").Sized(Width, 68);
        _selectStatDropdown = split.DropDown(Width).Stretch();
        _selectStatDropdown.Caption!.SetShown(false);
        _selectStatDropdown.AddOptions(s_statOptions.Select(option => option.Label));
        // The options are added in the order of s_statOptions, so the reported index finds the
        // matching filter.
        _selectStatDropdown.ValueChanged.Add(index => SetStatFilter(s_statOptions[index].Filter));
        // At 370 - 64 = 306 wide and anchored left, the button leaves the right 64 of the
        // drop-down free to press.
        _selectStatButton = split.CycleButton(AppTexts.General("ui:stat_filter"), StatFilterButtonPressed, Width - 64).At(Anchor.Left);
    }

    private GearInfoBar BuildInfoBar(UiRect body, Anchor edge)
    {
        // Inspect shows and hides a bar through its parent, so the bar must stay a direct child of
        // this holder. The close button goes out of view with it.
        var holder = body.Column().Named($"{edge} bar").Width(720).At(edge).Hidden();
        holder.Blocker();
        var bar = holder.Widget<GearInfoBar>();
        holder.IconButton("icon_close", ButtonRole.Danger, 64, () => Inspect(bar, null)).At(Anchor.TopRight, 8, 8);
        bar.AddSalvageButton(Restart);
        bar.AddLevelUpButton(Restart);
        return bar;

        // Runs when the salvage or level-up modal closes. The inventory may have changed by then,
        // so the selection is rebuilt from it and choices not yet applied are dropped.
        void Restart()
        {
            Inspect(bar, null);
            RefreshDisplayedGear();
        }
    }
}
