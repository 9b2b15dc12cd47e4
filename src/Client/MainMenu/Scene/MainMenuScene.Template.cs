/*
 * Builds the menu's object tree in code and fills the fields that the rest of the scene works
 * with. Build first has BuildColumns lay out the scrolling row, then hands the returned root
 * panels to BuildBottomBar, which pairs them with page buttons in PanelRoots. OnStart derives the
 * panel stacks from PanelRoots, so Build has to come before it. Both builders read s_pages, which
 * ties a column, its button and its index together.
 */
using Brightoak;
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

public partial class MainMenuScene : ITemplate
{
    /// <summary>
    /// Also sets the width of the focused page's slot, since UpdateBottomBar reads it back from the
    /// selector.
    /// </summary>
    private const float SelectorWidth = 208;

    /// <summary>
    /// The order must match the values of MenuColumn: columns are placed by enum value, but buttons
    /// and stacks go by position in this table. Home is 2 in both, which is also the middle column
    /// that OnStart focuses.
    /// </summary>
    private static readonly (MenuColumn Column, string Icon, LocalizationGlobals.LocalizedKey Title, UIElementId Marker)[] s_pages =
    [
        (MenuColumn.Shop, "icon_chest", UI_SHOP, UIElementId.ElementMainmenuBottombarShop),
        (MenuColumn.Heroes, "icon_knight", UI_HEROES, UIElementId.ElementMainmenuBottombarHeroes),
        (MenuColumn.Home, "icon_swords", UI_BATTLE, UIElementId.ElementMainmenuBottombarGamemode),
        (MenuColumn.Clan, "icon_castle", UI_CLAN, UIElementId.ElementMainmenuBottombarClan),
        (MenuColumn.Inventory, "icon_bag", UI_GEAR, default),
    ];

    public void Build(UiRect root)
    {
        root.MakeCanvas();
        BackSprite = UiArt.Get("icon_back");
        var roots = BuildColumns(root);
        TopBar = root.Widget<TopBar>();
        BuildBottomBar(root, roots);
        _multiSalvageBottomPanel = root.Widget<MultiSalvageBottomPanel>().Hidden();
        Object.Add<RewardManager>();
        Object.Add<Shop>();

        // A root canvas of its own, because rewards also fly over modals.
        Objects.Build(
            "Flying objects",
            null,
            static canvas =>
            {
                canvas.Rect.MakeCanvas(Layers.UiModalParticles);
                canvas.Rect.Widget<FlyingObjectManager>();
            },
            true
        );
    }

    private MainMenuPanelBase[] BuildColumns(UiRect root)
    {
        var viewport = root.Box("Columns");
        viewport.Object.Add<HitBox>();
        var content = viewport.Box("Content");
        // Stretches the content to five viewport widths for five pages, so a slot, being a fifth
        // of it, is as wide as the viewport.
        content.AnchorMax = new Vec2(s_pages.Length, 1);
        MainScroller = viewport.Object.Add<RoutingScrollRect>();
        MainScroller.Content = content;
        MainScroller.Vertical = false;

        // Nothing would snap the row back after the wheel has moved it.
        MainScroller.ScrollSensitivity = 0;

        // With five pages, index -1 spans the anchors -0.2 to 0 and index 5 spans 1 to 1.2, just
        // outside the row. ShowEdges turns both on only while the row moves.
        OutsidePanelLeft = Slot("Left edge", -1).Background("bg_menu").Object.Rect;
        OutsidePanelRight = Slot("Right edge", s_pages.Length).Background("bg_menu").Object.Rect;
        return Array.ConvertAll(s_pages, page => MenuPanels.Build(page.Column, Slot(page.Column + " column", (int)page.Column)));

        UiRect Slot(string name, float index)
        {
            var slot = content.Box(name);
            slot.AnchorMin = new Vec2(index / s_pages.Length, 0);
            slot.AnchorMax = new Vec2((index + 1) / s_pages.Length, 1);
            slot.Object.Add<ClipRect>();
            return slot;
        }
    }

    private void BuildBottomBar(UiRect root, MainMenuPanelBase[] roots)
    {
        BottomPanel = root.Image("tab_bar", Theme.ScreenWidth, Theme.BottomBarHeight).At(Anchor.Bottom);
        BottomPanel.PreserveAspect = false;
        BottomPanel.CatchesPointer = true;
        var bar = BottomPanel.Object.Rect;
        // Skipping one page gives a divider for each gap, four for five pages. UpdateBottomBar
        // places them.
        BottomDividers = [.. s_pages.Skip(1).Select(_ => OnBar(bar.Image("white", 3, 76).Tinted(Theme.Ink.WithAlpha(0.35f))))];
        BottomSelectorIndicator = OnBar(bar.Image("tab_active", SelectorWidth, Theme.BottomBarHeight + 32));
        PanelRoots = [.. s_pages.Select((page, index) => new PanelStackEntry(BuildButton(index), roots[index]))];

        MainMenuPageButton BuildButton(int index)
        {
            var (column, icon, title, marker) = s_pages[index];
            var button = bar.Widget<MainMenuPageButton>(column + " button");
            // The inventory page has the default marker, so its button gets none and
            // ForceFocusToPanel cannot find it by one.
            if (marker != default)
                button.Marker(marker);
            button.Icon = UiArt.Get(icon);
            button.Title = title;
            return button;
        }

        // Measures x from the bar's left edge to the image's centre, as UpdateBottomBar expects: a
        // selector 208 wide is flush left at 104.
        static UiImage OnBar(UiImage image)
        {
            image.PreserveAspect = false;
            image.At(Anchor.Left).Object.Rect.Pivot = new Vec2(0.5f, 0.5f);
            return image;
        }
    }
}
