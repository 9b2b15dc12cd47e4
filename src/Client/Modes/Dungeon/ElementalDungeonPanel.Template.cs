/*
 * Lays out the dungeon panel's widgets and leaves them without data. The open and closed contents
 * are both built here, and ToggleDisplay later shows one of them. The scroll list holds the
 * regular floors first and the deeper section after them, and Setup fills both from the template
 * rows made here.
 */
using Brightoak.UI;
using static LocalizationEntries;

public partial class ElementalDungeonPanel : ITemplate
{
    public void Build(UiRect root)
    {
        root.Stretch().Wash(Theme.Ink);
        // Added ahead of the contents so that it lies behind them.
        _background = root.AsyncImage(0).Stretch();

        _openContentRoot = root.Column(Theme.GapSmall).Stretch(10, Theme.TopBarHeight - 10, 10, Theme.BottomBarHeight);
        _openContentRoot.Ribbon(null, out _dungeonTitleText, Tone.Purple);
        var header = _openContentRoot.Row().Padding(24, 0, 110, 0);
        _todaysElementalTypeImage = header.Image(null, 84);
        _boostBadge = header.Widget<BoostBadge>();
        header.Spacer();
        _openClockTimer = header.Timer(UI_DUNGEON_CLOSES_IN, width: 280);

        _openContentRoot.ScrollList(out _dungeonFloorElementParent);
        // The template sits in a column of its own, above the deeper section in the same list.
        _dungeonFloorTemplate = _dungeonFloorElementParent.Column().Widget<DungeonFloorElement>();
        BuildDeeperDungeon(_dungeonFloorElementParent);

        _closedContentRoot = root.Panel(PanelStyle.Shade, Theme.GapLarge).Width(600).Padding(40).At(Anchor.Center);
        _closedContentRoot.Image("icon_lock", 160);
        _closedContentRoot.Body(UI_DUNGEON_CLOSED_INFO);
        _closedClockTimer = _closedContentRoot.Timer(ModeScreens.Text("opens_in"), width: 280);

        // Hangs on the root and not on the open content, so the help stays reachable on a closed
        // day.
        root.IconButton("icon_info", onClick: OnElementalDungeonInfoClicked).At(Anchor.TopRight, -28, -216);
    }

    private void BuildDeeperDungeon(UiRect list)
    {
        _deeperDungeonUnlockInfo = list.PanelRow(PanelStyle.Dark);
        _deeperDungeonUnlockInfo.Image("icon_lock", 84);
        _deeperDungeonUnlockInfoText = _deeperDungeonUnlockInfo.Body().Left().Grow();

        // The heading, the reset button and the row template all sit in this column, so hiding it
        // hides them together.
        _deeperDungeonInfo = list.Column();
        var heading = _deeperDungeonInfo.Panel(PanelStyle.Dark);
        heading.Title(UI_DEEPER_DUNGEON_TITLE);
        heading.Body(UI_DEEPER_DUNGEON_SUBTITLE);
        var row = heading.Row(Theme.GapLarge);
        _fragmentBoostBadge = row.Widget<BoostBadge>();
        _deeperDungeonClockTimer = row.Timer();
        ResetDeeperTimersButton = row.PriceButton(
            UI_DEEPER_REOPEN,
            "icon_gem",
            out _deeperDungeonResetPriceText,
            OnResetClicked,
            size: ButtonSize.Small
        );
        _deeperDungeonFloorTemplate = _deeperDungeonInfo.Widget<DeeperDungeonFloorElement>();
    }
}
